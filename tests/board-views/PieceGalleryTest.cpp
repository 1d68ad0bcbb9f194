/*
 * Builds boards from level strings, brings their pieces into chosen states and saves a picture of
 * each board. Nothing is asserted about the look, so a person has to compare the pictures.
 */
#include "core-play/BoardRun.h"

#include <gtest/gtest.h>

// Saves pictures of every kind of piece, to be checked after visual changes: build/pictures/pieces….png.

TEST(PieceGallery, ShowsPiecesInTheirColours) {
    BoardRun run(
        "v1;g=7,12;p=103:PU2@0,10|103:PU3@3,10*|1:RB12@5,10#CY10|1:RB1@6,10*|103:RE3@0,8#YE2|20702:DG1@4,7#"
        "OR2*|"
        "103:PI2@0,6*|101:PI3@0,4|103:RB2@1,4|7:OR3@4,5|3:CY1@4,4|7:OR4@0,3=H|1:YE2@1,2=H|101:CY4@3,2=V|"
        "1:PU1@4,2=V|103:LG3@5,2=H|303:BL1@0,0$OR2|3:BL1@2,0$OR1=H|103:RE1@4,0$PU3|1:PI1@6,0$YE0;"
        "s=8+9|10+11;b=PU@5,11*|PU@2,9|RE@2,7?OR|LG@3,7^");
    run.stage.Run(0.5);  // until the splash has faded
    // Pressing and moving by a tenth of a cell shows one piece as it looks while held.
    run.Press({3, 10});
    run.MoveTo({3.1f, 10.1f});
    run.stage.SavePicture("pieces");
}

TEST(PieceGallery, ShowsCoversAndHowTheyBreak) {
    BoardRun run(
        "v1;g=7,10;p=103:LG4@0,8i3|103:LG4@2,8i3|103:LG4@4,8i3|103:LG4@0,6i1|103:PU3@2,6m2|103:PU3@4,6m1|"
        "103:RE1@0,4o|103:RE1@2,4i2m4|103:RE1@4,4i2#YE2|303:BL4@4,0$OR1|1:RE1@6,5i2|1:RE1@6,6m12|1:RE1@6,7o;"
        "k=303:3@0,2|3:1@2,3|103:2@4,2|303:1@0,0");
    run.stage.Run(0.5);  // until the splash has faded
    // Pieces are numbered from 1 in the order of the level string. Piece 3 starts with three
    // layers of ice and is hit twice, so one is left; piece 4 loses its single one.
    run.Piece(2)->HitIce();
    run.Piece(3)->HitIce();
    run.Piece(3)->HitIce();
    run.Piece(4)->HitIce();
    run.Piece(6)->HitMystery();
    run.Piece(10)->ApplyKeyFromBall({true, ElementColor::Orange});
    // Negative numbers stand for crates, so this is the fourth one listed.
    run.Piece(-4)->HitCrate();
    // Short enough that the effects of breaking are still running in the picture.
    run.stage.Run(0.15);
    run.stage.SavePicture("pieces_covered");
}

TEST(PieceGallery, ShowsHowPiecesClose) {
    BoardRun run("v1;g=7,10;p=103:PU1@0,8|7:PU1@4,8|103:RE1@0,5|7:RE1@4,5|103:BL1@0,2|7:BL1@4,2");
    // Pairs are filled 0.25 seconds apart, so the picture shows them 0.75, 0.5 and 0.25 seconds
    // into closing.
    for (const int id : {1, 3, 5}) {
        for (const int piece : {id, id + 1}) run.Piece(piece)->AddConsumedAtSegment(0);
        run.stage.Run(0.25);
    }
    run.stage.SavePicture("pieces_closing");
}

/*
 * Builds the Play button with the level number above it and dresses both for the level's
 * difficulty. Show() sets the number, the mark and the coloured frame. Hide(), Appear() and
 * Promote() work on the scale of the button's place alone; the number and the mark are its
 * siblings and stay as they are.
 */
#include "screens/home/NextLevelButton.h"

#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "framework/texts/LocalText.h"
#include "ui-framework/kit/Kit.h"

constexpr float PopSeconds = 0.2f, PromoteScale = 0.2f, PromoteSeconds = 0.45f;
constexpr float MarkWidth = 124, MarkGap = 22;

NextLevelButton& AddNextLevelButton(SceneObject& safe) {
    const auto level = Kit::AddText(safe, "level.number", Kit::Heading, Kit::Bottom(512, {860, 120}));
    const auto mark = Kit::AddIcon(safe, "home/mark_hard", Kit::Bottom(520, {MarkWidth, 100}));
    SceneObject& place = safe.AddChild("Play");
    // Pulses around its centre, without covering the level number above it.
    place.Add<UIRect>({.anchorMin{0.5f, 0}, .anchorMax{0.5f, 0}, .position{0, 404}, .size{620, 184}});
    const auto play = Kit::AddButton(place, "home.play", UIRect::Settings{.size{620, 184}},
                                     {.textSize = 92, .beckons = true});
    // Children of the button, so that they pulse with it.
    const auto frame = Kit::AddPlate(play->Object(), Kit::Middle({652, 214}, {0, 0}), 82);
    const auto frameSide = Kit::AddPlate(play->Object(), Kit::Middle({652, 222}, {0, -10}), 82);
    // Each part moves to the front of the child list in turn, so frameSide ends up first and frame
    // second. With the later child drawn on top, the side shows as a 14 unit rim below the frame.
    for (const auto& part : {frame, frameSide}) part->Object().MoveToFirst();
    return place.Add<NextLevelButton>({.level = level->Object(),
                                       .place = place,
                                       .mark = mark,
                                       .frameSide = frameSide,
                                       .frame = frame,
                                       .play = play});
}

Event<>& NextLevelButton::OnClicked() const {
    return _settings.play->OnClicked;
}

static void MoveAside(SceneObject& object, float x) {
    UIRect& rect = *object.Find<UIRect>();
    rect.SetPosition({x, rect.Position().y});
}

// A difficulty of 0 is a plain level, 1 is hard and anything above is extreme.
void NextLevelButton::Show(int level, int difficulty) {
    SceneObject& text = *_settings.level;
    text.Find<LocalText>()->SetParameter("num", level);
    const bool isHard = difficulty > 0;
    for (const auto& image : {_settings.mark, _settings.frame, _settings.frameSide})
        image->Object().SetActive(isHard);
    const Tones& tones = difficulty > 1 ? Kit::Extreme : Kit::Hard;
    _settings.frame->SetTint(tones.base);
    _settings.frameSide->SetTint(tones.deep);
    _settings.mark->SetSprite(difficulty > 1 ? "home/mark_extreme" : "home/mark_hard");
    // Moves the number right by half of what the mark and the gap add, (124 + 22) / 2 = 73, so
    // that the pair stays centred.
    const float shift = isHard ? (MarkWidth + MarkGap) / 2 : 0;
    MoveAside(text, shift);
    // Uses the text's width with the new number already set. A text 300 wide spans -77 to 223, and
    // the mark's centre at 73 - 150 - 22 - 62 = -161 makes it span -223 to -99.
    MoveAside(_settings.mark->Object(),
              shift - text.Find<UIText>()->WantedSize().x / 2 - MarkGap - MarkWidth / 2);
}

void NextLevelButton::SetInteractable(bool isInteractable) {
    _settings.play->SetInteractable(isInteractable);
}

void NextLevelButton::Hide() {
    _settings.place->SetScale(0);
}

Tween NextLevelButton::Appear() {
    return Kit::PopUp(*_settings.place, PopSeconds);
}

void NextLevelButton::Promote() {
    SceneObject& place = *_settings.place;
    // A running Appear() would go on writing the scale, so it is stopped and the punch starts from
    // full size, even after Hide().
    Tween::KillAll(place);
    place.SetScale(1);
    PunchBy(place, PromoteScale, PromoteSeconds, 1, 0.6f).Unscaled();
}

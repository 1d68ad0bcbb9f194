/*
 * Draws one segment of a piece in tinted layers and animates it until it closes. Show stores the
 * look and the cells, centres the object on them and hands them to the layers; it rebuilds the
 * marks on each call with cells, but the glitter only when the cover or the cells change. The
 * other methods work on what was shown last, so Show comes first. PlayClosingEffect is the end of
 * the view: it plays glint, collapse and burst, then destroys the object.
 */
#include "board-views/pieces/PieceSegmentView.h"

#include "board-views/ColorUtilities.h"
#include "board-views/pieces/OverlayPlacement.h"
#include "board-views/pieces/PieceEffects.h"
#include "board-views/pieces/SegmentRemainingLabel.h"
#include "board-views/tiles/RuleTileRenderer.h"
#include "engine/core/Random.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/SubtreePicture.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"

#include <glm/common.hpp>

#include <algorithm>

constexpr float ShadowDepth = 0.1f, HeldShadowDepth = 0.18f;
constexpr float SheenOpacity = 0.24f, GlintOpacity = 0.6f;
constexpr float GlintSeconds = 0.35f, CollapseDelay = 0.2f, CollapseSeconds = 0.25f, BurstLead = 0.05f;
constexpr float RevealFlash = 0.8f, RevealSeconds = 0.3f;
constexpr glm::vec2 SheenSize{5, 4};
constexpr glm::vec2 GlintSize{1.4375f, 1};      // of a piece that is one cell high
constexpr int MarkOrder = 20, GlintOrder = 30;  // above all parts of the body
constexpr float StarSize = 0.5f;

void PieceSegmentView::Show(PieceLook look, std::vector<Cell> cells) {
    // Compared before the members are overwritten. Glitter that restarted with every new count
    // would begin its random pause anew.
    const bool hasNewCover = look.cover != _look.cover || cells != _cells;
    _cells = std::move(cells);
    _look = look;
    Object().SetActive(!_cells.empty());
    // What follows needs at least one cell.
    if (_cells.empty()) return;

    const glm::vec2 middle = OverlayPlacement::MiddleOf(_cells);
    // The object sits in the middle of the piece so that scaling it collapses the piece towards
    // there. Moving the cells back by the same amount keeps them in place.
    Object().SetPosition(middle);
    _settings.cells->SetPosition(-middle);
    ShowBody(look);
    ShowMarks(look);
    if (hasNewCover) ShowGlitter();
    _settings.count->Show(look.count, OverlayPlacement::GetPieceTextPosition(_cells));
}

void PieceSegmentView::ShowBody(const PieceLook& look) {
    const Tones& tones = look.tones;
    const auto show = [this](const Ref<RuleTileRenderer>& layer, Color upper, Color lower) {
        layer->SetCells(_cells);
        layer->SetTints(upper, lower);
    };
    const auto fill = [&](const Ref<RuleTileRenderer>& layer, Color tint) { show(layer, tint, tint); };
    constexpr Color Nothing{1, 1, 1, 0};

    fill(_settings.shadow, ColorUtilities::ShadowOf(tones.deep, 0.42f));
    fill(_settings.rimSide, tones.deep);
    fill(_settings.rim, White);
    fill(_settings.side, tones.deep);
    fill(_settings.face, tones.base);
    show(_settings.facets, Mix(tones.base, tones.light, 0.55f), look.shade);
    fill(_settings.edge, Mix(tones.base, tones.light, 0.6f));
    show(_settings.light, White, Nothing);

    // Without an inner layer its renderers keep their cells and are tinted with zero alpha.
    const Tones inner = look.innerLayer.value_or(Tones{Nothing, Nothing, Nothing});
    fill(_settings.innerLayer, inner.base);
    show(_settings.innerLayerEdge, Mix(inner.base, inner.deep, 0.75f), Mix(inner.base, inner.light, 0.6f));

    using enum PieceLook::Cover;
    const bool isPolished = look.cover != Stone && look.cover != Crate;
    _settings.sheen->SetTint(WithAlpha(tones.light, isPolished ? SheenOpacity : 0));
    const float left = float(std::ranges::min(_cells, {}, &Cell::x).x - 1);
    const float top = float(std::ranges::max(_cells, {}, &Cell::y).y);
    // Half the size leads from the sheen's upper left corner to its middle: with left = -1 and top
    // = 0 that is (-1 + 2.5, 0 - 2) = (1.5, -2).
    _settings.sheen->Object().SetPosition(glm::vec2(left, top) + glm::vec2(0.5f, -0.5f) * SheenSize);
}

// Each cell shows the mark of its cover, unless the count would hide it.
void PieceSegmentView::ShowMarks(const PieceLook& look) {
    _settings.marks->DestroyChildren();

    const CellSet shape(_cells.begin(), _cells.end());
    const Cell countCell = OverlayPlacement::GetTextCell(_cells);
    // While the inner layer fills, the stars take its colour.
    const Tones& stars = look.innerLayer ? *look.innerLayer : look.tones;
    for (const Cell cell : _cells) {
        const bool hasRoom = !look.count || cell != countCell;
        switch (look.cover) {
            case PieceLook::Cover::None:
                if (!look.hasStars || !hasRoom) break;
                AddMark(cell, "marks/star_deep", 0, StarSize).SetTint(stars.deep);
                AddMark(cell, "marks/star", 1, StarSize);
                break;
            case PieceLook::Cover::Ice:
                if (look.damage == PieceLook::Damage::Cracked) AddMark(cell, "covers/ice_crack_1", 0);
                // The else belongs to this check alone: cracked ice shows its crack below the
                // mark, and ice about to break shows the crack without a mark.
                if (look.damage == PieceLook::Damage::AboutToBreak)
                    AddMark(cell, "covers/ice_crack_2", 0);
                else if (hasRoom)
                    AddMark(cell, "covers/ice_mark", 1);
                break;
            case PieceLook::Cover::Mystery:
                if (hasRoom) AddMark(cell, "covers/mystery_mark", 0);
                break;
            case PieceLook::Cover::Stone:
                AddMark(cell, "covers/stone_mark", 0);
                break;
            case PieceLook::Cover::Crate:
                AddMark(cell, "covers/crate_boards", 0);
                // Ends go where the row stops: a row of three gets one on its first cell and a
                // mirrored one on its last, a single cell gets both.
                if (!shape.contains(cell - Cell(1, 0))) AddMark(cell, "covers/crate_end", 1);
                if (!shape.contains(cell + Cell(1, 0)))
                    AddMark(cell, "covers/crate_end", 1).SetFlip(true, false);
                break;
        }
    }
}

void PieceSegmentView::ShowGlitter() {
    // Clears first, so that the glitter of a broken cover disappears even when the new look has
    // none.
    _settings.glitter->DestroyChildren();
    if (_look.cover == PieceLook::Cover::None || _look.cover == PieceLook::Cover::Stone) return;
    for (const Cell cell : _cells)
        PieceEffects::AddGlitter(*_settings.glitter, _look.cover, OverlayPlacement::MiddleOf(cell),
                                 _settings.picture->Order());
}

SpriteRenderer& PieceSegmentView::AddMark(Cell cell, Sprite sprite, int order, float size) {
    SceneObject& mark = _settings.marks->AddChild("Mark");
    mark.SetPosition(OverlayPlacement::MiddleOf(cell));
    return mark.Add<SpriteRenderer>(
        {.sprite = sprite, .size = glm::vec2(size), .blend = Blend::Inside, .order = MarkOrder + order});
}

void PieceSegmentView::SetRimShown(bool isShown) {
    _settings.rim->Object().SetActive(isShown);
    _settings.rimSide->Object().SetActive(isShown);
}

void PieceSegmentView::SetHeld(bool isHeld, float seconds) {
    SetRimShown(isHeld);
    // Ends the former movement, which would otherwise pull the shadow the other way when a piece
    // is dropped quickly.
    _shadowTween.Kill();
    _shadowTween = MoveTo(_settings.shadow->Object(), {0, isHeld ? -HeldShadowDepth : -ShadowDepth}, seconds);
}

void PieceSegmentView::PlayCounted() {
    _settings.count->Swell();
}

void PieceSegmentView::PlayReveal() {
    _settings.count->Swell();
    const auto setFlash = [picture = _settings.picture](float flash) {
        // Changes the flash in a copy of the current effects so that the others keep their values.
        Effects effects = picture->GetEffects();
        effects.flash = flash;
        picture->SetEffects(effects);
    };
    setFlash(RevealFlash);
    _flashTween.Kill();
    _flashTween = Tween::Between(RevealFlash, 0, RevealSeconds, setFlash).LinkTo(*this);
}

glm::vec2 PieceSegmentView::Middle() const {
    return glm::vec2(Object().WorldPosition());
}

SceneObject& PieceSegmentView::Glass() const {
    return *_settings.swallowedBalls;
}

int PieceSegmentView::DepthBelow(glm::vec2 place) const {
    const CellSet shape(_cells.begin(), _cells.end());
    // Rounding after taking off MiddleOfCell gives the cell whose middle is nearest.
    const Cell cell(glm::round(Glass().ToLocal(place) - MiddleOfCell));
    // Counts the cell itself without checking it, so the result is at least 1. With cells at y = 0
    // to 2, a place in the top one gives 3.
    int depth = 1;
    while (shape.contains(cell - Cell(0, depth))) ++depth;
    return depth;
}

Task<> PieceSegmentView::PlayClosingEffect() {
    if (_cells.empty()) {
        Object().Destroy();
        co_return;
    }
    _settings.count->Object().SetActive(false);
    const auto [left, right] = std::ranges::minmax(_cells, {}, &Cell::x);
    const auto [bottom, top] = std::ranges::minmax(_cells, {}, &Cell::y);
    const int width = right.x - left.x + 1, height = top.y - bottom.y + 1;

    SceneObject& glint = _settings.marks->AddChild("Glint");
    const glm::vec2 size = GlintSize * float(height);
    glint.Add<SpriteRenderer>({.sprite = _settings.skin.Find("pieces/glint"),
                               .tint = WithAlpha(White, GlintOpacity),
                               .size = size,
                               .blend = Blend::Inside,
                               .order = GlintOrder});
    const glm::vec2 middle = OverlayPlacement::MiddleOf(_cells);
    // Takes the glint from just outside the left edge to just outside the right one: a piece of 3
    // x 1 cells has (3 + 1.4375) / 2 = 2.21875.
    const float way = (float(width) + size.x) / 2;
    const auto moveTo = [&glint, middle](float x) { glint.SetPosition(middle + glm::vec2(x, 0)); };
    moveTo(-way);
    Tween::Between(-way, way, GlintSeconds, moveTo).SetEase(Ease::Linear).LinkTo(glint);
    co_await Seconds(CollapseDelay);
    // The object may have been destroyed during the wait, so this comes before any further use of
    // its members.
    if (IsDestroyed()) co_return;

    // The burst starts shortly before the collapse ends.
    const bool collapsesOnY = Random::Get().Chance(0.5f);
    const glm::vec2 scale = Object().Scale();
    Ref<ParticleSystem> burst;
    const auto burstNow = [&] {
        // The burst hangs on the parent, as this object shrinks to a line meanwhile. The flare
        // follows that line: a collapse on y leaves a flat one of the piece's width.
        burst = PieceEffects::PlayClosing(*Object().Parent(), Middle(), _settings.skin, _look.tones,
                                          float(collapsesOnY ? width : height), !collapsesOnY);
    };
    co_await Sequence::Create()
        .Append(
            ScaleTo(Object(), collapsesOnY ? glm::vec2(scale.x, 0) : glm::vec2(0, scale.y), CollapseSeconds)
                .SetEase(Ease::InCubic))
        .InsertCall(CollapseSeconds - BurstLead, burstNow)
        .LinkTo(*this);
    // An empty burst counts as ended: its effect destroys itself, and the call that sets it
    // doesn't run if the sequence is cut short before it.
    co_await Until([burst] { return !burst || !burst->IsAlive(); });
    if (!IsDestroyed()) Object().Destroy();
}

/*
 * Builds particle objects from a few recipes: bits that fly off and fall, lights that flare up and
 * fade in place, and a wreath that spreads one recipe over a circle. The Play functions hang a new
 * object below the given parent, adjust a recipe and add it, then add the component that destroys
 * the object once its particles are gone. Glitter differs: it loops until its owner removes it. No
 * effect is remembered between calls.
 */
#include "board-views/pieces/PieceEffects.h"

#include "board-views/BoardOrder.h"
#include "board-views/themes/BoardSkin.h"
#include "engine/core/Random.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace {

// Destroys its object after the last particle.
class EndsWithParticles final : public Component {
    void OnUpdate() override {
        // The result of Find isn't checked, so this component belongs only on an object that has a
        // particle system.
        if (!Object().Find<ParticleSystem>()->IsAlive()) Object().Destroy();
    }
};

// Lets particles vary between the three tones of one material.
Gradient TonesOf(const Tones& tones) {
    return {{{0, tones.deep}, {0.4f, tones.base}, {1, tones.light}}};
}

// Full size for the first 60% of a life, then down to nothing: a particle that lives 0.5 seconds
// starts to shrink after 0.3.
const AnimationCurve ShrinkAtTheEnd = {{{0, 1, 0, 0}, {0.6f, 1, 0, 0}, {1, 0, -3, 0}}};

SceneObject& AddEffect(SceneObject& board, glm::vec2 place) {
    SceneObject& effect = board.AddChild("Effect");
    // The place is in the world, whereas a child's own position would be relative to the board.
    effect.SetWorldPosition(place);
    return effect;
}

ParticleSystem::Settings Splinters(std::vector<Sprite> sprites, const Tones& tones, int count) {
    // The splinters leave in one burst at time zero. Callers change the returned settings before
    // they add them to an object.
    return {.sprites = std::move(sprites),
            .duration = 0,
            .bursts = {{0, count}},
            .shape = ParticleSystem::Shape::Circle,
            .shapeSize = {0.3f, 0},
            .lifetime = {0.45f, 0.8f},
            .speed = {1, 3},
            .size = {0.24f, 0.42f},
            .rotation = {0, 360},
            .spin = {-160, 160},
            .gravity = {0, -3},
            .drag = 0.9f,
            .startColor = TonesOf(tones),
            .sizeOverLife = ShrinkAtTheEnd,
            .order = BoardOrder::Effects};
}

// A light that flares up and fades where it is.
ParticleSystem::Settings Light(const char* sprite, Color color, float size, float seconds) {
    return {.sprites = {sprite},
            .duration = 0,
            .bursts = {{}},
            .lifetime = seconds,
            .speed = 0,
            .size = size,
            .startColor = color,
            .colorOverLife = Gradient::FadeOut(0.4f),
            .order = BoardOrder::Effects};
}

// Spreads the particles evenly in all directions.
void AddWreath(SceneObject& effect, const ParticleSystem::Settings& particle, int count) {
    const float share = 360.0f / float(count);
    for (int i = 0; i < count; ++i) {
        auto settings = particle;
        settings.shape = ParticleSystem::Shape::Point;
        // Each particle gets its direction from the first 60% of its share, which keeps a gap to
        // the next: 8 particles have 45 degrees each and fly at 0 to 27, 45 to 72 and so on.
        settings.direction = {share * float(i), share * (float(i) + 0.6f)};
        effect.AddChild("Particle").Add<ParticleSystem>(std::move(settings));
    }
}

std::vector<Sprite> Facets(const BoardSkin& skin = {}) {
    return {skin.Find("particles/facet_1"), skin.Find("particles/facet_2"), skin.Find("particles/facet_3")};
}

struct Material {
    std::vector<Sprite> splinters;
    Tones tones;
};

Material MaterialOf(PieceLook::Cover cover) {
    switch (cover) {
        case PieceLook::Cover::Ice:
            return {{"particles/ice_1", "particles/ice_2"}, Materials::Ice};
        case PieceLook::Cover::Crate:
            return {{"particles/wood_1", "particles/wood_2"}, Materials::Wood};
        case PieceLook::Cover::Stone:
            return {{"particles/stone_1", "particles/stone_2"}, Materials::Stone};
        // Mystery and None both end up here.
        default:
            return {Facets(), Materials::Mystery};
    }
}

void PlaySplinters(SceneObject& board, const Material& material, std::span<const glm::vec2> cells, int count,
                   Range size) {
    // The count holds for each cell: with 4, a piece of three cells throws 12 splinters.
    for (const glm::vec2 cell : cells) {
        SceneObject& effect = AddEffect(board, cell);
        auto splinters = Splinters(material.splinters, material.tones, count);
        splinters.size = size;
        effect.Add<ParticleSystem>(std::move(splinters));
        effect.Add<EndsWithParticles>();
    }
}

}  // namespace

ParticleSystem& PieceEffects::PlayClosing(SceneObject& board, glm::vec2 middle, const BoardSkin& skin,
                                          const Tones& tones, float flareLength, bool isFlareUpright) {
    SceneObject& effect = AddEffect(board, middle);
    // Both lights grow with the flare: a length of 3 gives a ring of 2.2 and a flare of 4.5.
    auto ring = Light("particles/ring", tones.base, 1.3f + 0.3f * flareLength, 0.45f);
    ring.sizeOverLife = {{{0, 0.25f, 3, 3}, {1, 1, 0, 0}}};
    auto flare = Light("particles/flare", tones.base, 1.5f + flareLength, 0.35f);
    flare.rotation = isFlareUpright ? 90 : 0;
    // The ring sits on the effect itself and is what the caller gets, to wait for the end. The
    // reference dies with the effect, so it has to be held in something that notices this, as
    // PieceSegmentView does with a Ref.
    auto& burst = effect.Add<ParticleSystem>(std::move(ring));
    effect.AddChild("Flare").Add<ParticleSystem>(std::move(flare));
    effect.AddChild("Glow").Add<ParticleSystem>(Light("particles/spark", White, 1, 0.3f));

    auto facet = Splinters(Facets(skin), tones, 1);
    facet.lifetime = {0.4f, 0.6f};  // the level isn't won before they have ended
    facet.speed = {2.6f, 4.2f};
    AddWreath(effect, facet, 7);
    effect.Add<EndsWithParticles>();
    return burst;
}

void PieceEffects::PlayBreaking(SceneObject& board, PieceLook::Cover cover,
                                std::span<const glm::vec2> cells) {
    PlaySplinters(board, MaterialOf(cover), cells, 4, {0.25f, 0.5f});
}

void PieceEffects::PlayShattering(SceneObject& board, std::span<const glm::vec2> cells, const BoardSkin& skin,
                                  const Tones& tones) {
    PlaySplinters(board, {Facets(skin), tones}, cells, 6, {0.25f, 0.5f});
}

void PieceEffects::PlayHit(SceneObject& board, PieceLook::Cover cover, std::span<const glm::vec2> cells) {
    PlaySplinters(board, MaterialOf(cover), cells, 2, {0.2f, 0.35f});
}

void PieceEffects::AddGlitter(SceneObject& parent, PieceLook::Cover cover, glm::vec2 cell, int order) {
    constexpr float Pause = 6;
    SceneObject& glitter = parent.AddChild("Glitter");
    glitter.SetPosition(cell);
    // Emits about one glint in six seconds and doesn't end by itself, hence no EndsWithParticles.
    // The size starts and ends at zero so that a glint doesn't pop in or out.
    glitter.Add<ParticleSystem>({.sprites = {"balls/glint"},
                                 .looping = true,
                                 .startDelay = Random::Get().Float(0, Pause),  // so that cells aren't in sync
                                 .rate = 1 / Pause,
                                 .shape = ParticleSystem::Shape::Box,
                                 .shapeSize = {0.32f, 0.32f},
                                 .followsObject = true,
                                 .lifetime = {0.9f, 1.3f},
                                 .speed = 0,
                                 .size = {0.3f, 0.5f},
                                 .startColor = MaterialOf(cover).tones.light,
                                 .sizeOverLife = {{{0, 0, 0, 4}, {0.5f, 1, 0, 0}, {1, 0, -4, 0}}},
                                 .order = order + 1});
}

void PieceEffects::PlaySwallowing(SceneObject& piece, glm::vec2 ball, const Tones& tones) {
    SceneObject& effect = AddEffect(piece, ball);
    // Leaves out the deep tone in favour of lighter ones.
    auto splinters = Splinters(Facets(), {tones.base, tones.light, White}, 7);
    splinters.followsObject = true;
    splinters.lifetime = {0.25f, 0.45f};
    splinters.speed = {0.8f, 1.8f};
    splinters.size = {0.12f, 0.22f};
    effect.Add<ParticleSystem>(std::move(splinters));
    effect.Add<EndsWithParticles>();
}

void PieceEffects::PlayUnlocking(SceneObject& board, glm::vec2 lock, const Tones& key) {
    constexpr float Delay = 0.2f;  // the lock swells before it vanishes
    SceneObject& effect = AddEffect(board, lock);
    auto glow = Light("particles/spark", White, 1.2f, 0.3f);
    // PieceLockView::Open swells the lock for 0.12 seconds and shrinks it for 0.16, so if both
    // start together the glow appears at 0.2, halfway through the shrinking.
    glow.startDelay = Delay;
    effect.Add<ParticleSystem>(std::move(glow));
    auto star = Splinters({"particles/star"}, {key.base, key.base, key.light}, 1);
    star.startDelay = Delay;
    star.speed = {1.8f, 3};
    star.gravity = {0, 0};
    AddWreath(effect, star, 8);
    // Relies on IsAlive being true during the delay; otherwise the effect would be gone before its
    // first particle.
    effect.Add<EndsWithParticles>();
}

#include "board-views/pieces/PieceEffects.h"

#include "board-views/BoardOrder.h"
#include "board-views/themes/Materials.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace {

// Takes its object away when the last particle is gone.
class EndsWithParticles final : public Component {
    void OnUpdate() override {
        if (!Object().Find<ParticleSystem>()->IsAlive()) Object().Destroy();
    }
};

// What flies off is of one material, in its three tones.
Gradient TonesOf(const Tones& tones) {
    return {{{0, tones.deep}, {0.4f, tones.base}, {1, tones.light}}};
}

const AnimationCurve ShrinkAtTheEnd = {{{0, 1, 0, 0}, {0.6f, 1, 0, 0}, {1, 0, -3, 0}}};

SceneObject& AddEffect(SceneObject& board, glm::vec2 place) {
    SceneObject& effect = board.AddChild("Effect");
    effect.SetWorldPosition(place);
    return effect;
}

ParticleSystem::Settings Splinters(std::vector<Sprite> sprites, const Tones& tones, int count) {
    return {.sprites = std::move(sprites),
            .duration = 0,
            .bursts = {{0, count}},
            .shape = ParticleSystem::Shape::Circle,
            .shapeSize = {0.3f, 0},
            .lifetime = {0.45f, 0.8f},
            .speed = {1, 3},
            .size = {0.2f, 0.4f},
            .rotation = {0, 360},
            .spin = {-160, 160},
            .gravity = {0, -3},
            .drag = 0.9f,
            .startColor = TonesOf(tones),
            .sizeOverLife = ShrinkAtTheEnd,
            .order = BoardOrder::Effects};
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
        default:
            return {{"particles/facet_1", "particles/facet_2", "particles/facet_3"}, Materials::Mystery};
    }
}

void PlaySplinters(SceneObject& board, PieceLook::Cover cover, std::span<const glm::vec2> cells, int count) {
    const Material material = MaterialOf(cover);
    for (const glm::vec2 cell : cells) {
        SceneObject& effect = AddEffect(board, cell);
        effect.Add<ParticleSystem>(Splinters(material.splinters, material.tones, count));
        effect.Add<EndsWithParticles>();
    }
}

}  // namespace

ParticleSystem& PieceEffects::PlayClosing(SceneObject& board, glm::vec2 middle, const Tones& tones,
                                          float flareLength, bool isFlareUpright) {
    SceneObject& effect = AddEffect(board, middle);
    const auto makeLight = [&](const char* sprite, Color color, float size, float seconds) {
        return ParticleSystem::Settings{.sprites = {sprite},
                                        .duration = 0,
                                        .bursts = {{}},
                                        .lifetime = seconds,
                                        .speed = 0,
                                        .size = size,
                                        .startColor = color,
                                        .colorOverLife = Gradient::FadeOut(0.4f),
                                        .order = BoardOrder::Effects};
    };
    auto ring = makeLight("particles/ring", tones.base, 1.3f + 0.3f * flareLength, 0.45f);
    ring.sizeOverLife = {{{0, 0.25f, 3, 3}, {1, 1, 0, 0}}};
    auto flare = makeLight("particles/flare", tones.base, 1.5f + flareLength, 0.35f);
    flare.rotation = isFlareUpright ? 90 : 0;
    auto& burst = effect.Add<ParticleSystem>(std::move(ring));
    effect.AddChild("Flare").Add<ParticleSystem>(std::move(flare));
    effect.AddChild("Glow").Add<ParticleSystem>(makeLight("particles/spark", White, 1, 0.3f));

    // Each into its own direction, so that they form a wreath.
    constexpr int Facets = 7;
    for (int i = 0; i < Facets; ++i) {
        auto facet = Splinters(MaterialOf(PieceLook::Cover::None).splinters, tones, 1);
        facet.shape = ParticleSystem::Shape::Point;
        facet.direction = {360.0f * float(i) / Facets, 360.0f * (float(i) + 0.6f) / Facets};
        facet.speed = {2.6f, 4.2f};
        facet.size = {0.24f, 0.42f};
        effect.AddChild("Facet").Add<ParticleSystem>(std::move(facet));
    }
    effect.Add<EndsWithParticles>();
    return burst;
}

void PieceEffects::PlayBreaking(SceneObject& board, PieceLook::Cover cover,
                                std::span<const glm::vec2> cells) {
    PlaySplinters(board, cover, cells, 3);
}

void PieceEffects::PlayHit(SceneObject& board, PieceLook::Cover cover, std::span<const glm::vec2> cells) {
    PlaySplinters(board, cover, cells, 2);
}

void PieceEffects::PlayUnlocking(SceneObject& board, glm::vec2 lock, const Tones& key) {
    SceneObject& effect = AddEffect(board, lock);
    auto sparks = Splinters({"particles/star"}, {key.base, key.base, key.light}, 8);
    sparks.speed = {1.5f, 3.5f};
    sparks.gravity = {0, 0};
    effect.Add<ParticleSystem>(std::move(sparks));
    effect.Add<EndsWithParticles>();
}

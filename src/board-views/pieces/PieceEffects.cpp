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
            .speed = {0.8f, 2.6f},
            .size = {0.14f, 0.3f},
            .rotation = {0, 360},
            .spin = {-160, 160},
            .gravity = {0, -3},
            .drag = 0.6f,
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
    auto facets = Splinters({"particles/facet_1", "particles/facet_2", "particles/facet_3"}, tones, 7);
    facets.speed = {1.2f, 3.4f};
    facets.size = {0.2f, 0.42f};
    auto& burst = effect.Add<ParticleSystem>(std::move(facets));
    effect.AddChild("Ring").Add<ParticleSystem>({.sprites = {"particles/ring"},
                                                 .duration = 0,
                                                 .bursts = {{}},
                                                 .lifetime = 0.45f,
                                                 .speed = 0,
                                                 .size = 1.9f,
                                                 .startColor = tones.base,
                                                 .colorOverLife = Gradient::FadeOut(0.4f),
                                                 .sizeOverLife = {{{0, 0.25f, 3, 3}, {1, 1, 0, 0}}},
                                                 .order = BoardOrder::Effects - 1});
    const auto addFlare = [&](const char* name, Color color, float length) {
        effect.AddChild(name).Add<ParticleSystem>({.sprites = {"particles/flare"},
                                                   .duration = 0,
                                                   .bursts = {{}},
                                                   .lifetime = 0.35f,
                                                   .speed = 0,
                                                   .size = length,
                                                   .rotation = isFlareUpright ? 90 : 0,
                                                   .startColor = color,
                                                   .colorOverLife = Gradient::FadeOut(0.3f),
                                                   .order = BoardOrder::Effects + 1});
    };
    addFlare("Flare", tones.base, flareLength + 1.5f);
    addFlare("Glint", White, (flareLength + 1.5f) / 2);
    effect.Add<EndsWithParticles>();
    return burst;
}

void PieceEffects::PlayBreaking(SceneObject& board, PieceLook::Cover cover,
                                std::span<const glm::vec2> cells) {
    PlaySplinters(board, cover, cells, 5);
}

void PieceEffects::PlayHit(SceneObject& board, PieceLook::Cover cover, std::span<const glm::vec2> cells) {
    PlaySplinters(board, cover, cells, 2);
}

void PieceEffects::PlayUnlocking(SceneObject& board, glm::vec2 lock, const Tones& key) {
    SceneObject& effect = AddEffect(board, lock);
    auto sparks = Splinters({"particles/spark", "particles/star"}, key, 10);
    sparks.gravity = {0, 0};
    effect.Add<ParticleSystem>(std::move(sparks));
    effect.Add<EndsWithParticles>();
}

#pragma once

#include "board-views/pieces/PieceLook.h"

#include <glm/vec2.hpp>

#include <span>

class ParticleSystem;
struct BoardSkin;
class SceneObject;

// Particle effects for closing pieces and breaking covers, at places in the world. They belong to the board,
// as the piece may be destroyed before they end, and destroy themselves after their last particle.
namespace PieceEffects {

// Ring, flare and facets of a piece that has collapsed.
ParticleSystem& PlayClosing(SceneObject& board, glm::vec2 middle, const BoardSkin& skin, const Tones& tones,
                            float flareLength, bool isFlareUpright);

// Splinters of a cover: many from every cell when it breaks, a few when it has been hit.
void PlayBreaking(SceneObject& board, PieceLook::Cover cover, std::span<const glm::vec2> cells);
void PlayHit(SceneObject& board, PieceLook::Cover cover, std::span<const glm::vec2> cells);

// Lets a covered cell glitter now and then. The particles belong to `parent` and lie above `order`.
void AddGlitter(SceneObject& parent, PieceLook::Cover cover, glm::vec2 cell, int order);

// Splinters of piece cells that the blaster has destroyed.
void PlayShattering(SceneObject& board, std::span<const glm::vec2> cells, const BoardSkin& skin,
                    const Tones& tones);

// Small splinters around a ball that falls into a piece. Unlike the others they move with the piece.
void PlaySwallowing(SceneObject& piece, glm::vec2 ball, const Tones& tones);

void PlayUnlocking(SceneObject& board, glm::vec2 lock, const Tones& key);

}  // namespace PieceEffects

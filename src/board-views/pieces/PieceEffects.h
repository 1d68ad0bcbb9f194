#pragma once

#include "board-views/pieces/PieceLook.h"

#include <glm/vec2.hpp>

#include <span>

class ParticleSystem;
struct BoardSkin;
class SceneObject;

// What flies about when pieces close and covers break. It lies on the board, not in the piece, which may be
// gone before it ends; each effect goes by itself with its last particle. All places are in the world.
namespace PieceEffects {

// Ring, flare and facets of a piece that has folded up. The flare lies across its width, or stands.
ParticleSystem& PlayClosing(SceneObject& board, glm::vec2 middle, const BoardSkin& skin, const Tones& tones,
                            float flareLength, bool isFlareUpright);

// Splinters of a cover: many from every cell when it breaks, a few when it has been hit.
void PlayBreaking(SceneObject& board, PieceLook::Cover cover, std::span<const glm::vec2> cells);
void PlayHit(SceneObject& board, PieceLook::Cover cover, std::span<const glm::vec2> cells);

// What a shot leaves of these cells of a piece.
void PlayShattering(SceneObject& board, std::span<const glm::vec2> cells, const BoardSkin& skin,
                    const Tones& tones);

void PlayUnlocking(SceneObject& board, glm::vec2 lock, const Tones& key);

}  // namespace PieceEffects

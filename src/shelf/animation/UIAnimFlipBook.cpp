/*
 * Plays the cells of a sprite sheet by moving the visible part of one image. OnUpdate derives the
 * frame from the total time since Play rather than counting updates, so a slow update skips frames
 * instead of delaying the animation.
 */
#include "shelf/animation/UIAnimFlipBook.h"

#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

// Tolerance for rounding errors in the summed frame times.
constexpr double Rounding = 1e-4;

void UIAnimFlipBook::OnCreate() {
    _image = Object().Find<Image>();
}

void UIAnimFlipBook::Play() {
    _time = 0;
    _isPlaying = true;
    ShowFrame(0);
}

void UIAnimFlipBook::Stop() {
    _isPlaying = false;
    ShowFrame(0);
}

void UIAnimFlipBook::OnUpdate() {
    const auto& [columns, rows, totalFrames, framesPerSecond, loops] = _settings;
    const int count = totalFrames > 0 ? totalFrames : columns * rows;
    if (!_isPlaying || count <= 0 || framesPerSecond <= 0) return;
    _time += Clock::Get().DeltaTime();
    // With 8 frames at 10 per second, a sum of 0.79999 already counts as frame 8, which ends the
    // animation or wraps to 0.
    const auto frame = std::int64_t((_time + Rounding) * framesPerSecond);
    if (loops || frame < count) return ShowFrame(int(frame % count));
    // Cleared before the callback, so that a Play() from there isn't undone.
    _isPlaying = false;
    ShowFrame(count - 1);
    OnAnimationFinished();
}

void UIAnimFlipBook::ShowFrame(int frame) const {
    const int columns = _settings.columns, rows = _settings.rows;
    if (!_image || columns <= 0 || rows <= 0) return;
    const glm::vec2 cell = 1.0f / glm::vec2(columns, rows);
    // Cells count along the rows: with 4 columns and 2 rows, frame 5 is column 1, row 1, and its
    // corner is (0.25, 0.5).
    const glm::vec2 corner = glm::vec2(frame % columns, frame / columns) * cell;
    _image->SetCell({corner, corner + cell});
}

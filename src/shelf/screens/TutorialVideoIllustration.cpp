/*
 * Decodes an animated clip into textures on creation and draws the one that fits the elapsed time.
 * OnCreate() fills _frames with pictures and the times at which they end, OnUpdate() advances
 * _time, and Draw() wraps it to the length of the clip and looks up the frame. The first-frame
 * sprite stands in when there are no frames, or while no time has passed since enabling.
 */
#include "shelf/screens/TutorialVideoIllustration.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/device/Resources.h"
#include "engine/draw/SpriteShape.h"
#include "engine/draw/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cmath>

constexpr int ShortestFrame = 20;  // in milliseconds; a clip can ask for none

TutorialVideoIllustration::TutorialVideoIllustration(Settings settings)
    : UIGraphic(White, false), _settings(std::move(settings)) {}

// Defined here because _frames owns textures, and Texture is only declared in the header.
TutorialVideoIllustration::~TutorialVideoIllustration() = default;

void TutorialVideoIllustration::OnCreate() {
    const std::unique_ptr<IMG_Animation, decltype(&IMG_FreeAnimation)> clip(
        IMG_LoadAnimation(Resources::PathOf(_settings.clip).c_str()), &IMG_FreeAnimation);
    if (!clip)
        return Log::Error("[TutorialVideoIllustration] {} can't be played: {}", _settings.clip,
                          IMG_GetError());
    const auto stack = std::make_shared<TextureStack>(glm::ivec2(clip->w, clip->h), clip->count);
    double end = 0;
    for (int i = 0; i < clip->count; ++i) {
        // The conversion makes a copy in a known byte order, so the alpha can be premultiplied in
        // place without touching the clip.
        const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> frame(
            SDL_ConvertSurfaceFormat(clip->frames[i], SDL_PIXELFORMAT_RGBA32, 0), &SDL_FreeSurface);
        SDL_PremultiplyAlpha(frame->w, frame->h, SDL_PIXELFORMAT_RGBA32, frame->pixels, frame->pitch,
                             SDL_PIXELFORMAT_RGBA32, frame->pixels, frame->pitch);
        // Ends add up: delays of 0, 100 and 50 ms give 0.02, 0.12 and 0.17 s. The minimum also
        // keeps the total above zero, which fmod() in Draw() needs as its divisor.
        end += std::max(clip->delays[i], ShortestFrame) / 1000.0;
        _frames.push_back({std::make_unique<Texture>(stack), end});
        _frames.back().picture->Write({0, 0}, {frame->w, frame->h}, frame->pixels);
    }
}

void TutorialVideoIllustration::OnUpdate() {
    _time += Clock::Get().UnscaledDeltaTime();
}

void TutorialVideoIllustration::Draw(DrawList& list, const UIRect& rect, const Paint& paint) const {
    list.SetPaint(paint);
    const Placement place = list.PlacementOf(Object()).Moved(rect.Middle());
    if (_frames.empty() || (_time == 0 && _settings.firstFrame))
        return SpriteShape{.sprite = _settings.firstFrame, .size = rect.Size()}.Draw(list, place);
    const double time = std::fmod(_time, _frames.back().endsAt);
    // Takes the first frame that ends after the time: with ends at 0.02, 0.12 and 0.17 s, a _time
    // of 0.27 wraps to 0.10 and gives the second. The wrapped time stays below the last end, so a
    // frame is always found.
    const auto frame = std::ranges::upper_bound(_frames, time, {}, &Frame::endsAt);
    const glm::vec2 half = rect.Size() / 2.0f;
    list.AddQuad({frame->picture.get(), {0, 0}, {1, 1}},
                 {place.At({-half.x, half.y}), place.At(half), place.At({half.x, -half.y}), place.At(-half)});
}

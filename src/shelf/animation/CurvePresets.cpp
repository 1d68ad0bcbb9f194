/*
 * Turns the control points of cubic Bezier curves into weighted keyframes and offers a table of
 * named curves for animations. BezierRange does the conversion and Bezier narrows it to values
 * from 0 to 1. CurvePresets builds the table with them on its first call, next to curves whose
 * keys are written out by hand. PresetEase looks up a name in that table and wraps the curve as an
 * Ease.
 */
#include "shelf/animation/CurvePresets.h"

#include <algorithm>
#include <stdexcept>
#include <string>

// The least weight of a handle. BezierRange divides by the weights, and x1 = 0 or x2 = 1 would
// make them zero. "MD Decelerate" has x1 = 0 and y1 = 0, so without this its first tangent would
// be 0 / 0; with it the tangent is 0 / 0.01 = 0.
constexpr float MinWeight = 0.01f;

// Each handle becomes a weight, its share of the time, and a tangent, its slope. For 0 to 1 with
// (0.25, 0.1, 0.25, 1) the curve leaves with weight 0.25 and slope 0.1 / 0.25 = 0.4, and arrives
// with weight 0.75 and slope 0. x1 and x2 should lie between 0 and 1, as only the lower end of the
// weights is limited. y1 and y2 may go beyond, which makes a curve overshoot or draw back.
AnimationCurve BezierRange(float from, float to, float x1, float y1, float x2, float y2) {
    // y1 and y2 are shares of the way, so the slopes are scaled by it: from 0.92 to 1 the slope of
    // 0.4 becomes 0.032. The second handle is measured back from the end, hence 1 - x2.
    const float out = std::max(x1, MinWeight), in = std::max(1 - x2, MinWeight), way = to - from;
    return {{{.time = 0, .value = from, .outTangent = way * y1 / out, .outWeight = out},
             {.time = 1, .value = to, .inTangent = way * (1 - y2) / in, .inWeight = in}}};
}

AnimationCurve Bezier(float x1, float y1, float x2, float y2) {
    return BezierRange(0, 1, x1, y1, x2, y2);
}

// The four numbers of a key are time, value, incoming and outgoing tangent. This curve leaves 0
// flat and reaches 1 with a slope of 2.5, so it is fastest at its end.
AnimationCurve EaseIn() {
    return {{{0, 0, 0, 0}, {1, 1, 2.5f, 0}}};
}

// The table is built once and lives until the program ends, so references to its entries stay
// valid. "Snappy", "Gentle", "Punch" and "Anticipation" stand in two groups with equal curves.
// PresetEase takes the first, so a change to only the second has no effect there.
const std::vector<CurveEntry>& CurvePresets() {
    // In the curves with several keys, a sharp turn comes from tangents of opposite sign: "Bounce"
    // hits 1 at 0.36 with a slope of 2.5 and leaves it with -1.5, then turns softly at 0.7 with
    // slopes of 0. "Wobble" starts and ends at 0.5, and "Scale Subtle" starts at 0.92, so neither
    // runs from 0 to 1 like the other curves with keys.
    static const std::vector<CurveEntry> presets{
        {"BezierEase Presets (AE-style)", "Smooth", Bezier(0.25f, 0.1f, 0.25f, 1)},
        {"BezierEase Presets (AE-style)", "Snappy", Bezier(0.19f, 1, 0.22f, 1)},
        {"BezierEase Presets (AE-style)", "Gentle", Bezier(0.39f, 0.575f, 0.565f, 1)},
        {"BezierEase Presets (AE-style)", "Overshoot", Bezier(0.175f, 0.885f, 0.32f, 1.275f)},
        {"BezierEase Presets (AE-style)", "Anticipation", Bezier(0.6f, -0.28f, 0.735f, 0.045f)},
        {"BezierEase Presets (AE-style)", "Punch", Bezier(0.23f, 1, 0.32f, 1)},
        {"BezierEase Presets (AE-style)", "Decelerate", Bezier(0.01f, 0.01f, 0.2f, 1)},
        {"BezierEase Presets (AE-style)", "Accelerate", Bezier(0.4f, 0.01f, 0.95f, 0.95f)},
        {"Standard", "Linear", AnimationCurve::Linear()},
        {"Standard", "Ease Out (Decelerate)", Bezier(0, 0, 0.2f, 1)},
        {"Standard", "Ease In (Accelerate)", Bezier(0.42f, 0, 1, 1)},
        {"Standard", "Ease In Out", Bezier(0.42f, 0, 0.58f, 1)},
        {"Standard", "Ease Out Cubic", Bezier(0.33f, 1, 0.68f, 1)},
        {"Standard", "Ease In Cubic", Bezier(0.32f, 0, 0.67f, 0)},
        {"Standard", "Ease Out Quint", Bezier(0.22f, 1, 0.36f, 1)},
        {"Standard", "Ease Out Expo", Bezier(0.16f, 1, 0.3f, 1)},
        {"Standard", "Ease In Out Quart", Bezier(0.76f, 0, 0.24f, 1)},
        {"Material Design", "MD Standard", Bezier(0.4f, 0, 0.2f, 1)},
        {"Material Design", "MD Decelerate", Bezier(0, 0, 0.2f, 1)},
        {"Material Design", "MD Accelerate", Bezier(0.4f, 0, 1, 1)},
        {"Material Design", "MD Emphasized", Bezier(0.2f, 0, 0, 1)},
        {"Game UI — Enter", "Popup In (Overshoot)", Bezier(0.175f, 0.885f, 0.32f, 1.275f)},
        {"Game UI — Enter", "Slide In", Bezier(0.22f, 1, 0.36f, 1)},
        {"Game UI — Enter", "Notification In", Bezier(0.33f, 1, 0.68f, 1)},
        {"Game UI — Enter", "Snappy", Bezier(0.19f, 1, 0.22f, 1)},
        {"Game UI — Enter", "Scale Subtle (0.92→1)", BezierRange(0.92f, 1, 0.25f, 0.1f, 0.25f, 1)},
        {"Game UI — Exit", "Popup Out", Bezier(0.4f, 0, 1, 1)},
        {"Game UI — Exit", "Slide Out", Bezier(0.55f, 0.085f, 0.68f, 0.53f)},
        {"Game UI — Exit", "Fade Out (Ease In)", EaseIn()},
        {"Game UI — Exit", "Quick Dismiss", Bezier(0.7f, 0, 0.84f, 0)},
        {"Game UI — Feedback", "Button Press (OutBack)", Bezier(0.34f, 1.56f, 0.64f, 1)},
        {"Game UI — Feedback", "Anticipation", Bezier(0.6f, -0.28f, 0.735f, 0.045f)},
        {"Game UI — Feedback", "Gentle", Bezier(0.39f, 0.575f, 0.565f, 1)},
        {"Game UI — Feedback", "Punch", Bezier(0.23f, 1, 0.32f, 1)},
        {"Game UI — Feedback", "Score Roll", Bezier(0.33f, 1, 0.68f, 1)},
        {"Multi-Keyframe", "Bounce",
         AnimationCurve({{0, 0, 0, 0},
                         {0.36f, 1, 2.5f, -1.5f},
                         {0.54f, 0.7f, 0, 0},
                         {0.74f, 1, 1.8f, -0.8f},
                         {0.87f, 0.9f, 0, 0},
                         {1, 1, 0.6f, 0}})},
        {"Multi-Keyframe", "Soft Bounce",
         AnimationCurve({{0, 0, 0, 0},
                         {0.4f, 1, 2, -0.8f},
                         {0.6f, 0.85f, 0, 0},
                         {0.8f, 1, 0.8f, -0.3f},
                         {1, 1, 0.2f, 0}})},
        {"Multi-Keyframe", "Elastic",
         AnimationCurve({{0, 0, 0, 0},
                         {0.3f, 1.15f, 3, -0.5f},
                         {0.5f, 0.92f, -0.3f, 0.3f},
                         {0.7f, 1.05f, 0.3f, -0.15f},
                         {0.85f, 0.98f, -0.1f, 0.1f},
                         {1, 1, 0.1f, 0}})},
        {"Multi-Keyframe", "Heavy Elastic",
         AnimationCurve({{0, 0, 0, 0},
                         {0.22f, 1.2f, 4, -0.6f},
                         {0.38f, 0.85f, -0.5f, 0.4f},
                         {0.52f, 1.1f, 0.4f, -0.3f},
                         {0.66f, 0.93f, -0.2f, 0.15f},
                         {0.8f, 1.03f, 0.15f, -0.08f},
                         {1, 1, 0.05f, 0}})},
        {"Multi-Keyframe", "Overshoot Settle",
         AnimationCurve(
             {{0, 0, 0, 0}, {0.55f, 1.12f, 2, -0.3f}, {0.8f, 0.97f, -0.2f, 0.15f}, {1, 1, 0.1f, 0}})},
        {"Multi-Keyframe", "Anticipation + Overshoot",
         AnimationCurve({{0, 0, 0, 0},
                         {0.2f, -0.1f, -0.3f, 0.5f},
                         {0.6f, 1.12f, 2, -0.3f},
                         {0.82f, 0.97f, -0.2f, 0.1f},
                         {1, 1, 0.1f, 0}})},
        {"Multi-Keyframe", "Snap Back",
         AnimationCurve({{0, 0, 0, 0}, {0.35f, 1.25f, 4, -2}, {0.55f, 0.95f, -1, 0.3f}, {1, 1, 0.1f, 0}})},
        {"Multi-Keyframe", "Heartbeat",
         AnimationCurve({{0, 0, 0, 0},
                         {0.15f, 0.6f, 3, -2},
                         {0.3f, 0.2f, -1, 2},
                         {0.5f, 1, 3, -0.3f},
                         {0.7f, 0.9f, -0.2f, 0.1f},
                         {1, 1, 0.1f, 0}})},
        {"Multi-Keyframe", "Squash Stretch",
         AnimationCurve({{0, 0, 0, 0},
                         {0.25f, 0.8f, 3, 0},
                         {0.4f, 1.18f, 2, -0.5f},
                         {0.6f, 0.94f, -0.3f, 0.2f},
                         {0.78f, 1.04f, 0.2f, -0.1f},
                         {1, 1, 0.05f, 0}})},
        {"Multi-Keyframe", "Pop",
         AnimationCurve(
             {{0, 0, 0, 0}, {0.35f, 1.15f, 4, -0.5f}, {0.65f, 0.97f, -0.3f, 0.1f}, {1, 1, 0.05f, 0}})},
        {"Multi-Keyframe", "Wobble",
         AnimationCurve({{0, 0.5f, 0, 2},
                         {0.12f, 0.65f, 0, -2},
                         {0.28f, 0.35f, -1.5f, 1.2f},
                         {0.44f, 0.58f, 1, -0.8f},
                         {0.6f, 0.43f, -0.6f, 0.4f},
                         {0.78f, 0.53f, 0.3f, -0.15f},
                         {1, 0.5f, -0.05f, 0}})},
        {"Multi-Keyframe", "Rubber Band",
         AnimationCurve({{0, 0, 0, 0},
                         {0.28f, 1.35f, 4, -1},
                         {0.48f, 0.82f, -1, 0.6f},
                         {0.65f, 1.1f, 0.6f, -0.3f},
                         {0.82f, 0.95f, -0.2f, 0.1f},
                         {1, 1, 0.08f, 0}})},
        {"Multi-Keyframe", "Slam",
         AnimationCurve(
             {{0, 0, 0, 0}, {0.2f, 1.02f, 6, -0.3f}, {0.35f, 0.98f, -0.15f, 0.08f}, {1, 1, 0.02f, 0}})},
        {"Multi-Keyframe", "Celebration",
         AnimationCurve({{0, 0, 0, 0},
                         {0.22f, 1.3f, 5, -1.2f},
                         {0.4f, 0.85f, -1, 0.8f},
                         {0.55f, 1.12f, 0.8f, -0.4f},
                         {0.7f, 0.94f, -0.3f, 0.2f},
                         {0.85f, 1.03f, 0.2f, -0.08f},
                         {1, 1, 0.05f, 0}})},
        {"Multi-Keyframe", "Jelly",
         AnimationCurve({{0, 0, 0, 0},
                         {0.3f, 1.08f, 3, -0.2f},
                         {0.5f, 0.94f, -0.25f, 0.15f},
                         {0.68f, 1.04f, 0.15f, -0.08f},
                         {0.84f, 0.98f, -0.08f, 0.04f},
                         {1, 1, 0.03f, 0}})},
    };
    return presets;
}

// Searches by name alone, without the group, and the name must match exactly, including any
// addition in brackets, as in "Button Press (OutBack)".
Ease PresetEase(std::string_view name) {
    const auto found = std::ranges::find(CurvePresets(), name, &CurveEntry::name);
    // An unknown name throws instead of falling back to another curve, so renaming a preset means
    // changing the callers that ask for it.
    if (found == CurvePresets().end()) throw std::logic_error("There is no curve named " + std::string(name));
    return Ease::Curve(found->curve);
}

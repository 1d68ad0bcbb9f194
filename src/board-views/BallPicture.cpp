/*
 * Builds the ball from four icons that fill the same rectangle, added in the order shadow, body,
 * edge, shine. The first three are tinted with the tones of the element's colour, so one set of
 * sprites serves all colours; the shine stays white.
 */
#include "board-views/BallPicture.h"

#include "board-views/ColorUtilities.h"
#include "engine/scene/SceneObject.h"
#include "ui-framework/kit/Kit.h"

SceneObject& AddBallPicture(SceneObject& parent, ElementColor color, UIRect::Settings place) {
    const Tones& tones = ColorUtilities::GetElementTones(color);
    SceneObject& ball = parent.AddChild("Ball");
    ball.Add<UIRect>(place);
    const std::pair<const char*, Color> layers[] = {{"balls/shadow", WithAlpha(tones.deep, 0.3f)},
                                                    {"balls/body", tones.base},
                                                    {"balls/edge", WithAlpha(tones.deep, 0.8f)},
                                                    {"balls/shine", White}};
    for (const auto& [layer, tint] : layers) Kit::AddIcon(ball, layer, UIRect::Settings::Filling(), tint);
    return ball;
}

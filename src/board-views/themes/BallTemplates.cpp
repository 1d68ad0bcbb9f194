/*
 * Builds the template of a ball in one colour and theme. The template's function puts the collider
 * on the root and the pictures on a child, collects references to the parts that change later in
 * the view settings, and finally hands these to a BallView. A theme with its own animal for the
 * colour gets that as the body, otherwise the body is a tinted ball with a gloss.
 */
#include "board-views/themes/BallTemplates.h"

#include "board-views/BallView.h"
#include "board-views/BoardOrder.h"
#include "board-views/ColorUtilities.h"
#include "board-views/SpriteSequenceAnimation.h"
#include "core-play/board/BoardContext.h"
#include "core-play/board/LayerConfig.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Collider.h"

#include <fmt/format.h>

namespace {

constexpr float Radius = 0.4f;  // of the collider; a little more than is visible
constexpr float ShadowOpacity = 0.42f, EdgeOpacity = 0.8f;
constexpr glm::vec2 GlintPlace{-0.13f, 0.17f};

// The values count up from BoardOrder::Balls, so the layers of a ball stack in this order whatever
// the order in which they are added.
enum BallOrder { Shadow = BoardOrder::Balls, Glow, Body, Edge, Shine, StarSide, Star, Token, Mark, Glint };

Ref<SpriteRenderer> Add(SceneObject& parent, Sprite sprite, Color tint, int order) {
    return parent.AddChild(sprite ? sprite.Name() : "Sprite")
        .Add<SpriteRenderer>({.sprite = sprite, .tint = tint, .order = order});
}

SceneObject& AddMark(SceneObject& visual, const char* name, const BoardSkin::Mark& look) {
    SceneObject& mark = visual.AddChild(name);
    mark.SetPosition(look.place);
    mark.SetScale(look.size);
    return mark;
}

// The animal blinks every few seconds, and when a piece takes it.
Ref<SpriteSequenceAnimation> AddBlinking(SpriteRenderer& animal, const Sprite& awake, const Sprite& blink) {
    // With 20 open frames and one closed, the eyes are shut for one frame in 21. The blink is also
    // the jump frame, so it can be shown out of turn.
    std::vector<Sprite> frames(20, awake);
    frames.push_back(blink);
    return animal.Object().Add<SpriteSequenceAnimation>({.frames = std::move(frames), .jumpFrames{blink}});
}

// Plays occasional glints on the token. Their rate depends on the colour, so that balls aren't in sync.
void AddTwinkling(SceneObject& token, ElementColor color) {
    // A colour with the value 3 has the rate 0.5 + 0.05 * 3 = 0.65. Each glint grows from nothing
    // to full size at half its life and shrinks back to nothing.
    token.AddChild("Twinkling")
        .Add<ParticleSystem>({.sprites{"balls/glint"},
                              .looping = true,
                              .rate = 0.5f + 0.05f * float(color),
                              .shape = ParticleSystem::Shape::Circle,
                              .shapeSize{0.5f},
                              .followsObject = true,
                              .lifetime{0.6f, 0.9f},
                              .speed = 0,
                              .size{0.6f, 1},
                              .sizeOverLife = AnimationCurve{{{0, 0, 0, 4}, {0.5f, 1, 0, 0}, {1, 0, -4, 0}}},
                              .order = Glint});
}

}  // namespace

Template BallTemplate(ElementColor color, const BoardSkin& skin) {
    // The skin is copied into the function, but its `art` and `background` are only views, so the
    // text behind them must outlive the template.
    return {"Ball", [color, skin](SceneObject& root) {
                const Tones& tones = ColorUtilities::GetElementTones(color);
                root.SetLayer(LayerConfig::BallBlocked);
                root.Add<CircleCollider>({.radius = Radius, .centre = MiddleOfCell});

                // Moving or scaling this child leaves the collider on the root as it is.
                SceneObject& visual = root.AddChild("Visual");
                visual.SetPosition(MiddleOfCell);
                BallView::Settings view{.color = color, .visual = visual};
                view.shadow = Add(visual, skin.Find("balls/shadow"),
                                  ColorUtilities::ShadowOf(tones.deep, ShadowOpacity), Shadow);
                // Starts fully transparent; it shows once its alpha is raised.
                view.glow = Add(visual, skin.Find("balls/glow"), WithAlpha(tones.base, 0), Glow);
                // FindOwn rather than Find, so that a theme without this animal gets the plain
                // ball and not the default theme's animal. Only one of `animation` and `gloss` can
                // be set, and neither is for an animal without a blink.
                if (const Sprite animal = skin.FindOwn(fmt::format("balls/animal_{}", EnumName(color)))) {
                    const auto body = Add(visual, animal, White, Body);
                    if (const Sprite blink = skin.FindOwn(fmt::format("balls/blink_{}", EnumName(color))))
                        view.animation = AddBlinking(*body, animal, blink);
                } else {
                    Add(visual, skin.Find("balls/body"), tones.base, Body);
                    // Edge and shine share a parent, so one reference reaches both.
                    view.gloss = visual.AddChild("Gloss");
                    Add(*view.gloss, skin.Find("balls/edge"), WithAlpha(tones.deep, EdgeOpacity), Edge);
                    Add(*view.gloss, skin.Find("balls/shine"), White, Shine);
                }
                view.glint = Add(visual, "balls/glint", White, Glint);
                view.glint->Object().SetPosition(GlintPlace);
                view.glint->Object().SetActive(false);

                view.star = AddMark(visual, "Star", skin.star);
                Add(*view.star, "marks/star_deep", tones.deep, StarSide);
                Add(*view.star, "marks/star", White, Star);
                view.seasonToken = Add(visual, "", White, Token);
                // As a child of the token it is switched off along with it by the next line.
                AddTwinkling(view.seasonToken->Object(), color);
                view.seasonToken->Object().SetActive(false);
                // It belongs to the token but has the order of the star, one below Token, and so
                // lies beneath its parent.
                view.seasonRim = Add(view.seasonToken->Object(), "", White, Star);
                view.hand = AddMark(visual, "Hand", skin.hand);
                Add(*view.hand, "marks/hammer_hand", White, Mark);
                view.key = AddMark(visual, "Key", skin.key);
                Add(*view.key, "marks/key_rim", White, Mark);
                // The view gets these three layers one by one, while the rim is reached only
                // through the key.
                view.keyDeep = Add(*view.key, "marks/key_deep", White, Mark);
                view.keyBase = Add(*view.key, "marks/key_base", White, Mark);
                view.keyLight = Add(*view.key, "marks/key_light", White, Mark);
                root.Add<BallView>(std::move(view));
            }};
}

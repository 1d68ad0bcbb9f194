#include "retention/GiftScreen.h"

#include "engine/container/Resolver.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/UITweens.h"
#include "screens/home/Wisdom.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/View.h"

constexpr float GrowSeconds = 0.7f, ShrinkSeconds = 0.6f, Overshoot = 1;
constexpr float SlideSeconds = 0.3f, SlideWay = 1300;
constexpr float Middle = 90;  // above the screen's

using Arrival = GiftScreenLook::Arrival;

namespace {

class GiftTransition final : public Component, public IViewTransition {
public:
    struct Settings {
        Arrival arrival;
    };
    explicit GiftTransition(Settings settings) : _arrival(settings.arrival) {}

    void Inject(Resolver& from) override { from.Fill(_audio); }
    void PlayIn() override {
        _audio->PlaySound(AudioType::PopupOpen);
        if (_arrival == Arrival::Grows) {
            Object().SetScale(0);
            ScaleTo(Object(), glm::vec2(1), GrowSeconds).SetEase(Ease(Ease::OutBack, Overshoot)).Unscaled();
        } else {
            Rect().SetPosition({0, -SlideWay});
            MoveTo(Rect(), {0, 0}, SlideSeconds).SetEase(Ease::OutSine).Unscaled();
        }
    }
    Task<> PlayOut() override {
        _audio->PlaySound(AudioType::PopupClose);
        const Tween going = _arrival == Arrival::Grows
                                ? ScaleTo(Object(), glm::vec2(0), ShrinkSeconds).SetEase(Ease::InCirc)
                                : MoveTo(Rect(), {0, -SlideWay}, SlideSeconds).SetEase(Ease::InSine);
        co_await going.Unscaled().Wait(Token());
    }

private:
    UIRect& Rect() const { return *Object().Find<UIRect>(); }

    Arrival _arrival;
    AudioManager* _audio = nullptr;
};

}  // namespace

SceneObject& AddGiftScreen(SceneObject& view, GiftScreenLook look) {
    Kit::Fades(view, look.seconds);
    SceneObject& ground = view.AddChild("Ground");
    ground.Add<UIRect>(UIRect::Settings::Filling());
    ground.Add<Image>({.tint = look.ground});
    Kit::AddIcon(view, "home/glow", Kit::Middle({1900, 1900}, {0, Middle}), look.rays);
    AddTurningRays(view, Kit::Middle({2800, 2800}, {0, Middle}), look.rays);
    SceneObject& content = view.AddChild("Content");
    content.Add<UIRect>(UIRect::Settings::Filling());
    content.Add<GiftTransition>({.arrival = look.arrival});
    return content;
}

Ref<Button> AddCloseInCorner(SceneObject& safeArea) {
    return Kit::AddRoundButton(safeArea, "hud/icon_close",
                               {.anchorMin{1}, .anchorMax{1}, .position{-92, -76}, .size{112, 112}},
                               Kit::IronBlue);
}

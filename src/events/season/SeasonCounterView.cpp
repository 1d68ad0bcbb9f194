/*
 * Shows how many season tokens the level has given and flies each new one from its ball to the
 * counter. The count is never added up here: Show() reads it from the season service when a level
 * begins and when a token lands. Ball tokens and previews share Fly(), which works on a temporary
 * object on a canvas above the HUD.
 */
#include "events/season/SeasonCounterView.h"

#include "board-views/BallView.h"
#include "engine/container/Resolver.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UITweens.h"
#include "events/season/SeasonService.h"
#include "ui-framework/ViewLayer.h"
#include "ui-framework/kit/Kit.h"

constexpr float CounterSize = 84;
constexpr float PunchScale = 1.5f, HalfPunchSeconds = 0.15f;
constexpr float FlySeconds = 0.5f, FlyScale = 1.2f, SettleSeconds = 0.3f;
constexpr float TrailSeconds = 0.45f;
constexpr float StandaloneScale = 0.45f;  // of the token's art

namespace {

class SeasonCounterView final : public Component {
public:
    struct Settings {
        Ref<Canvas> sky;  // above the HUD
        Ref<UIRect> place;
        Ref<SceneObject> counter;
        Ref<Image> token;
        Ref<UIText> count;
    };
    explicit SeasonCounterView(Settings settings) : _settings(std::move(settings)) {}

    void Inject(Resolver& from) override { from.Fill(_season); }
    void OnCreate() override {
        // The call at the end covers a level that had already begun when the counter was created.
        Listen(_season->OnLevelBegan, &SeasonCounterView::Show);
        Listen(_season->OnTokenLeavesBall, &SeasonCounterView::FlyFromBall);
        Show();
    }
    // Without a sprite there is nothing to fly, so only the counter is refreshed.
    void PlayStandalone(glm::vec2 from, Sprite token) {
        if (!token) return Show();
        const SeasonPresentationEntry* season = _season->Presentation();
        Fly(token, season ? season->tones.base : White, from, StandaloneScale * token.Size().y);
    }

private:
    void Show() {
        // Without a season the last sprite stays, but the count and the visibility are still
        // updated.
        if (const SeasonPresentationEntry* season = _season->Presentation())
            _settings.token->SetSprite(season->token);
        _settings.count->SetText(std::to_string(_season->CollectedThisLevel()));
        _settings.counter->SetActive(_season->CollectedThisLevel() > 0);
    }

    void FlyFromBall(BallView& ball) {
        const Camera* camera = Camera::Main();
        // The flight is optional, the count isn't: if the token can't fly, it is shown at once.
        if (!camera || !_season->Presentation()) return Show();
        const SceneObject& token = ball.SeasonToken().Object();
        // World size becomes pixels and then canvas units: a scale of 0.5 at 100 pixels per unit
        // is 50 pixels, or 25 units on a canvas scaled by 2.
        const float pixels = token.WorldScale().y * camera->PixelsPerUnit();
        const SeasonPresentationEntry& season = *_season->Presentation();
        Fly(season.token, season.tones.base, camera->WorldToScreen(token.WorldPosition()),
            pixels / _settings.sky->Scale());
    }

    // `from` is in screen pixels, `size` in canvas units. The count updates on arrival.
    void Fly(Sprite sprite, Color trailColor, glm::vec2 from, float size) {
        SceneObject& sky = _settings.sky->Object();
        SceneObject& token = sky.AddChild("Token");
        auto& rect = token.Add<UIRect>(Kit::Middle(glm::vec2(size), sky.ToLocal(from)));
        ParticleSystem& trail = AddTrail(token, trailColor);
        const auto picture = Kit::AddIcon(token, sprite, UIRect::Settings::Filling());
        // Taken once, at the start; the token doesn't follow the counter if that moves during the
        // flight.
        const glm::vec2 goal = sky.ToLocal(_settings.place->ScreenPoint({0.5f, 0.5f}));
        // The rectangle keeps its size and only the scale changes. A token of 25 units ends at 84
        // / 25 = 3.36, so `size` has to be above zero.
        const float endScale = CounterSize / size;
        // The token pops for 0.3 s, flies for 0.5 s and settles for 0.3 s, so the count changes
        // after 1.1 s. The token itself is destroyed 0.45 s later.
        Sequence::Create()
            .Append(ScaleTo(token, glm::vec2(PunchScale), HalfPunchSeconds))
            .Append(ScaleTo(token, glm::vec2(1), HalfPunchSeconds).SetEase(Ease::InQuad))
            .AppendCall([&trail] { trail.Play(); })
            .Append(MoveTo(rect, goal, FlySeconds))
            .Join(ScaleTo(token, glm::vec2(endScale * FlyScale), FlySeconds).SetEase(Ease::Linear))
            .AppendCall([&trail] { trail.Stop(); })
            .Append(ScaleTo(token, glm::vec2(endScale), SettleSeconds).SetEase(Ease::OutBounce))
            .AppendCall([this, picture] {
                // Only the picture goes, as the counter now shows the token. The trail is a child
                // of the token and needs it until the last sparks are gone.
                picture->Object().SetActive(false);
                Show();
            })
            .AppendPause(TrailSeconds)
            .AppendCall([&token] { token.Destroy(); })
            .LinkTo(token);
    }

    static ParticleSystem& AddTrail(SceneObject& token, Color color) {
        SceneObject& trail = token.AddChild("Trail");
        // The lengths below are in world units, and this scale brings them to canvas size.
        trail.SetScale(ArtUnitsPerWorldUnit);
        // Fly() starts and stops the sparks, so they don't play on their own. None outlives
        // TrailSeconds, the pause before the token is destroyed.
        return trail.Add<ParticleSystem>({.sprites{"particles/spark"},
                                          .playOnEnable = false,
                                          .looping = true,
                                          .rate = 60,
                                          .shape = ParticleSystem::Shape::Circle,
                                          .shapeSize{0.08f},
                                          .lifetime{TrailSeconds / 2, TrailSeconds},
                                          .speed = 0.1f,
                                          .size{0.15f, 0.35f},
                                          .startColor = color,
                                          .colorOverLife = Gradient::FadeOut(0.2f),
                                          .layer = SortingLayer::OnCanvas});
    }

    Settings _settings;
    SeasonService* _season = nullptr;
};

}  // namespace

// The place stays active while Show() hides the counter inside it, so the first token has a goal
// to fly to. The view sits on the header for the same reason: hiding the counter doesn't disable
// it.
void AddSeasonCounter(SceneObject& header) {
    SceneObject& place = header.AddChild("Season");
    auto& rect = place.Add<UIRect>(Kit::At({78, 198}, glm::vec2(CounterSize)));
    SceneObject& counter = place.AddChild("Counter");
    counter.Add<UIRect>(UIRect::Settings::Filling());
    Kit::AddPlate(counter, Kit::Middle({170, 72}, {57, 0}), 36, Kit::CounterPlate);
    // The picture and the text start empty; Show() fills them.
    const auto token = Kit::AddIcon(counter, {}, UIRect::Settings::Filling());
    const auto count = Kit::AddText(counter, {}, Kit::Figures, Kit::Middle({90, 72}, {88, 0}));
    auto& sky = header.AddChild("Flying tokens").Add<Canvas>({.order = int(ViewLayer::Hud) + 1});
    // Added last, since its settings refer to the objects above. The flying tokens are under the
    // same header, so they don't outlive the view they call on landing.
    header.Add<SeasonCounterView>(
        {.sky = sky, .place = rect, .counter = counter, .token = token, .count = count});
}

// Does nothing if the scenes hold no counter.
void PlayStandaloneSeasonRewardFlyout(glm::vec2 from, Sprite token) {
    if (auto* const counter = Scenes::Get().Find<SeasonCounterView>()) counter->PlayStandalone(from, token);
}

// In pixels, as the preview expects: a screen of 1080 x 2400 gives (540, 1080).
glm::vec2 GetDebugSeasonFlyStartPosition() {
    return Device::Get().ScreenSize() * glm::vec2(0.5f, 0.45f);
}

/*
 * Shows a label and a disc with the combo number when the combo tracker reports a combo, together
 * with a sound, a glow and a burst of particles. AddComboView builds the parts and hands them to a
 * component that listens to the tracker. One tween serves as both the animation and the sign that
 * an announcement is running: until it ends, further combos change the number but start nothing
 * new.
 */
#include "screens/hud/ComboView.h"

#include "core-play/drag/BallComboTracker.h"
#include "engine/container/Resolver.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/Sounds.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "screens/hud/Sparks.h"
#include "sound/SoundSettings.h"
#include "ui-framework/kit/Kit.h"

// Added to the sound's pitch after each completed announcement.
constexpr float PitchStep = 0.05f;
constexpr float BelowHeadLine = 228, BelowCountdown = 300;

namespace {

class ComboView final : public Component {
public:
    struct Settings {
        Ref<OpacityGroup> comboGroup;
        Ref<SceneObject> comboLabel, comboStreak;
        Ref<ParticleSystem> particle;
        Ref<Image> glow;
        Ref<UIText> comboNumber;
        Ref<SceneObject> countdown;
    };
    explicit ComboView(Settings settings) : _settings(std::move(settings)) {}

    void Inject(Resolver& from) override { from.Fill(_sounds); }
    void OnCreate() override {
        _settings.comboGroup->SetOpacity(0);
        Listen(BallComboTracker::Get().OnCombo, &ComboView::Show);
    }
    // Completes the sequence instead of killing it, so that its end state is reached: the group is
    // hidden and the next combo can start a new announcement.
    void OnDisable() override { _playing.Complete(); }

private:
    // While a combo is visible, only its number changes.
    void Show(int combo) {
        // The smallest displayed combo begins a new series, so the pitch starts over.
        // Announcements within one series then sound at 1, 1.05, 1.1 and so on. Numbers that
        // arrive during a running announcement don't raise it.
        if (combo == BallComboTracker::MinDisplayCombo) _pitch = 1;
        _settings.comboNumber->SetText("x" + std::to_string(combo));
        if (_playing) return;
        if (_sounds->IsEnabled()) Sounds::Get().Play("combo", {.pitch = _pitch});
        // Checked for each announcement, because the countdown is switched on and off while the
        // HUD exists.
        const float down = _settings.countdown->IsSwitchedOn() ? BelowCountdown : BelowHeadLine;
        Object().Find<UIRect>()->SetPosition({0, -down});
        _settings.comboGroup->SetOpacity(1);
        // The parts grow from nothing, so each is reset before the group's first visible frame.
        _settings.comboLabel->SetScale(0);
        _settings.comboStreak->SetScale(0);
        _settings.glow->SetOpacity(0);

        const auto scale = [](const Ref<SceneObject>& part, float size, float seconds) {
            return ScaleTo(*part, glm::vec2(size), seconds).SetEase(Ease::InSine);
        };
        const auto fadeGlow = [this](float opacity, float seconds) {
            return FadeTo(*_settings.glow, opacity, seconds).SetEase(Ease::InSine);
        };
        // Takes 0.9 s. The label pops in until 0.2 s, overlapped by the disc from 0.1 s to 0.3 s,
        // each overshooting its size first. The glow is full at 0.25 s and gone at 0.7 s, when
        // label and disc begin to shrink.
        _playing = Sequence::Create()
                       .Append(scale(_settings.comboLabel, 1.3f, 0.15f))
                       .Append(scale(_settings.comboLabel, 1, 0.05f))
                       .Insert(0.1f, scale(_settings.comboStreak, 1.2f, 0.15f))
                       .Insert(0.1f, fadeGlow(1, 0.15f))
                       .InsertCall(0.2f, [this] { _settings.particle->Play(); })  // hidden by the disc
                       .Insert(0.25f, scale(_settings.comboStreak, 1, 0.05f))
                       .Insert(0.5f, fadeGlow(0, 0.2f))
                       .Insert(0.7f, scale(_settings.comboLabel, 0, 0.2f))
                       .Insert(0.7f, scale(_settings.comboStreak, 0, 0.2f))
                       .OnComplete([this] {
                           _settings.comboGroup->SetOpacity(0);
                           _pitch += PitchStep;
                       })
                       .LinkTo(*this);
    }

    Settings _settings;
    SoundService* _sounds = nullptr;
    Tween _playing;
    float _pitch = 1;
};

}  // namespace

// Children are drawn in the order of their creation: glow, label, burst, disc. Changing the order
// would uncover the start of the burst.
void AddComboView(SceneObject& header, SceneObject& countdown) {
    SceneObject& combo = header.AddChild("Combo");
    combo.Add<UIRect>(Kit::Down(BelowHeadLine, {420, 160}));
    combo.SetRotation(4);
    // The group lies over the play area's upper part and must not catch touches meant for what is
    // below it.
    auto& group = combo.Add<OpacityGroup>({.isInteractable = false, .blocksTouches = false});
    const auto glow = Kit::AddIcon(combo, "home/glow", Kit::Middle({380, 380}, {140, 0}), Kit::Gold.light);
    SceneObject& label = combo.AddChild("Label");
    label.Add<UIRect>(Kit::Middle({420, 120}));
    Kit::AddTitlePlate(label, "combo", {.size = 66, .tint = White}, Kit::IronBlue, {20, 0, 156, 0});
    // Shared by the burst and the streak, so the particles start from the disc's centre, which is
    // also the centre of the glow.
    const UIRect::Settings disc = Kit::Middle({160, 160}, {140, 0});
    SceneObject& burst = combo.AddChild("Burst");  // between the label and the disc
    burst.Add<UIRect>(disc);
    // One burst of 8 particles. Fired at 0.2 s and living at most 0.5 s, they are gone at about
    // 0.7 s, when the label and disc start to leave.
    auto& particle = AddSparks(burst, {.sprites{"particles/facet_1", "particles/facet_2"},
                                       .duration = 0.1f,
                                       .bursts{{.count = 8}},
                                       .lifetime{0.3f, 0.5f},
                                       .speed{3, 5},
                                       .size{0.2f, 0.4f},
                                       .spin{-200, 200},
                                       .drag = 0.4f});
    SceneObject& streak = combo.AddChild("Streak");
    streak.Add<UIRect>(disc);
    Kit::AddGoldDisc(streak);
    const auto number =
        Kit::AddText(streak, {}, {.size = 80, .tint = Kit::Gold.text}, UIRect::Settings::Filling(14));
    combo.Add<ComboView>({.comboGroup = group,
                          .comboLabel = label,
                          .comboStreak = streak,
                          .particle = particle,
                          .glow = glow,
                          .comboNumber = number,
                          .countdown = countdown});
}

/*
 * Builds the settings popup: switches for sound, music and vibration, a button that leads to the
 * language popup, and the version. On opening, the presenter copies the current settings into the
 * switches, and from then on each change goes straight to its service, with no confirmation. The
 * language name is also refreshed while the popup is open, as the language popup can change it
 * from above.
 */
#include "screens/SettingsPopup.h"

#include "SharedCode/BrindlemoorGlobalOptions.h"
#include "engine/ui/Button.h"
#include "framework/haptics/HapticsSettings.h"
#include "framework/texts/ITexts.h"
#include "screens/GameScreens.h"
#include "sound/AudioManager.h"
#include "sound/SoundSettings.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/kit/ToggleSwitchView.h"

// Rows are RowStep apart from top to top, which leaves a gap of 164 - 140 = 24 between them.
constexpr float RowHeight = 140, RowStep = 164, FirstRow = 140, PanelHeight = 930;

namespace {

struct Parts {
    Ref<ToggleSwitchView> soundToggle, musicToggle, vibrationToggle;
    Ref<SceneObject> vibrationRow, below;  // `below` moves up if vibration isn't available
    Ref<UIRect> panel;
    Ref<UIText> language, version;
    Ref<Button> languageButton, close;
};

// Places row `number`, counted from zero, by its centre: row 0 at 140 + 70 = 210, row 1 at 374 and
// row 2 at 538. Just the switch is returned; the row itself is reachable as its parent.
Ref<ToggleSwitchView> AddSwitch(SceneObject& card, const char* icon, std::string term, int number) {
    SceneObject& row = Kit::AddRowPlate(
        card, Kit::Down(FirstRow + RowHeight / 2 + RowStep * float(number), {800, RowHeight}));
    Kit::AddIcon(row, icon, Kit::At({74, RowHeight / 2}, {92, 92}), Kit::Ink);
    Kit::AddText(row, std::move(term), Kit::TextLook{.size = 50}.Left(),
                 Kit::At({340, RowHeight / 2}, {396, 100}));
    return Kit::AddToggle(row, Kit::At({697, RowHeight / 2}, {158, 96}));
}

Template MakePopup() {
    return {
        "Settings", [](SceneObject& root) {
            SceneObject& card =
                Kit::AddCard(root, {.title = "settings.title", .size{900, PanelHeight}, .isHeard = true});
            Parts parts{.soundToggle = AddSwitch(card, "ui/icon_sound", "settings.sound", 0),
                        .musicToggle = AddSwitch(card, "ui/icon_music", "settings.music", 1),
                        .vibrationToggle = AddSwitch(card, "ui/icon_vibration", "settings.vibration", 2)};
            // AddSwitch returns no row, so it is found through the switch. This holds as long as
            // the switch is a direct child of the row plate.
            parts.vibrationRow = *parts.vibrationToggle->Object().Parent();
            parts.panel = *card.Find<UIRect>();
            // Anchored to the lower edge, which moves up when a row is missing.
            SceneObject& below = card.AddChild("Below");
            below.Add<UIRect>(Kit::Bottom(0, {900, 300}));
            // The button is created without a label of its own, because its face is composed below
            // from an icon, a title, the current language and an arrow.
            parts.languageButton = Kit::AddButton(below, {}, Kit::Down(82, {800, 128}), {.tones = Kit::Soft});
            SceneObject& face = parts.languageButton->Object();
            Kit::AddIcon(face, "ui/icon_globe", Kit::At({74, 64}, {92, 92}), Kit::Ink);
            Kit::AddText(face, "settings.language", Kit::TextLook{.size = 50}.Left(),
                         Kit::At({320, 64}, {356, 90}));
            parts.language = Kit::AddText(face, {}, Kit::TextLook{.size = 42, .tint = Kit::Quiet}.Right(),
                                          Kit::At({580, 64}, {250, 90}));
            Kit::AddIcon(face, "ui/icon_next", Kit::At({744, 64}, {64, 64}), Kit::Quiet);
            parts.version = Kit::AddText(below, {}, Kit::Hint, Kit::Down(226, {400, 50}));
            parts.close = Kit::AddCloseButton(card);
            root.Add<ViewOf<Parts>>(parts);
        }};
}

class SettingsPresenter final : public PresenterBase<Parts> {
public:
    SettingsPresenter(ViewOf<Parts>& view, SoundService& sounds, MusicService& music,
                      HapticsSettings& haptics, AudioManager& audio, ITexts& texts, GameScreens& screens)
        : PresenterBase(view),
          _sounds(sounds),
          _music(music),
          _haptics(haptics),
          _audio(audio),
          _texts(texts),
          _screens(screens) {}

private:
    void OnInitialize() override {
        // The status is read once, on opening. It decides both whether the row exists for the
        // player and how its switch starts.
        const HapticStatus vibration = _haptics.GetStatus();
        if (vibration == HapticStatus::Unavailable) {
            View().vibrationRow->SetActive(false);
            // Removes the height of exactly one row: 930 - 164 = 766. This works without moving
            // other switches because vibration is the last row.
            View().panel->SetSize({900, PanelHeight - RowStep});
        }
        Follow(View().soundToggle, _sounds.IsEnabled(), [this](bool isOn) { _sounds.SetEnabled(isOn); });
        Follow(View().musicToggle, _music.IsEnabled(), [this](bool isOn) { _music.SetEnabled(isOn); });
        // If vibration is unavailable, the hidden switch is simply set to off.
        Follow(View().vibrationToggle, vibration == HapticStatus::Enabled,
               [this](bool isOn) { _haptics.SetSetting(isOn); });

        const BrindlemoorGlobalOptions version;
        // The last number is fixed: logic version 12 with patch version 3 reads "v 12.3.0".
        View().version->SetText(
            fmt::format("v {}.{}.0", version.clientLogicVersion, version.clientPatchVersion));
        Listen(View().languageButton->OnClicked, [this] { _screens.HandleLanguageScreen(); });
        Listen(View().close->OnClicked, &SettingsPresenter::Close);
        // The language popup opens above this one, which stays open and must show the new name
        // when the player returns.
        Listen(_texts.OnChanged, &SettingsPresenter::ShowLanguage);
        ShowLanguage();
    }
    // The click is played before the change is applied, so switching sounds off is still audible.
    void Follow(const Ref<ToggleSwitchView>& toggle, bool isOn, std::function<void(bool)> set) {
        // The starting state is applied before the listener is added, so opening the popup neither
        // plays the click nor writes the setting back.
        toggle->ApplyStateImmediate(isOn);
        Listen(toggle->OnToggleChanged, [this, set = std::move(set)](bool changed) {
            _audio.PlaySound(AudioType::Button);
            set(changed);
        });
    }
    // Shows the full name with its region, unlike the rows of the language popup. If the chosen id
    // isn't in the list, the text stays as it was.
    void ShowLanguage() {
        for (const Language& language : _texts.Languages())
            if (language.id == _texts.ChosenLanguage()) View().language->SetText(language.name);
    }

    SoundService& _sounds;
    MusicService& _music;
    HapticsSettings& _haptics;
    AudioManager& _audio;
    ITexts& _texts;
    GameScreens& _screens;
};

}  // namespace

ViewEntry SettingsPopup() {
    // The popup has a layer of its own, different from that of the language popup it opens.
    return MakeView<Parts, SettingsPresenter>(SettingsViewId, ViewKind::Popup, MakePopup(),
                                              {.layer = ViewLayer::Settings});
}

/*
 * Plays one and the same finger gesture on a button for each play type and counts the pulses that
 * reach the vibrator. The effect gets its player from the scene's services, and the player asks
 * the settings.
 */
#include "shelf/effects/ConfiguredHapticEffect.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "framework/HapticsTest.h"
#include "stage/Stage.h"

// A finger presses the button in the middle of the screen, leaves it, comes back and lets go.
TEST_F(HapticsTest, ButtonsVibrateIfTheirSettingsSaySo) {
    constexpr glm::vec2 Middle{540, 1170}, Beside{540, 200};
    // The finger enters twice, with the press and on its return. It also exits twice, since the
    // return is followed by another end. Combined flags add up: one click and one release make 2.
    const std::pair<PlayType, std::size_t> cases[] = {
        {PlayType::OnEnable, 1},
        {PlayType::OnDisable, 1},
        {PlayType::OnClick, 1},
        {PlayType::OnRelease, 1},
        {PlayType::OnPointerEnter, 2},
        {PlayType::OnPointerExit, 2},
        {PlayType::OnClick | PlayType::OnRelease, 2},
    };
    for (const auto& [playType, pulses] : cases) {
        Stage stage;
        HapticsSettings settings(vibrator, storages, configs, analytics);
        const auto player = MakeKept<HapticsEffectPlayer>(vibrator, settings, configs);
        SceneObject* button = nullptr;
        stage.Play({"Game", [&, playType = playType](SceneObject& root, ContainerBuilder& services) {
                        services.AddExisting(*player);
                        SceneObject& canvas = root.AddChild("Canvas");
                        canvas.Add<Canvas>();
                        button = &canvas.AddChild("Button");
                        button->Add<UIRect>({.size{200, 100}});
                        button->Add<Image>();
                        button->Add<ConfiguredHapticEffect>({.playType = playType});
                    }});
        stage.Frame();
        stage.Press(Middle);
        stage.Move(Beside);
        stage.Move(Middle);
        stage.Release();
        // OnDisable has its moment here, so the pulses are counted afterwards.
        button->SetActive(false);
        // One colon is counted per recorded pulse. The exchange empties the record, so the next
        // case starts from zero.
        EXPECT_EQ(std::ranges::count(std::exchange(vibrator.pulses, {}), ':'), pulses) << int(playType);
    }
}

/*
 * Builds small scenes for animation tests and plays lists of animations in them. ExpectLengths
 * plays each preset alone on its own stage and compares the reported durations with the moments at
 * which the completion events arrive. SaveSheets puts all of them in a grid on one stage and saves
 * pictures while they run. Both build the animations under an inactive canvas and activate it
 * afterwards, so that nothing starts before the scene and its listeners are ready.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIText.h"
#include "stage/Stage.h"
#include "ui-framework/animation/UIAnimBase.h"

#include <gtest/gtest.h>

// Stands for an event that doesn't come. Real moments are counted from the start of a show or
// hide, so they aren't negative.
inline constexpr float Never = -1;

// The box carries an OpacityGroup from the start, because the fade test looks it up to read the
// opacity.
inline SceneObject& AddBox(SceneObject& parent, glm::vec2 size = glm::vec2(110), Color tint = Rgb(0x3f7fbf),
                           glm::vec2 position = {0, 0}) {
    SceneObject& box = parent.AddChild("Box");
    box.Add<UIRect>({.position = position, .size = size});
    box.Add<OpacityGroup>();
    box.Add<Image>({.tint = tint});
    return box;
}

// The row is centred on its parent: three boxes are placed at x = -60, 0 and 60, and a single one
// at 0.
inline std::vector<Ref<SceneObject>> AddRow(SceneObject& parent, int count) {
    std::vector<Ref<SceneObject>> row;
    for (int i = 0; i < count; ++i)
        row.push_back(
            AddBox(parent, glm::vec2(50), Rgb(0xbf7f3f), {float(i) * 60 - 30 * float(count - 1), 0}));
    return row;
}

// An animation with its expected durations, which is played on a small stage.
struct Preset {
    std::string name;
    // Builds the scene under the given place and returns the animation in it. It can be called
    // again for another stage, so it must not keep objects of an earlier one.
    std::function<UIAnimBase&(SceneObject& place)> make;
    // The durations are what the animation reports, the other two are when its events come. They
    // can differ: GlowBurst reports 0.7 but completes at 1.
    float showDuration, shownAt, hideDuration, hiddenAt;
};

inline SceneObject& AddText(SceneObject& parent) {
    SceneObject& text = parent.AddChild("Text");
    text.Add<UIRect>({.size{240, 100}});
    text.Add<UIText>({.text = "Well done", .size = 44, .tint = Rgb(0x3a4189)});
    return text;
}

// T can't be deduced from its Settings, so callers name it. The settings are copied into the
// function, which may run long after this call.
template <class T>
auto OnText(typename T::Settings settings) {
    return [settings](SceneObject& place) -> UIAnimBase& { return AddText(place).Add<T>(settings); };
}

template <class T>
auto On(typename T::Settings settings = {}) {
    return [settings](SceneObject& place) -> UIAnimBase& { return AddBox(place).Add<T>(settings); };
}

// Returns the canvas inactive. The caller fills it and then activates it, or nothing on it will
// play.
inline SceneObject& AddCanvas(Stage& stage) {
    SceneObject& canvas = stage.PlayEmpty().AddChild("Canvas");
    canvas.Add<Canvas>();
    canvas.SetActive(false);
    return canvas;
}

// Checks that the animations take as long as they report.
inline void ExpectLengths(const std::vector<Preset>& presets) {
    for (const Preset& preset : presets) {
        SCOPED_TRACE(preset.name);
        Stage stage;
        SceneObject& canvas = AddCanvas(stage);
        UIAnimBase& anim = preset.make(canvas);
        float shownAt = Never, hiddenAt = Never, begin = 0;
        // Reads begin by reference, so setting it anew before the hide restarts the clock for both
        // handlers.
        const auto now = [&] { return float(Clock::Get().Time()) - begin; };
        const Subscription shown = anim.OnShowComplete.Subscribe([&] { shownAt = now(); });
        const Subscription hidden = anim.OnHideComplete.Subscribe([&] { hiddenAt = now(); });

        const auto expectAt = [](float moment, float expected) {
            // An event is noticed only in a frame, so it may be about one frame off. With Never
            // the tolerance is 0, and a single event makes the check fail.
            EXPECT_NEAR(moment, expected, expected == Never ? 0 : Stage::FrameSeconds * 1.01);
        };
        // Taken before the activation, because that already starts some animations.
        begin = float(Clock::Get().Time());
        canvas.SetActive(true);
        anim.Show();  // some don't start by themselves
        EXPECT_NEAR(anim.ShowDuration(), preset.showDuration, 1e-4);
        EXPECT_NEAR(anim.HideDuration(), preset.hideDuration, 1e-4);
        // Ends at the event or at the limit of 5. In the second case shownAt is still Never, and
        // the next check compares that.
        stage.RunUntil([&] { return shownAt != Never; }, 5);
        expectAt(shownAt, preset.shownAt);

        begin = float(Clock::Get().Time());
        // Forgets a hide event that came during the show, so that only one after Hide() counts.
        hiddenAt = Never;
        anim.Hide();
        stage.RunUntil([&] { return hiddenAt != Never; }, 3);
        expectAt(hiddenAt, preset.hiddenAt);
    }
}

// An animation that neither shows nor hides anything.
struct Sample {
    std::string name;
    // Returns nothing, since SaveSheets doesn't call Show() on a sample: it has to start by itself
    // when the canvas becomes active.
    std::function<void(SceneObject& place)> add;
};

// Saves all animations on one sheet, at several moments of a show: NAME-0.05.png and so on.
inline void SaveSheets(std::string_view name, const std::vector<Preset>& presets,
                       const std::vector<Sample>& others) {
    constexpr int Columns = 4;
    constexpr float Width = 260, Height = 230;
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& ground = canvas.AddChild("Ground");
    ground.Add<UIRect>(UIRect::Settings::Filling());
    ground.Add<Image>({.tint = Rgb(0xe8ecf0)});
    int count = 0;
    const auto addPlace = [&](const std::string& name) -> SceneObject& {
        SceneObject& cell = canvas.AddChild(name);
        // Cells fill rows from the top left corner, with y going down into the negative. The sixth
        // one has count 5: column 1 and row 1, so x = 150 + 260 = 410 and y = -180 - 230 = -410.
        const glm::vec2 position{150 + float(count % Columns) * Width,
                                 -180 - float(count / Columns) * Height};
        ++count;
        cell.Add<UIRect>({.anchorMin{0, 1}, .anchorMax{0, 1}, .position = position, .size{Width, Height}});
        SceneObject& label = cell.AddChild("Label");
        label.Add<UIRect>({.position{0, -95}, .size{Width, 30}});
        label.Add<UIText>({.text = name, .size = 26, .tint = Rgb(0x202030)});
        SceneObject& place = cell.AddChild("Place");
        place.Add<UIRect>({.size{Width, Height}});
        return place;
    };
    std::vector<Ref<UIAnimBase>> shown;
    for (const Preset& preset : presets) shown.push_back(preset.make(addPlace(preset.name)));
    for (const Sample& sample : others) sample.add(addPlace(sample.name));
    canvas.SetActive(true);
    // All shows start in the same frame, so one picture shows every animation at the same moment.
    for (const Ref<UIAnimBase>& anim : shown) anim->Show();
    double before = 0;
    // The moments must ascend, as the stage runs only for the difference: 0.05, then 0.1, then
    // 0.15 and so on.
    for (const double moment : {0.05, 0.15, 0.3, 0.6, 1.2, 2.2}) {
        stage.Run(moment - before);
        before = moment;
        stage.SavePicture(fmt::format("{}-{:.2f}", name, moment));
    }
}

/*
 * Puts the debug controls together on one scrolling tab page and plays through them in a single
 * long test. The fixture builds a debug root with two tabs, and Add() appends a control to the
 * second. Tap() finds things by the text they show, so a step depends on what earlier steps left
 * on screen. Results are read from the device's clipboard, the texts on screen and the values of
 * the controls.
 */
#include "debug/DebugRoot.h"
#include "debug/controls/ConsoleView.h"
#include "debug/controls/CopyField.h"
#include "debug/controls/DarkDropdownField.h"
#include "debug/controls/DateTimePicker.h"
#include "debug/controls/DebugKit.h"
#include "debug/controls/ExpandableView.h"
#include "debug/controls/FileView.h"
#include "debug/controls/TabView.h"
#include "debug/controls/TextField.h"
#include "debug/controls/TimelineView.h"
#include "engine/device/DataFile.h"
#include "engine/device/Device.h"
#include "engine/device/Keyboard.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIScroll.h"
#include "engine/ui/UIText.h"
#include "stage/Stage.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/kit/ToggleSwitchView.h"

#include <gtest/gtest.h>

namespace {

UIText* FindText(std::string_view text) {
    for (auto* found : Scenes::Get().FindAll<UIText>())
        if (found->Text() == text) return found;
    return nullptr;
}

// Each test adds its control to an empty page.
class DebugControls : public testing::Test {
protected:
    DebugControls() {
        stage.PlayEmpty();
        SceneObject& root = AddDebugRoot(Scenes::Get().Root(), "Tools", 0);
        root.Add<Image>({.tint = DebugKit::Ground});
        tabs = TabView::Add(root, UIRect::Settings::Filling());
        tabs->AddPage("Other");
        page = tabs->AddPage("Controls");
    }
    // Appends a gap and then a new column for the control, so the page's last child belongs to
    // whatever was added last.
    template <class Control>
    Control& Add(typename Control::Settings settings) {
        page->AddChild("Gap").Add<UIRect>(DebugKit::Across(8));
        return DebugKit::AddColumn(*page, 4).Add<Control>(std::move(settings));
    }
    // Taps the element with this text, or a sibling of it.
    void Tap(std::string_view text, int beside = 0) {
        UIText* const found = FindText(text);
        ASSERT_TRUE(found) << "Nothing says " << text;
        const SceneObject* object = &found->Object();
        // Parts without a text of their own, such as a toggle, are reached from a text beside
        // them: -1 is the sibling just before it, 1 the one just after.
        if (beside != 0) object = &object->Parent()->Child(object->SiblingIndex() + beside);
        const auto& rect = *object->Find<UIRect>();
        object->FindAbove<UIScroll>() ? object->FindAbove<UIScroll>()->ShowInMiddle(rect)
                                      : Canvas::LayOutAll();
        Canvas::LayOutAll();
        stage.Tap(rect.ScreenPoint({0.5f, 0.5f}));
        stage.Run(0.1);
    }

    Stage stage;
    Ref<TabView> tabs;
    Ref<SceneObject> page;
};

}  // namespace

TEST_F(DebugControls, AnswerTouches) {
    // Has to be written before the FileView asks for it, which it does without the .json ending.
    DataFile(stage.DataFolder() / "Stats/stats.json").Write(R"({"wins":[3,{}]})");
    const DateTime now = DateTime::UtcNow();
    Add<CopyField>({.label = "Player", .text = "p-17"});
    Add<CopyField>({.label = "Team"});
    auto& begins = Add<DateTimePicker>({.label = "Begins", .showTime = true});
    begins.SetValue(DateTime::Of(2024, 3, 31, 23h + 59min));
    auto& boosters = Add<ExpandableView>({.label = "Boosters"});
    boosters.SetExpandedHeight(110);
    boosters.SetValue(std::vector<int>{4, 5});
    Add<FileView>({}).SetFile("Stats/stats");
    Add<TimelineView>({}).SetData({{now - 90min, now - 30min, {0.9f, 0.4f, 0.3f, 1}},
                                   {now - 30min, now + 45s, {0.3f, 0.8f, 0.5f, 1}},
                                   {now + 45s, now + 3h, DebugKit::Accent}});
    Add<DarkDropdownField>({.label = "Theme", .options{"wood", "glass", "stone"}});
    Add<TextField>({.label = "Note", .text = "Ada"});
    SceneObject& row = DebugKit::AddRow(*page, 40, 10);
    DebugKit::AddText(row, "Sound", 13);
    const auto sound = Kit::AddToggle(row, {.size{56, 30}});
    Add<ConsoleView>({.maxEntries = 2}).SetTag("NAV");
    // The controls sit on the second tab, so it is brought up before they are touched.
    Tap("Controls");
    Log::Message("[NAV] home opens");
    Log::Warning("[NAV] home is slow");
    // The tag is matched with its case, so this line takes neither of the two places in the
    // console.
    Log::Message("[nav] speaks of something else");
    Log::Message("[NAV] home closes");
    stage.Run(0.1);
    EXPECT_FALSE(FindText("[NAV] home opens")) << "only the last two are shown";

    // One touch and what must hold after it: the clipboard's content and a text on screen. The
    // clipboard isn't reset between cases, so a touch that copies nothing expects the value from
    // before.
    struct Case {
        const char* touched;
        int beside;
        const char *copied, *shown;
    };
    // The date carries through the cases. One month back from 31 March 2024 gives 29 February, as
    // the day is cut to the leap year's last, and going forward again keeps the 29. A year back
    // makes it 29 March 2023, and one minute past 23:59 then turns the day to 30.
    for (const Case& each : std::initializer_list<Case>{
             {"--", 0, "", "int [2]"},
             {"p-17", 0, "p-17", "p-17"},
             {"MAR", -1, "p-17", "29"},
             {"FEB", 1, "p-17", "MAR"},
             {"2024", -1, "p-17", "2023"},
             {"59", 1, "p-17", "30"},
             {"Boosters", 0, "p-17", "[\n  4,\n  5\n]"},
             {"[\n  4,\n  5\n]", 0, "[\n  4,\n  5\n]", "Boosters"},
             {"wood", 0, "[\n  4,\n  5\n]", "glass"},
             {"glass", 0, "[\n  4,\n  5\n]", "glass"},
             {"Ada", 0, "[\n  4,\n  5\n]", "Ada|"},
             {"[NAV] home is slow", 0, "[NAV] home is slow", "[NAV] home closes"},
             {"{\n  \"wins\": [\n    3,\n    {}\n  ]\n}", 0, "{\n  \"wins\": [\n    3,\n    {}\n  ]\n}",
              "-1h30m"},
         }) {
        SCOPED_TRACE(each.touched);
        Tap(each.touched, each.beside);
        EXPECT_EQ(Device::Get().Copied(), each.copied);
        EXPECT_TRUE(FindText(each.shown)) << each.shown;
    }
    // 26 hours are one day of 24 and 2 hours more.
    EXPECT_EQ(TimelineView::FormatRelative(now + 26h, now), "+1d2h");

    const DateTime ends[] = {DateTime::Of(1, 1, 1, 10h), DateTime::Of(9999, 12, 31, 10h)};
    for (const DateTime end : ends) {
        // These are the first and the last month that a DateTime can hold, so a step beyond them
        // must leave the value as it was.
        begins.SetValue(end);
        Tap(end == ends[0] ? "JAN" : "DEC", end == ends[0] ? -1 : 1);
        EXPECT_EQ(begins.Value(), end) << "the calendar ends here";
    }
    // The toggle was added to the row right after its label, hence the sibling at 1.
    Tap("Sound", 1);
    EXPECT_TRUE(sound->IsOn());
    page->FindAbove<UIScroll>()->SetOffset(0);
    stage.SavePicture("debug-controls");

    const UIText& line = *FindText("[NAV] home closes");
    page->FindAbove<UIScroll>()->ShowInMiddle(*line.Object().Find<UIRect>());
    Canvas::LayOutAll();
    stage.Press(line.Object().Find<UIRect>()->ScreenPoint({0.2f, 0.5f}));
    // Holding the line this long copies the whole tagged log instead of the one line. The first
    // message is in it although the console shows just two entries.
    stage.Run(0.6);
    stage.Release();
    EXPECT_EQ(Device::Get().Copied(), "[NAV] home opens\n[NAV] home is slow\n[NAV] home closes\n");
    // This message has to empty the console. As a plain new entry it would leave "home closes" in
    // the second place.
    Log::Message("[NAV] Clear console");
    stage.Run(0.1);
    EXPECT_FALSE(FindText("[NAV] home closes"));

    // The end of the page stays visible above the keyboard.
    const UIRect& last = *page->Child(page->ChildCount() - 1).Find<UIRect>();
    // Heights grow upwards here, so the end of the page starts out in the lower part of the
    // screen, where the keyboard would cover it.
    EXPECT_LT(last.ScreenPoint({0, 0.5f}).y, 0.45f * Device::Get().ScreenSize().y);
    Keyboard::Get().SetOnScreen(true);
    stage.Run(0.1);
    Canvas::LayOutAll();
    EXPECT_GT(last.ScreenPoint({0, 0.5f}).y, 0.45f * Device::Get().ScreenSize().y);
    Keyboard::Get().SetOnScreen(false);
    stage.Run(0.1);
    Canvas::LayOutAll();
    EXPECT_LT(last.ScreenPoint({0, 0.5f}).y, 0.45f * Device::Get().ScreenSize().y);
}

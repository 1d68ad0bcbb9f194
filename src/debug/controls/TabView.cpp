/*
 * Keeps all pages in one scrolling column below a bar of buttons. Switching only changes which
 * page is active and how the buttons are tinted, so hidden pages keep their contents. A page is
 * known by its index in order of adding; pages are never removed, so the button handlers can hold
 * that number.
 */
#include "debug/controls/TabView.h"

#include "debug/controls/DebugKit.h"
#include "debug/controls/KeyboardAvoidance.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

constexpr float BarHeight = 40, SideMargin = 10;

TabView& TabView::Add(SceneObject& parent, UIRect::Settings place, float roomRight) {
    SceneObject& object = parent.AddChild("Tabs");
    object.Add<UIRect>(place);
    return object.Add<TabView>({roomRight});
}

TabView::TabView(Settings settings) {
    // The width leaves SideMargin on both sides and the requested room: 40 for a button makes the
    // bar 60 narrower than the view.
    _bar = DebugKit::AddSidewaysScroll(Object(),
                                       {.anchorMin{0, 1},
                                        .anchorMax{1, 1},
                                        .pivot{0, 1},
                                        .position{SideMargin, 0},
                                        .size{-2 * SideMargin - settings.roomRight, BarHeight}},
                                       6);
    _column =
        DebugKit::AddScroll(Object(), {.anchorMin{0}, .anchorMax{1}, .pivot{0.5f, 0}, .size{0, -BarHeight}});
    // Added to the window, not the column, because it looks for the UIScroll on its own object.
    _column->Parent()->Add<KeyboardAvoidance>();
}

SceneObject& TabView::AddPage(std::string caption) {
    const int number = int(_pages.size());
    Button& button = DebugKit::AddButton(*_bar, std::move(caption), [this, number] { SwitchTo(number); });
    _pages.push_back({button.Object(), DebugKit::AddColumn(*_column, 0, SideMargin)});
    // _current starts at 0, so the first page added is shown and the following ones start hidden.
    Show(number, number == _current);
    return *_pages.back().contents;
}

void TabView::SetCaption(int page, std::string caption) {
    DebugKit::SetText(*_pages.at(std::size_t(page)).button, std::move(caption));
}

void TabView::SwitchTo(int page) {
    if (page == _current) return;
    Show(_current, false);
    _current = page;
    Show(page, true);
}

void TabView::Show(int page, bool isShown) {
    // The page has to exist, as at() throws for any other number.
    const auto& [button, contents] = _pages.at(std::size_t(page));
    contents->SetActive(isShown);
    button->Find<DebugBox>()->SetTint(isShown ? DebugKit::Accent : DebugKit::SurfaceStrong);
}

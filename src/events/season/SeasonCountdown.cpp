/*
 * Keeps a text showing the time left in the season. The component sits on the object of the text,
 * checks the time every frame and writes only when the whole second changes.
 */
#include "engine/container/Resolver.h"
#include "engine/scene/SceneObject.h"
#include "events/season/SeasonService.h"
#include "events/season/SeasonViews.h"
#include "framework/texts/LocalText.h"

class SeasonCountdown final : public Component {
public:
    void Inject(Resolver& from) override { from.Fill(_season); }
    void OnEnable() override { Show(); }
    void OnUpdate() override { Show(); }

private:
    void Show() {
        const auto left = std::chrono::duration_cast<std::chrono::seconds>(_season->TimeLeft());
        if (left == _shown) return;
        _shown = left;
        // 93784 s are 26 h 3 min 4 s, shown as 1 day and "02:03". Below 24 hours the seconds are
        // shown too, so 3661 s give "01:01:01".
        const auto hours = left.count() / 3600, minutes = left.count() / 60 % 60, seconds = left.count() % 60;
        LocalText& text = *Object().Find<LocalText>();
        text.SetTerm(hours < 24 ? "UI/Timer/Clock" : "UI/Timer/DaysClock");
        text.SetParameters({{"d", std::to_string(hours / 24)},
                            {"time", left <= 0s   ? "0:00:00"
                                     : hours < 24 ? fmt::format("{:02}:{:02}:{:02}", hours, minutes, seconds)
                                                  : fmt::format("{:02}:{:02}", hours % 24, minutes)}});
    }

    SeasonService* _season = nullptr;
    // Differs from zero, so a season with no time left still gets its text written.
    std::chrono::seconds _shown{-1};
};

void AddSeasonCountdown(SceneObject& parent, Kit::TextLook look, UIRect::Settings place) {
    Kit::AddClockText(parent, "UI/Timer/Clock", look, place)->Object().Add<SeasonCountdown>();
}

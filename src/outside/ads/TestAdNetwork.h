#pragma once

#include "engine/core/EventListener.h"
#include "framework/analytics/IAnalytics.h"
#include "framework/records/EnumNames.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include <glm/vec2.hpp>

enum class AdFormat { Interstitial, Rewarded, Banner, MRec };
ENUM_NAMES(AdFormat, Interstitial, Rewarded, Banner, MRec)

enum class BannerPosition { Bottom = 2, Top = 4, Left = 8, Right = 16 };

// Where an ad beside the game stands: a banner at an edge of the screen, a medium rectangle so many dp to the
// right of its usual place and below it.
struct AdPlace {
    BannerPosition position = BannerPosition::Bottom;
    glm::ivec2 coordinates{0};

    bool operator==(const AdPlace&) const = default;
};

// Stands in for the networks that have ads to show, and for those who arrange them. It behaves as they do:
// ads have to be loaded by unit before they can be shown, and every answer comes with a later delivery, never
// inside the call. TestAds says what the answers are.
//
// While a full-screen ad is up, from the call to its closing, the game behind it stands still and silent.
class TestAdNetwork : public EventListener {
public:
    TestAdNetwork();
    ~TestAdNetwork();

    // Any key will do.
    void Initialize(const std::string& key);
    Event<> OnInitialized;
    std::string CountryCode() const;

    // What becomes of the ads of one format. The text is the unit.
    struct Answers {
        Event<const std::string&, double> OnLoaded;  // with what it will earn
        Event<const std::string&> OnLoadFailed;
        Event<const std::string&, double> OnExpiredReloaded;  // another ad took the old one's place
        Event<const std::string&> OnClicked;
        Event<const std::string&> OnRewarded;
        Event<const std::string&> OnHidden;
        Event<const std::string&> OnDisplayFailed;
    };
    Answers& Of(AdFormat format) { return _answers[std::size_t(format)]; }
    // While the ad is seen.
    Event<const AdRevenue&> OnRevenuePaid;

    // Of the whole network: here they change nothing.
    void SetExtraParameter(const std::string& /*key*/, const std::string& /*value*/) {}
    void SetExtraParameter(AdFormat format, const std::string& unit, const std::string& key,
                           const std::string& value);

    // Interstitials and rewarded ads.
    bool IsReady(AdFormat format, const std::string& unit) const;
    void Load(AdFormat format, const std::string& unit);
    void Show(AdFormat format, const std::string& unit, const std::string& placement);

    // Banners and medium rectangles load by themselves once they are created, and anew after a failure.
    void CreateView(AdFormat format, const std::string& unit);
    void ShowView(AdFormat format, const std::string& placement, AdPlace place);
    void HideView(AdFormat format);

    // A screen for developers: what has become of each unit that was asked for.
    void ShowDebugger(bool isSeen = true);
    bool IsDebuggerSeen() const { return _isDebuggerSeen; }
    std::string DescribeUnits() const;

    // For the ads' pictures, and what one does to them.
    struct FullscreenAd {
        AdFormat format;
        std::string unit, placement;
        double openedAt = 0;
        bool isOpen = false, isEarned = false, isClosing = false;
    };
    const std::optional<FullscreenAd>& Showing() const { return _showing; }
    double SecondsLeft() const;
    bool CanClose() const;
    void Close();
    void ClickFullscreen();
    bool IsViewSeen(AdFormat format) const;
    AdPlace PlaceOf(AdFormat format) const { return _views.at(format).place; }
    void ClickView(AdFormat format);
    Event<> OnPictureChanged;

private:
    struct Unit {
        bool isReady = false;
        double loadedAt = 0;
        std::map<std::string, std::string> parameters;
    };
    struct View {
        std::string unit, placement;
        AdPlace place;
        bool isLoaded = false, isVisible = false, isPaid = false;
    };
    struct Answer {
        double at;
        std::function<void()> give;
    };
    using UnitKey = std::pair<AdFormat, std::string>;

    void AnswerIn(double seconds, std::function<void()> answer);
    void Deliver();
    void HoldGame();
    void ContinueGame();
    void Open();
    void FollowFullscreen();
    void EndFullscreen();
    void FollowExpiry();
    void LoadView(AdFormat format);
    void PayView(AdFormat format);
    void Pay(AdFormat format, const std::string& unit, const std::string& placement);

    Answers _answers[4];
    std::map<UnitKey, Unit> _units;
    std::map<AdFormat, View> _views;
    std::optional<FullscreenAd> _showing;
    bool _isDebuggerSeen = false;
    double _timeScale = 1;  // the game's own
    std::vector<Answer> _pending;
};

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

// Position of an ad beside the game: the screen edge of a banner, or the offset of a medium rectangle from
// its default position, in dp to the right and down.
struct AdPlace {
    BannerPosition position = BannerPosition::Bottom;
    glm::ivec2 coordinates{0};

    bool operator==(const AdPlace&) const = default;
};

// Stand-in for ad networks and their mediation. As with real ones, ads must be loaded by unit before they can
// be shown, and all callbacks are asynchronous. TestAds configures the results.
//
// While a full-screen ad is up, from Show until it closes, the game is paused and muted.
class TestAdNetwork : public EventListener {
public:
    TestAdNetwork();
    ~TestAdNetwork();

    // Accepts any key.
    void Initialize(const std::string& key);
    Event<> OnInitialized;
    std::string CountryCode() const;

    // Callbacks for the ads of one format. The string is the ad unit.
    struct Answers {
        Event<const std::string&, double> OnLoaded;  // with the expected revenue
        Event<const std::string&> OnLoadFailed;
        Event<const std::string&, double> OnExpiredReloaded;  // a new ad replaced the expired one
        Event<const std::string&> OnClicked;
        Event<const std::string&> OnRewarded;
        Event<const std::string&> OnHidden;
        Event<const std::string&> OnDisplayFailed;
    };
    Answers& Of(AdFormat format) { return _answers[std::size_t(format)]; }
    // Raised once for each impression, without its country.
    Event<const AdImpression&> OnRevenuePaid;

    // Parameters for the whole network have no effect here.
    void SetExtraParameter(const std::string& /*key*/, const std::string& /*value*/) {}
    void SetExtraParameter(AdFormat format, const std::string& unit, const std::string& key,
                           const std::string& value);

    // Interstitials and rewarded ads.
    bool IsReady(AdFormat format, const std::string& unit) const;
    void Load(AdFormat format, const std::string& unit);
    void Show(AdFormat format, const std::string& unit, const std::string& placement);

    // Banners and medium rectangles load automatically after their creation, and retry after a failure.
    void CreateView(AdFormat format, const std::string& unit);
    void ShowView(AdFormat format, const std::string& placement, AdPlace place);
    void HideView(AdFormat format);

    // A debug screen with the state of every requested unit.
    void ShowDebugger(bool isSeen = true);
    bool IsDebuggerSeen() const { return _isDebuggerSeen; }
    std::string DescribeUnits() const;

    // For the views that draw the ads and handle their input.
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

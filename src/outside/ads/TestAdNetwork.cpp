/*
 * Imitates an ad network: loads, shows, expires and pays test ads as the settings in TestAds say.
 * Requests put a timed answer in _pending, and Deliver(), run on the frame loop's delivery event,
 * gives the answers that are due and then follows the fullscreen ad and expiry. A fullscreen ad
 * has to be loaded before Show(), then goes through Open(), a possible reward and closing, with
 * _showing set and the game held meanwhile. Views live in _views, one per format, and are paid
 * once they are both loaded and visible.
 */
#include "outside/ads/TestAdNetwork.h"

#include "engine/core/Clock.h"
#include "engine/core/Guard.h"
#include "engine/core/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameLoop.h"
#include "engine/sound/Sounds.h"
#include "outside/ads/TestAds.h"

#include <algorithm>

constexpr double InitializeSeconds = 0.3, ViewRetrySeconds = 30;

// Unscaled, because a fullscreen ad sets the time scale to 0 and its own timers have to go on.
static double Now() {
    return Clock::Get().UnscaledTime();
}

TestAds& TestAds::Get() {
    static ProcessWide<TestAds> ads;
    return *ads;
}

TestAdNetwork::TestAdNetwork() {
    Listen(FrameLoop::Get().OnDelivery, &TestAdNetwork::Deliver);
    // Returning to the game resumes its sound, which has to stay off during an ad.
    Listen(Device::Get().OnPaused, [this](bool isPaused) {
        if (!isPaused && _showing) Sounds::Get().SetPaused(true);
    });
}

TestAdNetwork::~TestAdNetwork() {
    if (_showing) ContinueGame();
}

// Even with 0 seconds the answer comes from Deliver() and not inside the caller's own call.
void TestAdNetwork::AnswerIn(double seconds, std::function<void()> answer) {
    _pending.push_back({Now() + seconds, std::move(answer)});
}

void TestAdNetwork::Deliver() {
    const auto isDue = [now = Now()](const Answer& answer) { return answer.at <= now; };
    if (std::ranges::any_of(_pending, isDue)) {
        std::vector<Answer> due;
        // _pending is emptied first and gets back what isn't due. Answers may therefore add new
        // ones while the due ones are given; those wait for the next delivery.
        for (Answer& answer : std::exchange(_pending, {}))
            (isDue(answer) ? due : _pending).push_back(std::move(answer));
        // Answers for 1.0, 0.5 and 1.0 are given as 0.5 and then the two others in the order they
        // were asked for.
        std::ranges::stable_sort(due, {}, &Answer::at);
        for (const Answer& answer : due) Guarded("TestAdNetwork", answer.give);
    }
    if (_showing) Guarded("TestAdNetwork", [&] { FollowFullscreen(); });
    Guarded("TestAdNetwork", [&] { FollowExpiry(); });
}

void TestAdNetwork::Initialize(const std::string&) {
    AnswerIn(InitializeSeconds, [this] { OnInitialized(); });
}

std::string TestAdNetwork::CountryCode() const {
    return TestAds::Get().countryCode;
}

void TestAdNetwork::SetExtraParameter(AdFormat format, const std::string& unit, const std::string& key,
                                      const std::string& value) {
    _units[{format, unit}].parameters[key] = value;
}

bool TestAdNetwork::IsReady(AdFormat format, const std::string& unit) const {
    const auto found = _units.find({format, unit});
    return found != _units.end() && found->second.isReady;
}

void TestAdNetwork::Load(AdFormat format, const std::string& unit) {
    AnswerIn(TestAds::Get().loadSeconds, [this, format, unit] {
        if (!TestAds::Get().fills) return Of(format).OnLoadFailed(unit);
        Unit& loaded = _units[{format, unit}];
        loaded.isReady = true;
        loaded.loadedAt = Now();
        Of(format).OnLoaded(unit, TestAds::Get().revenue);
    });
}

void TestAdNetwork::FollowExpiry() {
    for (auto& [key, unit] : _units) {
        if (!unit.isReady || Now() - unit.loadedAt < TestAds::Get().expiresAfterSeconds) continue;
        // The unit stays ready, as a fresh ad. With expiry after 100 s, one loaded at 10 is
        // reported at 110 and then at 210.
        unit.loadedAt = Now();
        Of(key.first).OnExpiredReloaded(key.second, TestAds::Get().revenue);
    }
}

void TestAdNetwork::Show(AdFormat format, const std::string& unit, const std::string& placement) {
    // There is one fullscreen ad at a time. A refusal is also reported through an answer, not from
    // within Show().
    if (_showing || !IsReady(format, unit))
        return AnswerIn(0, [this, format, unit] { Of(format).OnDisplayFailed(unit); });
    // The ad is used up, so the unit has to be loaded again before another Show().
    _units[{format, unit}].isReady = false;
    _showing = FullscreenAd{.format = format, .unit = unit, .placement = placement};
    HoldGame();
    OnPictureChanged();
    AnswerIn(TestAds::Get().openSeconds, [this] { Open(); });
}

void TestAdNetwork::HoldGame() {
    Input::Get().CancelAll();
    // Kept for ContinueGame(), so a game that ran at another speed, or stood still, gets that
    // back.
    _timeScale = Clock::Get().TimeScale();
    Clock::Get().SetTimeScale(0);
    Sounds::Get().SetPaused(true);
}

void TestAdNetwork::ContinueGame() {
    Clock::Get().SetTimeScale(_timeScale);
    Sounds::Get().SetPaused(false);
}

void TestAdNetwork::Open() {
    if (!TestAds::Get().displays) {
        // A copy, because EndFullscreen() clears _showing. That runs before the callback, so the
        // handler finds the game running and may show another ad.
        const FullscreenAd failed = *_showing;
        EndFullscreen();
        return Of(failed.format).OnDisplayFailed(failed.unit);
    }
    _showing->isOpen = true;
    _showing->openedAt = Now();
    OnPictureChanged();
    Pay(_showing->format, _showing->unit, _showing->placement);
}

double TestAdNetwork::SecondsLeft() const {
    if (!_showing || !_showing->isOpen) return TestAds::Get().countdownSeconds;
    // Opened at 100 with a countdown of 5, this gives 2 at 103 and 0 at 106. The lower bound makes
    // the comparisons with 0 reliable.
    return std::max(_showing->openedAt + TestAds::Get().countdownSeconds - Now(), 0.0);
}

// A rewarded ad can be closed early, without the reward.
bool TestAdNetwork::CanClose() const {
    return _showing && _showing->isOpen && (_showing->format == AdFormat::Rewarded || SecondsLeft() == 0);
}

void TestAdNetwork::Close() {
    // Only marks the ad; the next FollowFullscreen() ends it, after giving a reward that is due by
    // then.
    if (CanClose()) _showing->isClosing = true;
}

void TestAdNetwork::FollowFullscreen() {
    // The game may have changed its time scale during the ad. The new one applies when the ad is closed.
    if (const double scale = Clock::Get().TimeScale(); scale != 0) {
        _timeScale = scale;
        Clock::Get().SetTimeScale(0);
    }
    if (!_showing->isOpen) return;
    const FullscreenAd ad = *_showing;
    if (ad.format == AdFormat::Rewarded && !ad.isEarned && SecondsLeft() == 0) {
        // Set before the callback, so the reward isn't given again if the handler throws.
        _showing->isEarned = true;
        Of(ad.format).OnRewarded(ad.unit);
    }
    if (!ad.isClosing && Now() < ad.openedAt + TestAds::Get().closesAfterSeconds) return;
    EndFullscreen();
    Of(ad.format).OnHidden(ad.unit);
}

void TestAdNetwork::EndFullscreen() {
    _showing.reset();
    Input::Get().CancelAll();
    ContinueGame();
    OnPictureChanged();
}

void TestAdNetwork::ClickFullscreen() {
    if (!_showing || !_showing->isOpen) return;
    // Format and unit are copied, as the ad may have ended when the answer is given.
    AnswerIn(0, [this, format = _showing->format, unit = _showing->unit] { Of(format).OnClicked(unit); });
}

void TestAdNetwork::ShowDebugger(bool isSeen) {
    _isDebuggerSeen = isSeen;
    OnPictureChanged();
}

std::string TestAdNetwork::DescribeUnits() const {
    std::string lines;
    for (const auto& [key, unit] : _units)
        lines += fmt::format("{} {}: {}\n", EnumName(key.first), key.second, unit.isReady ? "ready" : "none");
    for (const auto& [format, view] : _views)
        lines += fmt::format("{} {}: {}\n", EnumName(format), view.unit, view.isLoaded ? "ready" : "none");
    return lines;
}

void TestAdNetwork::CreateView(AdFormat format, const std::string& unit) {
    _views[format].unit = unit;
    LoadView(format);
}

void TestAdNetwork::LoadView(AdFormat format) {
    AnswerIn(TestAds::Get().loadSeconds, [this, format] {
        View& view = _views[format];
        view.isLoaded = TestAds::Get().fills;
        if (view.isLoaded) {
            OnPictureChanged();
            Of(format).OnLoaded(view.unit, TestAds::Get().revenue);
            return PayView(format);
        }
        const auto& parameters = _units[{format, view.unit}].parameters;
        // The presence of the key counts, not its value. Without it the view loads again after 30
        // s, and the failure is reported either way.
        if (!parameters.contains("disable_auto_retries"))
            AnswerIn(ViewRetrySeconds, [this, format] { LoadView(format); });
        Of(format).OnLoadFailed(view.unit);
    });
}

bool TestAdNetwork::IsViewSeen(AdFormat format) const {
    const auto found = _views.find(format);
    return found != _views.end() && found->second.isLoaded && found->second.isVisible;
}

void TestAdNetwork::ShowView(AdFormat format, const std::string& placement, AdPlace place) {
    View& view = _views[format];
    if (std::exchange(view.place, place) != place) HideView(format);
    view.placement = placement;
    view.isVisible = true;
    OnPictureChanged();
    // PayView() checks the view when it runs, so one hidden by then isn't paid yet.
    AnswerIn(0, [this, format] { PayView(format); });
}

void TestAdNetwork::HideView(AdFormat format) {
    _views[format].isVisible = false;
    OnPictureChanged();
}

// Counts one impression per loaded ad, however often it is hidden and shown again.
void TestAdNetwork::PayView(AdFormat format) {
    View& view = _views[format];
    // The order of the conditions matters: isPaid may be set only once the view is seen.
    if (!IsViewSeen(format) || std::exchange(view.isPaid, true)) return;
    Pay(format, view.unit, view.placement);
}

void TestAdNetwork::ClickView(AdFormat format) {
    AnswerIn(0, [this, format] { Of(format).OnClicked(_views[format].unit); });
}

void TestAdNetwork::Pay(AdFormat format, const std::string& unit, const std::string& placement) {
    // Indexed by the value of AdFormat, so the order has to match the enum.
    static constexpr const char* types[] = {"INTER", "REWARDED", "BANNER", "MREC"};
    OnRevenuePaid({.revenue = TestAds::Get().revenue,
                   .adUnit = unit,
                   .adType = types[std::size_t(format)],
                   .placement = placement,
                   .networkName = "Test network",
                   .networkPlacement = "test",
                   .dspName = "Test demand",
                   .revenuePrecision = "exact"});
}

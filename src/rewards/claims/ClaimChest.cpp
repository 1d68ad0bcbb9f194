/*
 * Shows one bundle as a chest popup: the chest arrives, bursts open and throws out its contents,
 * then waits for a tap or an answer to the doubling offer. The answer goes to the claim's shared
 * RewardClaimSettlement, which pays the whole claim and not just this chest. The settlement's
 * multiplier then sets the amounts shown and flown to the counters. The popup closes when this run
 * ends, even by an error, or as soon as the chest's token is cancelled.
 */
#include "rewards/claims/ClaimChest.h"

#include "engine/core/Attempt.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "rewards/chests/ChestStage.h"
#include "rewards/claims/RewardClaimSettlement.h"
#include "rewards/claims/RewardedDoubleClaimPrompt.h"
#include "rewards/flights/RewardFlights.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"

constexpr float ViewSize = 262;
constexpr float HoldSeconds = 0.1f;

namespace {

struct Parts {
    Ref<ChestStage> stage;
    Ref<RewardedDoubleClaimPrompt> prompt;
};

void AddChest(ChestStage& stage, const BundleRewardInfo& bundle) {
    AddRewardView(stage.ChestPlace(), bundle, RewardStyle::Default, Kit::Middle({640, 640}));
}

// Sample content for preparing the template and for the example, which has no claim. Open
// therefore has to work with a null claim as long as offersDouble is false.
BundleRewardInfo SomeChest() {
    return {BundleId("saga_2"),
            "saga_2",
            1,
            {CurrencyRewardInfo{CurrencyId("coins"), "coins", 80},
             CurrencyRewardInfo{CurrencyId("pu_hook"), "pu_hook", 1}}};
}

Template MakePopup() {
    return {
        "ClaimChest", [](SceneObject& root) {
            ChestStage& stage = AddChestStage(root);
            if (Canvas::IsPreparing()) AddChest(stage, SomeChest());
            root.Add<ViewOf<Parts>>({.stage = stage, .prompt = AddDoublingPrompt(root, ChestStage::HintY)});
        }};
}

class ClaimChestPresenter final : public PresenterBase<Parts> {
public:
    ClaimChestPresenter(ViewOf<Parts>& view, ClaimChest& chest, RewardFlights& flights, AudioManager& audio)
        : PresenterBase(view), _chest(chest), _flights(flights), _audio(audio) {}

private:
    // Play isn't awaited here. It runs on its own and closes the popup at its end.
    void OnInitialize() override {
        AddChest(*View().stage, _chest.bundle);
        View().stage->ChestPlace().SetScale(0);  // until BringChest
        _ending = _chest.token.OnCancelled([this] { Close(); });
        Play().Forget();
    }

    Task<> Play() {
        // Even if this fails, the claim pays the reward and the popup closes.
        co_await Attempt("ClaimChest", Open());
        Close();
    }

    Task<> Open() {
        ChestStage& stage = *View().stage;
        const CancellationToken token = Token();
        stage.FadeIn(token).Forget();
        co_await stage.BringChest(token);
        _audio.PlaySound(AudioType::Reward);
        co_await stage.BurstOpen(token);
        // A lambda, because both endings need it: the early one for an empty bundle and the normal
        // one, where it runs beside the flights.
        const auto leave = [&] { return All(stage.FadeOut(token), stage.HideChest(token)); };
        // An empty bundle settles nothing here; RewardClaimFlow settles the claim after its last
        // chest.
        if (_chest.bundle.contents.empty()) {
            co_await leave().Wait(token);
            co_return;
        }
        co_await stage.ThrowOut(_chest.bundle.contents, RewardStyle::Grande, ViewSize, token);
        co_await UnscaledSeconds(HoldSeconds, token);

        int bonus = 1;
        // The first chest to settle decides for the whole claim, so later chests find it settled
        // and only ask for a tap. An offer to double requires a claim, since it is dereferenced
        // here.
        if (_chest.offersDouble && !_chest.claim->IsSettled())
            bonus = co_await View().prompt->RequestMultiplierAsync(_chest.placement, token);
        else
            co_await stage.WaitForTap("tap_to_claim", token);
        if (_chest.claim) {
            // Settle ignores the bonus if the claim is already paid, so the factor is read back
            // instead of trusting the answer. With a claim multiplier of 3 and a bonus of 2 it
            // becomes 6.
            _chest.claim->Settle(bonus);
            bonus = _chest.claim->Multiplier();
        }
        co_await stage.ThrownRewards().AnimateMultiplyRewardsAsync(bonus).Wait(token);
        co_await stage.SwellRewards(token);
        const Task<> flights = BurstRewards(std::int64_t(bonus) * _chest.bundle.amount);
        // Gives the icons time to grow before the chest starts to leave; the flights and the exit
        // then finish together.
        co_await Seconds(FlightLooks::Chest.growSeconds, token);
        co_await All(flights, leave()).Wait(token);
    }

    // Icons take the place of the rewards, and then set off for their counters.
    Task<> BurstRewards(std::int64_t times) {
        std::vector<AnyTask> flights;
        const auto& contents = _chest.bundle.contents;
        // Views are matched to contents by index, so both must keep the same order.
        const auto views = View().stage->ThrownRewards().Views();
        for (std::size_t i = 0; i < contents.size(); ++i) {
            SceneObject& view = views[i]->Object();
            const glm::vec2 place = view.Find<UIRect>()->ScreenPoint({0.5f, 0.5f});
            // Only currencies fly. Other contents just vanish in sparks, and nested bundles get a
            // chest of their own from RewardClaimFlow.
            if (std::holds_alternative<CurrencyRewardInfo>(contents[i]))
                flights.emplace_back(
                    _flights.Fly(contents[i], GetAmount(contents[i], times), place, FlightLooks::Chest));
            SceneObject& stage = View().stage->Object();
            ThrowSparks(stage, stage.ToLocal(place), {.direction{0, 360}, .count = 10, .reach = 0.4f});
            view.SetActive(false);
        }
        return All(std::move(flights));
    }

    ClaimChest& _chest;
    RewardFlights& _flights;
    AudioManager& _audio;
    Subscription _ending;
};

}  // namespace

ViewEntry ClaimChestPopup() {
    return MakeView<Parts, ClaimChestPresenter>(ClaimChestViewId, ViewKind::Popup, MakePopup(),
                                                {.layer = ViewLayer::Reward,
                                                 .install = Example(ClaimChest{.bundle = SomeChest()}),
                                                 .allowsDuplicates = true});
}

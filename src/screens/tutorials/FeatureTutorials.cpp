#include "screens/tutorials/FeatureTutorials.h"

#include "core-play/level/GameController.h"
#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "engine/ui/Button.h"
#include "liveops/features/FeaturesModel.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"

#include <algorithm>

namespace {

// One card. Its texts are the terms "tutorial.NAME.title" and "tutorial.NAME.text".
struct FeatureCard {
    FeatureTutorialType type;
    const char* name;
    const char* picture;
    bool isOnDisc = false;      // a small picture, on rays
    CancellationToken whose{};  // the card goes with this
};

const std::vector<FeatureCard>& Cards() {
    using enum FeatureTutorialType;
    static const std::vector<FeatureCard> cards = {
        {Distributor, "distributor", "tutorials/distributor"},
        {ArrowBlock, "arrow_block", "tutorials/arrow_block"},
        {InnerLayer, "inner_layer", "tutorials/inner_layer"},
        {RelatedPieces, "related_pieces", "tutorials/related_pieces"},
        {StarMarbles, "star_marbles", "tutorials/star_marbles"},
        {Locks, "locks", "tutorials/locks"},
        {CircularDispenser, "circular_dispenser", "tutorials/circular_dispenser"},
        {IceBlock, "ice_block", "tutorials/ice_block"},
        {MysteryHole, "mystery_hole", "tutorials/mystery_hole"},
        {StoneObstacle, "stone_obstacle", "tutorials/stone_obstacle"},
        {Crates, "crates", "tutorials/crates"},
        {ColoredPath, "colored_path", "tutorials/colored_path"},
        {LuckyWheel, "lucky_wheel", "home/icon_wheel", true},
        {DailyReward, "daily_reward", "home/icon_pack", true},
    };
    return cards;
}

std::string KeyOf(FeatureTutorialType type) {
    return "feature_tutorial_shown_" + std::to_string(int(type));
}

struct Parts {
    Ref<SceneObject> card, picture, disc;
    Ref<Button> gotIt, close;
};

Template MakeCard() {
    return {
        "FeatureCard", [](SceneObject& root) {
            SceneObject& card = Kit::AddCard(root, {.title = "tutorial.ice_block.title", .size{900, 1130}});
            SceneObject& disc = Kit::AddDisc(card, Kit::Down(402, {660, 660}));
            const auto picture = Kit::AddIcon(card, {}, Kit::Down(402, {740, 740}));
            Kit::AddText(card, "tutorial.ice_block.text", Kit::Body, Kit::Down(760, {760, 140}))
                ->Object()
                .SetName("Description");
            root.Add<ViewOf<Parts>>(
                {.card = card,
                 .picture = picture->Object(),
                 .disc = disc,
                 .gotIt = Kit::AddButton(card, "tutorial.got_it", Kit::Down(970, {640, 150})),
                 .close = Kit::AddCloseButton(card)});
        }};
}

class FeatureCardPresenter final : public Presenter<Parts> {
public:
    FeatureCardPresenter(ViewOf<Parts>& view, FeatureCard& about) : Presenter(view), _about(about) {}

private:
    void OnOpened() override {
        const std::string term = std::string("tutorial.") + _about.name;
        Kit::SetTerm(*View().card->FindChild("Title/Text"), term + ".title");
        Kit::SetTerm(*View().card->FindChild("Description"), term + ".text");
        View().disc->SetActive(_about.isOnDisc);
        View().picture->Find<Image>()->SetSprite(_about.picture);
        if (_about.isOnDisc) View().picture->Find<UIRect>()->SetSize({360, 360});
        Listen(View().gotIt->OnClicked, &FeatureCardPresenter::Close);
        Listen(View().close->OnClicked, &FeatureCardPresenter::Close);
        _ending = _about.whose.OnCancelled([this] { Close(); });
    }

    FeatureCard& _about;
    Subscription _ending;
};

ViewEntry MakeFeatureCard(const char* id, ViewLayer layer) {
    return MakeView<Parts, FeatureCardPresenter>(id, ViewKind::Popup, MakeCard(),
                                                 {.layer = layer, .install = Example(Cards()[7])});
}

}  // namespace

bool FeatureTutorialSaves::WasShown(FeatureTutorialType type) {
    return Preferences::Get().GetInt(KeyOf(type)) == 1;
}

void FeatureTutorialSaves::MarkShown(FeatureTutorialType type) {
    Preferences::Get().SetInt(KeyOf(type), 1);
}

void FeatureTutorialSaves::ResetAll() {
    for (int type = 0; type <= int(FeatureTutorialType::DailyReward); ++type)
        Preferences::Get().Delete(KeyOf(FeatureTutorialType(type)));
}

std::vector<FeatureTutorialType> MechanicsOf(const LevelData& level) {
    using enum FeatureTutorialType;
    const auto anyPiece = [&](auto test) { return std::ranges::any_of(level.pieces, test); };
    const auto anyDispenser = [&](auto test) { return std::ranges::any_of(level.dispensers, test); };
    const auto hasStars = [](const std::vector<BallConfig>& balls) {
        return std::ranges::any_of(balls, &BallConfig::hasStar);
    };
    const std::pair<FeatureTutorialType, bool> mechanics[] = {
        {Distributor,
         anyDispenser([](const auto& each) { return each.dispenserType == DispenserType::CardBox; })},
        {ArrowBlock,
         anyPiece([](const auto& each) { return each.orientationConstraint != MovementConstraint::Free; })},
        {InnerLayer, anyPiece([](const auto& each) { return each.innerLayer.has_value(); })},
        {RelatedPieces, !level.connectedPieces.empty()},
        {StarMarbles, anyPiece(&PieceConfig::hasStar) || hasStars(level.balls) ||
                          anyDispenser([&](const auto& each) { return hasStars(each.balls); })},
        {Locks, anyPiece([](const auto& each) { return each.lock.has_value(); })},
        {CircularDispenser,
         anyDispenser([](const auto& each) { return each.dispenserType == DispenserType::Tower; })},
        {IceBlock, anyPiece([](const auto& each) { return each.iceCount > 0; })},
        {MysteryHole, anyPiece([](const auto& each) { return each.mysteryCount > 0; })},
        {StoneObstacle, anyPiece(&PieceConfig::isObstacle)},
        {Crates,
         !level.crates.empty() || anyPiece([](const auto& each) { return each.crateHandsCount > 0; })},
        {ColoredPath, !level.gates.empty()},
    };
    std::vector<FeatureTutorialType> present;
    for (const auto& [type, isPresent] : mechanics)
        if (isPresent) present.push_back(type);
    return present;
}

Task<> FeatureTutorialManager::ShowAsync(CancellationToken token) {
    for (const FeatureTutorialType type : MechanicsOf(_game.CurrentLevelData()))
        co_await ShowOnce(type, false, token);
}

Task<> FeatureTutorialManager::ShowLevelCompleteTutorials(CancellationToken token) {
    using enum FeatureTutorialType;
    for (const auto& [id, type] :
         {std::pair("LuckyWheel", LuckyWheel), std::pair("DailyReward", DailyReward)}) {
        const auto feature = _features.GetFeature(FeatureId(id));
        if (feature && feature.Value().unlockLevel <= 0 && feature.Value().isUnlocked)
            co_await ShowOnce(type, true, token);
    }
}

Task<> FeatureTutorialManager::ShowOnce(FeatureTutorialType type, bool isAboveHome, CancellationToken token) {
    if (FeatureTutorialSaves::WasShown(type)) co_return;
    const auto card = std::ranges::find(Cards(), type, &FeatureCard::type);
    if (card != Cards().end()) {
        const char* const view = isAboveHome ? "feature_card_home" : "feature_card";
        FeatureCard shown = *card;
        shown.whose = token;
        Log::Message("[FeatureTutorialManager] Showing tutorial: {}", card->name);
        co_await _navigation.OpenPopupAsync(view, std::move(shown), token);
        token.ThrowIfCancelled();
    }
    FeatureTutorialSaves::MarkShown(type);
}

ViewEntry FeatureCardPopup() {
    return MakeFeatureCard("feature_card", ViewLayer::LevelStart);
}

ViewEntry FeatureCardAboveHome() {
    return MakeFeatureCard("feature_card_home", ViewLayer::Popup);
}

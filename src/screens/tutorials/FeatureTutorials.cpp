#include "screens/tutorials/FeatureTutorials.h"

#include "core-play/level/GameController.h"
#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "liveops/features/FeaturesModel.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"

#include <algorithm>

constexpr float PictureSize = 740;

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

const FeatureCard* FindCard(FeatureTutorialType type) {
    const auto found = std::ranges::find(Cards(), type, &FeatureCard::type);
    return found != Cards().end() ? &*found : nullptr;
}

std::string KeyOf(FeatureTutorialType type) {
    return "feature_tutorial_shown_" + std::to_string(int(type));
}

struct Parts {
    Ref<SceneObject> title, description, picture, disc;
    Ref<Button> gotIt, close;
};

Template MakeCard() {
    return {
        "FeatureCard", [](SceneObject& root) {
            SceneObject& card = Kit::AddCard(root, {.title = "tutorial.ice_block.title", .size{900, 1130}});
            SceneObject& disc = Kit::AddDisc(card, Kit::Down(402, {660, 660}));
            const auto picture =
                Kit::AddIcon(card, "tutorials/ice_block", Kit::Down(402, glm::vec2(PictureSize)));
            const auto description =
                Kit::AddText(card, "tutorial.ice_block.text", Kit::Body, Kit::Down(760, {760, 140}));
            root.Add<ViewOf<Parts>>(
                {.title = card.FindChild("Title/Text"),
                 .description = description->Object(),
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
        Kit::SetTerm(*View().title, term + ".title");
        Kit::SetTerm(*View().description, term + ".text");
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
    return MakeView<Parts, FeatureCardPresenter>(
        id, ViewKind::Popup, MakeCard(),
        {.layer = layer, .install = Example(*FindCard(FeatureTutorialType::IceBlock))});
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
        {InnerLayer,
         anyPiece([](const auto& each) { return each.innerLayerConfig.doesPieceHaveInnerLayer; })},
        {RelatedPieces, !level.connectedPieces.empty()},
        {StarMarbles, anyPiece(&PieceConfig::hasStar) || hasStars(level.balls) ||
                          anyDispenser([&](const auto& each) { return hasStars(each.balls); })},
        {Locks, anyPiece([](const auto& each) { return each.lockConfig.hasLock; })},
        {CircularDispenser,
         anyDispenser([](const auto& each) { return each.dispenserType == DispenserType::Tower; })},
        {IceBlock, anyPiece([](const auto& each) { return each.iceCount > 0; })},
        {MysteryHole, anyPiece([](const auto& each) { return each.mysteryCount > 0; })},
        {StoneObstacle, anyPiece(&PieceConfig::isObstacle)},
        {Crates,
         !level.crates.empty() || anyPiece([](const auto& each) { return each.crateHandsCount > 0; })},
        {ColoredPath, !level.coloredInGameObstacles.empty()},
    };
    std::vector<FeatureTutorialType> present;
    for (const auto& [type, isPresent] : mechanics)
        if (isPresent) present.push_back(type);
    return present;
}

Task<> FeatureTutorialManager::ShowAsync(CancellationToken token) {
    for (const FeatureTutorialType type : MechanicsOf(_game.CurrentLevelData()))
        co_await ShowTutorial(type, false, token);
}

void FeatureTutorialManager::PrepareCards() {
    const auto level = _game.CurrentLevel();
    if (!level) return;
    for (const FeatureTutorialType type : MechanicsOf(*level)) {
        const FeatureCard* const card = FindCard(type);
        if (!card || FeatureTutorialSaves::WasShown(type)) continue;
        const Sprite picture(card->picture);
        Canvas::Prepare({picture}, PictureSize / std::max(picture.Size().x, picture.Size().y));
    }
}

Task<> FeatureTutorialManager::ShowLevelCompleteTutorials(CancellationToken token) {
    for (const auto& [id, type] : {std::pair(FeatureIds::LuckyWheel, FeatureTutorialType::LuckyWheel),
                                   {FeatureIds::DailyPack, FeatureTutorialType::DailyReward}}) {
        const auto feature = _features.GetFeature(id);
        // What comes later shows itself: its icon is locked until then.
        if (feature && feature.Value().unlockLevel <= 0 && feature.Value().isUnlocked)
            co_await ShowTutorial(type, true, token);
    }
}

Task<> FeatureTutorialManager::ShowTutorial(FeatureTutorialType type, bool isAboveHome,
                                            CancellationToken token) {
    if (FeatureTutorialSaves::WasShown(type)) co_return;
    if (const FeatureCard* const card = FindCard(type)) {
        const char* const view = isAboveHome ? FeatureCardAboveHomeViewId : FeatureCardViewId;
        FeatureCard shown = *card;
        shown.whose = token;
        Log::Message("[FeatureTutorialManager] Showing tutorial: {}", card->name);
        co_await _navigation.OpenPopupAsync(view, std::move(shown), token);
        token.ThrowIfCancelled();
    }
    FeatureTutorialSaves::MarkShown(type);
}

ViewEntry FeatureCardPopup() {
    return MakeFeatureCard(FeatureCardViewId, ViewLayer::LevelStart);
}

ViewEntry FeatureCardAboveHome() {
    return MakeFeatureCard(FeatureCardAboveHomeViewId, ViewLayer::Popup);
}

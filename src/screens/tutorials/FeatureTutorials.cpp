/*
 * Introduces game mechanics and features with cards, each with a film of a small board or a
 * picture. ShowAsync asks MechanicsOf what the loaded level contains, drops what was already shown
 * and opens the rest one after another; TryShowLevelCompleteTutorials does the same for two
 * features of the home screen. Both go through ShowTutorial, which finds the card, passes a copy
 * of it to the navigation and then saves the type as shown. FeatureCardPresenter fills the common
 * layout from that copy.
 */
#include "screens/tutorials/FeatureTutorials.h"

#include "core-play/level/GameController.h"
#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "engine/ui/Button.h"
#include "liveops/features/FeaturesModel.h"
#include "screens/tutorials/BoardFilm.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"

#include <algorithm>

namespace {

// A tutorial card. Its text keys are "tutorial.NAME.title" and "tutorial.NAME.text".
struct FeatureTutorialData {
    FeatureTutorialType type;
    const char* name;
    // Left empty on cards with a picture, which don't play it.
    BoardScript film;
    const char* picture = nullptr;  // shown on rays instead of the film
    CancellationToken token{};      // closes the card when cancelled
};

// Built on the first call and kept until the program ends, so pointers from FindCard stay valid.
const std::vector<FeatureTutorialData>& Cards() {
    using enum FeatureTutorialType;
    // The drags of a film run in order on the same board, and each must start where the piece is
    // by then. In "inner_layer" the first drag ends at 2,1 and the second starts there. In
    // "arrow_block" both start at 0,1, so the first must leave the piece in its place, or the
    // second would find nothing to drag.
    static const std::vector<FeatureTutorialData> cards = {
        {Distributor,
         "distributor",
         {"v1;g=4,3;e=FDF;p=101:BL2@3,0|3:PI1@0,0;b=PI@0,2;d=BR@1,1(BL+BL)", {{{3, 0}, {2, 0}}}}},
        {ArrowBlock,
         "arrow_block",
         {"v1;g=4,3;e=FFF;p=3:OR1@0,1=H|3:PI2@2,2;b=OR@3,1", {{{0, 1}, {0, 0}}, {{0, 1}, {2, 1}}}}},
        {InnerLayer,
         "inner_layer",
         {"v1;g=4,3;e=FFF;p=103:RE1@0,1#YE1;b=YE@3,1|RE@3,0", {{{0, 1}, {2, 1}}, {{2, 1}, {2, 0}}}}},
        {RelatedPieces,
         "related_pieces",
         {"v1;g=4,3;e=FFF;p=101:PI1@0,1|101:BL1@1,1;s=1+2;b=PI@2,0|BL@1,0",
          {{{0, 1}, {2, 1}}, {{2, 1}, {2, 0}}, {{3, 0}, {1, 0}}}}},
        {StarMarbles,
         "star_marbles",
         {"v1;g=4,3;e=FFF;p=103:PI1@0,1*;b=PI@1,0|PI@3,1*", {{{1, 1}, {1, 0}}, {{1, 1}, {3, 1}}}}},
        {Locks,
         "locks",
         {"v1;g=4,3;e=FFF;p=303:BL1@0,1$OR1|3:RE1@2,0;b=RE@3,2?OR|BL@0,0",
          {{{2, 0}, {2, 2}}, {{0, 1}, {0, 0}}}}},
        {CircularDispenser,
         "circular_dispenser",
         {"v1;g=4,3;e=FDF;p=101:YE1@3,0|3:CY1@2,2;d=TU@1,1(YE+CY)", {{{3, 0}, {2, 0}}, {{2, 2}, {1, 2}}}}},
        {IceBlock,
         "ice_block",
         {"v1;g=4,3;e=FFF;p=101:LG1@0,1i2|3:PU1@2,2|3:OR1@2,0;b=PU@2,1|OR@1,0",
          {{{2, 2}, {2, 1}}, {{2, 0}, {1, 0}}}}},
        {MysteryHole,
         "mystery_hole",
         {"v1;g=4,3;e=FFF;p=103:BL2@0,1m1|3:OR1@2,2;b=OR@3,0", {{{2, 2}, {2, 0}}}}},
        {StoneObstacle,
         "stone_obstacle",
         {"v1;g=4,3;e=FFF;p=3:CY1@0,0|101:RE1@2,0o;b=CY@3,0", {{{2, 0}, {2, 1}}, {{0, 0}, {2, 0}}}}},
        {Crates,
         "crates",
         {"v1;g=4,3;e=FFF;p=3:OR1@0,1|3:CY1@2,0;b=CY@3,2^;k=303:1@0,1", {{{2, 0}, {2, 2}}}}},
        {ColoredPath,
         "colored_path",
         {"v1;g=4,3;e=BBB;p=3:CY1@0,1|3:OR1@0,0;b=CY@3,1|OR@0,2;x=CY@2,0|CY@2,1|CY@2,2",
          {{{0, 0}, {1, 0}}, {{0, 1}, {2, 1}}}}},
        {LuckyWheel, "lucky_wheel", {}, "home/icon_wheel"},
        {DailyReward, "daily_reward", {}, "home/icon_pack"},
    };
    return cards;
}

// Returns null for a type without a card; ShowTutorial handles that case.
const FeatureTutorialData* FindCard(FeatureTutorialType type) {
    const auto found = std::ranges::find(Cards(), type, &FeatureTutorialData::type);
    return found != Cards().end() ? &*found : nullptr;
}

// The key holds the number of the enumerator, such as "feature_tutorial_shown_3" for the value 3.
// Renumbering the enum would assign saved marks to other tutorials.
std::string KeyOf(FeatureTutorialType type) {
    return "feature_tutorial_shown_" + std::to_string(int(type));
}

struct Parts {
    Ref<SceneObject> title, description, disc;
    Ref<Image> picture;
    Ref<BoardFilm> film;
    Ref<Button> gotIt, close;
};

// One layout serves every card. The texts and the icon set here are replaced when the presenter
// starts. Disc and film share the same centre, as only one of them is used.
Template MakeCard() {
    return {
        "FeatureCard", [](SceneObject& root) {
            SceneObject& card = Kit::AddCard(root, {.title = "tutorial.ice_block.title", .size{900, 1130}});
            SceneObject& disc = Kit::AddDisc(card, Kit::Down(402, {660, 660}));
            const auto picture = Kit::AddIcon(disc, "home/icon_wheel", Kit::Middle({360, 360}));
            SceneObject& film = card.AddChild("Film");
            // Needs no size of its own: BoardFilm scales this object and centres its picture on
            // it.
            film.Add<UIRect>(Kit::Down(402, {0, 0}));
            const auto description =
                Kit::AddText(card, "tutorial.ice_block.text", Kit::Body, Kit::Down(775, {760, 140}));
            // The title is found by its path, so it depends on the object names that Kit::AddCard
            // uses.
            root.Add<ViewOf<Parts>>({.title = card.FindChild("Title/Text"),
                                     .description = description->Object(),
                                     .disc = disc,
                                     .picture = picture,
                                     .film = film.Add<BoardFilm>(),
                                     .gotIt = Kit::AddButton(card, "tutorial.got_it",
                                                             Kit::Down(970, {640, 150}), {.rests = true}),
                                     .close = Kit::AddCloseButton(card)});
        }};
}

class FeatureCardPresenter final : public PresenterBase<Parts> {
public:
    // Keeps only a reference, so the data must outlive the presenter.
    FeatureCardPresenter(ViewOf<Parts>& view, FeatureTutorialData& about)
        : PresenterBase(view), _about(about) {}

private:
    void OnInitialize() override {
        // For the name "ice_block" the keys are "tutorial.ice_block.title" and
        // "tutorial.ice_block.text".
        const std::string term = std::string("tutorial.") + _about.name;
        Kit::SetTerm(*View().title, term + ".title");
        Kit::SetTerm(*View().description, term + ".text");
        View().disc->SetActive(_about.picture != nullptr);
        if (_about.picture)
            View().picture->SetSprite(_about.picture);
        else
            View().film->Play(_about.film);
        Listen(View().gotIt->OnClicked, &FeatureCardPresenter::Close);
        Listen(View().close->OnClicked, &FeatureCardPresenter::Close);
        // Lets the token passed to ShowTutorial close the card, for example when another level is
        // loaded. The subscription is a member, so it lasts as long as the presenter.
        _ending = _about.token.OnCancelled([this, film = View().film] {
            // At once, so that features which look at all balls only find those of the new level.
            if (film) film->Object().Destroy();
            Close();
        });
    }

    FeatureTutorialData& _about;
    Subscription _ending;
};

// Both card views are built here and differ only in id and layer. The ice block serves as the
// example and must stay in Cards(), since the result of FindCard is dereferenced unchecked.
ViewEntry MakeFeatureCard(const char* id, ViewLayer layer) {
    return MakeView<Parts, FeatureCardPresenter>(
        id, ViewKind::Popup, MakeCard(),
        {.layer = layer, .install = Example(*FindCard(FeatureTutorialType::IceBlock))});
}

}  // namespace

// Only the value 1 counts as shown.
bool FeatureTutorialSaveService::WasShown(FeatureTutorialType type) {
    return Preferences::Get().GetInt(KeyOf(type)) == 1;
}

void FeatureTutorialSaveService::MarkShown(FeatureTutorialType type) {
    Preferences::Get().SetInt(KeyOf(type), 1);
}

void FeatureTutorialSaveService::ClearShown(FeatureTutorialType type) {
    Preferences::Get().Delete(KeyOf(type));
}

void FeatureTutorialSaveService::ResetAll() {
    // Goes through the names of the enum, so new types are included without a change here.
    for (const auto& [type, name] : EnumNames<FeatureTutorialType>) ClearShown(type);
}

// Returns each mechanic at most once, in the order of the table below, which is also the order in
// which ShowAsync opens the cards. The wheel and the daily reward are missing because they aren't
// part of a level.
std::vector<FeatureTutorialType> MechanicsOf(const LevelData& level) {
    using enum FeatureTutorialType;
    const auto anyPiece = [&](auto test) { return std::ranges::any_of(level.pieces, test); };
    const auto anyDispenser = [&](auto test) { return std::ranges::any_of(level.dispensers, test); };
    const auto hasStars = [](const std::vector<BallConfig>& balls) {
        return std::ranges::any_of(balls, &BallConfig::hasStar);
    };
    // Some mechanics can appear in several places. Stars count on pieces, on loose balls and on
    // balls inside dispensers; crates count as objects of their own or as a piece's crate hands.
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

// Builds and logs the whole queue before the first card opens.
Task<> FeatureTutorialManager::ShowAsync(CancellationToken token) {
    Log::Message("[FeatureTutorialManager] HandleLevelLoaded — level {}", _game.CurrentIndex());
    std::vector<FeatureTutorialType> queue;
    std::vector<std::string_view> names;
    for (const FeatureTutorialType type : MechanicsOf(_game.CurrentLevelData())) {
        const bool wasShown = FeatureTutorialSaveService::WasShown(type);
        Log::Message("[FeatureTutorialManager] {}: condition=true, wasShown={}", EnumName(type), wasShown);
        if (wasShown) continue;
        queue.push_back(type);
        names.push_back(EnumName(type));
    }
    Log::Message("[FeatureTutorialManager] Tutorial queue: {} [{}]", queue.size(), fmt::join(names, ", "));
    // Each card is awaited before the next one opens. A cancelled token ends the loop with an
    // exception, and the remaining types stay unmarked, so they come up again another time.
    for (const FeatureTutorialType type : queue) co_await ShowTutorial(type, false, token);
    Log::Message("[FeatureTutorialManager] ShowPendingTutorials — the queue is empty");
}

Task<> FeatureTutorialManager::TryShowLevelCompleteTutorials(CancellationToken token) {
    for (const auto& [id, type] : {std::pair(FeatureIds::LuckyWheel, FeatureTutorialType::LuckyWheel),
                                   {FeatureIds::DailyReward, FeatureTutorialType::DailyReward}}) {
        // May be empty if the feature isn't known, hence the check before Value().
        const auto feature = _features.GetFeature(id);
        // Features with an unlock level need no card: their locked icon has announced them.
        if (feature && feature.Value().unlockLevel <= 0 && feature.Value().isUnlocked)
            co_await ShowTutorial(type, true, token);
    }
}

Task<> FeatureTutorialManager::ShowTutorial(FeatureTutorialType type, bool isAboveHome,
                                            CancellationToken token) {
    // Needed for the home features, whose caller doesn't look at the mark itself.
    if (FeatureTutorialSaveService::WasShown(type)) co_return;
    if (const FeatureTutorialData* const card = FindCard(type)) {
        // The same card exists as two views, because it needs another layer above the home screen
        // than at the start of a level.
        const char* const view = isAboveHome ? FeatureCardAboveHomeViewId : FeatureCardViewId;
        // The token goes into a copy, as the table in Cards() is shared and constant.
        FeatureTutorialData shown = *card;
        shown.token = token;
        Log::Message("[FeatureTutorialManager] Showing tutorial: {}", card->name);
        co_await _navigation.OpenPopupAsync(view, std::move(shown), token);
        // Leaves before MarkShown, so a card closed by cancellation isn't saved as shown and can
        // appear again.
        token.ThrowIfCancelled();
    } else {
        Log::Warning("[FeatureTutorialManager] There is no card for {}, skipped.", EnumName(type));
    }
    // Also reached without a card, so the warning for a type comes only once and not on each level
    // that contains it.
    FeatureTutorialSaveService::MarkShown(type);
}

ViewEntry FeatureCardPopup() {
    return MakeFeatureCard(FeatureCardViewId, ViewLayer::LevelStart);
}

ViewEntry FeatureCardAboveHome() {
    return MakeFeatureCard(FeatureCardAboveHomeViewId, ViewLayer::Popup);
}

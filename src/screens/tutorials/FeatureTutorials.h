#pragma once

#include "boosters/BoosterType.h"
#include "screens/tutorials/LevelStartFlow.h"
#include "ui-framework/navigation/ViewEntry.h"

#include <vector>

class IFeaturesModel;
class Navigation;
struct LevelData;

// Tutorials that are shown once. The values are part of saved keys, so they must not change.
enum class FeatureTutorialType {
    Magnet,
    GrapplingHook,
    Blaster,
    Distributor,
    RelatedPieces,
    InnerLayer,
    ArrowBlock,
    Locks = 10,
    CircularDispenser,
    IceBlock,
    StoneObstacle,
    Crates,
    ColoredPath,
    MysteryHole,
    StarMarbles,
    LuckyWheel,
    DailyReward,
};
ENUM_NAMES(FeatureTutorialType, Magnet, GrapplingHook, Blaster, Distributor, RelatedPieces, InnerLayer,
           ArrowBlock, Locks, CircularDispenser, IceBlock, StoneObstacle, Crates, ColoredPath, MysteryHole,
           StarMarbles, LuckyWheel, DailyReward)

constexpr FeatureTutorialType BoosterToFeatureType(BoosterType type) {
    switch (type) {
        case BoosterType::Blaster:
            return FeatureTutorialType::Blaster;
        case BoosterType::GrapplingHook:
            return FeatureTutorialType::GrapplingHook;
        default:
            return FeatureTutorialType::Magnet;
    }
}

// Which cards have been shown on this device.
namespace FeatureTutorialSaveService {
bool WasShown(FeatureTutorialType type);
void MarkShown(FeatureTutorialType type);
void ClearShown(FeatureTutorialType type);
void ResetAll();
}  // namespace FeatureTutorialSaveService

// The mechanics of a level in the order in which they are explained.
std::vector<FeatureTutorialType> MechanicsOf(const LevelData& level);

// Explains board mechanics, and some other features, when the player first meets them.
class FeatureTutorialManager final : public ILevelStartCard, public Kept {
public:
    FeatureTutorialManager(GameController& game, Navigation& navigation, IFeaturesModel& features)
        : _game(game), _navigation(navigation), _features(features) {}

    Task<> ShowAsync(CancellationToken token) override;
    // Shows the cards of unlocked features on the screen between levels.
    Task<> TryShowLevelCompleteTutorials(CancellationToken token);
    // Shows a single card. No-op if it was shown before.
    Task<> ShowTutorial(FeatureTutorialType type, bool isAboveHome, CancellationToken token = {});

private:
    GameController& _game;
    Navigation& _navigation;
    IFeaturesModel& _features;
};

inline constexpr const char* FeatureCardViewId = "feature_card";
inline constexpr const char* FeatureCardAboveHomeViewId = "feature_card_home";
ViewEntry FeatureCardPopup();  // below the screens
ViewEntry FeatureCardAboveHome();

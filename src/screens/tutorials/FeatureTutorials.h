#pragma once

#include "screens/tutorials/LevelStartFlow.h"
#include "ui-framework/navigation/ViewEntry.h"

#include <vector>

class IFeaturesModel;
class Navigation;
struct LevelData;

// What a player is told once. The numbers stand in stored keys.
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

// Which cards have been shown on this device.
namespace FeatureTutorialSaves {
bool WasShown(FeatureTutorialType type);
void MarkShown(FeatureTutorialType type);
void ResetAll();
}  // namespace FeatureTutorialSaves

// The mechanics of a level in the order in which they are explained.
std::vector<FeatureTutorialType> MechanicsOf(const LevelData& level);

// Explains each mechanic of the board, and some features around it, when the player meets it first.
class FeatureTutorialManager final : public ILevelStartCard, public Kept {
public:
    FeatureTutorialManager(GameController& game, Navigation& navigation, IFeaturesModel& features)
        : _game(game), _navigation(navigation), _features(features) {}

    Task<> ShowAsync(CancellationToken token) override;
    // The cards of what waits on the screen between levels, once the player has it.
    Task<> ShowLevelCompleteTutorials(CancellationToken token);
    // One card at any other moment. A player who has seen it doesn't see it again.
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

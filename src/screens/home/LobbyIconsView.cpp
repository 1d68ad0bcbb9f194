/*
 * Fills both sides of the home screen with feature icons. AddLobbyIcons() attaches a view that,
 * during injection, takes the ids of each side from the configuration, looks up the registered
 * feature for each and instantiates an Icon() template in the next free row. From then on each
 * LobbyIcon keeps itself current: it asks its feature for a state on a timer and on OnChanged, and
 * passes taps to Open(). Whether an icon is locked is decided once, when it is built.
 */
#include "screens/home/LobbyIconsView.h"

#include "SharedCode/Configs/SharedGameConfig.h"
#include "engine/container/Resolver.h"
#include "engine/core/Clock.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/config/IConfigProvider.h"
#include "framework/texts/LocalText.h"
#include "liveops/features/FeaturesModel.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/kit/ViewTransition.h"

#include <algorithm>
#include <cmath>
#include <span>

constexpr glm::vec2 Tile{172, 183};
constexpr float FirstRow = 244, NextRow = 226, ColumnAside = 414;  // from the safe area's edge and the middle
// The filling has 5 units of margin on each side of the tag: 136 x 42 within 146 x 52.
constexpr glm::vec2 Tag{146, 52}, TagRoom = Tag - 10.0f;
constexpr float Art = 0.85f, ArtWithTag = 0.76f, LockedArt = 0.5f, LockedOpacity = 0.3f;
constexpr float CheckSeconds = 1;
constexpr float SlideWay = 250, SlideSeconds = 0.3f, NextSeconds = 0.04f;

namespace {

// Sits on the root, above the button it switches on and off. The feature is a plain pointer that
// isn't owned here, so it has to outlive the icon.
class LobbyIcon final : public Component {
public:
    struct Settings {
        ILobbyFeature* feature;
        bool isLocked;
        Ref<Button> button;
        Ref<Image> art, corner;
        Ref<SceneObject> badge, tag;
        Ref<UIRect> filling;
        Ref<UIText> tagText;
    };
    explicit LobbyIcon(Settings settings) : _settings(std::move(settings)) {}

    void OnCreate() override {
        Listen(_settings.button->OnClicked, [this] { _settings.feature->Open(); });
        Listen(_settings.feature->OnChanged, &LobbyIcon::Show);
        // Shows the first state at once instead of leaving the built defaults until the first
        // poll.
        Show();
    }
    void OnUpdate() override {
        // Unscaled time keeps the polling going at the same pace when game time is slowed or
        // stopped.
        if (Clock::Get().UnscaledTime() >= _checkAt) Show();
    }

private:
    void Show() {
        // Set on every call, so an OnChanged also puts the next poll off by a full second.
        _checkAt = Clock::Get().UnscaledTime() + CheckSeconds;
        const LobbyIconState state = _settings.feature->GetState();
        // Hides the button only: this component must stay active to keep polling.
        _settings.button->Object().SetActive(state.isShown);
        // A locked icon takes nothing but its visibility from the state. Its art keeps the size
        // and opacity that Icon() gave it.
        if (_settings.isLocked) return;
        const bool hasTag = !state.tag.empty();
        // The art shrinks to make room for the tag: from about 146 units to about 131.
        _settings.art->Object().Find<UIRect>()->SetSize(glm::vec2(Tile.x * (hasTag ? ArtWithTag : Art)));
        _settings.corner->Object().SetActive(bool(state.corner));
        _settings.corner->SetSprite(state.corner);
        _settings.tag->SetActive(hasTag);
        _settings.tagText->SetText(state.tag);
        ShowFilling(state.tagFilling);
        _settings.badge->SetActive(state.hasNews && !state.corner);
    }
    // As wide as the true share. A filling shorter than the tag's round end is lower, too, to stay within it.
    void ShowFilling(float share) {
        // A share above 1 fills the whole tag, and one of 0 or less hides the filling.
        const float width = std::clamp(share, 0.0f, 1.0f) * TagRoom.x, height = TagRoom.y;
        _settings.filling->Object().SetActive(share > 0);
        // The height follows a circle's curve and reaches the full 42 just when the width does, so
        // there is no jump. A share of 0.1 is 13.6 wide and sqrt(13.6 * 70.4), about 31, high.
        _settings.filling->SetSize(
            {width, width < height ? std::sqrt(width * (2 * height - width)) : height});
    }

    Settings _settings;
    double _checkAt = 0;
};

// Only the visible part slides in; the touch area is in place at once.
Template Icon(ILobbyFeature& feature, const FeatureInfo& info, UITweenSlide::Settings arrival) {
    // The builder runs when the template is instantiated. It keeps a reference to the feature,
    // which must still exist then, but copies of the info and the arrival, which are temporaries
    // of the caller.
    return {
        "LobbyIcon", [&feature, info, arrival](SceneObject& root) {
            const bool isLocked = !info.isUnlocked;
            const auto filling = UIRect::Settings::Filling();
            root.Add<UIRect>(UIRect::Settings{.size = Tile});
            LobbyIcon::Settings parts{.feature = &feature, .isLocked = isLocked};
            parts.button = Kit::AddPressable(root, filling);
            parts.button->SetInteractable(!isLocked);
            SceneObject& face = parts.button->Object().AddChild("Face");
            face.Add<UIRect>(filling);
            face.Add<OpacityGroup>();
            face.Add<UITweenFade>({.anim = arrival.anim, .showSeconds = SlideSeconds / 2});
            face.Add<UITweenSlide>(arrival);
            face.Add<ViewTransition>({.leaves = false});
            Kit::AddIcon(face, isLocked ? "hud/booster_button_locked" : "hud/booster_button", filling);
            // Locked art is 86 units wide instead of 146. It also sits higher and is faded, which
            // leaves the middle to the lock and the level number below it.
            const float size = Tile.x * (isLocked ? LockedArt : Art);
            parts.art =
                Kit::AddIcon(face, feature.Icon(), Kit::Middle(glm::vec2(size), {0, isLocked ? 24 : 8}));
            if (isLocked) {
                parts.art->SetOpacity(LockedOpacity);
                Kit::AddIcon(face, "hud/icon_lock", Kit::Middle({54, 54}, {0, 22}), Kit::Ink);
                Kit::AddText(face, "level.number", Kit::Least, Kit::Middle({152, 44}, {0, -40}))
                    ->Object()
                    .Find<LocalText>()
                    ->SetParameter("num", info.unlockLevel);
            }
            SceneObject& tag = face.AddChild("Tag");
            tag.Add<UIRect>(Kit::Bottom(-12, Tag));
            Kit::AddPlate(tag, filling, Tag.y / 2, Kit::Ink);
            const float margin = (Tag.y - TagRoom.y) / 2;
            // Anchor and pivot are on the left, so that the bar grows to the right when
            // ShowFilling() changes its width.
            const auto bar = Kit::AddPlate(
                tag, {.anchorMin{0, 0.5f}, .anchorMax{0, 0.5f}, .pivot{0, 0.5f}, .position{margin, 0}},
                TagRoom.y / 2, Kit::IronBlue.base);
            parts.filling = *bar->Object().Find<UIRect>();
            parts.tagText = Kit::AddText(tag, {}, Kit::Least.In(White), UIRect::Settings::Filling(6));
            parts.tag = tag;
            // Off until Show() finds a tag text. For a locked icon Show() returns before that, so
            // the tag stays off, as does the corner picture below.
            tag.SetActive(false);
            // The corner picture and the badge share this place at the upper right, which is why
            // Show() drops the badge when there is a picture.
            const UIRect::Settings corner{.anchorMin{1}, .anchorMax{1}, .position{-10, -10}, .size{60, 60}};
            parts.corner = Kit::AddIcon(face, {}, corner);
            parts.corner->Object().SetActive(false);
            parts.badge = Kit::AddBadge(face, corner);
            // Added last, since it takes over the parts collected above and its OnCreate() uses
            // them.
            root.Add<LobbyIcon>(std::move(parts));
        }};
}

// Builds the columns once and leaves all later changes to the icons themselves.
class LobbyIconsView final : public Component {
public:
    void Inject(Resolver& services) override {
        services.Fill(_config);
        services.Fill(_features);
        _icons = &services.All<ILobbyFeature>();
        AddIcons();  // here, so that a preloaded home screen has them, too
    }

private:
    void AddIcons() {
        const auto config = _config->GetConfig();
        // Without a configuration or its icon lists there are no icons, and AddIcons() isn't
        // called again later.
        if (!config || !config->lobbyConfig.featureIcons) return;
        const auto left = config->lobbyConfig.featureIcons->left.value_or(std::vector<FeatureId>());
        const auto right = config->lobbyConfig.featureIcons->right.value_or(std::vector<FeatureId>());
        // The left column is given the right one's ids, so a feature listed on both sides stands
        // on the right.
        AddColumn(left, -ColumnAside, right);
        AddColumn(right, ColumnAside);
    }

    // Icons missing in the game or the configuration leave no gap. An icon listed again, in this column or
    // the next, only appears there.
    void AddColumn(std::span<const FeatureId> ids, float aside, std::span<const FeatureId> next = {}) {
        float down = FirstRow;
        while (!ids.empty()) {
            const FeatureId& id = ids.front();
            ids = ids.subspan(1);
            // The current id is already cut from the list, so this counts later mentions and the
            // last one wins: A, B, A gives B, then A.
            if (std::ranges::count(ids, id) + std::ranges::count(next, id) > 0) continue;
            const auto icon =
                std::ranges::find_if(*_icons, [&](const ILobbyFeature* each) { return each->Id() == id; });
            const auto info = _features->GetFeature(id);
            // Skipped before `down` moves on, so the next icon takes this row.
            if (icon == _icons->end() || !info) continue;
            SceneObject& place = Object().AddChild(id.ToString());
            place.Add<UIRect>(Kit::Down(down, Tile, aside));
            if (const auto type = (*icon)->Receives()) place.Add<RewardContainer>({.type = *type});
            // Each row arrives 0.04 s after the one above it. The third row is at 244 + 2 * 226 =
            // 696, which gives a delay of 0.04 * 452 / 226 = 0.08 s. The sign of `aside` picks the
            // side it slides in from.
            Instantiate(Icon(**icon, info.Value(),
                             {.anim = AfterView(NextSeconds * (down - FirstRow) / NextRow),
                              .showSeconds = SlideSeconds,
                              .show{.direction = aside < 0 ? SlideDirection::Left : SlideDirection::Right,
                                    .offset = SlideWay,
                                    .ease = Ease::OutBack}}),
                        place);
            down += NextRow;
        }
    }

    IConfigProvider<SharedGameConfig>* _config = nullptr;
    IFeaturesModel* _features = nullptr;
    const std::vector<ILobbyFeature*>* _icons = nullptr;
};

}  // namespace

// Fills the whole room, so that the rows are measured from the room's upper edge.
void AddLobbyIcons(SceneObject& room) {
    SceneObject& icons = room.AddChild("LobbyIconsView");
    icons.Add<UIRect>(UIRect::Settings::Filling());
    icons.Add<LobbyIconsView>();
}

/*
 * Shows a rising "+3" where a piece has taken balls of the event's colour. Register counts the
 * balls as the level session reports them, and Complete counts their landings until both numbers
 * agree. Entries are kept for each piece, so a ball has to be registered before it lands.
 */
#include "board-views/BallView.h"
#include "board-views/pieces/PieceView.h"
#include "core-play/drag/BallInFlight.h"
#include "engine/container/Resolver.h"
#include "engine/draw/Camera.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "events/collect/CollectEventLevelSession.h"
#include "events/collect/CollectEventViews.h"
#include "ui-framework/ViewLayer.h"
#include "ui-framework/kit/Kit.h"

constexpr float AppearSeconds = 0.15f, AppearFromScale = 0.4f, HoldSeconds = 0.35f;
constexpr float RiseHeight = 60, RiseSeconds = 0.3f;

namespace {

// Balls taken by a piece in one go share a count, shown when the last of them has landed.
class CollectedGemCounts final : public Component {
public:
    void Inject(Resolver& from) override { from.Fill(_level); }
    void OnCreate() override {
        Listen(_level->OnGemCollected, [this](const BallInFlight& flight) { Register(flight); });
        Listen(BallFlights::Get().OnLanded, [this](const BallInFlight& flight) { Complete(flight); });
    }

private:
    struct Swallowing {
        Ref<PieceView> piece;
        ElementColor color;
        int taken = 0, landed = 0;
    };

    void Register(const BallInFlight& flight) {
        // Pieces that are gone leave an empty reference. Their entries would otherwise stay in the
        // list, as their count may never be completed.
        std::erase_if(_swallowing, [](const Swallowing& each) { return !each.piece; });
        auto found = std::ranges::find(_swallowing, flight.Piece(), &Swallowing::piece);
        // The first ball sets the entry's colour, which Complete compares with.
        if (found == _swallowing.end())
            found = _swallowing.insert(found, {flight.Piece(), flight.Ball()->GetColor()});
        ++found->taken;
    }

    void Complete(const BallInFlight& flight) {
        const auto found = std::ranges::find(_swallowing, flight.Piece(), &Swallowing::piece);
        // Landings are reported for other balls too: those without an entry, without a ball or of
        // another colour don't count.
        if (found == _swallowing.end() || !flight.Ball() || flight.Ball()->GetColor() != found->color) return;
        // With three balls taken, the first two landings return here and the third shows "+3".
        // Erasing the entry lets the piece's next balls start from zero.
        if (++found->landed < found->taken) return;
        Show(found->taken, flight.Target());
        _swallowing.erase(found);
    }

    void Show(int count, glm::vec2 place) {
        const Camera* camera = Camera::Main();
        if (!camera) return;
        SceneObject& label = Object().AddChild("Count");
        auto& rect =
            label.Add<UIRect>(Kit::Middle({300, 110}, Object().ToLocal(camera->WorldToScreen({place, 0}))));
        // Lets touches through to the board beneath.
        auto& group = label.Add<OpacityGroup>({.opacity = 0, .blocksTouches = false});
        Kit::AddText(label, {}, {.size = 76, .outline{White, 0.12f}}, UIRect::Settings::Filling())
            ->SetText(fmt::format("+{}", count));
        label.SetScale(AppearFromScale);
        // Takes 0.8 seconds in all: 0.15 to appear, 0.35 at rest and 0.3 to rise. The label is
        // opaque after 0.09 seconds, before it has reached full size.
        Sequence::Create()
            .Append(ScaleTo(label, glm::vec2(1), AppearSeconds).SetEase(Ease::OutBack))
            .Join(FadeTo(group, 1, 0.6f * AppearSeconds))
            .AppendPause(HoldSeconds)
            .Append(MoveTo(rect, rect.Position() + glm::vec2(0, RiseHeight), RiseSeconds))
            .Join(FadeTo(group, 0, RiseSeconds))
            .LinkTo(label)
            .OnComplete([&label] { label.Destroy(); });
    }

    CollectEventLevelSession* _level = nullptr;
    std::vector<Swallowing> _swallowing;
};

}  // namespace

void AddCollectedGemCounts(SceneObject& scene) {
    SceneObject& canvas = scene.AddChild("Collected gems");
    // One above the HUD, so that the counts are drawn over it.
    canvas.Add<Canvas>({.order = int(ViewLayer::Hud) + 1});
    canvas.Add<CollectedGemCounts>();
}

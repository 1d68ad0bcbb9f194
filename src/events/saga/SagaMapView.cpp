/*
 * Shows the road as a set of node views whose places all follow from one number, their distance
 * from the player's node. Render() creates the views, after which dragging, springing back and
 * Advance() only change `_peek`, `_travel` and `_reached`. LayOut() turns these into positions,
 * scales and opacities, and into the stretches of both tracks. Render() has to come first with a
 * road that has a node at `current`, as the owl is ordered next to that node's view.
 */
#include "events/saga/SagaMapView.h"

#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "events/saga/SagaMapNodeView.h"
#include "events/saga/SagaMapTrack.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>
#include <cmath>

constexpr int MaxVisibleNodes = 4;
constexpr float BottomOffset = 130, TopMargin = 40;  // of the first and the last visible node
constexpr float HeightForMost = 820;                 // a lower map shows one node less
constexpr float ReferencePitch = 210;                // nodes shrink below this spacing
constexpr int PeekNodes = 3;                         // how far ahead the map can be dragged
constexpr float PeekResistance = 0.3f, PeekReturnSeconds = 0.18f, PeekEnd = 0.001f;
constexpr float TrackTail = 1.5f, TrackHead = 0.5f;
constexpr float FillSeconds = 0.3f, FollowDelay = 0.1f, FollowSeconds = 0.4f;
constexpr float VanishAbove = 70, VanishBelow = 110, StaysBelow = 20;
constexpr float OwlWidth = 180, OwlUp = 166, HaloWidth = 1.42f * 262;
constexpr float ChestRise = 45;

void SagaMapView::Render(SagaMapRoad road) {
    // Takes the old views out of the list before destroying them.
    for (const auto& node : std::exchange(_nodes, {}))
        if (node) node->Object().Destroy();
    _road = std::move(road);
    _reached = float(_road.current);
    _travel = _peek = _pull = _peekSpeed = 0;
    _isPulled = false;

    // Enough views for the farthest look ahead: four visible nodes, three to peek at and one for
    // Advance(). With `current` at 2 that is 10 views, the last being node 9.
    _nodes.resize(std::min(_road.nodes.size(), std::size_t(_road.current + MaxVisibleNodes + PeekNodes + 1)));
    // Created from far to near, so near nodes are drawn on top.
    for (std::size_t i = _nodes.size(); i-- > 0;) {
        _nodes[i] = AddSagaMapNode(*_map.nodes, _road.nodes[i]);
        if (int(i) < _road.current) _nodes[i]->ShowEmpty();
        Listen(_nodes[i]->OnClicked, [this, number = _road.nodes[i].levelNumber] { OnNodeClicked(number); });
    }
    OrderOwl(_road.current);
}

// The owl is drawn in front of a level node, but behind a chest.
void SagaMapView::OrderOwl(int node) {
    // With the owl last, the node's index isn't shifted by it. Later siblings are drawn on top, so
    // taking a chest's own index pushes the chest in front of the owl.
    SceneObject& owl = _map.owl->Object();
    owl.MoveToLast();
    const int place = _nodes.at(std::size_t(node))->Object().SiblingIndex();
    owl.SetSiblingIndex(OwlRise(node) > 0 ? place : place + 1);
}

// How far the owl is lifted at a node. LayOut() also asks for the node after the last one, hence
// the range check.
float SagaMapView::OwlRise(int node) const {
    const bool isChest =
        node < int(_nodes.size()) && _road.nodes[std::size_t(node)].kind == SagaMapNodeKind::Reward;
    return isChest ? ChestRise : 0;
}

// Fades out beyond the visible nodes, where other parts of the screen begin.
float SagaMapView::OpacityAt(float height) const {
    // Opacity is full from 110 above the lower edge up to 40 below the upper edge. It falls to 0
    // at the lower edge and at 30 beyond the upper one; a height of 55 gives 0.5.
    const float above = height - (Size().y - TopMargin), below = BottomOffset - StaysBelow - height;
    return std::clamp(1 - std::max(above / VanishAbove, below / VanishBelow), 0.0f, 1.0f);
}

// `node` may be a fraction, which puts the markers between two nodes while the owl moves.
void SagaMapView::Place(SceneObject& object, float node, float scale) const {
    const float distance = DistanceOf(node);
    const float height = BottomOffset + _perspective.OffsetAt(distance);
    object.Find<UIRect>()->SetPosition({0, height});
    // A step of 168 shrinks everything to 168 / 210 = 0.8, on top of the perspective.
    object.SetScale(std::min(1.0f, _perspective.Step() / ReferencePitch) * _perspective.ScaleAt(distance) *
                    scale);
    object.Find<OpacityGroup>()->SetOpacity(OpacityAt(height));
}

void SagaMapView::LayOut(const Room& above) {
    UIRect::LayOut(above);
    const float height = Size().y;
    const int visible = height < HeightForMost ? MaxVisibleNodes - 1 : MaxVisibleNodes;
    // Has to precede every Place(), which reads the perspective. Four visible nodes are three
    // steps apart.
    _perspective.Fit(float(visible - 1), height - BottomOffset - TopMargin);
    for (std::size_t i = 0; i < _nodes.size(); ++i)
        if (_nodes[i]) Place(_nodes[i]->Object(), float(i), _nodes[i]->Swelling());
    for (const auto& marker : {_map.halo, _map.owl}) Place(marker->Object(), _reached, 1);
    const int behind = int(_reached);
    UIRect& owl = *_map.owl->Object().Find<UIRect>();
    // Lifts only the owl, as the halo stays on the road. Halfway from a level to a chest the lift
    // is 22.5 times the owl's scale, which Place() has just set.
    owl.SetPosition(owl.Position() +
                    glm::vec2(0, owl.Object().Scale().y * std::lerp(OwlRise(behind), OwlRise(behind + 1),
                                                                    _reached - float(behind))));

    // A road that starts after level 1 has earlier levels, so its track begins before the first
    // node.
    const bool hasPast = !_road.nodes.empty() && _road.nodes.front().levelNumber > 1;
    // The track reaches the upper edge even if the nodes end lower.
    const float end = std::max(_perspective.DistanceAt(std::max(height - BottomOffset, 0.0f)),
                               DistanceOf(float(_nodes.size()) - 1));
    SagaMapTrack::Stretch stretch{.perspective = _perspective,
                                  .origin = BottomOffset,
                                  .from = DistanceOf(hasPast ? -TrackTail : 0),
                                  .to = end + TrackHead,
                                  .widthScale = std::min(1.0f, _perspective.Step() / ReferencePitch)};
    _map.track->Show(stretch);
    // Show() keeps a copy, so the same stretch can be cut at the owl for the filled track.
    stretch.to = DistanceOf(_reached);
    _map.filledTrack->Show(stretch);
}

// Call it only if CanAdvance(), as the next node needs a view.
Task<> SagaMapView::Advance(CancellationToken token) {
    const int from = _road.current;
    OrderOwl(from + 1);
    const auto run = [this](float seconds, std::function<void(float)> set) {
        return Tween::Between(0, 1, seconds, std::move(set))
            .SetEase(Ease::Curve(AnimationCurve::EaseInOut()))
            .Unscaled()
            .LinkTo(*this);
    };
    // Not awaited, because it ends after 0.3 s, while the scroll below takes 0.1 + 0.4 s.
    run(FillSeconds, [this, from](float part) { _reached = float(from) + part; });
    co_await run(FollowSeconds, [this](float part) { _travel = part; }).SetDelay(FollowDelay).Wait(token);
    // Moving `current` up by one while `_travel` drops from 1 to 0 leaves every distance as it
    // was, so the map doesn't jump. These lines belong together.
    _travel = 0;
    _road.current = from + 1;
    _reached = float(_road.current);
    if (const auto& node = _nodes.at(std::size_t(_road.current))) node->Punch();
}

Task<> SagaMapView::OpenChest(CancellationToken token) {
    return _nodes.at(std::size_t(_road.current))->OpenChest(std::move(token));
}

// Sideways drags are declined, and so are those that are exactly diagonal.
bool SagaMapView::TakesDrag(glm::vec2 way) const {
    return !_nodes.empty() && std::abs(way.y) > std::abs(way.x);
}

// Dragging down looks ahead. Beyond the limits the map follows with resistance.
void SagaMapView::OnPull(glm::vec2 way) {
    // A new drag starts from the current offset, even in the middle of the spring's return. Pixels
    // then become canvas units and, divided by the step, nodes.
    if (!std::exchange(_isPulled, true)) _pull = _peek;
    _pull -= way.y / Canvas::Scale() / std::max(_perspective.Step(), 1.0f);
    // `_pull` keeps the full way, and only the part beyond the limits is damped: a pull of 5 nodes
    // shows 3 + 2 * 0.3 = 3.6.
    const float bound = std::clamp(_pull, -float(_road.current), float(PeekNodes));
    _peek = bound + (_pull - bound) * PeekResistance;
    _peekSpeed = 0;
}

void SagaMapView::OnLetGo() {
    _isPulled = false;
}

// Critically damped spring.
void SagaMapView::OnUpdate() {
    if (_isPulled || _peek == 0) return;
    // This is the exact solution for the elapsed time, so the return doesn't depend on the frame
    // rate. Let go at 1 node, the map is still 0.41 nodes away after 0.18 s.
    const float seconds = float(Clock::Get().UnscaledDeltaTime()), pace = 2 / PeekReturnSeconds;
    const float rest = std::exp(-pace * seconds), push = (_peekSpeed + pace * _peek) * seconds;
    _peekSpeed = (_peekSpeed - pace * push) * rest;
    _peek = (_peek + push) * rest;
    // The exponential never quite ends; an exact zero lets the check above stop the work.
    if (std::abs(_peek) < PeekEnd) _peek = _peekSpeed = 0;
}

SagaMapView& AddSagaMap(SceneObject& screen, UIRect::Settings place) {
    SceneObject& map = screen.AddChild("SagaMap");
    const auto addTrack = [&](const char* sprite) -> SagaMapTrack& {
        SceneObject& track = map.AddChild("Track");
        track.Add<UIRect>(UIRect::Settings::Filling());
        return track.Add<SagaMapTrack>({.sprite = sprite});
    };
    // Anchored to the middle of the lower edge, from which Place() measures heights. Place() also
    // needs the OpacityGroup.
    const auto addMarker = [&](const char* name) -> OpacityGroup& {
        SceneObject& marker = map.AddChild(name);
        marker.Add<UIRect>({.anchorMin{0.5f, 0}, .anchorMax{0.5f, 0}});
        return marker.Add<OpacityGroup>();
    };
    SagaMapView::Settings parts{.rect = place};
    parts.track = addTrack("saga/road");
    parts.filledTrack = addTrack("saga/road_fill");
    parts.halo = addMarker("Halo");
    Kit::AddIcon(parts.halo->Object(), "saga/halo", Kit::Middle({HaloWidth, HaloWidth}), Rgb(0xFFE08A));
    SceneObject& nodes = map.AddChild("Nodes");
    nodes.Add<UIRect>(UIRect::Settings::Filling());
    parts.nodes = nodes;
    if (Canvas::IsPreparing())
        for (const auto kind :
             {SagaMapNodeKind::Default, SagaMapNodeKind::Reward, SagaMapNodeKind::Unavailable})
            AddSagaMapNode(nodes, {.kind = kind});
    parts.owl = addMarker("Owl");
    // OrderOwl() compares sibling indexes, so the owl needs the same parent as the nodes.
    parts.owl->Object().SetParent(nodes, Keep::LocalPose);
    for (const char* part : {"home/owl", "home/owl_wing", "home/owl_wing", "home/owl_eyes"})
        Kit::AddIcon(parts.owl->Object(), part, Kit::Middle({OwlWidth, OwlWidth * 440 / 384}, {0, OwlUp}));
    // Mirrors the second wing, so this index depends on the order of the parts above.
    parts.owl->Object().Child(2).SetScale({-1, 1});
    // Makes the empty space around the road draggable.
    map.Add<Image>({.tint = WithAlpha(White, 0)});
    return map.Add<SagaMapView>(std::move(parts));
}

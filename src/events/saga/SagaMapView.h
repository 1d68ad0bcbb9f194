#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Ref.h"
#include "engine/ui/ITouchTarget.h"
#include "engine/ui/UIRect.h"
#include "events/saga/SagaMapPerspective.h"
#include "events/saga/SagaMapRoad.h"

#include <vector>

class OpacityGroup;
class SagaMapNodeView;
class SagaMapTrack;

// Draws the road in perspective with the player's owl on it. Can be dragged a little to look ahead or back,
// and springs back on release.
class SagaMapView final : public UIRect, public IDragTarget {
public:
    struct Settings {
        UIRect::Settings rect;
        Ref<SagaMapTrack> track, filledTrack;
        Ref<SceneObject> nodes;
        Ref<OpacityGroup> halo, owl;  // mark the player's node
    };
    explicit SagaMapView(Settings settings) : UIRect(settings.rect), _map(std::move(settings)) {}

    void Render(SagaMapRoad road);
    Event<int> OnNodeClicked;  // the node's level number

    const SagaMapNode& Current() const { return _road.nodes.at(std::size_t(_road.current)); }
    bool CanAdvance() const { return _road.current + 1 < int(_nodes.size()); }
    // Moves the owl and then the map to the next node.
    Task<> Advance(CancellationToken token);
    // Opens the chest at the owl's node.
    Task<> OpenChest(CancellationToken token);

    void OnUpdate() override;
    void LayOut(const Room& above) override;

    bool TakesDrag(glm::vec2 way) const override;
    void OnTouched() override {}
    void OnPull(glm::vec2 way) override;
    void OnLetGo() override;

private:
    float DistanceOf(float node) const { return node - float(_road.current) - _travel - _peek; }
    void Place(SceneObject& object, float node, float scale) const;
    float OpacityAt(float height) const;
    void OrderOwl(int node);
    float OwlRise(int node) const;

    Settings _map;
    SagaMapRoad _road;
    std::vector<Ref<SagaMapNodeView>> _nodes;
    SagaMapPerspective _perspective;
    float _reached = 0;  // the road is filled up to this node
    float _travel = 0;   // scroll progress towards the next node, 0 to 1
    float _peek = 0;     // drag offset in nodes
    float _pull = 0;     // drag offset before resistance
    float _peekSpeed = 0;
    bool _isPulled = false;
};

SagaMapView& AddSagaMap(SceneObject& screen, UIRect::Settings place);

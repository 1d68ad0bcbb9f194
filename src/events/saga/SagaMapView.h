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

// Draws the road in perspective, with the player's owl where he stands. A finger pulls it a little way to see
// what comes or what was, and it springs back.
class SagaMapView final : public UIRect, public IDragTarget {
public:
    struct Settings {
        UIRect::Settings rect;
        Ref<SagaMapTrack> track, filledTrack;
        Ref<SceneObject> nodes;
        Ref<OpacityGroup> halo, owl;  // what marks the player's place
    };
    explicit SagaMapView(Settings settings) : UIRect(settings.rect), _map(std::move(settings)) {}

    void Render(SagaMapRoad road);

    const SagaMapNode& Current() const { return _road.nodes.at(std::size_t(_road.current)); }
    // Whether there is a node to go to.
    bool CanAdvance() const { return _road.current + 1 < int(_nodes.size()); }
    // The owl moves on to the next node, and the map follows.
    Task<> Advance(CancellationToken token);
    // Opens the chest on which the owl stands.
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
    float _reached = 0;  // the node up to which the road is filled
    float _travel = 0;   // the part of the way to the next node that the map has moved
    float _peek = 0;     // how many nodes a finger has pulled it
    float _pull = 0;     // the same as the finger went, without resistance
    float _peekSpeed = 0;
    bool _isPulled = false;
};

// Adds the map to a screen.
SagaMapView& AddSagaMap(SceneObject& screen, UIRect::Settings place);

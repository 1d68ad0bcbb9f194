#pragma once

// Perspective of the saga map: distant nodes are smaller and closer together. A distance is measured in nodes
// from the player's node, an offset in canvas units above it.
class SagaMapPerspective {
public:
    struct Settings {
        float curvature = 0.38f;  // how fast the road recedes; 0 is a flat map
        float minScale = 0.3f, maxScale = 1.5f;
        float step = 240;
    };
    SagaMapPerspective() : SagaMapPerspective(Settings{}) {}
    explicit SagaMapPerspective(Settings settings) : _settings(settings) {}

    float ScaleAt(float distance) const;
    float OffsetAt(float distance) const { return _settings.step * ShapeAt(distance); }
    float DistanceAt(float offset) const;

    // Spacing of the nodes at full scale.
    float Step() const { return _settings.step; }
    // Adjusts the spacing so that `distance` appears at `offset`.
    void Fit(float distance, float offset);

private:
    bool IsFlat() const;
    float DistanceOfScale(float scale) const { return (1 / scale - 1) / _settings.curvature; }
    float Curve(float distance) const;
    float ShapeAt(float distance) const;

    Settings _settings;
};

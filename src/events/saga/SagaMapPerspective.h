#pragma once

// The road of the saga map runs away from the viewer: what is far off is small and lies close together. A
// distance counts nodes from the one where the player stands, an offset canvas units up from there.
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

    // Where the current node would be followed by the next one at full scale.
    float Step() const { return _settings.step; }
    // Brings a distance to an offset.
    void Fit(float distance, float offset);

private:
    bool IsFlat() const;
    float DistanceOfScale(float scale) const { return (1 / scale - 1) / _settings.curvature; }
    float Curve(float distance) const;
    float ShapeAt(float distance) const;

    Settings _settings;
};

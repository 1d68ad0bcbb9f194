#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Image;

// Plays a sprite sheet on its object's Image, row by row from the upper left.
class UIAnimFlipBook final : public Component {
public:
    struct Settings {
        int columns = 3, rows = 2;
        int totalFrames = 0;  // 0: all cells
        float framesPerSecond = 12;
        bool loops = true;
    };
    explicit UIAnimFlipBook(Settings settings) : _settings(settings) {}

    Event<> OnAnimationFinished;

    void Play();
    void Stop();  // and returns to the first frame
    bool IsPlaying() const { return _isPlaying; }

    void OnCreate() override;
    void OnEnable() override { Play(); }
    void OnUpdate() override;
    void OnDisable() override { _isPlaying = false; }

private:
    void ShowFrame(int frame) const;

    Settings _settings;
    Ref<Image> _image;
    double _time = 0;
    bool _isPlaying = false;
};

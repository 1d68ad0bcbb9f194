#pragma once

#include "engine/core/Tween.h"
#include "engine/draw/GraphicEffects.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class UIGraphic;

// Moves numbers of the effects of the picture beside it. Until it has been enabled for the first time, its
// calls do nothing; when it is disabled, its effects stay as they are.
class UIShaderFX : public Component {
public:
    void OnEnable() override;

protected:
    using Part = float& (*)(GraphicEffects&);

    bool HasPicture() const { return bool(_picture); }
    void Set(Part part, float value) const;
    // In the place of what `running` was about. Ends with the object.
    void Move(Tween& running, Part part, float value, float seconds, Ease ease = Ease::OutQuad) const;
    Tween To(Part part, float value, float seconds, Ease ease) const;

private:
    Ref<UIGraphic> _picture;
};

// A picture that lights up under a finger, gets a rim when it is chosen, shines to be pressed, and is grey
// while it can't be.
class UIShaderFXButton final : public UIShaderFX {
public:
    struct Settings {
        float pressPeak = 0.35f, pressSeconds = 0.08f;
        float selectionSeconds = 0.15f;
        Ease selectionEase = Ease::OutQuad;
        float shineSeconds = 1.2f;
        float saturationSeconds = 0.2f;
        Ease saturationEase = Ease::OutQuad;
    };
    explicit UIShaderFXButton(Settings settings) : _settings(std::move(settings)) {}

    void Press();
    void Release();
    void SetSelected(bool isSelected);
    void PlayCtaShine();  // again and again
    void StopCtaShine();
    void SetInteractable(bool isInteractable);

    void OnDisable() override;

private:
    Settings _settings;
    Tween _pressing, _selecting, _shining, _greying;
};

// A picture that comes and goes in splinters.
class UIShaderFXDissolve final : public UIShaderFX {
public:
    struct Settings {
        float inSeconds = 0.5f;
        Ease inEase = Ease::OutQuad;
        float outSeconds = 0.4f;
        Ease outEase = Ease::InQuad;
    };
    explicit UIShaderFXDissolve(Settings settings) : _settings(std::move(settings)) {}

    void DissolveIn();
    void DissolveOut();

    void OnDisable() override { _dissolving.Kill(); }

private:
    Settings _settings;
    Tween _dissolving;
};

// A bar that pulses while there is little left in it.
class UIShaderFXFillPulse final : public UIShaderFX {
public:
    struct Settings {
        float fillSeconds = 0.35f;
        Ease fillEase = Ease::OutQuad;
        float lowThreshold = 0.2f;
        float pulseSeconds = 0.6f;
        Ease pulseEase = Ease::InOutSine;
    };
    explicit UIShaderFXFillPulse(Settings settings) : _settings(std::move(settings)) {}

    void SetFill(float part);

    void OnDisable() override;

private:
    void Pulse(bool pulses);

    Settings _settings;
    Tween _filling, _pulsing;
};

// A picture that loses its colour and gets it back.
class UIShaderFXGrayscale final : public UIShaderFX {
public:
    struct Settings {
        float seconds = 0.25f;
        Ease ease = Ease::OutQuad;
    };
    explicit UIShaderFXGrayscale(Settings settings) : _settings(std::move(settings)) {}

    void SetGrayscale(bool isGrey) { AnimateTo(isGrey ? 0 : 1); }
    void AnimateTo(float saturation);

    void OnDisable() override { _greying.Kill(); }

private:
    Settings _settings;
    Tween _greying;
};

// A picture that flashes once, in the colour of its overlay.
class UIShaderFXTintFlash final : public UIShaderFX {
public:
    struct Settings {
        float peak = 1;
        float riseSeconds = 0.06f, fallSeconds = 0.18f;
    };
    explicit UIShaderFXTintFlash(Settings settings) : _settings(settings) {}

    void Flash();

    void OnDisable() override { _flashing.Kill(); }

private:
    Settings _settings;
    Tween _flashing;
};

// A light that runs over the picture now and then. It begins by chance, so that neighbours don't shine as
// one.
class UIShineLauncher final : public UIShaderFX {
public:
    struct Settings {
        float minDelay = 0, maxDelay = 3;  // after it is enabled
        float seconds = 1.2f, pause = 2.8f;
    };
    explicit UIShineLauncher(Settings settings) : _settings(settings) {}

    void OnEnable() override;
    void OnDisable() override;

private:
    Settings _settings;
    Tween _shining;
};

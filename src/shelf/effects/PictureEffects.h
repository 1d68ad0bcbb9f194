#pragma once

#include "ui-framework/effects/UIShaderFX.h"

// Effects for a button's picture: it lights up when pressed, is outlined when selected, shines as a call to
// action, and is grey while disabled.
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
    void PlayCtaShine();  // loops until stopped
    void StopCtaShine();
    void SetInteractable(bool isInteractable);

    void OnDisable() override;

private:
    Settings _settings;
    Tween _pressing, _selecting, _shining, _greying;
};

// Dissolves a picture in and out.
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

// A bar that pulses while its fill is low.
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

// Fades a picture to grey and back.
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

// A shine that sweeps over the picture in a fixed rhythm, shifted by a random time of its own.
class UI_ShineEffect final : public UIShaderFX {
public:
    struct Settings {
        float startOffsetMin = 0, startOffsetMax = 2;
        float seconds = 1.2f, pause = 2.8f;
    };
    explicit UI_ShineEffect(Settings settings) : _settings(settings) { RandomizeOffset(); }

    void RandomizeOffset();

    void OnUpdate() override;
    void OnDisable() override;

private:
    Settings _settings;
    float _startOffset = 0;
};

// Flashes a picture once in its overlay colour.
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

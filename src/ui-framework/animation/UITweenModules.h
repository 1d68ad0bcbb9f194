/*
 * Offers tweens for single properties of an object, most of them on a common base. UITweenModule
 * owns the stored initial state and the order of steps; a subclass supplies a state without
 * animation through Put() and a tween through Move(). UITweenPunch derives from UIAnimBase
 * directly, as it has no second state to move to and comes back to where it began.
 */
#pragma once

#include "ui-framework/animation/Curves.h"
#include "ui-framework/animation/UIAnimBase.h"

// Animates one property of its object. Hide starts from the current value. CurrentState changes only when an
// animation is complete.
class UITweenModule : public UIAnimBase {
public:
    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override { return InitialDelay() + _showSeconds; }
    float HideDuration() const override { return InitialDelay() + _hideSeconds; }

    // Stores the initial state that Part() hands to the subclasses. An override has to call this
    // one, or they would work on an empty part.
    void OnCreate() override { _part = AnimatedPart(Object()); }

protected:
    // The base class needs the durations for ShowDuration() and HideDuration(), so they must be
    // the ones that Move() uses.
    UITweenModule(UIAnimBase::Settings anim, float showSeconds, float hideSeconds)
        : UIAnimBase(anim), _showSeconds(showSeconds), _hideSeconds(hideSeconds) {}

    // With false this is the state from which a show begins, which may differ from where
    // Move(false) ends.
    virtual void Put(bool isShown) const = 0;
    virtual Tween Move(bool isShown) const = 0;  // from the current value

    const AnimatedPart& Part() const { return _part; }

private:
    float _showSeconds, _hideSeconds;
    AnimatedPart _part;
};

class UITweenFade final : public UITweenModule {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        float showSeconds = 0.25f, hideSeconds = 0.2f;
        Ease ease = Ease::Linear;
    };
    // The base class is initialised first, so it reads the settings before they are moved into
    // _settings.
    explicit UITweenFade(Settings settings)
        : UITweenModule(settings.anim, settings.showSeconds, settings.hideSeconds),
          _settings(std::move(settings)) {}

private:
    void Put(bool isShown) const override { Part().SetOpacity(isShown ? Part().opacity : 0); }
    Tween Move(bool isShown) const override;

    Settings _settings;
};

class UITweenScale final : public UITweenModule {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        float showSeconds = 0.3f, hideSeconds = 0.2f;
        // Both ends are independent: with a showFrom of 0.8 and a hideTo of 0 the object grows
        // from 0.8 but shrinks to nothing.
        float showFrom = 0, hideTo = 0;
        Ease showEase = SoftEase(), hideEase = SoftEase();
    };
    explicit UITweenScale(Settings settings)
        : UITweenModule(settings.anim, settings.showSeconds, settings.hideSeconds),
          _settings(std::move(settings)) {}

private:
    void Put(bool isShown) const override { Part().SetScale(isShown ? 1 : _settings.showFrom); }
    Tween Move(bool isShown) const override;

    Settings _settings;
};

class UITweenSlide final : public UITweenModule {
public:
    // Where it comes from or goes to.
    struct Way {
        SlideDirection direction = SlideDirection::Down;
        float offset = 600;
        Ease ease = SoftEase();
    };
    struct Settings {
        UIAnimBase::Settings anim;
        float showSeconds = 0.35f, hideSeconds = 0.25f;
        // By default both are alike, so the object leaves to where it came from. Opposite
        // directions make it pass through instead.
        Way show, hide;
    };
    explicit UITweenSlide(Settings settings)
        : UITweenModule(settings.anim, settings.showSeconds, settings.hideSeconds),
          _settings(std::move(settings)) {}

private:
    void Put(bool isShown) const override;
    Tween Move(bool isShown) const override;

    Settings _settings;
};

// Pushes its object, which then springs back. Hide stops the animation without completing it.
class UITweenPunch final : public UIAnimBase {
public:
    // Position and Shake both displace the object, so they are undone in the same way.
    enum class Kind { Scale, Position, Rotation, Shake };

    struct Settings {
        UIAnimBase::Settings anim;
        Kind kind = Kind::Scale;
        // What a strength means depends on the kind, as Push() multiplies it by a different
        // constant for movement and for rotation.
        float seconds = 0.25f, strength = 0.15f;
        // For Kind::Shake only.
        int vibrato = 10;
        float randomness = 90;
        bool fadesOut = true;
    };
    explicit UITweenPunch(Settings settings) : UIAnimBase(settings.anim), _settings(settings) {}

    void Show() override;
    // The object stays where the punch had pushed it, until the next Show() or a call that sets a
    // state brings it back.
    void Hide() override { KillAllTweens(); }
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override { return InitialDelay() + _settings.seconds; }

private:
    Tween Push() const;
    void SpringBack() const;

    Settings _settings;
    // Stored anew by each Show() that finds the object at rest, so changes made by other code
    // between punches are kept.
    AnimatedPart _part;  // initial state, from before the latest punch
    bool _isAway = false;
};

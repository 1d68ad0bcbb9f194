/*
 * Lets one animation conduct others. On creation the composer collects the animations of its own
 * object and the stagger those of each child, turning off their automatic show; later shows and
 * hides only schedule calls on them at computed times. The immediate states are passed on without
 * a schedule, and the total durations are derived from what the modules report.
 */
#include "shelf/animation/UITweenComposer.h"

#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <ranges>

using Modules = std::vector<Ref<UIAnimBase>>;

static void CallAll(const Modules& modules, void (UIAnimBase::*what)()) {
    for (const Ref<UIAnimBase>& module : modules)
        if (module) ((*module).*what)();
}

static Modules TakeOver(const SceneObject& object, const UIAnimBase* but = nullptr) {
    Modules modules;
    for (UIAnimBase* module : object.FindAll<UIAnimBase>()) {
        // The composer is itself a UIAnimBase on this object and would otherwise end up calling
        // itself.
        if (module == but) continue;
        // Otherwise a module could also show itself when enabled, outside the schedule.
        module->SetAutoShowOnEnable(false);
        modules.push_back(*module);
    }
    return modules;
}

void UITweenComposer::OnCreate() {
    _modules = TakeOver(Object(), this);
}

// Durations include each module's own delay, so in sequence each starts when the previous one has ended.
static void Plan(const Sequence& tweens, auto modules, bool inTurn, void (UIAnimBase::*what)(),
                 float (UIAnimBase::*duration)() const) {
    float at = 0;
    for (const Ref<UIAnimBase>& module : modules) {
        if (!module) continue;
        tweens.InsertCall(at, [module, what] { CallAll({module}, what); });
        // For three modules, the first two lasting 0.3 and 0.5, the starts are 0, 0.3 and 0.8; in
        // parallel all stay at 0.
        if (inTurn) at += ((*module).*duration)();
    }
}

void UITweenComposer::Show() {
    const Sequence tweens = BeginShow();
    Plan(tweens, std::views::all(_modules), _settings.mode == Mode::Sequential, &UIAnimBase::Show,
         &UIAnimBase::ShowDuration);
    if (_settings.loops) tweens.SetLoops(Tween::Endless);
}

void UITweenComposer::Hide() {
    // Reversed, so in sequence the module shown last is hidden first.
    Plan(BeginHide(InitialDelay()), std::views::reverse(_modules), _settings.mode == Mode::Sequential,
         &UIAnimBase::Hide, &UIAnimBase::HideDuration);
}

void UITweenComposer::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    CallAll(_modules, &UIAnimBase::SetHiddenState);
}

void UITweenComposer::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    CallAll(_modules, &UIAnimBase::SetVisibleState);
}

float UITweenComposer::DurationOf(float (UIAnimBase::*duration)() const) const {
    float longest = 0, all = 0;
    for (const Ref<UIAnimBase>& module : _modules) {
        if (!module) continue;
        longest = std::max(longest, ((*module).*duration)());
        all += ((*module).*duration)();
    }
    // Modules of 0.3 and 0.5 take 0.5 in parallel and 0.8 in sequence, plus the delay.
    return InitialDelay() + (_settings.mode == Mode::Parallel ? longest : all);
}

void UITweenStagger::OnCreate() {
    for (int i = 0; i < Object().ChildCount(); ++i)
        if (Modules modules = TakeOver(Object().Child(i)); !modules.empty())
            _children.push_back(std::move(modules));
}

void UITweenStagger::Show() {
    // Hides the children until their turn.
    SetHiddenState();
    const Sequence tweens = BeginShow();
    // The calls keep an index, which stays valid because only OnCreate fills _children.
    for (std::size_t i = 0; i < _children.size(); ++i)
        tweens.InsertCall(float(i) * _settings.delayBetweenItems,
                          [this, i] { CallAll(_children[i], &UIAnimBase::Show); });
}

void UITweenStagger::Hide() {
    const Sequence tweens = BeginHide(InitialDelay());
    for (std::size_t i = 0; i < _children.size(); ++i) {
        // Of three children, reversed, the third is hidden at 0, the second at 0.06 and the first
        // at 0.12 with the default delay.
        const std::size_t child = _settings.reverseOnHide ? _children.size() - 1 - i : i;
        tweens.InsertCall(float(i) * _settings.delayBetweenItems,
                          [this, child] { CallAll(_children[child], &UIAnimBase::Hide); });
    }
}

void UITweenStagger::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    for (const Modules& modules : _children) CallAll(modules, &UIAnimBase::SetHiddenState);
}

void UITweenStagger::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    for (const Modules& modules : _children) CallAll(modules, &UIAnimBase::SetVisibleState);
}

float UITweenStagger::DurationOf(float (UIAnimBase::*duration)() const) const {
    float longest = 0;
    for (std::size_t i = 0; i < _children.size(); ++i)
        for (const Ref<UIAnimBase>& module : _children[i])
            if (module)
                longest = std::max(longest, float(i) * _settings.delayBetweenItems + ((*module).*duration)());
    return InitialDelay() + longest;
}

/*
 * Keeps a UIText in step with a term, its parameters and its fallback. Each setter stores its
 * change and calls Show, which fetches the whole text again. Settings changed before Inject aren't
 * lost, as Inject ends by showing them.
 */
#include "framework/texts/LocalText.h"

#include "engine/container/Resolver.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIText.h"

#include <algorithm>

void LocalText::SetTerm(std::string term, std::string fallback) {
    _settings.term = std::move(term);
    _settings.fallback = std::move(fallback);
    Show();
}

void LocalText::SetParameters(TextParameters parameters) {
    _settings.parameters = std::move(parameters);
    Show();
}

void LocalText::SetParameter(std::string_view name, std::string value) {
    TextParameters& parameters = _settings.parameters;
    const auto found = std::ranges::find(parameters, name, &TextParameters::value_type::first);
    if (found == parameters.end())
        parameters.emplace_back(name, std::move(value));
    else
        found->second = std::move(value);
    Show();
}

void LocalText::Inject(Resolver& from) {
    from.Fill(_texts);
    Show();
}

void LocalText::OnCreate() {
    // Dereferences _texts, so Inject must have run before.
    Listen(_texts->OnChanged, &LocalText::Show);
    Show();
}

// A no-op until the services are injected.
void LocalText::Show() {
    auto* const text = _texts ? Object().Find<UIText>() : nullptr;
    if (text) text->SetText(_texts->Get(_settings.term, _settings.parameters, _settings.fallback));
}

#pragma once

#include "engine/scene/Component.h"
#include "framework/texts/ITexts.h"

// Shows a localised text in the UIText of its object, and updates it when the language changes.
class LocalText final : public Component {
public:
    struct Settings {
        std::string term;
        std::string fallback;  // used if the term has no text
        TextParameters parameters;
    };
    explicit LocalText(Settings settings) : _settings(std::move(settings)) {}

    const std::string& Term() const { return _settings.term; }
    void SetTerm(std::string term, std::string fallback = {});
    void SetParameters(TextParameters parameters);
    void SetParameter(std::string_view name, std::string value);
    void SetParameter(std::string_view name, int value) { SetParameter(name, std::to_string(value)); }

    void Inject(Resolver& from) override;
    void OnCreate() override;

private:
    void Show();

    Settings _settings;
    ITexts* _texts = nullptr;
};

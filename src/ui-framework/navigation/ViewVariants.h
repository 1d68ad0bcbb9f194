#pragma once

#include "ui-framework/navigation/NavigationError.h"

#include <optional>
#include <string>
#include <string_view>

struct ViewEntry;
struct ViewVariant;

// Receives refused requests and fallbacks to the default variant.
class INavigationDiagnostics {
public:
    virtual ~INavigationDiagnostics() = default;
    virtual void Report(const NavigationError& error) = 0;
    virtual void VariantFallback(std::string_view viewId, std::string_view experimentKey,
                                 std::string_view reason) = 0;
};

class LogNavigationDiagnostics final : public INavigationDiagnostics {
public:
    void Report(const NavigationError& error) override;
    void VariantFallback(std::string_view viewId, std::string_view experimentKey,
                         std::string_view reason) override;
};

// Provides the player's variant for an experiment.
class IVariantKeyProvider {
public:
    virtual ~IVariantKeyProvider() = default;
    virtual std::optional<std::string> TryGetVariantKey(std::string_view experimentKey) const = 0;
};

// Records which variant of a view the player saw, to evaluate experiments.
class IViewExperimentReporter {
public:
    virtual ~IViewExperimentReporter() = default;
    virtual void Exposed(std::string_view viewId, std::string_view variantKey) = 0;
};

// Selects the player's variant of a view. Without a key provider, this is always the first one.
class ViewVariantSelector {
public:
    ViewVariantSelector(IVariantKeyProvider* keys, INavigationDiagnostics& diagnostics)
        : _keys(keys), _diagnostics(diagnostics) {}

    const ViewVariant& Select(const ViewEntry& entry) const;

private:
    IVariantKeyProvider* _keys;
    INavigationDiagnostics& _diagnostics;
};

#pragma once

#include "ui-framework/navigation/NavigationError.h"

#include <optional>
#include <string>
#include <string_view>

struct ViewEntry;
struct ViewVariant;

// Hears what navigation refuses, and where it had to choose for itself.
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

// Knows which variant of a view this player sees.
class IVariantKeyProvider {
public:
    virtual ~IVariantKeyProvider() = default;
    virtual std::optional<std::string> TryGetVariantKey(std::string_view experimentKey) const = 0;
};

// Without somebody who knows, every view shows its first variant.
class ViewVariantSelector {
public:
    ViewVariantSelector(IVariantKeyProvider* keys, INavigationDiagnostics& diagnostics)
        : _keys(keys), _diagnostics(diagnostics) {}

    const ViewVariant& Select(const ViewEntry& entry) const;

private:
    IVariantKeyProvider* _keys;
    INavigationDiagnostics& _diagnostics;
};

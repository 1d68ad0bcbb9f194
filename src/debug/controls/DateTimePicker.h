#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "framework/time/DateTime.h"

#include <string>
#include <vector>

class UIText;

// Picks a date, and optionally a time; add it to a column. Starts with the device's local time, but values
// are always of the universal kind.
class DateTimePicker final : public Component {
public:
    struct Settings {
        std::string label;
        bool showTime = false;
    };
    explicit DateTimePicker(Settings settings);

    Event<DateTime> OnChanged;

    DateTime Value() const { return _value; }
    void SetValue(DateTime value);
    void SetValueWithoutNotify(DateTime value);
    void SetShowTime(bool isShown);

private:
    enum class Unit { Year, Month, Day, Hour, Minute };

    void AddSpinner(SceneObject& row, Unit unit);
    void Step(Unit unit, int by);
    void SetNow();

    DateTime _value;
    Ref<SceneObject> _time;
    std::vector<Ref<UIText>> _numbers;  // by unit
};

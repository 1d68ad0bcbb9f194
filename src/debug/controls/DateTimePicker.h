#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "framework/time/DateTime.h"

#include <string>
#include <vector>

class UIText;

// A date, and a time if wanted, with an arrow on either side of each number. It begins with what the device's
// clock shows, and gives that as universal time. Its object is a column.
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

private:
    enum class Unit { Year, Month, Day, Hour, Minute };

    void AddSpinner(SceneObject& row, Unit unit);
    void Step(Unit unit, int by);
    void SetNow();
    void Show();

    DateTime _value;
    std::vector<Ref<UIText>> _numbers;  // by unit
};

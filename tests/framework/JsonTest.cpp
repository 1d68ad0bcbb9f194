/*
 * Checks the JSON layer on records whose members are declared through a macro, covering numbers,
 * text, dates, enumerations, containers, optionals and shared pointers. One record is written and
 * read back, others are read from incomplete text, and a last group must fail with a particular
 * error code.
 */
#include "framework/json/Json.h"

#include <gtest/gtest.h>

namespace {

enum class Shade { Pale, DarkGreen = 4, UIBlue };
ENUM_NAMES(Shade, Pale, DarkGreen, UIBlue)

struct Pot {
    int size = 3;
    RECORD(Pot, (size))
};
struct Garden {
    DateTime planted;
    Shade shade{};
    Shade fence{};
    int trees = 0;
    float height = 0;
    std::string name = "plot";
    std::vector<Pot> pots = {Pot{}};
    std::map<std::string, Shade> flowers;
    std::optional<int> well;
    std::shared_ptr<const Pot> spare;
    // A member can have another name in the text, as planted has, or another way of writing its
    // enumeration: fence uses the declared names, while shade uses snake case.
    RECORD(Garden, (planted, "planted_at"), (shade), (fence, Json::DeclaredNames{}), (trees), (height),
           (name), (pots), (flowers), (well), (spare))
};

TEST(Json, RecordsSurviveARoundTrip) {
    Garden garden;
    garden.planted = DateTime::Of(2024, 5, 1, 10h + 30min + 250ms);
    garden.shade = garden.fence = Shade::DarkGreen;
    garden.trees = -7;
    // Must be written as 0.3, not with the extra digits that a float shows when widened to double.
    garden.height = 0.3f;
    garden.name = "Rosen \"Süd\"";
    garden.pots = {Pot{0}, Pot{2}};
    garden.flowers = {{"rose", Shade::UIBlue}};
    // An optional that holds 0 differs from an unset one and has to be written.
    garden.well = 0;
    garden.spare = std::make_shared<Pot>();
    const std::string text = Json::Serialize(garden);
    EXPECT_EQ(
        text,
        R"({"planted_at":"2024-05-01T10:30:00.25Z","shade":"dark_green","fence":"DarkGreen","trees":-7,)"
        R"("height":0.3,"name":"Rosen \"Süd\"","pots":[{"size":0},{"size":2}],"flowers":{"rose":"ui_blue"},)"
        R"("well":0,"spare":{"size":3}})");
    // Comparing the texts covers every member written above without needing an equality operator
    // for the records.
    EXPECT_EQ(Json::Serialize(Json::Deserialize<Garden>(text).Value()), text);
}

TEST(Json, AbsentAndNullMembersKeepTheirDefaults) {
    for (const char* text : {"{}", R"({"name":null,"pots":null,"unknown":[1]})"}) {
        const Garden garden = Json::Deserialize<Garden>(text).Value();
        EXPECT_EQ(garden.name, "plot");
        EXPECT_EQ(garden.pots.size(), 1u);
    }
    // Emptied members are written as empty instead of being left out.
    Garden emptied;
    emptied.name.clear();
    emptied.pots.clear();
    // Zero or empty members are left out when that is also their default, as with trees. The name
    // defaults to "plot", so leaving out an empty one would bring "plot" back on reading.
    EXPECT_EQ(Json::Serialize(emptied), R"({"name":"","pots":[]})");
    EXPECT_EQ(Json::Serialize(false), "false");
}

TEST(Json, EnumerationsReadInEveryForm) {
    // A list of names is combined by its values: pale is 0 and dark_green is 4, which gives 4.
    for (const char* text :
         {R"("dark_green")", R"("DarkGreen")", R"("darkgreen")", R"("4")", "4", R"("pale, dark_green")"})
        EXPECT_EQ(Json::Deserialize<Shade>(text).Value(), Shade::DarkGreen) << text;
    // A value without a name is written as its number.
    EXPECT_EQ(Json::Serialize(Shade(9)), "9");
}

TEST(Json, MismatchedTypesFail) {
    using Failure = Json::DeserializeFailure;
    // The second argument is there only to choose the type to read.
    const auto failure = []<class T>(std::string_view text, T) {
        return Json::Deserialize<T>(text).Error().code;
    };
    EXPECT_EQ(failure("", 0), Failure::StringIsEmpty);
    EXPECT_EQ(failure(" \r\n\t", Garden{}), Failure::StringIsEmpty);
    EXPECT_EQ(failure("null", false), Failure::InvalidJson);
    EXPECT_EQ(failure("null", std::make_shared<Pot>()), Failure::InvalidJson);
    EXPECT_EQ(failure("{", Garden{}), Failure::InvalidJson);
    // Nesting this deep has to end in an ordinary failure instead of exhausting the stack.
    EXPECT_EQ(failure(std::string(100'000, '[') + std::string(100'000, ']'), 0), Failure::InvalidJson);
    // Well-formed, but beyond the largest 32-bit int, 2147483647; it must fail rather than wrap.
    EXPECT_EQ(failure(R"({"size":3000000000})", Pot{}), Failure::InvalidJson);
    EXPECT_EQ(failure(R"({"shade":"mauve"})", Garden{}), Failure::InvalidJson);
    EXPECT_EQ(failure(R"({"planted_at":"2024-02-30"})", Garden{}), Failure::InvalidJson);
}

}  // namespace

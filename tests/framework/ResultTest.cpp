/*
 * Checks that a Result tells success from failure by how it was made, not by the value it carries.
 */
#include "framework/Result.h"

#include <gtest/gtest.h>

namespace {

enum class DoorError { Locked = 1 };
ENUM_NAMES(DoorError, Locked)

TEST(Result, SuccessIsIndependentOfTheValue) {
    using IsOpen = Result<bool, DoorError>;
    EXPECT_TRUE(IsOpen::Success(false));
    EXPECT_EQ(IsOpen::Success(false).ToString(), "False");
    EXPECT_THROW(IsOpen::Success(true).Error(), std::logic_error);
    EXPECT_THROW(IsOpen::Failure(DoorError::Locked).Value(), std::logic_error);

    using Opening = Result<DoorError>;
    EXPECT_TRUE(Opening::Success());
    EXPECT_EQ(Opening::Failure(DoorError::Locked).ToString(), "Locked");
    // A default-constructed Result is a failure with code 0. DoorError has no name for 0, so the
    // text gives the number.
    EXPECT_FALSE(Opening());
    EXPECT_EQ(Opening().ToString(), "Unknown error code: 0");
}

}  // namespace

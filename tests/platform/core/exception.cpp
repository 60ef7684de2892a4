/*
 * Checks that the description of a caught exception begins with its class and message and names
 * the throwing source file.
 */
#include "platform/core/exception.h"

namespace platform {

TEST(Exception, SaysWhatHappenedAndWhere) {
  try {
    throw ArgumentException("must be positive", "amount");
  } catch (...) {
    const std::string text = DescribeCurrentException();
    EXPECT_THAT(text, testing::StartsWith("ArgumentException: must be positive\n"));
    EXPECT_THAT(text, testing::HasSubstr("tests/platform/core/exception.cpp:"));
  }
}

}  // namespace platform

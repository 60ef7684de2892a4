/*
 * Checks that the argument checks return a good value and throw an error with a telling message
 * for a bad one.
 */
#include "client/utils/extensions/argument_validator.h"

namespace client {
namespace {

TEST(ArgumentValidator, BoundsAreExclusiveAndTypesAreNamed) {
  using testing::HasSubstr;
  using testing::ThrowsMessage;
  EXPECT_EQ(ArgumentValidator::AssertGreaterThan(6, 5, "count"), 6);
  EXPECT_THAT([] { ArgumentValidator::AssertGreaterThan(5, 5, "count"); },
              ThrowsMessage<platform::ArgumentException>(HasSubstr("greater than 5")));
  // The object is of the base type, so asking for the derived one fails and names the actual type.
  const platform::Exception plain("");
  EXPECT_THAT([&] { ArgumentValidator::AssertNotNullAndOfType<const platform::ArgumentException>(&plain, "error"); },
              ThrowsMessage<platform::ArgumentException>(HasSubstr("but was platform::Exception")));
}

}  // namespace
}  // namespace client

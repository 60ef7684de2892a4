/*
 * Checks Base64 in both directions and the texts that reading must refuse.
 */
#include "platform/core/base64.h"

#include "platform/core/exception.h"

namespace platform {

TEST(Base64, WritesAndReadsEveryLengthOfPadding) {
  const std::pair<std::string, std::string> cases[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foobar", "Zm9vYmFy"}, {{"\xFB\xFF\0\x80", 4}, "+/8AgA=="}};
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(ToBase64(bytes), text);
    EXPECT_EQ(FromBase64(text), bytes);
  }
  // Line breaks inside the text are skipped when reading.
  EXPECT_EQ(FromBase64("Zm9v\r\nYmFy"), "foobar");
}

TEST(Base64, RefusesWhatIsNone) {
  // Missing padding, too much padding, a letter after padding, a character of the URL alphabet,
  // and a byte outside ASCII.
  for (const char* const text : {"Zg", "Z===", "Zg=a", "Zm9-", "Zm9\xFF"}) {
    EXPECT_THROW(FromBase64(text), Exception) << text;
  }
}

}  // namespace platform

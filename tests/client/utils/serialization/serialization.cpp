/*
 * Checks that Base64 for links survives a round trip without padding and that the JSON check
 * accepts just one complete object or array.
 */
#include "client/utils/logs/compression_utils.h"
#include "client/utils/serialization/json_util.h"

namespace client {
namespace {

TEST(Base64Url, HasNoPaddingAndItsOwnAlphabet) {
  EXPECT_EQ(CompressionUtils::Base64UrlEncode("\xFB\xFF"), "-_8");
  // Lengths 0 to 3 cover each possible remainder of a three-byte group.
  for (const std::string bytes : {"", "\xFB", "\xFB\xFF", "abc"}) {
    EXPECT_EQ(CompressionUtils::Base64UrlDecode(CompressionUtils::Base64UrlEncode(bytes)), bytes);
  }
  // Five characters leave one over, whose six bits cannot make up a byte.
  EXPECT_THROW(CompressionUtils::Base64UrlDecode("abcde"), platform::Exception);
}

TEST(JsonUtil, OnlyWholeObjectsAndArraysAreValid) {
  for (const char* text : {" {} ", "[1]"}) EXPECT_TRUE(JsonUtil::IsValidJson(text)) << text;
  for (const char* text : {"", "7", "{a}", "{}{}"}) EXPECT_FALSE(JsonUtil::IsValidJson(text)) << text;
}

}  // namespace
}  // namespace client

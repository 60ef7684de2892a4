/*
 * Feeds literals to the text and value helpers and compares what comes back with fixed answers.
 * The string conversions share one table of actual and expected text. The escape and identifier
 * tests also record the log, because those helpers answer bad input with a fallback value and an
 * error instead of an exception.
 */
#include "client/utils/extensions/text_extensions.h"
#include "client/utils/extensions/value_extensions.h"
#include "platform/core/exception.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

TEST(Texts, Conversions) {
  // In the regex row $$ stands for a plain dollar sign and $1 for the captured digits, so b22
  // turns into b$22 followed by the literal backslash.
  const std::pair<std::string, std::string> cases[] = {
      {StringUtil::InsertCharacterBeforeCaps("MyÉtangX", " "), "My Étang X"},
      {TrimCloneSuffix("Coin(Clone)(Clone)s"), "Coins"},
      {DecodeFrom64("Yf8="), "a\uFFFD"},
      {RtlHelper::ReverseIfRtl("אבג"), "גבא"},
      {RtlHelper::ReverseIfRtl("1אב"), "1אב"},
      {ConvertStringsWithCharASCIIToEmojis("a\\nb\r\n\\u2764\\uFE0F c\\"), "a\nb\u2764\uFE0F c\\"},
      {RegexReplacer::Replace("a1 b22", std::vector<RegexReplacer>{{"(?<=b)(\\d+)", "$$$1\\"}, {"(?<x>a)", "${x}$0"}}),
       "aa1 b$22\\"},
  };
  for (const auto& [actual, expected] : cases) EXPECT_EQ(actual, expected);
  EXPECT_TRUE(ContainsIgnoringCase("Étang", "éTA"));
  EXPECT_EQ(ToRgbColor("xFF8000?"), platform::Color::FromRgb(0xFF8000));
  EXPECT_EQ(ToRgbColor("FF8000"), std::nullopt);
  // The constructor and Replace both stand inside the macro, so the unclosed group may be rejected
  // by either.
  EXPECT_THROW(RegexReplacer("(", "").Replace("a"), platform::Exception);
}

TEST(Texts, ABadEscapeConvertsNone) {
  platform::RecordedLog log;
  for (const std::string text : {"\\u41 \\u", "\\uD800", "\\u4G"})
    EXPECT_EQ(ConvertStringsWithCharASCIIToEmojis(text), text);
  // One error for each text: the first holds two bad escapes but still adds a single entry.
  EXPECT_EQ(log.Errors.size(), 3);
}

TEST(Texts, Ordinals) {
  std::string all;
  // 11, 13 and 112 guard the teens, which take th despite their last digit; zero and negative
  // numbers get no suffix.
  for (const int number : {-5, 0, 1, 2, 3, 4, 11, 13, 22, 101, 112})
    all += StringUtil::AddOrdinalToNumber(number) + " ";
  EXPECT_EQ(all, "-5 0 1st 2nd 3rd 4th 11th 13th 22nd 101st 112th ");
}

TEST(Identifiers, FoldIntoNumbers) {
  platform::RecordedLog log;
  // The first group of the identifier fills the low 32 bits, the second starts at bit 32 and the
  // third at bit 48; the last two groups do not count.
  constexpr std::int64_t small = (3LL << 48) + (2LL << 32) + 1;
  // Sixteen leading F digits would read as -1 and come out as 1, while INT64_MIN has no positive
  // counterpart and stays as it is.
  const std::pair<const char*, std::int64_t> cases[] = {{"00000001-0002-0003-aaaa-bbbbbbbbbbbb", small},
                                                        {" {00000001-0002-0003-aaaa-bbbbbbbbbbbb}", small},
                                                        {"FFFFFFFFFFFFFFFF0000000000000000", 1},
                                                        {"00000000-0000-8000-0000-000000000000", INT64_MIN},
                                                        {"", 0},
                                                        {"{}", 0}};
  for (const auto& [id, number] : cases) EXPECT_EQ(ToGuidAsLongHashCode(id), number) << id;
  EXPECT_EQ(log.Errors.size(), 2);
}

}  // namespace
}  // namespace client

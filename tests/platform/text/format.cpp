/*
 * Pins down how numbers and placeholders become text: a table of numbers goes through
 * FormatNumber, and whole patterns go through Format, which throws where it cannot fill one.
 */
#include "platform/text/format.h"

namespace platform {
namespace {

// A float counts by about seven digits: 999.995f is stored slightly below 999.995, yet rounds up
// to 1,000.00.
TEST(Format, WritesNumbers) {
  const struct {
    FormatArgument Number;
    const char *Format, *Text;
  } cases[] = {{1234567, "N0", "1,234,567"},
               {-999, "N0", "-999"},
               {std::numeric_limits<std::int64_t>::min(), "N0", "-9,223,372,036,854,775,808"},
               {999.995f, "N2", "1,000.00"},
               {2.5, "F0", "3"},
               {0.05f, "F1", "0.1"},
               {-0.004, "F1", "0.0"},
               {7, "D2", "07"},
               {-1, "00", "-01"},
               {0, "", "0"},
               {1.5f, "0.##", "1.5"},
               {2, "0.00", "2.00"},
               {0.256, "0%", "26%"},
               {12345.6, "x#,0.#", "x12,345.6"},
               {100.0f / 3 + 4e-6f, "", "33.33334"},
               {1e-5f, "", "0.00001"},
               {1e10f, "", "10000000000"},
               {std::nanf(""), "N0", "NaN"},
               {1, "spin|spins", "spin"},
               {0, "spin|spins", "spins"}};
  for (const auto& one : cases) EXPECT_EQ(FormatNumber(one.Number, one.Format), one.Text);
}

TEST(Format, FillsPlaceholdersInAnyOrderAndPadsByCharacters) {
  EXPECT_EQ(Format("{1} pays {0:N0}, {{{0}}}", 1560, "Heron"), "Heron pays 1,560, {1560}");
  // The é takes more than one byte but is padded as one character, so a width of -3 adds two
  // spaces after it.
  EXPECT_EQ(Format("[{0,4:D2}|{1,-3}]", 5, "é"), "[  05|é  ]");
}

TEST(Format, RefusesWhatItCannotFill) {
  // There is one argument, so {1} is out of range, and 1.5 is no whole number for D2.
  for (const char* pattern :
       {"{1}", "{", "}", "{0", "{}", "{-1}", "{0-name}", "{0,}", "{0,99999999}", "{0:Q}", "{0:D2}", "{0:a|b}"}) {
    EXPECT_THROW(Format(pattern, 1.5f), FormatException) << pattern;
  }
}

}  // namespace
}  // namespace platform

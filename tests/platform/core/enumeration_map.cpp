/*
 * Checks that an EnumerationMap holds a value for each enumerator from the start, and that reading
 * JSON replaces only those that the text gives properly.
 */
#include "platform/core/enumeration_map.h"

#include "platform/core/deep_copy.h"
#include "platform/core/json.h"

namespace platform {

namespace {

enum class Season { Spring, Summer, Winter };
constexpr auto ValuesOf(Season) { return Enumeration<Season::Spring, Season::Summer, Season::Winter>; }

TEST(EnumerationMap, KeepsFirstValuesWhereATextSaysNothing) {
  EnumerationMap<Season, float> map(0.5f);
  const auto problems = ReadJson(R"({"Summer": 30, "Autumn": 12, "Winter": "cold"})", map);
  // "Autumn" is no Season and "cold" is no number. Both are reported, and Winter keeps its 0.5.
  EXPECT_EQ(problems.size(), 2u);
  EXPECT_EQ(map[Season::Spring], 0.5f);
  EXPECT_EQ(map[Season::Summer], 30);
  EXPECT_EQ(map[Season::Winter], 0.5f);
  // 3 is one past Winter and -1 one before Spring, so both ends of the range are tested.
  EXPECT_THROW(map[static_cast<Season>(3)], ArgumentException);
  EXPECT_THROW(map[static_cast<Season>(-1)], ArgumentException);

  EXPECT_EQ(DeepCopy(map), map);
  EnumerationMap<Season, float> read;
  ReadJson(WriteJson(map), read);
  EXPECT_EQ(read, map);
}

}  // namespace

}  // namespace platform

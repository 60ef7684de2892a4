/*
 * Checks the arithmetic of placements and the reading of vectors, insets and colours from text,
 * where bad text gives no value.
 */
#include "platform/drawing/geometry.h"

#include "platform/drawing/color.h"

namespace platform {
namespace {

TEST(Affine, ScalesThenTurnsThenMovesAndComesBack) {
  const Affine placed = Affine::Placement({10, 20}, {0, 0, 90}, {2, 3});
  // (1, 1) is scaled to (2, 3), turned to (-3, 2) and moved to (7, 22).
  EXPECT_LT((placed.Apply({1, 1}) - Vector2{7, 22}).Length(), 1e-4);
  EXPECT_LT((placed.Inverse()->Apply({7, 22}) - Vector2{1, 1}).Length(), 1e-4);
  EXPECT_NEAR(placed.Bounds({0, 0, 1, 1}).X, 7, 1e-4);
  EXPECT_NEAR(Affine::Placement({}, {0, 60, 0}, {1, 1}).Apply({10, 0}).X, 5, 1e-4);
  // A flattened axis cannot be undone, so there is no inverse.
  EXPECT_FALSE(Affine::Scaling({0, 1}).Inverse());
}

TEST(Geometry, ReadsShortFormsAndRefusesOthers) {
  EXPECT_EQ(Vector2::Parse("600, -1.5"), (Vector2{600, -1.5f}));
  EXPECT_EQ(Vector3::Parse("2"), Vector3(2, 2, 2));
  EXPECT_EQ(Insets::Parse("40 16"), (Insets{40, 16, 40, 16}));
  for (const char* text : {"", "1 2 3", "1 wide", "nan", "1 2 3 4 5"}) EXPECT_FALSE(Vector2::Parse(text)) << text;
}

TEST(Color, ReadsHexadecimalNamesAndOpacity) {
  EXPECT_EQ(Color::Parse("#f80")->ToHex(), "FF8800FF");
  EXPECT_EQ(Color::Parse("#12345678")->ToHex(), "12345678");
  // 62% of 255 is 158, or 9E; "#f80" above doubles each digit.
  EXPECT_EQ(Color::Parse("night 62%")->ToHex(), "0C22309E");
  for (const char* text : {"", "#", "#12345", "#12345G", "mauve", "night %"}) EXPECT_FALSE(Color::Parse(text)) << text;
}

}  // namespace
}  // namespace platform

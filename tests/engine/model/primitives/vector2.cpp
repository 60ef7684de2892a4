#include "engine/model/primitives/vector2.h"

namespace engine {

namespace {

TEST(SimpleVector2Int, MeasuresInSteps) {
  using Vector = SimpleVector2Int;
  EXPECT_EQ(Vector::Distance({0, 0}, {3, -5}), 5);
  EXPECT_EQ(Vector::Distance({2, 2}, {2, 2}), 0);
  EXPECT_EQ((Vector{3, -1}).ToString(), "x: 3, y: -1");
  EXPECT_EQ(Vector::Normalize({3, 4}).x, 0.6f);
  EXPECT_EQ(Vector::Normalize({0, 0}).y, 0);
  // The sum of the squares has only 32 bits, so the square of 65536 counts as 0.
  EXPECT_EQ((Vector{65536, 3}).CalculateMagnitude(), 3);
}

TEST(SimpleVector2, RoundsDistancesToEven) {
  using Vector = SimpleVector2;
  EXPECT_EQ(Vector::Distance({0, 0}, {1.5f, 2}), 2);
  EXPECT_EQ(Vector::Distance({0, 0}, {3.5f, 0}), 4);
  EXPECT_EQ(Vector::Distance({0, 0}, {1, 1}), 1);
  EXPECT_EQ(Vector::Normalize({0.000005f, 0}).x, 0);
}

}  // namespace

}  // namespace engine

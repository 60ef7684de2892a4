/*
 * Turns points, insets and rectangles into text and back, and computes the transforms that need
 * more than a line. Each Parse gets up to four numbers and their count from one shared reader, and
 * the count decides which short forms it accepts. Each WriteTo returns the end of the text and
 * adds no terminating zero. ToString puts brackets around that, which Parse rejects.
 */
#include "platform/drawing/geometry.h"

#include <array>
#include <charconv>
#include <initializer_list>
#include <numbers>

namespace platform {
namespace {

struct FewNumbers {
  std::array<float, 4> Values{};
  std::size_t Count = 0;  // 0 if the text contains anything else
};

// Separators may be repeated. A fifth number, an unknown character or a value that is not finite
// discards everything read so far. Unused places stay 0, which gives Vector3::Parse its Z for two
// numbers.
FewNumbers ReadFewNumbers(std::string_view text) {
  FewNumbers numbers;
  const char* const end = text.data() + text.size();
  for (const char* next = text.data(); next != end;) {
    if (*next == ' ' || *next == ',') {
      ++next;
      continue;
    }
    if (numbers.Count == numbers.Values.size()) return {};
    float& value = numbers.Values[numbers.Count++];
    const auto [after, error] = std::from_chars(next, end, value);
    if (error != std::errc() || !std::isfinite(value)) return {};
    next = after;
  }
  return numbers;
}

char* WriteFewNumbers(char* text, std::initializer_list<float> numbers) {
  // Enough for a float such as -1.17549435e-38. Four of them with three spaces take 63 characters,
  // so they fit into the 64 of InBrackets.
  constexpr int LongestFloat = 15;
  for (const float& number : numbers) {
    // This compares addresses, so the loop must take the numbers by reference.
    if (&number != numbers.begin()) *text++ = ' ';
    text = std::to_chars(text, text + LongestFloat, number).ptr;
  }
  return text;
}

template <class T>
std::string InBrackets(const T& value) {
  std::array<char, 64> text;
  return "(" + std::string(text.data(), value.WriteTo(text.data())) + ")";
}

float Radians(float degrees) { return degrees * (std::numbers::pi_v<float> / 180); }

}  // namespace

std::optional<Vector2> Vector2::Parse(std::string_view text) {
  const auto [values, count] = ReadFewNumbers(text);
  if (count != 1 && count != 2) return std::nullopt;
  return Vector2{values[0], values[count - 1]};
}

char* Vector2::WriteTo(char* text) const { return WriteFewNumbers(text, {X, Y}); }
std::string Vector2::ToString() const { return InBrackets(*this); }

std::optional<Vector3> Vector3::Parse(std::string_view text) {
  const auto [values, count] = ReadFewNumbers(text);
  if (count == 1) return Vector3(values[0], values[0], values[0]);
  if (count == 2 || count == 3) return Vector3(values[0], values[1], values[2]);
  return std::nullopt;
}

char* Vector3::WriteTo(char* text) const { return WriteFewNumbers(text, {X, Y, Z}); }
std::string Vector3::ToString() const { return InBrackets(*this); }

std::optional<Insets> Insets::Parse(std::string_view text) {
  const auto [values, count] = ReadFewNumbers(text);
  if (count == 0 || count == 3) return std::nullopt;
  // With one number, all indexes are 0. With two, "10 4" gives 10 for left and right, and 4 for
  // top and bottom.
  return Insets{values[0], values[1 % count], values[2 % count], values[3 % count]};
}

char* Insets::WriteTo(char* text) const { return WriteFewNumbers(text, {Left, Top, Right, Bottom}); }

std::optional<Rect> Rect::Parse(std::string_view text) {
  const auto [values, count] = ReadFewNumbers(text);
  if (count != 4) return std::nullopt;
  return Rect{values[0], values[1], values[2], values[3]};
}

char* Rect::WriteTo(char* text) const { return WriteFewNumbers(text, {X, Y, Width, Height}); }
std::string Rect::ToString() const { return InBrackets(*this); }

Affine Affine::Rotation(float degrees) {
  const float sine = std::sin(Radians(degrees));
  const float cosine = std::cos(Radians(degrees));
  return {{cosine, sine}, {-sine, cosine}, {}};
}

Affine Affine::Placement(Vector2 position, Vector3 degrees, Vector2 scale) {
  if (degrees == Vector3()) return {{scale.X, 0}, {0, scale.Y}, position};
  // Turning by 60 degrees about Y halves the width. Beyond 90 degrees the cosine is negative,
  // which mirrors the object.
  const Vector2 foreshortening{std::cos(Radians(degrees.Y)), std::cos(Radians(degrees.X))};
  return Translation(position) * Scaling(foreshortening) * Rotation(degrees.Z) * Scaling(scale);
}

// Starts at the transformed corner and adds the negative parts of both edges. A 2 x 1 rectangle at
// the origin, turned by 90 degrees, has the edges (0, 2) and (-1, 0), so its bounds start at (-1,
// 0) and measure 1 x 2.
Rect Affine::Bounds(const Rect& rect) const {
  const Vector2 across = XAxis * rect.Width;
  const Vector2 up = YAxis * rect.Height;
  const Vector2 corner = Apply(rect.Min());
  return {corner.X + std::min(across.X, 0.0f) + std::min(up.X, 0.0f),
          corner.Y + std::min(across.Y, 0.0f) + std::min(up.Y, 0.0f), std::abs(across.X) + std::abs(up.X),
          std::abs(across.Y) + std::abs(up.Y)};
}

std::optional<Affine> Affine::Inverse() const {
  const float determinant = XAxis.X * YAxis.Y - XAxis.Y * YAxis.X;
  // The negated comparison also catches NaN.
  if (!(std::abs(determinant) > 1e-12f)) return std::nullopt;
  Affine inverse{Vector2{YAxis.Y, -XAxis.Y} / determinant, Vector2{-YAxis.X, XAxis.X} / determinant, {}};
  // Undoes the move after the scale: for x * 2 + 6 the inverse is x * 0.5 - 3.
  inverse.Origin = -inverse.ApplyToDirection(Origin);
  return inverse;
}

}  // namespace platform

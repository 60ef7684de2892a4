// Points, rectangles and transforms on the plane on which everything is placed. The y axis points up.
//
// Files contain these values as numbers that are separated by spaces or commas: "600 140".
#pragma once

#include <algorithm>
#include <cmath>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

struct Vector2 {
  float X = 0;
  float Y = 0;

  float Length() const { return std::hypot(X, Y); }
  // Axis 0 is X and axis 1 is Y, for code that handles both in the same way.
  constexpr float& operator[](int axis) { return axis == 0 ? X : Y; }
  constexpr float operator[](int axis) const { return axis == 0 ? X : Y; }

  constexpr Vector2 operator-() const { return {-X, -Y}; }
  constexpr Vector2 operator+(Vector2 other) const { return {X + other.X, Y + other.Y}; }
  constexpr Vector2 operator-(Vector2 other) const { return {X - other.X, Y - other.Y}; }
  constexpr Vector2 operator*(Vector2 other) const { return {X * other.X, Y * other.Y}; }
  constexpr Vector2 operator*(float factor) const { return {X * factor, Y * factor}; }
  constexpr Vector2 operator/(float divisor) const { return {X / divisor, Y / divisor}; }
  constexpr Vector2& operator+=(Vector2 other) { return *this = *this + other; }
  constexpr Vector2& operator-=(Vector2 other) { return *this = *this - other; }
  bool operator==(const Vector2&) const = default;

  static std::optional<Vector2> Parse(std::string_view text);  // a single number is used for both
  char* WriteTo(char* text) const;
  std::string ToString() const;
};

// For positions, scales and rotations. They have a third component, although everything is drawn in two dimensions.
struct Vector3 {
  float X = 0;
  float Y = 0;
  float Z = 0;

  constexpr Vector3() = default;
  constexpr Vector3(float x, float y, float z = 0) : X(x), Y(y), Z(z) {}
  constexpr Vector3(Vector2 point, float z = 0) : X(point.X), Y(point.Y), Z(z) {}

  constexpr Vector2 XY() const { return {X, Y}; }
  float Length() const { return std::hypot(X, Y, Z); }

  constexpr Vector3 operator-() const { return {-X, -Y, -Z}; }
  constexpr Vector3 operator+(Vector3 other) const { return {X + other.X, Y + other.Y, Z + other.Z}; }
  constexpr Vector3 operator-(Vector3 other) const { return {X - other.X, Y - other.Y, Z - other.Z}; }
  constexpr Vector3 operator*(Vector3 other) const { return {X * other.X, Y * other.Y, Z * other.Z}; }
  constexpr Vector3 operator*(float factor) const { return {X * factor, Y * factor, Z * factor}; }
  constexpr Vector3 operator/(float divisor) const { return {X / divisor, Y / divisor, Z / divisor}; }
  constexpr Vector3& operator+=(Vector3 other) { return *this = *this + other; }
  constexpr Vector3& operator-=(Vector3 other) { return *this = *this - other; }
  bool operator==(const Vector3&) const = default;

  // A single number is used for all; with two numbers, Z is 0.
  static std::optional<Vector3> Parse(std::string_view text);
  char* WriteTo(char* text) const;
  std::string ToString() const;
};

// `t` is not limited, because some eases go beyond 1.
constexpr Vector2 Lerp(Vector2 from, Vector2 to, float t) { return from + (to - from) * t; }
constexpr Vector3 Lerp(Vector3 from, Vector3 to, float t) { return from + (to - from) * t; }

// Distances from the four sides towards the inside. Negative ones point outwards.
struct Insets {
  float Left = 0;
  float Top = 0;
  float Right = 0;
  float Bottom = 0;

  constexpr Vector2 Total() const { return {Left + Right, Top + Bottom}; }
  constexpr Insets operator*(float factor) const {
    return {Left * factor, Top * factor, Right * factor, Bottom * factor};
  }
  bool operator==(const Insets&) const = default;

  // The format is "all", "sideways upright" or "left top right bottom".
  static std::optional<Insets> Parse(std::string_view text);
  char* WriteTo(char* text) const;
};

struct Rect {
  float X = 0;  // of the lower left corner
  float Y = 0;
  float Width = 0;
  float Height = 0;

  static constexpr Rect Between(Vector2 min, Vector2 max) { return {min.X, min.Y, max.X - min.X, max.Y - min.Y}; }
  static constexpr Rect Around(Vector2 center, Vector2 size) { return Between(center - size / 2, center + size / 2); }

  constexpr Vector2 Min() const { return {X, Y}; }
  constexpr Vector2 Max() const { return {X + Width, Y + Height}; }
  constexpr Vector2 Size() const { return {Width, Height}; }
  constexpr Vector2 Center() const { return At({0.5f, 0.5f}); }
  // (0, 0) is the lower left corner, and (1, 1) the upper right one.
  constexpr Vector2 At(Vector2 fraction) const { return Min() + Size() * fraction; }
  constexpr bool IsEmpty() const { return !(Width > 0 && Height > 0); }

  constexpr bool Contains(Vector2 point) const {
    return point.X >= X && point.X < X + Width && point.Y >= Y && point.Y < Y + Height;
  }
  constexpr bool Overlaps(const Rect& other) const { return !Intersection(other).IsEmpty(); }
  constexpr Rect Intersection(const Rect& other) const {
    return Between({std::max(X, other.X), std::max(Y, other.Y)},
                   {std::min(Max().X, other.Max().X), std::min(Max().Y, other.Max().Y)});
  }
  // The smallest rectangle that contains both. Empty rectangles are ignored.
  constexpr Rect Union(const Rect& other) const {
    if (IsEmpty() || other.IsEmpty()) return IsEmpty() ? other : *this;
    return Between({std::min(X, other.X), std::min(Y, other.Y)},
                   {std::max(Max().X, other.Max().X), std::max(Max().Y, other.Max().Y)});
  }
  constexpr Rect Inset(const Insets& by) const {
    return {X + by.Left, Y + by.Bottom, Width - by.Total().X, Height - by.Total().Y};
  }
  constexpr Rect Grown(float by) const { return Inset({-by, -by, -by, -by}); }
  bool operator==(const Rect&) const = default;

  static std::optional<Rect> Parse(std::string_view text);
  char* WriteTo(char* text) const;
  std::string ToString() const;
};

// Moves a point to XAxis * x + YAxis * y + Origin.
struct Affine {
  Vector2 XAxis{1, 0};
  Vector2 YAxis{0, 1};
  Vector2 Origin;

  static constexpr Affine Translation(Vector2 by) { return {{1, 0}, {0, 1}, by}; }
  static constexpr Affine Scaling(Vector2 by) { return {{by.X, 0}, {0, by.Y}, {}}; }
  static Affine Rotation(float degrees);  // anticlockwise
  // Scales first, then rotates and then moves. Rotations about X and Y make the object look narrower.
  static Affine Placement(Vector2 position, Vector3 degrees, Vector2 scale);

  constexpr Vector2 ApplyToDirection(Vector2 direction) const { return XAxis * direction.X + YAxis * direction.Y; }
  constexpr Vector2 Apply(Vector2 point) const { return ApplyToDirection(point) + Origin; }
  // The smallest upright rectangle that contains the transformed one.
  Rect Bounds(const Rect& rect) const;
  // `inner` is applied first.
  constexpr Affine operator*(const Affine& inner) const {
    return {ApplyToDirection(inner.XAxis), ApplyToDirection(inner.YAxis), Apply(inner.Origin)};
  }
  // Absent if a scale of zero has made the plane flat.
  std::optional<Affine> Inverse() const;
  bool operator==(const Affine&) const = default;
};

}  // namespace platform

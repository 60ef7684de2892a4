// Board positions and sizes, and pairs of numbers for settings in content.
#pragma once

#include <cstdint>
#include <string>

#include "platform/core/described.h"

namespace engine {

struct SimpleVector2 {
  static constexpr float kEpsilon = 0.00001f;

  float x = 0;
  float y = 0;

  // Rounds to the nearest whole number, and halves to the even one.
  static float Distance(SimpleVector2 a, SimpleVector2 b);
  static SimpleVector2 Normalize(SimpleVector2 v);
  float CalculateMagnitude() const;
  std::string ToString() const;

  friend SimpleVector2 operator+(SimpleVector2 a, SimpleVector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend SimpleVector2 operator-(SimpleVector2 a, SimpleVector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend SimpleVector2 operator/(SimpleVector2 a, float f) { return {a.x / f, a.y / f}; }

  static void Describe(platform::Description<SimpleVector2>& type);
};

struct SimpleVector2Int {
  static constexpr float kEpsilon = 0.00001f;

  std::int32_t x = 0;
  std::int32_t y = 0;

  // The number of steps between two cells. A diagonal step counts as one.
  static std::int32_t Distance(SimpleVector2Int a, SimpleVector2Int b);
  static SimpleVector2 Normalize(SimpleVector2Int v);
  float CalculateMagnitude() const;
  std::string ToString() const;

  friend bool operator==(SimpleVector2Int a, SimpleVector2Int b) = default;
  friend SimpleVector2Int operator+(SimpleVector2Int a, SimpleVector2Int b) { return {a.x + b.x, a.y + b.y}; }
  friend SimpleVector2Int operator-(SimpleVector2Int a, SimpleVector2Int b) { return {a.x - b.x, a.y - b.y}; }
  friend SimpleVector2Int operator-(SimpleVector2Int a) { return {-a.x, -a.y}; }
  friend SimpleVector2 operator*(SimpleVector2Int a, float f) {
    return {static_cast<float>(a.x) * f, static_cast<float>(a.y) * f};
  }
  friend SimpleVector2 operator/(SimpleVector2Int a, float f) {
    return {static_cast<float>(a.x) / f, static_cast<float>(a.y) / f};
  }

  static void Describe(platform::Description<SimpleVector2Int>& type);
};

}  // namespace engine

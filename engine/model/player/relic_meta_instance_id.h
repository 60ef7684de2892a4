/*
 * Wraps a guid in a type of its own, and the explicit constructor keeps a plain guid from turning
 * into an equipment id unnoticed.
 */
#pragma once

#include <algorithm>
#include <cctype>
#include <string>

#include "platform/core/guid.h"

namespace engine {

// Identifies one piece of equipment that the player owns.
class RelicMetaInstanceId {
 public:
  static const RelicMetaInstanceId Empty;

  constexpr RelicMetaInstanceId() = default;
  constexpr explicit RelicMetaInstanceId(const platform::Guid& guid) : _guid(guid) {}

  // Uses capital letters.
  std::string ToString() const {
    std::string text = _guid.ToString();
    // The parameter is an unsigned char because toupper has undefined behaviour for negative
    // values, which a plain char may hold.
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::toupper(letter); });
    return text;
  }

  friend bool operator==(const RelicMetaInstanceId&, const RelicMetaInstanceId&) = default;

 private:
  friend struct std::hash<RelicMetaInstanceId>;

  platform::Guid _guid;
};

// Defined after the class, because a constexpr object needs a complete type, which the class isn't
// yet inside its own body.
inline constexpr RelicMetaInstanceId RelicMetaInstanceId::Empty;

}  // namespace engine

template <>
struct std::hash<engine::RelicMetaInstanceId> {
  std::size_t operator()(const engine::RelicMetaInstanceId& id) const noexcept {
    return std::hash<platform::Guid>()(id._guid);
  }
};

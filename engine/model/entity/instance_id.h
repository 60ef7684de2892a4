#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>

#include "platform/core/described.h"

namespace engine {

// The id of an entity in its run. 0 means that it has none yet. Ids start at 1 and are never reused.
struct InstanceId {
  std::int32_t Id = 0;

  constexpr InstanceId() = default;
  constexpr InstanceId(std::int32_t id) : Id(id) {}
  constexpr operator std::int32_t() const { return Id; }

  // Means that there is no entity, in events and history rows.
  static const InstanceId EmptyId;

  std::string ToString() const;

  static void Describe(platform::Description<InstanceId>& type);
};
inline constexpr InstanceId InstanceId::EmptyId = -1;

}  // namespace engine

template <>
struct std::hash<engine::InstanceId> {
  std::size_t operator()(engine::InstanceId id) const noexcept { return static_cast<std::size_t>(id.Id); }
};

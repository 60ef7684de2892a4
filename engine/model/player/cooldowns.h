// Keeps content from appearing again too soon, counted in spins, stages, runs or time.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/foundations/assert_tool.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class IGameContext;

// How long an item of content doesn't appear. All limits that are set must have passed.
struct CooldownMetadata final : IGameIntegrityTestable {
  std::optional<std::uint32_t> Spins;
  std::optional<std::uint32_t> Stages;
  std::optional<std::uint32_t> Games;
  std::optional<platform::TimeSpan> Time;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<CooldownMetadata>& type);
};

// When one item may appear again: the player's counters and the clock must reach these values.
struct CooldownData {
  std::optional<std::uint64_t> Spins;
  std::optional<std::uint64_t> Stages;
  std::optional<std::uint64_t> Games;
  std::optional<platform::DateTime> Time;  // UTC

  bool IsOnCooldown(const IGameContext& context) const;

  static void Describe(platform::Description<CooldownData>& type);
};

class PlayerCooldownData {
 public:
  // What the player has completed in all runs together.
  std::uint64_t SpinCounter = 0;
  std::uint64_t GameCounter = 0;
  std::uint64_t StageCounter = 0;

  bool IsOnCooldown(const IGameContext& context, const platform::Guid& id) const;
  // Starts the cooldown now. Limits that `cooldown` doesn't set are not changed.
  void SetCooldown(const IGameContext& context, const platform::Guid& id, const CooldownMetadata& cooldown);

  static void Describe(platform::Description<PlayerCooldownData>& type);

 private:
  platform::OrderedMap<platform::Guid, CooldownData> _cooldownData;
};

}  // namespace engine

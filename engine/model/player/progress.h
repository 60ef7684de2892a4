#pragma once

#include <cstdint>
#include <optional>

#include "engine/model/player/heroes.h"
#include "engine/model/player/statistics.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

struct PlayerXpData {
  std::int64_t Xp = 0;
  std::int32_t Level = 0;

  static void Describe(platform::Description<PlayerXpData>& type);
};

struct GameProgress {
  GameProgress() = default;
  explicit GameProgress(const PlayerHeroCatalog& heroes) : HeroCatalog(heroes) {}

  engine::StatisticsTracker StatisticsTracker;
  PlayerXpData XpData;
  PlayerHeroCatalog HeroCatalog;
  platform::OrderedSet<platform::Guid> ClaimedStageMilestones;
  // Not saved, because each login calculates it again.
  platform::OrderedSet<platform::Guid> ClaimedStageXpMilestones;

  // From saves in which heroes had no separate progress.
  std::int32_t LastUnlockedWorld = 0;
  std::optional<std::int32_t> LastUnlockedStage;

  static void Describe(platform::Description<GameProgress>& type);
};

}  // namespace engine

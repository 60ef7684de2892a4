#pragma once

#include <cstdint>
#include <vector>

#include "engine/model/player/relics.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

// The state of an older installation, from which a version update converts it.
struct VersionUpdateMigrationModel {
  std::int32_t WorldIndex = 0;
  std::int32_t PlayerLevel = 0;
  std::int64_t Experience = 0;
  std::int64_t HardCurrency = 0;
  std::int32_t DailyRewardIndex = 0;
  std::vector<platform::Guid> UnlockedEntities;
  platform::OrderedMap<platform::Guid, PlayerRelicData> UnlockedPermaItems;
  bool IsPayingUser = false;
  std::int32_t Energy = 0;
  platform::OrderedMap<RarityType, std::int64_t> Chests;
  std::int32_t FreeChestAmount = 0;
  bool DidFinishWorld = false;
  std::int32_t LastStageIndex = 0;
};

}  // namespace engine

// The offer to continue a lost run.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"

namespace engine {

// What a revived run gets. Content has one of these for each way to pay.
struct ReviveRewardData final : IGameIntegrityTestable {
  std::int32_t AmountOfSpins = 0;
  std::optional<RarityType> GuaranteedRarityType;  // for an additional symbol picker
  platform::OrderedMap<MetaGameResourceType, std::int64_t> ResourcesToAdd;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ReviveRewardData>& type);
};

struct ReviveData {
  std::int32_t GemPrice = 0;
  engine::ReviveRewardData ReviveRewardData;
  engine::ReviveRewardData ReviveRewardDataFromAd;
  bool IsAdReviveAvailable = false;

  static void Describe(platform::Description<ReviveData>& type);
};

}  // namespace engine

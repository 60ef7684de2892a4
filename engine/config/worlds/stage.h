// One stage of a world: its cost in coins, its number of spins, and the event after it.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/contracts/worlds.h"
#include "engine/foundations/assert_tool.h"
#include "engine/foundations/identifiable.h"
#include "engine/model/primitives/vector2.h"
#include "platform/core/described.h"

namespace engine {

class IGameContext;
class IPlayerReward;
class IStageEndEventMetadata;

// Symbols that are in the run for one stage only.
class ChallengeStageMetadata final : public platform::Object, public IGameIntegrityTestable {
 public:
  std::vector<platform::Guid> TemporalSymbols;
  // The id of the modifier that adds them to the run. The misspelled name is the one in content.
  platform::Guid TemporalModiferId = platform::Guid::New();

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ChallengeStageMetadata>& type);
};

class StageMetadata final : public platform::Object, public IGameIntegrityTestable, public IStageMetadata {
 public:
  std::int64_t Cost = 0;
  std::int32_t Spins = 0;
  std::optional<SimpleVector2Int> BoardSize;  // if absent, the world's size is used
  platform::Ref<const IStageEndEventMetadata> EndEvent;
  platform::Ref<const ChallengeStageMetadata> ChallengeData;

  // Include the changes by the run's modifiers. Without a run, the values are returned unchanged.
  std::int32_t GetModifiedCost(const IGameContext& context) const override;
  std::int32_t GetModifiedSpinAmount(const IGameContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<StageMetadata>& type);
};

// The reward for completing a stage for the first time. The player keeps it after the run.
class StageMilestoneMetadata final : public platform::Object,
                                     public IUniqueIdentifiable,
                                     public IGameIntegrityTestable {
 public:
  platform::Ref<const IPlayerReward> Rewards;
  std::int32_t XpAmount = 3;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<StageMilestoneMetadata>& type);
};

}  // namespace engine

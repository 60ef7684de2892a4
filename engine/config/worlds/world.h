// A run is played in one world, an ordered list of stages.
#pragma once

#include "engine/config/worlds/stage.h"
#include "engine/contracts/worlds.h"
#include "platform/core/date_time.h"
#include "platform/core/ordered_map.h"

namespace engine {

class IConditionalGameModifier;
enum class GameModeType : std::int32_t;

struct StagesTemplate {
  std::vector<platform::Ref<const StageMetadata>> Stages;

  static void Describe(platform::Description<StagesTemplate>& type);
};

class WorldMetadata : public platform::Object,
                      public IUniqueIdentifiable,
                      public IGameIntegrityTestable,
                      public IWorldMetadata {
 public:
  engine::StagesTemplate StagesTemplate;
  // Completing as many clears the world; the run then goes on endlessly.
  std::int32_t TargetStagesToComplete = 0;
  // The inventory has this many slots more than the board has cells.
  std::int32_t BoardSizeSymbolPadding = 5;
  // A board shows at least as many symbols, if the player owns them.
  std::int32_t MinNonEmptySymbolAmount = 0;
  std::int32_t MinStageNumberForTokenRewards = 0;
  // The size of boards whose stage names none, and the limit of those whose stage does.
  SimpleVector2Int MaxOrDefaultBoardSize;
  std::vector<platform::Guid> StartingEntityIds;
  std::vector<platform::Ref<const IConditionalGameModifier>> ConditionalModifiers;
  // By the number of the completed stage, from 1.
  platform::OrderedMap<std::int32_t, platform::Ref<const StageMilestoneMetadata>> StageCompletedNumberToMilestoneReward;
  std::optional<platform::TimeSpan> TargetTimeToCompleteForDda;

  const std::vector<platform::Ref<const StageMetadata>>& Stages() const { return StagesTemplate.Stages; }
  engine::GameModeType GameModeType() const override;
  // Both are absent where the world has no stage with that index.
  platform::Ptr<const StageMetadata> StageAt(std::int64_t index) const;
  platform::Ptr<const IStageMetadata> GetStage(std::int64_t index) const override { return StageAt(index); }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WorldMetadata>& type);
};

class TournamentWorldMetadata final : public WorldMetadata, public IEventWorld {
 public:
  engine::GameModeType GameModeType() const override;

  static void Describe(platform::Description<TournamentWorldMetadata>& type);
};

// The stage that lies `indexModifier` stages after the run's current one. Absent without a run, and beyond either end
// of its world.
platform::Ptr<const StageMetadata> GetStageMetadata(const IGameContext& context, std::int32_t indexModifier = 0);

}  // namespace engine

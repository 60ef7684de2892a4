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
  // After this many completed stages, the world is cleared, and the run continues without end.
  std::int32_t TargetStagesToComplete = 0;
  // How many more slots the inventory has than the board has cells.
  std::int32_t BoardSizeSymbolPadding = 5;
  // The lowest number of symbols on a board, if the player owns that many.
  std::int32_t MinNonEmptySymbolAmount = 0;
  std::int32_t MinStageNumberForTokenRewards = 0;
  // The board size for stages that don't set one, and the largest size that stages can set.
  SimpleVector2Int MaxOrDefaultBoardSize;
  std::vector<platform::Guid> StartingEntityIds;
  std::vector<platform::Ref<const IConditionalGameModifier>> ConditionalModifiers;
  // By the number of the completed stage, starting at 1.
  platform::OrderedMap<std::int32_t, platform::Ref<const StageMilestoneMetadata>> StageCompletedNumberToMilestoneReward;
  std::optional<platform::TimeSpan> TargetTimeToCompleteForDda;

  const std::vector<platform::Ref<const StageMetadata>>& Stages() const { return StagesTemplate.Stages; }
  engine::GameModeType GameModeType() const override;
  // Both return nothing if the world has no stage with that index.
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

// Returns the stage that is `indexModifier` stages after the current one. Returns nothing without a run, and if there
// is no such stage.
platform::Ptr<const StageMetadata> GetStageMetadata(const IGameContext& context, std::int32_t indexModifier = 0);

}  // namespace engine

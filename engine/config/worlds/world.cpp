/*
 * Gives access to the stages of a world by index, finds the stage of a run, and validates a world
 * as a whole. Stage indices start at 0, whereas milestone keys and target counts work with stage
 * numbers from 1. Validation also covers rules that span several objects, such as relic slots from
 * the game config that need a matching event in the world's stages.
 */
#include "engine/config/worlds/world.h"

#include <fmt/format.h>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/contracts/context.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/run/game.h"
#include "engine/model/run/modifiers.h"
#include "platform/core/description.h"

namespace engine {

using platform::Object;
using platform::Ptr;

// The member function hides the enum of the same name inside the class, so the body needs the
// engine:: qualifier.
GameModeType WorldMetadata::GameModeType() const { return engine::GameModeType::Standard; }
GameModeType TournamentWorldMetadata::GameModeType() const { return engine::GameModeType::Tournament; }

// An index outside the list is an expected case and gives null, so callers can ask for the stage
// after the last one. The 64-bit parameter lets them add offsets without overflow.
Ptr<const StageMetadata> WorldMetadata::StageAt(std::int64_t index) const {
  if (index < 0 || index >= std::ssize(Stages())) return nullptr;
  return Stages()[static_cast<std::size_t>(index)];
}

// The modifier is an offset from the run's current stage: at index 4, 0 gives the stage at 4, 1
// the next and -1 the previous one. Null means that there is no run or no such stage. The world of
// the run must exist in the loaded content.
Ptr<const StageMetadata> GetStageMetadata(const IGameContext& context, std::int32_t indexModifier) {
  const Ptr<const Game> game = context.Game();
  if (!game) return nullptr;
  const auto world = context.Container().GetInstance<GameMetadataController>().GetWorldById(game->WorldId);
  // Widened before the addition, so that an extreme offset can't overflow 32 bits; StageAt then
  // rejects the index.
  return world->StageAt(std::int64_t{game->StageData.StageMetaDataIndex} + indexModifier);
}

void WorldMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                        Ptr<const Object> source) const {
  const auto stageCount = static_cast<std::int32_t>(Stages().size());
  assert.IsTrue(BoardSizeSymbolPadding >= 0, "BoardSizeSymbolPadding >= 0", nullptr);
  assert.IsNotNullOrEmpty(Stages(), "Cannot be null", nullptr);
  assert.AssertIntegrity(Stages(), source, false);
  assert.IsTrue(MinNonEmptySymbolAmount >= 0, "MinNonEmptySymbolAmount >= 0", source);
  assert.IsTrue(MinStageNumberForTokenRewards >= 1, "MinStageNumberForTokensRewards >= 1", source);
  assert.IsTrue(MaxOrDefaultBoardSize.x > 0 && MaxOrDefaultBoardSize.y > 0,
                "StartingBoardSize.x > 0 && StartingBoardSize.y > 0", source);
  assert.IsTrue(TargetStagesToComplete > 0, "TargetStagesToComplete > 0", nullptr);
  // A world may have more stages than its target: 12 stages with a target of 10 are valid, while 9
  // are not.
  assert.IsTrue(stageCount >= TargetStagesToComplete, "TargetStagesToComplete <= Stages Count", nullptr);
  for (const platform::Guid& id : StartingEntityIds) {
    assert.ValidateEntityId(id, fmt::format("Invalid starting entity with id: {}", id.ToString()), source);
  }
  assert.AssertIntegrity(ConditionalModifiers, source, false);

  const GameConfigMetadata& config = container.GetInstance<GameMetadataController>().GameConfig();
  // The slots come from the game config and not from the world, so a new unlock there also demands
  // something of worlds that stay unchanged. A slot with StageIndex 6 needs at least seven stages,
  // the seventh of which ends with a relic pick.
  for (const RelicSlotUnlockConfig& slot : config.RelicPickerConfig->SlotUnlockConfigs) {
    // A negative index ties the slot to no stage, so there is nothing to look for.
    if (slot.StageIndex < 0) continue;
    const auto stage = StageAt(slot.StageIndex);
    // A stage that doesn't exist fails here as well; the null test comes first because EndEvent is
    // read through the pointer.
    assert.IsTrue(stage && platform::Is<RelicPickStageEndEventMetadata>(stage->EndEvent),
                  fmt::format("World: {0} Stage: {1} must have a EntityPickStageEndEventMetadata set to relic",
                              Id.ToString(), slot.StageIndex),
                  nullptr);
  }

  for (const auto& [stageNumber, milestone] : StageCompletedNumberToMilestoneReward) {
    assert.AssertIntegrity(milestone, source, false);
    // Keys are stage numbers, not indices, so a milestone at the last stage is valid: with 12
    // stages, 12 passes and 13 fails.
    assert.IsTrue(stageNumber >= 1, "stageNumberRewardPair.Key >= 1", nullptr);
    assert.IsTrue(stageNumber <= stageCount,
                  fmt::format("Hero Has {} stages, but milestone is given at stage {}", stageCount, stageNumber),
                  nullptr);
  }

  // The limit exists because a run needs memory for each slot, and a typing error could use up all of it.
  constexpr std::int64_t mostSlots = 10'000;
  // The product is calculated in 64 bits, since 100,000 by 100,000 would overflow 32 bits and
  // might slip under the limit. A board of 100 by 100 without padding just passes; one padding
  // slot more fails.
  assert.IsTrue(std::int64_t{MaxOrDefaultBoardSize.x} * MaxOrDefaultBoardSize.y + BoardSizeSymbolPadding <= mostSlots,
                fmt::format("The board and its padding may have {} slots at most", mostSlots), source);
}

void StagesTemplate::Describe(platform::Description<StagesTemplate>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Types.StagesTemplate", "Varnhold.Core.Data")
      .Member<&StagesTemplate::Stages>("Stages");
}

void WorldMetadata::Describe(platform::Description<WorldMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.WorldMetadata", "Varnhold.Core.Data")
      .Member<&WorldMetadata::Id>("Id")
      .Member<&WorldMetadata::StagesTemplate>("StagesTemplate")
      .Member<&WorldMetadata::TargetStagesToComplete>("TargetStagesToComplete")
      .Member<&WorldMetadata::BoardSizeSymbolPadding>("BoardSizeSymbolPadding")
      .Member<&WorldMetadata::MinNonEmptySymbolAmount>("MinNonEmptySymbolAmount")
      .Member<&WorldMetadata::MinStageNumberForTokenRewards>("MinStageNumberForTokenRewards")
      .Member<&WorldMetadata::MaxOrDefaultBoardSize>("MaxOrDefaultBoardSize")
      .Member<&WorldMetadata::StartingEntityIds>("StartingEntityIds")
      .Member<&WorldMetadata::ConditionalModifiers>("ConditionalModifiers")
      .Member<&WorldMetadata::StageCompletedNumberToMilestoneReward>("StageCompletedNumberToMilestoneReward")
      .Member<&WorldMetadata::TargetTimeToCompleteForDda>("TargetTimeToCompleteForDda");
}

// Lists no members of its own and refers to WorldMetadata for them, so the shared fields are
// described in one place.
void TournamentWorldMetadata::Describe(platform::Description<TournamentWorldMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.TournamentWorldMetadata", "Varnhold.Core.Data").Base<WorldMetadata>();
}

}  // namespace engine

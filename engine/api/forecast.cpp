#include "engine/api/forecast.h"

#include <algorithm>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/game_container.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/rules/stage_number.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/model/context/game_context.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

namespace {

// A modifier for a single stage is part of the run's numbers only during that stage, so it is added or subtracted here.
void AddForItsStage(const Game& run, const TemporalStageGameModifier& rule, std::int32_t stageNumber,
                    GameNumericParameterModifiers& numbers) {
  for (const auto& inner : rule.Modifiers) {
    const auto change = platform::As<const NumericValueGameModifier>(inner);
    if (!change) continue;
    const int isIn = run.ActiveModifiers.IsActive(*change), belongsIn = stageNumber == run.StageData.NumberToPay();
    numbers.ChangeModifierValue(change->Type, change->ToAdd * static_cast<float>(belongsIn - isIn));
  }
}

// Adds the changes by rules that take effect at a later stage up to `stageNumber`, or only during that stage.
void AddWhatIsAgreed(const Game& run, std::int32_t stageNumber, GameNumericParameterModifiers& numbers) {
  for (const auto& rule : run.ActiveModifiers.GetAll<OnStageNumberStartedModifier>()) {
    if (rule.StageNumber <= run.StageData.StageMetaDataIndex + 1 || rule.StageNumber > stageNumber) continue;
    for (const auto& action : rule.ToPerform->SubActions) {
      const auto activation = platform::As<const ActivateGameModifierAction>(action);
      const auto change = activation ? platform::As<const NumericValueGameModifier>(activation->Modifier) : nullptr;
      if (change) numbers.ChangeModifierValue(change->Type, change->ToAdd);
    }
  }
  for (const auto& rule : run.ActiveModifiers.GetAll<TemporalStageGameModifier>())
    AddForItsStage(run, rule, stageNumber, numbers);
}

}  // namespace

Toll GetToll(const IGameContext& context, std::int32_t stageIndex) {
  const platform::Ref<Game> run = context.Game()->CloneForSimulation();
  GameNumericParameterModifiers& numbers = run->ActiveModifiers.NumericModifiers();
  numbers = context.Game()->ActiveModifiers.NumericModifiers();
  AddWhatIsAgreed(*context.Game(), stageIndex + 1, numbers);
  const GameContext then(context.Container(), run, context.Player(), nullptr);
  const auto& stages = context.Container().GetInstance<GameMetadataController>().GetWorldById(run->WorldId)->Stages();
  const StageMetadata& stage = *stages[std::min<std::size_t>(stageIndex, stages.size() - 1)];
  return {stage.GetModifiedCost(then), stage.GetModifiedSpinAmount(then)};
}

bool BringsFinalReward(const IGameContext& context) {
  const Game& run = *context.Game();
  const auto world = context.Container().GetInstance<GameMetadataController>().GetWorldById(run.WorldId);
  const auto& hero = context.Player()->Progress.HeroCatalog.GetHeroDataByType(run.InGameHeroType);
  // In the last stage of a first victory, the run notes that the hero has never been further.
  return hero.LastUnlockedStage.value_or(0) < world->TargetStagesToComplete || run.StageData.IsCurrentBestStageNumber;
}

}  // namespace engine

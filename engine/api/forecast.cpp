#include "engine/api/forecast.h"

#include <algorithm>

#include "engine/api/next_spin.h"
#include "engine/api/queries.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/game_container.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/picks.h"
#include "engine/logic/modifiers/rules/run_rules.h"
#include "engine/logic/modifiers/rules/stage_number.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "engine/logic/nodes/actions/change_entity.h"
#include "engine/logic/nodes/actions/payments.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/logic/nodes/actions/target_values.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/logic/systems/unique/symbol_collector.h"
#include "engine/logic/systems/unique/thief.h"
#include "engine/logic/trials/spin_container_pool.h"
#include "engine/model/board/cell.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/context/game_context.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

namespace {

auto WorldOf(const IGameContext& context) {
  return context.Container().GetInstance<GameMetadataController>().GetWorldById(context.Game()->WorldId);
}

// What holds for one stage is in the numbers during that stage only.
void AddForItsStage(const Game& run, const TemporalStageGameModifier& rule, std::int32_t stageNumber,
                    GameNumericParameterModifiers& numbers) {
  for (const auto& inner : rule.Modifiers) {
    const auto change = platform::As<const NumericValueGameModifier>(inner);
    if (!change) continue;
    const int isIn = run.ActiveModifiers.IsActive(*change), belongsIn = stageNumber == run.StageData.NumberToPay();
    numbers.ChangeModifierValue(change->Type, change->ToAdd * static_cast<float>(belongsIn - isIn));
  }
}

// By rules that wait for a stage up to that one, or for that one alone.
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

// Of those who pay for what they have eaten or stolen.
std::int32_t PaidPerCount(const IGameContext& context, const SymbolEntityMetadata& symbol, bool isUpgraded) {
  const EntityGameComponentController& components = symbol.GetComponents(isUpgraded);
  constexpr bool includeInheritance = false;
  if (const auto eater = components.Get<SymbolCollectorComponent>(includeInheritance))
    return eater->ManaPerCounter->Get(context);
  if (const auto thief = components.Get<ThiefComponent>(includeInheritance))
    return thief->CurrencyPerCounter->Get(context);
  return 0;
}

std::int32_t PlainWorth(const IGameContext& context, const SymbolEntityMetadata& symbol, bool isUpgraded,
                        std::optional<std::int32_t> count) {
  const IGameContext& seen = ContextOnEntity(context, symbol, count);
  return symbol.GetBaseValue(isUpgraded).Get(seen) + count.value_or(0) * PaidPerCount(seen, symbol, isUpgraded);
}

// Leaves out what depends on the board or on chance, which boosters ask for in conditions.
void AddWhatIsCertain(const IGameContext& context, const IGameLogicAction& action, CellGains& gains) {
  if (const auto* const add = dynamic_cast<const AddManaAction*>(&action)) {
    gains.BaseValue += add->Value->Get(context);
  } else if (const auto* const multiply = dynamic_cast<const IncreaseMultiplierAction*>(&action)) {
    gains.Multipliers *= multiply->ToIncrease->Get(context);
  } else if (typeid(action) == typeid(BaseSpinActionContainer)) {
    const auto& all = static_cast<const BaseSpinActionContainer&>(action);
    if (all.Condition) return;
    for (const auto& part : all.SubActions) AddWhatIsCertain(context, *part, gains);
  }
}

void AddBooster(const IGameContext& context, const platform::Guid& boosterId, CellGains& gains) {
  const auto components = context.Container().GetInstance<GameMetadataController>().GetBoosterComponents(boosterId);
  if (!components) return;
  for (const auto& component : *components) {
    const auto act = platform::As<const LifecycleActionComponent>(component);
    if (act && act->Type == ComponentLifecycleType::Self) AddWhatIsCertain(context, *act->ToPerform, gains);
  }
}

LightWeightSpinContainer::RelicsShare RelicsShareOf(const IGameContext& context, const SymbolEntityMetadata& symbol,
                                                    std::optional<std::int32_t> count, bool isUpgraded = false,
                                                    std::optional<platform::Guid> boosterId = {}) {
  if (!context.Game() || context.Game()->Inventory.Relics().empty()) return {};
  const auto such = SymbolMetadataReferences(symbol.Id, boosterId, isUpgraded).CreateNewEntity().As<Symbol>();
  such->SetCounter(ContextOnEntity(context, symbol, count).Source()->WrappedEntity().Counter());
  const auto trial = context.Container().GetInstance<LightWeightSpinContainerPool>().GetContainerScope();
  return trial->RelicsShareOf(*such, *context.Player(), *context.Game());
}

platform::Ref<Game> WithoutRelics(const Game& run) {
  const platform::Ref<Game> plain = run.CloneWithItsPast();
  plain->Inventory.Relics().clear();
  return plain;
}

}  // namespace

Toll GetToll(const IGameContext& context, std::int32_t stageIndex, platform::Ptr<const IGameModifier> bargain) {
  const platform::Ref<Game> run = context.Game()->CloneForSimulation();
  GameNumericParameterModifiers& numbers = run->ActiveModifiers.NumericModifiers();
  numbers = context.Game()->ActiveModifiers.NumericModifiers();
  AddWhatIsAgreed(*context.Game(), stageIndex + 1, numbers);
  if (const auto forAStage = platform::As<const TemporalStageGameModifier>(bargain))
    AddForItsStage(*context.Game(), *forAStage, stageIndex + 1, numbers);
  if (const auto forGood = platform::As<const NumericValueGameModifier>(bargain))
    numbers.ChangeModifierValue(forGood->Type, forGood->ToAdd);
  const GameContext then(context.Container(), run, context.Player(), nullptr);
  const auto& stages = context.Container().GetInstance<GameMetadataController>().GetWorldById(run->WorldId)->Stages();
  const StageMetadata& stage = *stages[std::min<std::size_t>(stageIndex, stages.size() - 1)];
  return {stage.GetModifiedCost(then), stage.GetModifiedSpinAmount(then)};
}

std::int32_t StageOfNextSpin(const IGameContext& context) {
  const bool isStillToBeCounted = !context.Game()->StageData.WasAwarded && IsStagePaid(context);
  return context.Game()->GameSessionData.StagesCompleted + (isStillToBeCounted ? 1 : 0);
}

SimpleVector2Int BoardSizeInNextSpin(const IGameContext& context) { return RunInNextSpin(context)->BoardSize; }

Worth WorthInNextSpin(const IGameContext& context, const SymbolEntityMetadata& symbol, bool isUpgraded,
                      std::optional<std::int32_t> count, std::optional<platform::Guid> boosterId) {
  const platform::Ref<Game> run = context.Game() ? RunInNextSpin(context) : nullptr;
  // Relics have their say last, also those that a symbol asks for its own worth.
  const platform::Ref<Game> plainRun = run ? WithoutRelics(*run) : nullptr;
  const GameContext plain(context.Container(), plainRun, context.Player(), nullptr);
  CellGains gains{.BaseValue = PlainWorth(plain, symbol, isUpgraded, count)};
  if (boosterId) AddBooster(plain, *boosterId, gains);
  const GameContext next(context.Container(), run, context.Player(), nullptr);
  auto relics = RelicsShareOf(next, symbol, count, isUpgraded, boosterId);
  gains.BaseValue += relics.Gains.BaseValue;
  gains.Multipliers *= relics.Gains.Multipliers;
  return {static_cast<std::int32_t>(gains.CalculatedResult()), std::move(relics.Givers)};
}

GainForGood GainByCounting(const IGameContext& context, const SymbolEntityMetadata& symbol, bool isUpgraded,
                           std::int32_t count) {
  const std::int32_t coins =
      WorthInNextSpin(context, symbol, isUpgraded, count).Coins - WorthInNextSpin(context, symbol, isUpgraded, 0).Coins;
  const platform::Ref<Game> run = context.Game() ? RunInNextSpin(context) : nullptr;
  const GameContext next(context.Container(), run, context.Player(), nullptr);
  return {coins, coins > PlainWorth(next, symbol, isUpgraded, count) - PlainWorth(next, symbol, isUpgraded, 0)};
}

std::int32_t MoreOfEachMeal(const IGameContext& context, const SymbolEntityMetadata& symbol) {
  return RelicsShareOf(context, symbol, /*count=*/0).MoreOfEachMeal;
}

GrowthOfPay GrowthWithStages(const IGameContext& context, const SymbolEntityMetadata& symbol, bool isUpgraded) {
  const platform::Ref<Game> run = RunInNextSpin(context);
  const GameContext then(context.Container(), run, context.Player(), nullptr);
  const auto pay = [&] { return std::max(PlainWorth(then, symbol, isUpgraded, {}), 1); };
  const double before = pay();
  auto& stagesCompleted = run->GameSessionData.StagesCompleted;
  ++stagesCompleted;
  GrowthOfPay growth{.InNextStage = pay() / before};
  const auto lastStage = WorldOf(then)->TargetStagesToComplete - 1;
  if (stagesCompleted < lastStage) {
    stagesCompleted = lastStage;
    growth.InLastStage = pay() / before;
  }
  return growth;
}

std::int32_t FreeCellsInNextSpin(const IGameContext& context) {
  constexpr std::int32_t Deals = 8;  // what chance brings is missing in one of them
  const platform::Ref<const Game> run = RunInNextSpin(context);
  const std::int32_t cells = run->BoardSize.x * run->BoardSize.y;
  const auto free = cells - static_cast<std::int32_t>(std::ranges::distance(run->Inventory.GetSymbols()));
  const auto trial = context.Container().GetInstance<LightWeightSpinContainerPool>().GetContainerScope();
  std::int32_t comers = std::max(free, 0);
  for (std::int32_t seed = 0; seed < Deals && comers > 0; ++seed)
    comers = std::min(comers, trial->CountComers(seed, *context.Player(), *run));
  return free - comers;
}

bool IsRunUnderWay(const IGameContext& context) {
  const platform::Ptr<const Game> run = context.Game();
  if (!run || platform::Is<GameOverInputState>(run->InputQueue.CurrentState())) return false;
  return run->GameSessionData.StagesCompleted < WorldOf(context)->TargetStagesToComplete ||
         !run->IsStandardGame(context.Container().GetInstance<GameMetadataController>());
}

bool IsWorldsLastStage(const IGameContext& context) {
  return StageOfNextSpin(context) + 1 == WorldOf(context)->TargetStagesToComplete;
}

bool IsWorldsLastSpin(const IGameContext& context) {
  return context.Game()->StageData.RemainingStageSpins == 1 && !IsStagePaid(context) && IsWorldsLastStage(context);
}

bool DoesASkipPay(const IGameContext& context) {
  const Game& run = *context.Game();
  const SymbolPickData& next = run.SymbolPickData;
  const bool isUsual = run.InputQueue.Count() == 1 && next.QueuedPickers.empty() &&
                       run.StageData.RemainingStageSpins > 0 && !IsStagePaid(context) && !IsWorldsLastSpin(context);
  return isUsual && next.ForcedRarities.size() < SymbolsAfterASpin && next.MinimalRarity == RarityType::Common;
}

double ChanceOfRarity(const IGameContext& context, const SymbolPickEventMetadata& pick, RarityType rarity) {
  return context.Container().GetInstance<EntityPickerService>().ChanceOf(rarity, context, pick);
}

bool IsLent(const IGameContext& context, InstanceId symbol) {
  const auto hasBrought = [symbol](const TemporalSymbolsGameModifier& visit) {
    return std::ranges::count(visit.AddedSymbolsInstanceIds, symbol) > 0;
  };
  return context.Game() &&
         std::ranges::any_of(context.Game()->ActiveModifiers.GetAll<TemporalSymbolsGameModifier>(), hasBrought);
}

bool IsUpgradedWhenPicked(const IGameContext& context, const SymbolEntityMetadata& symbol) {
  if (!context.Game()) return false;
  const IGameContext& picked = ContextOnEntity(context, symbol);
  return std::ranges::any_of(context.Game()->ActiveModifiers.GetAll<OnEntityPickModifier>(), [&](const auto& rule) {
    const auto upgrades = [](const auto& action) { return platform::Is<UpgradeSymbolAction>(*action); };
    return std::ranges::any_of(rule.ToPerform->SubActions, upgrades) && rule.ToPerform->IsActionEligible(picked);
  });
}

bool ComesOnceAlthoughOthersComeTwice(const IGameContext& context, const SymbolEntityMetadata& symbol) {
  return context.Game() && context.Game()->ActiveModifiers.Get<DoubleAnyEntityPickedModifier>() &&
         !DoubleAnyEntityPickedModifier::CanDouble(symbol.GetComponents(/*isUpgraded=*/false));
}

}  // namespace engine

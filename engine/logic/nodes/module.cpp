/*
 * Hands the node classes to the platform's type registration, in groups for actions, conditionals,
 * values and formulas. It holds no logic or state of its own: each call names classes as template
 * arguments, and the classes bring their own names and members through their Describe methods.
 * That is why the headers of all the node families are included here.
 */
#include "engine/module.h"

#include "engine/logic/nodes/actions/action.h"
#include "engine/logic/nodes/actions/change_entity.h"
#include "engine/logic/nodes/actions/control.h"
#include "engine/logic/nodes/actions/create_entity.h"
#include "engine/logic/nodes/actions/destroy.h"
#include "engine/logic/nodes/actions/payments.h"
#include "engine/logic/nodes/actions/picks.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/logic/nodes/actions/target_values.h"
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/logic/nodes/conditionals/entity_state.h"
#include "engine/logic/nodes/conditionals/logic.h"
#include "engine/logic/nodes/conditionals/positions.h"
#include "engine/logic/nodes/conditionals/run_state.h"
#include "engine/logic/nodes/formulas/capped_formulas.h"
#include "engine/logic/nodes/formulas/piecewise_formulas.h"
#include "engine/logic/nodes/formulas/rounding_formulas.h"
#include "engine/logic/nodes/values/arithmetic.h"
#include "engine/logic/nodes/values/boosters.h"
#include "engine/logic/nodes/values/entities.h"
#include "engine/logic/nodes/values/entity_numbers.h"
#include "engine/logic/nodes/values/from_relic.h"
#include "engine/logic/nodes/values/groups.h"
#include "engine/logic/nodes/values/random_entities.h"
#include "engine/logic/nodes/values/random_numbers.h"
#include "engine/logic/nodes/values/rarities.h"
#include "engine/logic/nodes/values/relic_values.h"
#include "engine/logic/nodes/values/resource_types.h"
#include "engine/logic/nodes/values/run_numbers.h"
#include "platform/core/description.h"

namespace engine {

// A new node class has to be added by hand, as nothing here fails to compile when one is left out;
// a class that is renamed or removed does break the build here. For templates, each number type is
// a separate entry, such as the Int, Long and Float forms of the linear formula. The shared
// CappedFormula has no entry, since it is abstract. The three batch types nested in
// BatchedIntFormulaByUnaryInt are classes of their own, so they are listed beside it.
void RegisterNodeTypes() {
  // Actions
  platform::RegisterTypes<BaseActionContainer, BaseSpinActionContainer>();
  platform::RegisterTypes<LoopAction, WhileAction, TryOrOtherwiseAction, ActionWithSwappedSelfAndTarget,
                          ForEveryCellAction, ForEveryEntityAction>();
  // SpawnSymbolFromInventory is one of the actions whose names lack the Action ending, like
  // DestroyAllSymbolsFromInventory and AddRerollTokens below. A search by that ending misses them.
  platform::RegisterTypes<CreateEntityAction, SpawnSymbolFromInventory>();
  platform::RegisterTypes<BoostRandomSymbolsAction, UpgradeSymbolAction, TransformSelfAction>();
  platform::RegisterTypes<DestroyAction, DestroyAllEntitiesOfTypeAction, DestroyAllSymbolsFromInventory>();
  platform::RegisterTypes<ChangeCounterAction, SetCounterAction, AddManaAction, IncreaseMultiplierAction,
                          SetTemporaryVariableAction, SetActivatedAction>();
  platform::RegisterTypes<IncreaseLuckAction, ChangeBoardSizeAction, AddStageBalanceAction, MultiplyBalanceAction,
                          ActivateGameModifierAction>();
  // AddCurrencyAction and AddInGameCurrencyAction are separate classes, and each needs its entry.
  platform::RegisterTypes<AddCurrencyAction, AddInGameCurrencyAction, AddRemoveTokensAction, AddRerollTokens,
                          AddRewardToPlayerAction>();
  platform::RegisterTypes<AddEntityPickerAction, QueueSymbolPickerAction, AddForcedBoostedSymbolPickerAction,
                          AddForcedRaritySymbolPickAction>();

  // Conditionals
  platform::RegisterTypes<BaseConditionalContainer>();
  // NotConditional and InversedConditional are two classes with close names; neither entry covers
  // the other.
  platform::RegisterTypes<ConstantConditional, AndConditional, OrConditional, NotConditional, InversedConditional,
                          ConditionalWithSwappedSelfAndTarget, NumericConditional, RandomChanceConditional>();
  // These are the concrete conditions of positions.h. The first six derive from
  // BaseRelativePositionConditional, which is not listed because its Holds is pure virtual and no
  // object of it can exist.
  platform::RegisterTypes<IsAboveOtherConditional, IsBelowOtherConditional, IsToTheLeftConditional,
                          IsToTheRightConditional, IsSameRowConditional, IsSameColumnConditional,
                          IsAdjacentToConditional, IsInCornerConditional, IsPartOfSeriesConditional>();
  // IsEmptyCellCheck belongs to the conditionals although its name ends differently.
  platform::RegisterTypes<IsOfTypeConditional, IsOfRarityConditional, IsSymbolConditional, IsEmptyCellCheck,
                          IsUpgradeableConditional, WasActivatedConditional, IsBeingDestroyedConditional>();
  // These are all the conditions that run_state.h in the conditionals folder declares. The actions
  // have a header of the same name.
  platform::RegisterTypes<IsInGameFeatureFlagUnlocked, IsInTutorialConditional, IsTypeInInventory>();

  // Values
  platform::RegisterTypes<ConstantEntityProvider, ContextEntityProvider>();
  platform::RegisterTypes<FullRandomEntityPicker, WeightedRandomByRarityEntityPicker, RandomEntityProvider,
                          RandomRarityEntityProvider>();
  platform::RegisterTypes<RandomValueIntProvider, RandomValueFloatProvider, WeightedRandomValueFloatProvider>();
  // FloatToIntValueProvider is not the formula with the similar name: FloatToIntUnaryFormula is
  // registered with the formulas at the end.
  platform::RegisterTypes<FloatToIntValueProvider, IntToFloatValueProvider, RoundIntValueProvider,
                          MathLogicValueProvider, AggregatedValueProvider, PowerOfValueProvider>();
  // The Base prefix does not keep a class off these lists, as the first entry here and the
  // containers above show.
  platform::RegisterTypes<BaseCurrentStageSpinAmountIntValueProvider, CurrentStageCostValueProvider,
                          CurrentBalanceValueProvider, GamesPlayedValueProvider, GetBoardWidthIntValueProvider,
                          GetBoardHeightIntValueProvider, SpinNumberInStageValueProvider, SpinsLeftValueProvider,
                          SpinsCompletedValueProvider, StagesCompletedValueProvider, FromModifierFloatValueProvider>();
  platform::RegisterTypes<ForEverySymbolOnBoardAggregateValueProvider, CellGeneratedManaValueProvider,
                          EntityManaValueProvider, DistanceValueProvider, CounterValueProvider,
                          CounterValueOrOneProvider, TemporaryValueComponentValueProvider>();
  // FromRelicIntValueProvider and the IntRelicValueProvider of the next call are different
  // classes, as are their Float counterparts. Take care not to swap them when editing.
  platform::RegisterTypes<FromRelicIntValueProvider, FromRelicFloatValueProvider>();
  platform::RegisterTypes<IntRelicValueProvider, FloatRelicValueProvider, RelicIntSetValueProvider, RelicEntityProvider,
                          RelicEntityGroupValueProvider>();
  platform::RegisterTypes<ConstantEntityGroupProvider, InlineEntityGroupProvider, FlatEntityGroupOfGroups>();
  // CurrentTargetRarityProvider and TargetRarityValueProvider are likewise two classes, not two
  // names for one.
  platform::RegisterTypes<ConstantRarityProvider, SelfRarityValueProvider, CurrentTargetRarityProvider,
                          TargetRarityValueProvider, RarityToIntValueProvider, RarityToFloatValueProvider>();
  platform::RegisterTypes<ConstantBoosterProvider, WeightedRandomByRarityBoosterProvider>();
  platform::RegisterTypes<ConstGameResourceValueProvider, RandomGameResourceValueProvider>();

  // Formulas
  platform::RegisterTypes<LinearIntFormulaByUnaryInt, LinearLongFormulaByUnaryInt, LinearFloatFormulaByUnaryInt,
                          ExponentialIntFormulaByUnaryInt, ExponentialLongFormulaByUnaryInt,
                          ExponentialFloatFormulaByUnaryInt, ConstIntFormulaByUnaryInt, ConstLongFormulaByUnaryInt,
                          SegmentedFormulaByUnaryInt, SegmentedLongFormulaByUnaryInt, BatchedIntFormulaByUnaryInt,
                          BatchedIntFormulaByUnaryInt::RoundUp, BatchedIntFormulaByUnaryInt::RoundDown,
                          BatchedIntFormulaByUnaryInt::RoundClosest, FloatToIntUnaryFormula>();
}

}  // namespace engine

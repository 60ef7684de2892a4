#include "engine/module.h"

#include "engine/logic/modifiers/board.h"
#include "engine/logic/modifiers/bonuses.h"
#include "engine/logic/modifiers/conditional_modifier.h"
#include "engine/logic/modifiers/disable_feature.h"
#include "engine/logic/modifiers/exclude_from_entity_pick_pool.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/picks.h"
#include "engine/logic/modifiers/rules/every_signal.h"
#include "engine/logic/modifiers/rules/on_spin.h"
#include "engine/logic/modifiers/rules/run_rules.h"
#include "engine/logic/modifiers/rules/stage_number.h"
#include "engine/logic/modifiers/set_variable.h"
#include "engine/logic/modifiers/starting_entities.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "platform/container/container.h"
#include "platform/core/description.h"

namespace engine {

void RegisterModifierTypes() {
  // Rules that run actions
  platform::RegisterTypes<OnNewGameStartedModifier, OnStageStartedModifier, PostStagePaymentModifier,
                          OnEntityPickModifier, OnStageNumberStartedModifier, OnSpinModifier, EverySpinAmountModifier,
                          EveryStageAmountModifier>();
  // The run's numbers, board and features
  platform::RegisterTypes<NumericValueGameModifier, SetVariableModifier, MaxBoardSizeModifier,
                          MultiplyEveryCellModifier, DisableFeatureModifier>();
  // Its symbols and pickers
  platform::RegisterTypes<AddEntitiesOnGameStartModifier, StartWithRandomDeckModifier, StartWithEntityPickersModifier,
                          DoubleAnyEntityPickedModifier, ChangeSymbolPickerMinimalRarityModifier,
                          ExcludeFromEntityPickPoolModifier>();
  // Bonuses
  platform::RegisterTypes<DiscountInGameShopGameModifer, IncreaseXpGameModifier, SeasonPassCurrencyModifier>();
  // For a while
  platform::RegisterTypes<TemporalStageGameModifier, TemporalSymbolsGameModifier, ConditionalGameModifier>();
  // What creates modifiers
  platform::RegisterTypes<DiscountGameModiferMetadata, XpGameModifierMetadata, SeasonPassCurrencyModifierMetadata,
                          OnStageStartedModifierMetadata, TemporalSymbolsGameModifierMetadata>();
}

void RegisterModifierServices(platform::Container&) {}

}  // namespace engine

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

namespace {

// Registers each handler together with its modifier.
template <class... Handlers>
struct ModifierHandlers {
  static void RegisterModifiers() { platform::RegisterTypes<typename Handlers::Modifier...>(); }
  static void AppendTo(platform::Container& container) { AppendReceivers<Handlers...>(container); }
};

// Handlers receive signals in this order. Those of temporal modifiers come after those of rules. So a rule that lasts
// for one stage runs at the end of the stage, but not at its start.
// clang-format off
using Handlers = ModifierHandlers<
    DisableFeatureModifierHandler,
    DoubleAnyEntityPickedModifierHandler,
    ExcludeFromEntityPickPoolModifierHandler,
    StartWithEntityPickersModifierHandler,
    EverySpinAmountModifierHandler,
    EveryStageAmountModifierHandler,
    MaxBoardSizeModifierHandler,
    NumericValueGameModifierHandler,
    OnEntityPickModifierHandler,
    OnNewGameStartedModifierHandler,
    OnSpinModifierHandler,
    OnStageNumberStartedModifierHandler,
    OnStageStartedModifierHandler,
    PostStagePaymentModifierHandler,
    AddEntitiesOnGameStartModifierHandler,
    StartWithRandomDeckModifierHandler,
    TemporalStageGameModifierHandler,
    TemporalSymbolsGameModifierHandler,
    DiscountInGameShopGameModiferHandler,
    IncreaseXpGameModifierHandler,
    SeasonPassCurrencyModifierHandler,
    ChangeSymbolPickerMinimalRarityModifierHandler,
    MultiplyEveryCellModifierHandler>;
// clang-format on

}  // namespace

void RegisterModifierTypes() {
  Handlers::RegisterModifiers();
  // Modifiers whose handlers come before the run's services, in engine/logic/module.cpp
  platform::RegisterTypes<SetVariableModifier, ConditionalGameModifier>();
  // Metadata that creates modifiers
  platform::RegisterTypes<DiscountGameModiferMetadata, XpGameModifierMetadata, SeasonPassCurrencyModifierMetadata,
                          OnStageStartedModifierMetadata, TemporalSymbolsGameModifierMetadata>();
}

void AppendModifierHandlers(platform::Container& container) { Handlers::AppendTo(container); }

}  // namespace engine

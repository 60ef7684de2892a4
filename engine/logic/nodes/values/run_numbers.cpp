/*
 * Reads numbers from the context at the moment of the call and caches none of them, so a result
 * can change as the run goes on. Stage numbers come from the run's StageData or from the stage's
 * metadata, totals from GameSessionData, and the number of games from the player's statistics. Two
 * providers test for a run first and answer with a logged error and a fixed number if there is
 * none. The float provider instead adds up variables that modifiers have stored in the run's
 * parameters.
 */
#include "engine/logic/nodes/values/run_numbers.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/game_container.h"
#include "engine/model/board/board.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Ptr;

namespace {

// Serves both as the upper limit of the balance and as the answer of GamesPlayedValueProvider
// without a run.
constexpr std::int32_t Largest = std::numeric_limits<std::int32_t>::max();

// Finds the log through the container and not through the run, so it can report that there is no
// run.
void LogError(const IGameContext& context, std::string_view message) {
  context.Container().GetInstance<IDebug>().Log(message, DebugMessageType::Error);
}

}  // namespace

std::int32_t BaseCurrentStageSpinAmountIntValueProvider::Get(const IGameContext& context) const {
  return GetStageMetadata(context)->Spins;
}

std::int32_t CurrentStageCostValueProvider::Get(const IGameContext& context) const {
  // The test for a run must come first, because the stage is looked up through the same context.
  // GetModifiedCost gets the context too, while the spin amount above is read from the metadata as
  // it stands.
  if (context.Game()) return GetStageMetadata(context)->GetModifiedCost(context);
  LogError(context, "CurrentStageCostValueProvider was called outside of a Game, returning 0");
  return 0;
}

std::int32_t CurrentBalanceValueProvider::Get(const IGameContext& context) const {
  // The limits are applied in 64 bits before the cast, so a large balance can't wrap around to a
  // negative number: 3,000,000,000 becomes 2,147,483,647. The lower limit is written as -Largest -
  // 1 because that reaches the lowest 32-bit number without an overflow.
  return static_cast<std::int32_t>(std::clamp<std::int64_t>(context.Game()->StageData.Balance, -Largest - 1, Largest));
}

std::int32_t GamesPlayedValueProvider::Get(const IGameContext& context) const {
  // The run only serves as a condition here. The count itself belongs to the player and outlives
  // the run.
  if (context.Game()) return static_cast<std::int32_t>(context.Player()->Progress.StatisticsTracker.GamesPlayed);
  LogError(context, "GameNumberValueProvider was called outside of a Game, returning int.MaxValue");
  // With the largest number, a condition such as "at most 5 games played" is false outside a run,
  // where 0 would make it true.
  return Largest;
}

// Width is the x of the run's BoardSize, and height, below, is its y.
std::int32_t GetBoardWidthIntValueProvider::Get(const IGameContext& context) const {
  return context.Game()->BoardSize.x;
}

std::int32_t GetBoardHeightIntValueProvider::Get(const IGameContext& context) const {
  return context.Game()->BoardSize.y;
}

// This number and the spins left come from StageData, while the two totals after them come from
// GameSessionData and cover more than one stage.
std::int32_t SpinNumberInStageValueProvider::Get(const IGameContext& context) const {
  return context.Game()->StageData.CurrentStageSpinNumber;
}

std::int32_t SpinsLeftValueProvider::Get(const IGameContext& context) const {
  return context.Game()->StageData.RemainingStageSpins;
}

std::int32_t SpinsCompletedValueProvider::Get(const IGameContext& context) const {
  return context.Game()->GameSessionData.TotalAmountOfSpins;
}

std::int32_t StagesCompletedValueProvider::Get(const IGameContext& context) const {
  return context.Game()->GameSessionData.StagesCompleted;
}

float FromModifierFloatValueProvider::Get(const IGameContext& context) const {
  const auto& variables = context.Game()->Parameters.ModifierDefinedVariables;
  // With a default of 1, a variable of 0.5 for the entity and one of -0.25 for a group that
  // contains it, the result is 1.25.
  float value = DefaultValue;
  // An id without a variable adds nothing, so an entity that no modifier has touched yields the
  // default value.
  const auto add = [&](const platform::Guid& id) {
    if (const float* const variable = variables.Find(id)) value += *variable;
  };
  add(EntityId);
  // The groups are looked up at each call, and their variables are added on top of the entity's
  // own and don't replace it.
  std::ranges::for_each(context.Container().GetInstance<GameMetadataController>().GetGroupIdsForEntityId(EntityId),
                        add);
  return value;
}

void FromModifierFloatValueProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object> source) const {
  // Only the id is checked. Any default value is accepted, also a negative one.
  assert.ValidateEntityId(EntityId, "[FromModifierFloatValueProvider] Entity with Id can't be found", source);
}

// ---- Descriptions

void BaseCurrentStageSpinAmountIntValueProvider::Describe(
    Description<BaseCurrentStageSpinAmountIntValueProvider>& type) {
  // Only a name is registered, without members, because this type has no fields to configure. The
  // same holds for the other integer providers below.
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.BaseCurrentStageSpinAmountIntValueProvider",
             "Varnhold.GameLogic");
}

void CurrentStageCostValueProvider::Describe(Description<CurrentStageCostValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.CurrentStageCostValueProvider",
             "Varnhold.GameLogic");
}

void CurrentBalanceValueProvider::Describe(Description<CurrentBalanceValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.CurrentBalanceValueProvider",
             "Varnhold.GameLogic");
}

void GamesPlayedValueProvider::Describe(Description<GamesPlayedValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.GamesPlayedValueProvider",
             "Varnhold.GameLogic");
}

void GetBoardWidthIntValueProvider::Describe(Description<GetBoardWidthIntValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.GetBoardWidthIntValueProvider",
             "Varnhold.GameLogic");
}

void GetBoardHeightIntValueProvider::Describe(Description<GetBoardHeightIntValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.GetBoardHeightIntValueProvider",
             "Varnhold.GameLogic");
}

void SpinNumberInStageValueProvider::Describe(Description<SpinNumberInStageValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.SpinNumberInStageValueProvider",
             "Varnhold.GameLogic");
}

void SpinsLeftValueProvider::Describe(Description<SpinsLeftValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.SpinsLeftValueProvider", "Varnhold.GameLogic");
}

void SpinsCompletedValueProvider::Describe(Description<SpinsCompletedValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.SpinsCompletedValueProvider",
             "Varnhold.GameLogic");
}

void StagesCompletedValueProvider::Describe(Description<StagesCompletedValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.StagesCompletedValueProvider",
             "Varnhold.GameLogic");
}

void FromModifierFloatValueProvider::Describe(Description<FromModifierFloatValueProvider>& type) {
  // Both fields are registered as members, unlike in the types above, because this provider
  // depends on its configuration.
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Modifiers.FromModifierFloatValueProvider",
             "Varnhold.GameLogic")
      .Member<&FromModifierFloatValueProvider::EntityId>("EntityId")
      .Member<&FromModifierFloatValueProvider::DefaultValue>("DefaultValue");
}

}  // namespace engine

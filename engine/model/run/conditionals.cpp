/*
 * Decides whether content applies in the current state of the run and the player. The conditions
 * with a range supply a number through GetValue, and their base class holds the optional Min and
 * Max for it. The hero condition compares directly, and the compound one asks its parts in turn.
 * Conditions that read the run use it without a check, so they need a context that has one. The
 * setup checks examine the bounds and lists in content separately from this evaluation.
 */
#include "engine/model/run/conditionals.h"

#include <algorithm>
#include <limits>

#include "engine/contracts/content.h"
#include "engine/contracts/context.h"
#include "engine/contracts/worlds.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

// One bound is enough, and a missing one passes the other checks. Equal bounds are rejected: Min 3
// with Max 3 fails, Min 3 with Max 4 passes.
template <class T>
void BaseMinMaxGameConditional<T>::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                       platform::Ptr<const platform::Object> source) const {
  assert.IsTrue(Min || Max, "Min or Max must be set", source);
  assert.IsTrue(!Min || *Min >= 0, "Min must be greater than or equal to 0", source);
  assert.IsTrue(!Max || *Max >= 0, "Max must be greater than or equal to 0", source);
  assert.IsTrue(!Min || !Max || *Min < *Max, "Min must be less than Max", source);
}

// Gives no name, because this base is only described as part of the derived types, which name
// themselves and include it with Base.
template <class T>
void BaseMinMaxGameConditional<T>::Describe(platform::Description<BaseMinMaxGameConditional>& type) {
  type.template Member<&BaseMinMaxGameConditional::Min>("Min").template Member<&BaseMinMaxGameConditional::Max>("Max");
}

// The member templates are defined in this file, so other files can only link to the value types
// that are instantiated here. A range over another type needs its own line.
template class BaseMinMaxGameConditional<std::int32_t>;
template class BaseMinMaxGameConditional<float>;

std::int32_t StageGameConditional::GetValue(const IGameContext& context) const {
  // The index counts from 0, but Min and Max count stages from 1, so index 0 is compared as stage
  // 1.
  return context.Game()->StageData.StageMetaDataIndex + 1;
}

std::int32_t PlayerLevelGameConditional::GetValue(const IGameContext& context) const {
  return context.Player()->Progress.XpData.Level;
}

std::int32_t MetaCurrencyGameConditional::GetValue(const IGameContext& context) const {
  constexpr std::int64_t limit = std::numeric_limits<std::int32_t>::max();
  // The limit prevents an overflow, which would make the richest players look poor.
  return static_cast<std::int32_t>(std::min(context.Player()->Resources.GetValueByType(MetaGameResourceType), limit));
}

// The share of the next stage's cost that the balance covers: 30 coins towards a cost of 120 give
// 0.25. The cost is the modified one, so it can depend on the context. After the last stage there
// is nothing to save for, and the value is 0.
float CoinsToStageRelativeGameConditional::GetValue(const IGameContext& context) const {
  const Game& game = *context.Game();
  const auto& content = context.Container().GetInstance<IGameMetadataController>();
  const auto nextStage = content.GetWorld(game.WorldId)->GetStage(std::int64_t{game.StageData.StageMetaDataIndex} + 1);
  if (!nextStage) return 0;
  return static_cast<float>(game.StageData.Balance) / static_cast<float>(nextStage->GetModifiedCost(context));
}

// Stricter than the base check: both bounds are required, and Max can't exceed 1, the point where
// the balance covers the whole cost. The test for presence comes first, so a missing bound is
// reported and not read.
void CoinsToStageRelativeGameConditional::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                              platform::Ptr<const platform::Object> source) const {
  BaseFloatMinMaxGameConditional::AssertSetupValidity(assert, container, source);
  assert.IsTrue(Min && *Min >= 0, "MinStage must be greater than or equal to 0", source);
  assert.IsTrue(Max && *Max <= 1, "MaxStage must be lesser than or equal to 1", source);
}

bool HeroExclusiveConditional::IsConditionalMet(const IGameContext& context) const {
  return context.Game()->InGameHeroType == HeroType;
}

// All parts must be met, and the first that isn't ends the search. An empty list would count as
// met, which is why the setup check demands at least one element.
bool CompoundGameConditional::IsConditionalMet(const IGameContext& context) const {
  return std::all_of(Conditionals.begin(), Conditionals.end(),
                     [&](const auto& conditional) { return conditional->IsConditionalMet(context); });
}

void CompoundGameConditional::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                  platform::Ptr<const platform::Object> source) const {
  assert.IsTrue(!Conditionals.empty(), "Conditionals must have at least one element", source);
  // Passes the same source on, so messages about a part name the content that contains it. Nested
  // compounds are checked in the same way.
  for (const auto& conditional : Conditionals) conditional->AssertSetupValidity(assert, container, source);
}

void StageGameConditional::Describe(platform::Description<StageGameConditional>& type) {
  type.Named("Varnhold.Core.Data.Game.Conditionals.StageGameConditional", "Varnhold.Core.Data")
      .Base<BaseIntMinMaxGameConditional>();
}

void PlayerLevelGameConditional::Describe(platform::Description<PlayerLevelGameConditional>& type) {
  type.Named("Varnhold.Core.Data.Game.Conditionals.PlayerLevelGameConditional", "Varnhold.Core.Data")
      .Base<BaseIntMinMaxGameConditional>();
}

void MetaCurrencyGameConditional::Describe(platform::Description<MetaCurrencyGameConditional>& type) {
  type.Named("Varnhold.Core.Data.Game.Conditionals.MetaCurrencyGameConditional", "Varnhold.Core.Data")
      .Base<BaseIntMinMaxGameConditional>()
      .Member<&MetaCurrencyGameConditional::MetaGameResourceType>("MetaGameResourceType");
}

void CoinsToStageRelativeGameConditional::Describe(platform::Description<CoinsToStageRelativeGameConditional>& type) {
  type.Named("Varnhold.Core.Data.Game.Conditionals.CoinsToStageRelativeGameConditional", "Varnhold.Core.Data")
      .Base<BaseFloatMinMaxGameConditional>();
}

void HeroExclusiveConditional::Describe(platform::Description<HeroExclusiveConditional>& type) {
  type.Named("Varnhold.Core.Data.Game.Conditionals.HeroExclusiveConditional", "Varnhold.Core.Data")
      .Member<&HeroExclusiveConditional::HeroType>("HeroType");
}

void CompoundGameConditional::Describe(platform::Description<CompoundGameConditional>& type) {
  type.Named("Varnhold.Core.Data.Game.Conditionals.CompoundGameConditional", "Varnhold.Core.Data")
      .Member<&CompoundGameConditional::Conditionals>("Conditionals");
}

}  // namespace engine

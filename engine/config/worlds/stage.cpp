/*
 * Computes what a stage costs and how many spins it gives under the modifiers of the current run,
 * and validates stages, their challenge data and their milestones. The stored values are never
 * changed: each call starts from them and reads the modifiers anew. Without a run there are no
 * modifiers to read, so both calculations handle that case first.
 */
#include "engine/config/worlds/stage.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/contracts/context.h"
#include "engine/contracts/rewards.h"
#include "engine/foundations/math_utils.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Object;
using platform::Ptr;

namespace {

// Held in 64 bits so that it can be compared with Cost, which may be larger than the 32-bit result
// allows.
constexpr std::int64_t Limit = std::numeric_limits<std::int32_t>::max();

// Needs a context with a run; both callers return early without one.
float ModifierValue(const IGameContext& context, NumericParameterType type) {
  return context.Game()->ActiveModifiers.NumericModifiers().GetModifierValue(type);
}

}  // namespace

std::int32_t StageMetadata::GetModifiedCost(const IGameContext& context) const {
  // A Cost of 3,000,000,000 is returned as 2,147,483,647 instead of overflowing in the cast.
  if (!context.Game()) return static_cast<std::int32_t>(std::min(Cost, Limit));
  // The modifier is a relative change: -0.25 gives the factor 0.75 and turns a cost of 200 into
  // 150. A sum below -1, such as -1.5, would make the cost negative, so the factor stops at 0.
  const float factor = std::max(0.0f, ModifierValue(context, NumericParameterType::StageCurrencyCost) + 1);
  const float cost = factor * static_cast<float>(Cost);
  return CutToWhole<std::int32_t>(cost);
}

std::int32_t StageMetadata::GetModifiedSpinAmount(const IGameContext& context) const {
  if (!context.Game()) return Spins;
  const auto whole = [&](NumericParameterType type) { return CutToWhole<std::int32_t>(ModifierValue(context, type)); };
  // A positive absolute amount replaces the whole calculation, including the maximum. Zero or less
  // means that none is set.
  const std::int32_t absolute = whole(NumericParameterType::CurrentStageAbsoluteSpinAmount);
  if (absolute > 0) return absolute;
  // With 5 spins, an addition of 2 and a maximum of 6, the result is 6. The maximum also applies
  // without an addition: 8 spins become 6.
  return std::min(Spins + whole(NumericParameterType::StageSpinAmount), whole(NumericParameterType::MaxSpinAmount));
}

void StageMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsTrue(Cost > 0, "Cost > 0", source);
  assert.IsTrue(Spins > 0, "Spins > 0", source);
  // An absent size passes, since the world's size is used then. The message is built in either
  // case, hence the second test of BoardSize.
  assert.IsTrue(!BoardSize || (BoardSize->x >= 1 && BoardSize->y >= 1),
                fmt::format("stage board size is not positive:{}", BoardSize ? BoardSize->ToString() : ""), nullptr);
  assert.AssertIntegrity(EndEvent, source, false);
  assert.AssertIntegrity(ChallengeData, source, true);
}

void StageMetadata::Describe(platform::Description<StageMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.StageMetadata", "Varnhold.Core.Data")
      .Member<&StageMetadata::Cost>("Cost")
      .Member<&StageMetadata::Spins>("Spins")
      .Member<&StageMetadata::BoardSize>("BoardSize")
      .Member<&StageMetadata::EndEvent>("EndEvent")
      .Member<&StageMetadata::ChallengeData>("ChallengeData");
}

void ChallengeStageMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                 Ptr<const Object> source) const {
  const auto& content = container.GetInstance<GameMetadataController>();
  // An empty list passes; otherwise each id has to belong to a known symbol, not just to an entity
  // of another kind.
  for (const platform::Guid& id : TemporalSymbols) {
    assert.IsNotNull(content.GetSymbolById(id),
                     fmt::format("[ChallengeStageMetadata] Symbol with guid {} not found", id.ToString()), source);
  }
}

void ChallengeStageMetadata::Describe(platform::Description<ChallengeStageMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.ChallengeStage.ChallengeStageMetadata", "Varnhold.Core.Data")
      .Member<&ChallengeStageMetadata::TemporalSymbols>("TemporalSymbols")
      .Member<&ChallengeStageMetadata::TemporalModiferId>("TemporalModiferId");
}

void StageMilestoneMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(Rewards, source, true);
  // Zero is allowed, so a milestone may give its reward without XP.
  assert.IsTrue(XpAmount >= 0, "XpAmount >= 0", nullptr);
}

void StageMilestoneMetadata::Describe(platform::Description<StageMilestoneMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.StageMilestoneTrack.StageMilestoneMetadata", "Varnhold.Core.Data")
      .Member<&StageMilestoneMetadata::Id>("Id")
      .Member<&StageMilestoneMetadata::Rewards>("Rewards")
      .Member<&StageMilestoneMetadata::XpAmount>("XpAmount");
}

}  // namespace engine

#include "engine/logic/modifiers/stake.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numeric>

#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/logic/trials/spin_container_pool.h"
#include "engine/model/context/game_context.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Make;
using platform::Object;
using platform::Ptr;
using platform::Ref;

namespace {

constexpr float Tolls[] = {0.3f, 0.4f, 0.5f, 0.6f, 0.8f, 1,  1.25f, 1.5f, 2,  2.5f, 3,  3.5f, 4,  5,
                           6,    7,    8,    10,   12,   15, 20,    25,   30, 40,   50, 75,   100};  // times the usual
using Step = const float*;

constexpr float LeastRise = 1.25f;  // of what each spin has to bring: nobody is paid for what isn't a bet

Ref<TemporalStageGameModifier> TermsOf(const StakeGameModifier& stake, float toll) {
  const auto dearer = Make<NumericValueGameModifier>();
  dearer->Id = stake.Id;
  dearer->Source = stake.Source;
  dearer->Type = NumericParameterType::StageCurrencyCost;
  dearer->ToAdd = toll - 1;
  const auto terms = Make<TemporalStageGameModifier>();
  terms->Id = stake.Id;
  terms->Source = stake.Source;
  terms->Modifiers = {dearer};
  std::ranges::copy(stake.Modifiers, std::back_inserter(terms->Modifiers));
  return terms;
}

struct Stage {
  Ref<const Game> Run;  // before its first spin
  std::int64_t Toll = 0;
  float UsualToll = 0;
  std::int32_t Spins = 0;
};

Stage NextStage(const IGameContext& context, const Ref<const IGameModifier>& terms) {
  const Ref<Game> run = context.Game()->CloneWithItsPast();
  const auto trial = context.Container().GetInstance<LightWeightSpinContainerPool>().GetContainerScope();
  trial->BeginNextStage(*context.Player(), run, terms);
  ++run->StageData.CurrentStageSpinNumber;
  const GameContext then(context.Container(), run, context.Player(), nullptr);
  const StageMetadata& stage = *GetStageMetadata(then);
  return {run, stage.GetModifiedCost(then), static_cast<float>(stage.Cost), run->StageData.RemainingStageSpins};
}

// What so many spins bring in each of many tries, the worst first.
std::vector<std::int64_t> Play(const Stage& stage, std::int32_t spins, const IGameContext& context) {
  std::vector<std::int32_t> seeds(40);
  std::iota(seeds.begin(), seeds.end(), 0);
  const auto play = [&](LightWeightSpinContainer& trial, std::int32_t seed) {
    const auto nothing = [](const IGameContext&) { return InstanceId(); };
    return trial.PlaySpinsAfter(nothing, spins, seed, *context.Player(), *stage.Run).Total;
  };
  std::vector<std::int64_t> gains = context.Container().GetInstance<LightWeightSpinContainerPool>().Try(seeds, play);
  std::ranges::sort(gains);
  return gains;
}

}  // namespace

Ref<const TemporalStageGameModifier> StakeGameModifier::AgreeIn(const IGameContext& context) const {
  const auto usualSpins = static_cast<float>(NextStage(context, nullptr).Spins);
  const auto affordableAt = [&](float toll) -> Step {
    const Stage stage = NextStage(context, TermsOf(*this, toll));
    const std::vector<std::int64_t> gains = Play(stage, std::max(stage.Spins - SpinsToSpare, 1), context);
    const auto dearestPaidIn = [&](float share) {
      const auto tries = static_cast<std::size_t>(std::ceil(share * static_cast<float>(gains.size())));
      const auto left = static_cast<float>(gains[gains.size() - tries] - stage.Toll);
      return std::prev(std::upper_bound(std::next(Tolls), std::end(Tolls), toll + left / stage.UsualToll));
    };
    constexpr float Even = 0.5f;
    const Step least = std::ranges::lower_bound(Tolls, LeastRise * static_cast<float>(stage.Spins) / usualSpins);
    const Step even = std::max(least, dearestPaidIn(std::max(ChanceToWin, Even)));
    if (ChanceToWin >= Even) return even;
    // The greater prize is a step dearer at least, also for a satchel that luck hardly touches.
    return std::max(std::min(std::next(even), std::prev(std::end(Tolls))), dearestPaidIn(ChanceToWin));
  };
  // Some symbols pay a share of the toll, and some villains leave no more than that. So a guess leads to the toll, and
  // the toll has to prove itself.
  constexpr float Guess = 5;
  Step toll = affordableAt(Guess);
  for (Step proven; (proven = affordableAt(*toll)) < toll;) toll = proven;
  return TermsOf(*this, *toll);
}

void StakeGameModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsTrue(ChanceToWin > 0 && ChanceToWin < 1, "ChanceToWin has to be between 0 and 1", source);
  assert.AssertIntegrity(Modifiers, source, false);
}

void StakeGameModifier::Describe(Description<StakeGameModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.StakeGameModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&StakeGameModifier::ChanceToWin>("ChanceToWin")
      .Member<&StakeGameModifier::SpinsToSpare>("SpinsToSpare")
      .Member<&StakeGameModifier::Modifiers>("Modifiers");
}

void StakeGameModifierHandler::OnModifierAdded(const IGameContext& context, const StakeGameModifier& modifier) {
  const Ref<const IGameModifier> terms = modifier.AgreeIn(context);
  context.Game()->ActiveModifiers.Replace(modifier, terms);
}

}  // namespace engine

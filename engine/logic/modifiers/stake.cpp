#include "engine/logic/modifiers/stake.h"

#include <algorithm>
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
  std::int32_t Spins = 0;
};

Stage NextStage(const IGameContext& context, const Ref<const IGameModifier>& terms) {
  const Ref<Game> run = context.Game()->CloneWithItsPast();
  const auto trial = context.Container().GetInstance<LightWeightSpinContainerPool>().GetContainerScope();
  trial->BeginNextStage(*context.Player(), run, terms);
  ++run->StageData.CurrentStageSpinNumber;
  const GameContext then(context.Container(), run, context.Player(), nullptr);
  return {run, GetStageMetadata(then)->GetModifiedCost(then), run->StageData.RemainingStageSpins};
}

double ChanceToPay(const Stage& stage, std::int32_t spins, const IGameContext& context) {
  std::vector<std::int32_t> seeds(40);
  std::iota(seeds.begin(), seeds.end(), 0);
  const auto play = [&](LightWeightSpinContainer& trial, std::int32_t seed) {
    const auto nothing = [](const IGameContext&) { return InstanceId(); };
    return trial.PlaySpinsAfter(nothing, spins, seed, *context.Player(), *stage.Run).Total;
  };
  const auto gains = context.Container().GetInstance<LightWeightSpinContainerPool>().Try(seeds, play);
  const auto paid = std::ranges::count_if(gains, [&](std::int64_t gain) { return gain >= stage.Toll; });
  return static_cast<double>(paid) / static_cast<double>(seeds.size());
}

}  // namespace

Ref<const TemporalStageGameModifier> StakeGameModifier::AgreeIn(const IGameContext& context) const {
  const auto usualSpins = static_cast<float>(NextStage(context, nullptr).Spins);
  const auto spins = static_cast<float>(NextStage(context, TermsOf(*this, 1)).Spins);
  const auto least = std::ranges::lower_bound(Tolls, LeastRise * spins / usualSpins);
  const auto chanceOf = [&](float toll) {
    const Stage stage = NextStage(context, TermsOf(*this, toll));
    return ChanceToPay(stage, std::max(stage.Spins - SpinsToSpare, 1), context);
  };
  constexpr float Even = 0.5f;
  const auto isBearable = [&](float toll) { return chanceOf(toll) >= std::max(ChanceToWin, Even); };
  auto toll = std::prev(std::partition_point(std::next(least), std::end(Tolls), isBearable));
  // The greater prize is a step dearer at least, also for a satchel that luck hardly touches.
  const auto dearest = std::prev(std::end(Tolls));
  if (ChanceToWin < Even && toll != dearest) {
    do ++toll;
    while (toll != dearest && chanceOf(*std::next(toll)) >= ChanceToWin);
  }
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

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

// With two digits and zeros, since it is read out.
std::int64_t Rounded(double coins) {
  double zeros = 1;
  while (coins / zeros >= 100) zeros *= 10;
  return static_cast<std::int64_t>(std::floor(coins / zeros) * zeros);
}

}  // namespace

struct BetsOnNextStage::Stage {
  Ref<const Game> Run;  // before its first spin
  std::int32_t Spins = 0;
  std::int32_t Toll = 0;
  double ListedToll = 0;  // as in content
  double Rise = 0;        // of that, by all that the run has agreed to
};

BetsOnNextStage::BetsOnNextStage(const IGameContext& context)
    : _trials(context.Container().GetInstance<LightWeightSpinContainerPool>()),
      _player(CloneForTrials(*context.Player())),
      _run(context.Game()->CloneWithItsPast()) {}

auto BetsOnNextStage::Begin(const Ref<const IGameModifier>& terms) const -> Stage {
  const Ref<Game> run = _run->CloneWithItsPast();
  const auto trial = _trials.GetContainerScope();
  trial->BeginNextStage(*_player, run, terms);
  ++run->StageData.CurrentStageSpinNumber;
  const GameContext then(*trial, run, nullptr, nullptr);
  const StageMetadata& stage = *GetStageMetadata(then);
  return {run, run->StageData.RemainingStageSpins, stage.GetModifiedCost(then), static_cast<double>(stage.Cost),
          run->ActiveModifiers.NumericModifiers().GetModifierValue(NumericParameterType::StageCurrencyCost)};
}

// What so many spins bring in each of many tries, the worst first.
std::vector<std::int64_t> BetsOnNextStage::Play(const Stage& stage, std::int32_t spins) const {
  std::vector<std::int32_t> seeds(40);
  std::iota(seeds.begin(), seeds.end(), 0);
  const auto play = [&](LightWeightSpinContainer& trial, std::int32_t seed) {
    const auto nothing = [](const IGameContext&) { return InstanceId(); };
    return trial.PlaySpinsAfter(nothing, spins, seed, *_player, *stage.Run).Total;
  };
  std::vector<std::int64_t> gains = _trials.Try(seeds, play);
  std::ranges::sort(gains);
  return gains;
}

Ref<const TemporalStageGameModifier> BetsOnNextStage::TermsOf(const StakeGameModifier& bet) const {
  const Stage usual = Begin(nullptr);
  const auto withToll = [&](std::int64_t coins) {
    const auto dearer = Make<NumericValueGameModifier>();
    dearer->Id = bet.Id;
    dearer->Source = bet.Source;
    dearer->Type = NumericParameterType::StageCurrencyCost;
    // Half a coin more, since what is left of a coin is cut off.
    dearer->ToAdd = static_cast<float>((static_cast<double>(coins) + 0.5) / usual.ListedToll - 1 - usual.Rise);
    const auto terms = Make<TemporalStageGameModifier>();
    terms->Id = bet.Id;
    terms->Source = bet.Source;
    terms->Modifiers = {dearer};
    std::ranges::copy(bet.Modifiers, std::back_inserter(terms->Modifiers));
    return terms;
  };
  const auto affordableAt = [&](std::int64_t toll) {
    const Stage stage = Begin(withToll(toll));
    const std::vector<std::int64_t> gains = Play(stage, std::max(stage.Spins - bet.SpinsToSpare, 1));
    const auto paidIn = [&](float share) {
      const auto tries = static_cast<std::size_t>(std::ceil(share * static_cast<float>(gains.size())));
      return static_cast<double>(gains[gains.size() - tries]);
    };
    double coins = double{bet.LeastRise} * usual.Toll * stage.Spins / usual.Spins;
    // Each greater prize is dearer than the safer one, also for a satchel that luck hardly touches.
    for (const float safer : {0.8f, 0.5f, 0.25f}) {
      if (safer > bet.ChanceToWin) coins = 1.1 * std::max(coins, paidIn(safer));
    }
    coins = std::max(coins, paidIn(bet.ChanceToWin));
    const std::int64_t least = coins < usual.Toll ? 0 : usual.Toll;  // which rounding mustn't undercut
    return std::max(Rounded(coins), least);
  };
  // Some symbols pay a share of the toll, and some villains leave no more than that. So a guess leads to the toll, and
  // the toll has to prove itself.
  std::int64_t toll = affordableAt(std::int64_t{5} * usual.Toll);
  const auto isTooMuch = [&](std::int64_t proven) {
    return static_cast<double>(proven) < 0.95 * static_cast<double>(toll);
  };
  for (std::int64_t proven; isTooMuch(proven = affordableAt(toll));) toll = proven;
  return withToll(toll);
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
      .Member<&StakeGameModifier::LeastRise>("LeastRise")
      .Member<&StakeGameModifier::Modifiers>("Modifiers");
}

void StakeGameModifierHandler::OnModifierAdded(const IGameContext& context, const StakeGameModifier& modifier) {
  const Ref<const IGameModifier> terms = BetsOnNextStage(context).TermsOf(modifier);
  context.Game()->ActiveModifiers.Replace(modifier, terms);
}

}  // namespace engine

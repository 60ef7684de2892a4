#include "engine/api/next_spin.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <numeric>
#include <utility>

#include "engine/api/queries.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/signals.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/trials/spin_container_pool.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/player/player.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

namespace {

constexpr std::size_t AtOnce = 64;  // deals
constexpr std::size_t DealsOfRange = 2 * AtOnce;

std::int64_t Median(std::vector<std::int64_t> gains) {
  const auto middle = gains.begin() + std::ssize(gains) / 2;
  std::ranges::nth_element(gains, middle);
  return *middle;
}

// Of many spins. Now and then a jackpot makes more than a whole spin usually does, and counts as no more than that:
// else the average promises what nine of ten spins don't keep.
struct Average {
  double Coins = 0;
  double Doubt = 0;

  Average(const std::vector<std::int64_t>& gains, std::int64_t usualSpin) {
    const std::int64_t usual = Median(gains);
    const auto count = static_cast<double>(gains.size());
    double squares = 0;
    for (const std::int64_t gain : gains) {
      const auto counted = static_cast<double>(std::clamp(gain, usual - usualSpin, usual + usualSpin));
      Coins += counted / count;
      squares += counted * counted / count;
    }
    Doubt = std::sqrt(std::max(squares - Coins * Coins, 0.0) / count);
  }
};

// With all of its spins ahead.
platform::Ref<const Game> AtStageStart(const Game& run) {
  const platform::Ref<Game> other = run.CloneWithItsPast();
  GameStageData& stage = other->StageData;
  stage.RemainingStageSpins += std::exchange(stage.CurrentStageSpinNumber, 1) - 1;
  return other;
}

}  // namespace

platform::Ref<Game> RunInNextSpin(const IGameContext& context) {
  const platform::Ref<Game> run = context.Game()->CloneWithItsPast();
  if (IsStagePaid(context)) {
    const auto trial = context.Container().GetInstance<LightWeightSpinContainerPool>().GetContainerScope();
    trial->BeginNextStage(*context.Player(), run);
  }
  ++run->StageData.CurrentStageSpinNumber;
  return run;
}

NextSpin::NextSpin(const IGameContext& context)
    : _trials(context.Container().GetInstance<LightWeightSpinContainerPool>()),
      // The others go on drawing the game.
      _cores(std::max(tbb::this_task_arena::max_concurrency() / 2, 1)),
      _player(CloneForTrials(*context.Player())),
      _lacking(IsStagePaid(context)
                   ? 0
                   : GetStageMetadata(context)->GetModifiedCost(context) - context.Game()->StageData.Balance),
      _next{RunInNextSpin(context), 1} {
  if (const auto pick = platform::As<const EntityPickInputState>(context.Game()->InputQueue.CurrentState()))
    _cardsOnOffer = pick->EntityMetadataReferencesList;
  const Game& run = *_next.Run;
  const platform::Ref<const Game> stage = AtStageStart(run);
  _stage = {stage, std::max(stage->StageData.RemainingStageSpins, 1)};
  _isFull = std::ranges::distance(run.Inventory.GetSymbols()) >= run.BoardSize.x * run.BoardSize.y;
}

template <class Trial>
std::vector<std::int64_t> NextSpin::Play(std::size_t first, std::size_t count, Trial&& trial) const {
  std::vector<std::int32_t> seeds(count);
  std::iota(seeds.begin(), seeds.end(), static_cast<std::int32_t>(first));
  return _cores.execute([&] { return _trials.Try(seeds, trial); });
}

std::vector<std::int64_t> NextSpin::PlayUnchanged(const Spins& spins, std::size_t first, std::size_t count) const {
  const std::lock_guard lock(_guard);
  const std::size_t known = spins.Unchanged.size();
  if (known < first + count) {
    const auto play = [&](LightWeightSpinContainer& trial, std::int32_t seed) {
      const auto nothing = [](const IGameContext&) { return InstanceId(); };
      return trial.PlaySpinsAfter(nothing, spins.Count, seed, *_player, *spins.Run).Total;
    };
    const std::vector<std::int64_t> more = Play(known, first + count - known, play);
    spins.Unchanged.insert(spins.Unchanged.end(), more.begin(), more.end());
  }
  const auto begin = spins.Unchanged.begin() + static_cast<std::ptrdiff_t>(first);
  return {begin, begin + static_cast<std::ptrdiff_t>(count)};
}

double NextSpin::ShareThatPays(const std::vector<std::int64_t>& gains, double growth) const {
  const double needed = static_cast<double>(_lacking) / growth;
  const auto enough =
      std::ranges::count_if(gains, [=](std::int64_t gain) { return static_cast<double>(gain) >= needed; });
  return static_cast<double>(enough) / static_cast<double>(gains.size());
}

std::int64_t NextSpin::UsualGain() const { return Median(PlayUnchanged(_next, 0, AtOnce)); }

double NextSpin::ChanceToPay(std::int32_t spins) const {
  constexpr double GrowthByAPick = 0.1;  // of two spins together, since it is there only for the second
  return ShareThatPays(PlayUnchanged({_next.Run, spins}, 0, 4 * AtOnce), 1 + GrowthByAPick * (spins - 1));
}

NextSpin::Range NextSpin::UsualGains(std::int32_t stake) const {
  const platform::Ref<Game> run = _next.Run->CloneWithItsPast();
  run->StageData.CurrentStageSpinNumber += stake - 1;
  return RangeOf(Play(0, DealsOfRange, [&](LightWeightSpinContainer& trial, std::int32_t seed) {
    return trial.PlaySpin(seed, *_player, *run, stake);
  }));
}

NextSpin::Range NextSpin::UsualGainsInStage() const {
  std::vector<std::int64_t> gains = PlayUnchanged(_stage, 0, DealsOfRange);
  for (std::int64_t& gain : gains) gain /= _stage.Count;
  return RangeOf(std::move(gains));
}

NextSpin::Range NextSpin::RangeOf(std::vector<std::int64_t> gains) {
  // So many of them are outside: one in five. With fewer, nobody can plan with what is left. Less than was foretold is
  // minded more.
  constexpr std::size_t Below = 10, Above = 16;
  constexpr std::int64_t MostApart = 4;
  std::ranges::sort(gains);
  Range range{gains[Below], gains[DealsOfRange - 1 - Above]};
  if (range.Low > 0 && *range.High > MostApart * range.Low) range.High.reset();
  return range;
}

NextSpin::Chances NextSpin::ChancesOfPick() const {
  // Nobody hopes for anything from a skip, unless there is no card.
  if (_cardsOnOffer.empty()) return {ChanceToPay(), ChanceToPay()};
  std::vector<double> chances;
  for (const auto& card : _cardsOnOffer) {
    const auto play = [&, take = Taking(*card)](LightWeightSpinContainer& trial, std::int32_t seed) {
      return trial.PlaySpinsAfter(take, _next.Count, seed, *_player, *_next.Run).Total;
    };
    chances.push_back(ShareThatPays(Play(0, 2 * AtOnce, play)));
  }
  const auto [least, best] = std::ranges::minmax(chances);
  return {least, best};
}

// Deals no more than it takes to be sure.
std::int64_t NextSpin::GainAfter(const Spins& spins, const Change& change) const {
  constexpr std::size_t AtMost = 256;
  constexpr double OfItself = 0.1, OfAll = 0.01;  // so much doubt doesn't matter
  std::vector<std::int64_t> gains, own(AtMost);
  const auto play = [&](LightWeightSpinContainer& trial, std::int32_t seed) {
    const auto paid = trial.PlaySpinsAfter(change, spins.Count, seed, *_player, *spins.Run);
    own[static_cast<std::size_t>(seed)] = paid.Own;
    return paid.Total;
  };
  const std::int64_t usual = Median(PlayUnchanged(spins, 0, AtOnce));
  const auto isSure = [&](const Average& gain) {
    return gain.Doubt <= std::max(OfItself * std::abs(gain.Coins), OfAll * static_cast<double>(usual));
  };
  do {
    const std::size_t deals = gains.size();
    const std::vector<std::int64_t> before = PlayUnchanged(spins, deals, AtOnce), after = Play(deals, AtOnce, play);
    std::ranges::transform(after, before, std::back_inserter(gains), std::minus());
  } while (gains.size() < AtMost && !isSure(Average(gains, usual)));
  // Where dice and the like hide what it does to the others, only its own pay is sure.
  own.resize(gains.size());
  const Average gain(gains, usual), ownGain(own, usual);
  const double doubt = 2 * gain.Doubt;
  const bool isOwnPay = !_isFull && ownGain.Coins > 0 && std::abs(gain.Coins - ownGain.Coins) < doubt;
  const double coins = isOwnPay ? ownGain.Coins : std::abs(gain.Coins) < doubt ? 0 : gain.Coins;
  return std::llround(coins / spins.Count);
}

NextSpin::Change NextSpin::Taking(const IEntityMetadataReferences& card) {
  return [&card](const IGameContext& context) {
    IGameContainer& services = context.Container();
    IEntityDecorator& picked = services.GetInstance<EntityFactory>().CreateUnasked(context, card);
    // Nobody hears of what is bought as of a pick.
    const platform::Ref<IGameInputState> state = context.Game()->InputQueue.CurrentState();
    if (const auto pick = platform::As<const EntityPickInputState>(state))
      services.GetInstance<GameSignalController>().SendSignal(EntityPickedSignal{context, {}, picked, *pick});
    return picked.InstanceId();
  };
}

std::int64_t NextSpin::GainBy(const IEntityMetadataReferences& newcomer) const {
  return GainAfter(_next, Taking(newcomer));
}

std::int64_t NextSpin::GainByLevelling(const platform::Guid& relic) const {
  return GainAfter(_stage, [&](const IGameContext& context) {
    ++context.Player()->RelicData.Relics[relic].Level;
    return InstanceId();
  });
}

}  // namespace engine

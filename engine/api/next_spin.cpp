/*
 * Answers what the coming spin or stage will pay and what one change to the run would add, by
 * playing many simulated deals and summing up their gains. The constructor copies the player and
 * builds two starting points from clones of the run: the next spin, and the whole stage from its
 * first spin. Questions about the run as it is go through PlayUnchanged, which keeps its results
 * under a lock. Questions about a change play the same deal numbers again with it, and GainAfter
 * averages the differences until they are steady enough.
 */
#include "engine/api/next_spin.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <numeric>
#include <utility>

#include "engine/api/forecast.h"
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

// Gains are asked for in multiples of this, so that the first 64 deals of a longer series serve
// the shorter questions too.
constexpr std::size_t AtOnce = 64;         // deals
constexpr std::size_t Deals = 2 * AtOnce;  // for what is told

// The copy is reordered, so the caller's gains stay in the order of their deals. Of an even count
// this is the upper of the two middle ones, such as the 33rd smallest of 64. There must be at
// least one gain.
std::int64_t Median(std::vector<std::int64_t> gains) {
  const auto middle = gains.begin() + std::ssize(gains) / 2;
  std::ranges::nth_element(gains, middle);
  return *middle;
}

// Of many spins. Now and then a jackpot makes more than a whole spin usually does, and counts as no more than that:
// else the average promises what nine of ten spins don't keep.
struct Average {
  // Coins is the mean of the capped gains, and Doubt is the standard error of that mean, which
  // shrinks as more deals are played.
  double Coins = 0;
  double Doubt = 0;

  Average(const std::vector<std::int64_t>& gains, std::int64_t usualSpin) {
    const std::int64_t usual = Median(gains);
    const auto count = static_cast<double>(gains.size());
    double squares = 0;
    for (const std::int64_t gain : gains) {
      // The cap lies around the median gain, not around zero: with a median of 20 and a usual spin
      // of 100, a gain of 900 counts as 120.
      const auto counted = static_cast<double>(std::clamp(gain, usual - usualSpin, usual + usualSpin));
      Coins += counted / count;
      squares += counted * counted / count;
    }
    // Rounding can bring the variance slightly below zero when all gains are alike, and its root
    // would then not be a number.
    Doubt = std::sqrt(std::max(squares - Coins * Coins, 0.0) / count);
  }
};

// 32 of 128 gains that reach the sum make 0.25. The gains mustn't be empty, as their count is the
// divisor.
double ShareOfAtLeast(double coins, const std::vector<std::int64_t>& gains) {
  const auto enough =
      std::ranges::count_if(gains, [=](std::int64_t gain) { return static_cast<double>(gain) >= coins; });
  return static_cast<double>(enough) / static_cast<double>(gains.size());
}

std::vector<std::int32_t> SingleSpins(std::int32_t count) {
  return std::vector<std::int32_t>(static_cast<std::size_t>(count), 1);
}

// With all of its spins ahead.
platform::Ref<const Game> AtStageStart(const Game& run) {
  const platform::Ref<Game> other = run.CloneWithItsPast();
  GameStageData& stage = other->StageData;
  // Spins already played are given back: in the third spin with 2 remaining, the number goes back
  // to 1 and 4 remain.
  stage.RemainingStageSpins += std::exchange(stage.CurrentStageSpinNumber, 1) - 1;
  return other;
}

}  // namespace

// Works on a clone, so the context's own run keeps its state. A paid stage is left first, since
// the spin number has to be counted up in the stage to which the coming spin belongs. The
// remaining spins aren't lowered here, so they still include that spin.
platform::Ref<Game> RunInNextSpin(const IGameContext& context) {
  const platform::Ref<Game> run = context.Game()->CloneWithItsPast();
  if (IsStagePaid(context)) {
    const auto trial = context.Container().GetInstance<LightWeightSpinContainerPool>().GetContainerScope();
    trial->BeginNextStage(*context.Player(), run);
  }
  ++run->StageData.CurrentStageSpinNumber;
  return run;
}

// Whatever later answers need is taken from the context here, and the context itself isn't kept. A
// paid stage lacks nothing, whatever its balance.
NextSpin::NextSpin(const IGameContext& context)
    : _trials(context.Container().GetInstance<LightWeightSpinContainerPool>()),
      // The others go on drawing the game.
      _cores(std::max(tbb::this_task_arena::max_concurrency() / 2, 1)),
      _player(CloneForTrials(*context.Player())),
      _lacking(IsStagePaid(context)
                   ? 0
                   : GetStageMetadata(context)->GetModifiedCost(context) - context.Game()->StageData.Balance),
      _next{RunInNextSpin(context)} {
  const platform::Ref<IGameInputState> state = context.Game()->InputQueue.CurrentState();
  if (const auto pick = platform::As<const EntityPickInputState>(state))
    _cardsOnOffer = pick->EntityMetadataReferencesList;
  _isPickAhead = !platform::Is<PreSpinInputState>(state);
  const Game& run = *_next.Run;
  const platform::Ref<const Game> stage = AtStageStart(run);
  // At least one spin, because GainAfter divides by the number of stakes.
  _stage = {stage, SingleSpins(std::max(stage->StageData.RemainingStageSpins, 1))};
  _isFull = std::ranges::distance(run.Inventory.GetSymbols()) >= run.BoardSize.x * run.BoardSize.y;
}

// Plays the deals numbered from first to first + count - 1. GainAfter subtracts two such lists
// place by place, so the gains have to come in the order of those numbers.
template <class Trial>
std::vector<std::int64_t> NextSpin::Play(std::size_t first, std::size_t count, Trial&& trial) const {
  std::vector<std::int32_t> deals(count);
  std::iota(deals.begin(), deals.end(), static_cast<std::int32_t>(first));
  return _cores.execute([&] { return _trials.Try(deals, trial); });
}

// Only deals beyond the known ones are played: with 64 known and 128 asked for, those are 64 to
// 127. The lock is held meanwhile, so a second thread with the same question waits and then finds
// the gains. The key has the run's bare address, which stays valid because _next and _stage hold
// their runs. A copy is returned, since the list may grow later.
std::vector<std::int64_t> NextSpin::PlayUnchanged(const Spins& spins, std::size_t first, std::size_t count) const {
  const std::lock_guard lock(_guard);
  std::vector<std::int64_t>& gains = _unchanged[{spins.Run.Get(), spins.Stakes}];
  if (const std::size_t known = gains.size(); known < first + count) {
    const auto play = [&](LightWeightSpinContainer& trial, std::int32_t deal) {
      const auto nothing = [](const IGameContext&) { return InstanceId(); };
      return trial.PlaySpinsAfter(nothing, spins.Stakes, deal, *_player, *spins.Run).Total;
    };
    std::ranges::copy(Play(known, first + count - known, play), std::back_inserter(gains));
  }
  const auto begin = gains.begin() + static_cast<std::ptrdiff_t>(first);
  return {begin, begin + static_cast<std::ptrdiff_t>(count)};
}

std::int64_t NextSpin::UsualGain() const { return Median(PlayUnchanged(_next, 0, AtOnce)); }

// A stake uses up as many of the remaining spins: with 4 left, a stake of 2 gives the stakes 2, 1,
// 1. A stake above what is left is played alone.
double NextSpin::ChanceToPay(std::int32_t stake) const {
  std::vector<std::int32_t> stakes = SingleSpins(std::max(_next.Run->StageData.RemainingStageSpins - stake, 0) + 1);
  stakes.front() = stake;
  return ChanceToGather(_lacking, stakes);
}

// The toll is asked for in full, without what the present balance may have left over.
double NextSpin::ChanceToPay(const Toll& toll) const {
  return ChanceToGather(toll.Coins, SingleSpins(std::max(toll.Spins, 1)));
}

double NextSpin::ChanceToGather(std::int64_t coins, const std::vector<std::int32_t>& stakes) const {
  constexpr double GrowthByAPick = 0.1;  // of each spin after it
  // The first spin has no pick between spins before it and the last has one fewer than there are
  // spins, so this is their mean. Five spins with a pick ahead give 2 + 1 = 3 picks, and a growth
  // of 1.3.
  const double picksBeforeASpin = static_cast<double>(stakes.size() - 1) / 2 + (_isPickAhead ? 1 : 0);
  const double growth = 1 + GrowthByAPick * picksBeforeASpin;
  // Lowering the goal instead of raising each gain has the same effect, and leaves the kept gains
  // usable for other questions: 130 coins at a growth of 1.3 need gains of 100.
  return ShareOfAtLeast(static_cast<double>(coins) / growth, PlayUnchanged({_next.Run, stakes}, 0, Deals));
}

NextSpin::Range NextSpin::UsualGains(std::int32_t stake) const {
  return RangeOf(PlayUnchanged({_next.Run, {stake}}, 0, Deals));
}

// Takes exactly as many gains as Deals says, since the places are counted from that. Of 128 sorted
// gains it takes those at 10 and 111. A low of 20 with a high of 90 loses the high, as 90 is above
// 80; a low of zero or less keeps it.
NextSpin::Range NextSpin::RangeOf(std::vector<std::int64_t> gains) {
  // So many of them are outside: one in five. With fewer, nobody can plan with what is left. Less than was foretold is
  // minded more.
  constexpr std::size_t Below = 10, Above = 16;
  constexpr std::int64_t MostApart = 4;
  std::ranges::sort(gains);
  Range range{gains[Below], gains[Deals - 1 - Above]};
  if (range.Low > 0 && *range.High > MostApart * range.Low) range.High.reset();
  return range;
}

NextSpin::Chances NextSpin::ChancesOfPick() const {
  // Nobody hopes for anything from a skip, unless there is no card.
  if (_cardsOnOffer.empty()) return {ChanceToPay(), ChanceToPay()};
  std::vector<double> chances;
  for (const auto& card : _cardsOnOffer) {
    const auto play = [&, take = Taking(*card)](LightWeightSpinContainer& trial, std::int32_t deal) {
      return trial.PlaySpinsAfter(take, _next.Stakes, deal, *_player, *_next.Run).Total;
    };
    chances.push_back(ShareOfAtLeast(static_cast<double>(_lacking), Play(0, Deals, play)));
  }
  const auto [least, best] = std::ranges::minmax(chances);
  return {least, best};
}

// Deals no more than it takes to be sure.
std::int64_t NextSpin::GainAfter(const Spins& spins, const Change& change) const {
  constexpr std::size_t AtMost = 256;
  constexpr double OfItself = 0.1, OfAll = 0.01;  // so much doubt doesn't matter
  // Each trial writes its own pay at the place of its deal, so trials on several threads never
  // share an element. Places that weren't played stay zero and are cut off before averaging.
  std::vector<std::int64_t> gains, own(AtMost);
  const auto play = [&](LightWeightSpinContainer& trial, std::int32_t deal) {
    const auto paid = trial.PlaySpinsAfter(change, spins.Stakes, deal, *_player, *spins.Run);
    own[static_cast<std::size_t>(deal)] = paid.Own;
    return paid.Total;
  };
  const std::int64_t usual = Median(PlayUnchanged(spins, 0, AtOnce));
  const auto isSure = [&](const Average& gain) {
    // With a usual gain of 500 and a mean gain of 30, a doubt of up to 5 will do: the larger of 3
    // and 5.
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
  // A mean gain of 8 with a doubt of 10 would count as nothing, but if the board has room and the
  // newcomer itself pays 12, the difference of 4 is within the doubt and 12 is taken.
  const double coins = isOwnPay ? ownGain.Coins : std::abs(gain.Coins) < doubt ? 0 : gain.Coins;
  return std::llround(coins / static_cast<double>(spins.Stakes.size()));
}

// The function keeps a reference to the card, which must therefore outlive it. The id that it
// returns tells the trial whose pay to count as its own.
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

// The level is raised within each trial's context, and the default id stands for no newcomer.
std::int64_t NextSpin::GainByLevelling(const platform::Guid& relic) const {
  return GainAfter(_stage, [&](const IGameContext& context) {
    ++context.Player()->RelicData.Relics[relic].Level;
    return InstanceId();
  });
}

}  // namespace engine

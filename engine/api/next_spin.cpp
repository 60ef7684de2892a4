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
#include "engine/logic/nodes/values/boosters.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/trials/spin_container_pool.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/player/player.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

namespace {

constexpr std::size_t AtOnce = 64;  // deals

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

platform::Ref<const Game> WithSpinsLeft(const platform::Ref<const Game>& run, std::int32_t spins) {
  if (run->StageData.RemainingStageSpins == spins) return run;
  const platform::Ref<Game> other = run->CloneWithItsPast();
  GameStageData& stage = other->StageData;
  stage.CurrentStageSpinNumber += std::exchange(stage.RemainingStageSpins, spins) - spins;
  return other;
}

}  // namespace

platform::Ref<Game> RunInNextSpin(const IGameContext& context) {
  const platform::Ref<Game> run = context.Game()->CloneWithItsPast();
  if (run->StageData.WasAwarded || DidAchieveRentAmount(context)) {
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
      _player(platform::Make<Player>(context.Player()->Progress.HeroCatalog, context.Player()->RelicData)),
      _run(RunInNextSpin(context)),
      _last{WithSpinsLeft(_run, 1)},
      _earlier{WithSpinsLeft(_run, std::max(_run->StageData.RemainingStageSpins, 2))},
      _next(_run->StageData.RemainingStageSpins > 1 ? _earlier : _last) {
  const Game& run = *_run;
  const std::int64_t surplus = std::ranges::distance(run.Inventory.GetSymbols()) - run.BoardSize.x * run.BoardSize.y;
  _isFull = surplus >= 0;
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  const auto world = content.GetWorldById(run.WorldId);
  if (surplus != 0 || !world || world->StartingEntityIds.empty()) return;
  _standIn = world->StartingEntityIds.back();
  if (const auto symbol = content.GetSymbolById(*_standIn)) _worthOfStandIn = symbol->Value->Get(context);
}

template <class Trial>
std::vector<std::int64_t> NextSpin::Play(std::size_t first, std::size_t count, Trial&& trial) const {
  std::vector<std::int32_t> seeds(count);
  std::iota(seeds.begin(), seeds.end(), static_cast<std::int32_t>(first));
  return _cores.execute([&] { return _trials.Try(seeds, trial); });
}

std::vector<std::int64_t> NextSpin::PlayUnchanged(const Spin& spin, std::size_t first, std::size_t count) const {
  const std::lock_guard lock(_guard);
  const std::size_t known = spin.Unchanged.size();
  if (known < first + count) {
    const auto play = [&](LightWeightSpinContainer& trial, std::int32_t seed) {
      return trial.PlaySpin(seed, *_player, *spin.Run);
    };
    const std::vector<std::int64_t> more = Play(known, first + count - known, play);
    spin.Unchanged.insert(spin.Unchanged.end(), more.begin(), more.end());
  }
  const auto begin = spin.Unchanged.begin() + static_cast<std::ptrdiff_t>(first);
  return {begin, begin + static_cast<std::ptrdiff_t>(count)};
}

NextSpin::Range NextSpin::GainAsItIs() const {
  std::vector<std::int64_t> gains = PlayUnchanged(_next, 0, 4 * AtOnce);
  std::ranges::sort(gains);
  return {gains.front(), gains[gains.size() * 9 / 10]};
}

// Deals no more than it takes to be sure.
std::int64_t NextSpin::GainAfter(const Change& change, const Spin& spin) const {
  constexpr std::size_t AtMost = 1024;
  constexpr double OfItself = 0.1, OfTheSpin = 0.005;  // so much doubt doesn't matter
  std::vector<std::int64_t> gains, own(AtMost);
  const auto play = [&](LightWeightSpinContainer& trial, std::int32_t seed) {
    const auto paid = trial.PlaySpinAfter(change, seed, *_player, *spin.Run);
    own[static_cast<std::size_t>(seed)] = paid.Own;
    return paid.Total;
  };
  const std::int64_t usualSpin = Median(PlayUnchanged(spin, 0, AtOnce));
  const auto isSure = [&](const Average& gain) {
    return gain.Doubt <= std::max(OfItself * std::abs(gain.Coins), OfTheSpin * static_cast<double>(usualSpin));
  };
  do {
    const std::size_t deals = gains.size();
    const std::vector<std::int64_t> before = PlayUnchanged(spin, deals, AtOnce), after = Play(deals, AtOnce, play);
    std::ranges::transform(after, before, std::back_inserter(gains), std::minus());
  } while (gains.size() < AtMost && !isSure(Average(gains, usualSpin)));
  // Where dice and the like hide what it does to the others, only its own pay is sure.
  own.resize(gains.size());
  const Average gain(gains, usualSpin), ownGain(own, usualSpin);
  const double doubt = 2 * gain.Doubt;
  if (!_isFull && ownGain.Coins > 0 && std::abs(gain.Coins - ownGain.Coins) < doubt) return std::llround(ownGain.Coins);
  return std::abs(gain.Coins) < doubt ? 0 : std::llround(gain.Coins);
}

// What leaves the run acts only until then, beginning with the next spin.
std::int64_t NextSpin::GainPerSpin(InstanceId entity, const GainIn& gainIn) const {
  const std::int32_t spins = _last.Run->StageData.CurrentStageSpinNumber;
  const std::int64_t inLast = gainIn(_last);
  if (spins == 1) return inLast;
  const std::int64_t inEarlier = gainIn(_earlier), inNext = &_next == &_last ? inLast : inEarlier;
  const auto inOthers = static_cast<double>((spins - 1) * inEarlier + inLast - inNext) / (spins - 1);
  auto sum = static_cast<double>(inNext);
  const double chanceToStay = ChanceToStay(entity);
  for (std::int32_t later = 1; later < spins; ++later) sum += std::pow(chanceToStay, later) * inOthers;
  return std::llround(sum / spins);
}

std::int64_t NextSpin::GainPerSpinAfter(InstanceId entity, const Change& change) const {
  return GainPerSpin(entity, [&](const Spin& spin) { return GainAfter(change, spin); });
}

double NextSpin::ChanceToStay(InstanceId entity) const {
  constexpr std::int32_t Deals = 32;
  std::call_once(_areLeaversKnown, [this] {
    const auto trial = _trials.GetContainerScope();
    for (std::int32_t seed = 0; seed < Deals; ++seed) {
      const std::vector<InstanceId> leavers = trial->FindLeavers(seed, *_player, *_run);
      _leavers.insert(_leavers.end(), leavers.begin(), leavers.end());
    }
  });
  return 1 - static_cast<double>(std::ranges::count(_leavers, entity)) / Deals;
}

std::int64_t NextSpin::GainBy(const IEntityMetadataReferences& newcomer) const {
  const auto take = [&](const IGameContext& context) {
    IGameContainer& services = context.Container();
    IEntityDecorator& picked = services.GetInstance<EntityFactory>().CreateUnasked(context, newcomer);
    // Nobody hears of what is bought as of a pick.
    const platform::Ref<IGameInputState> state = context.Game()->InputQueue.CurrentState();
    if (const auto pick = platform::As<const EntityPickInputState>(state))
      services.GetInstance<GameSignalController>().SendSignal(EntityPickedSignal{context, {}, picked, *pick});
    return picked.InstanceId();
  };
  return GainAfter(take, _next);
}

std::int64_t NextSpin::GainByHaving(InstanceId entity) const {
  const bool isReplaced = _standIn && _run->Inventory.GetSymbolByInstanceId(entity);
  const auto remove = [&](const IGameContext& context) {
    Inventory& inventory = context.Game()->Inventory;
    const auto symbol = inventory.GetSymbolByInstanceId(entity);
    if (symbol && _standIn) {
      symbol->References = SymbolMetadataReferences(*_standIn);
    } else if (symbol) {
      inventory.RemoveSymbol(symbol);
    }
    std::erase_if(inventory.Relics(), [&](const auto& relic) { return relic->InstanceId == entity; });
    return InstanceId();
  };
  return GainPerSpin(entity,
                     [&](const Spin& spin) { return (isReplaced ? _worthOfStandIn : 0) - GainAfter(remove, spin); });
}

// Neither an upgrade nor a boost takes anything away: what looks like that is luck.
std::int64_t NextSpin::GainByUpgrading(InstanceId symbol) const {
  const std::int64_t gain = GainPerSpinAfter(symbol, [&](const IGameContext& context) {
    context.Game()->Inventory.GetSymbolByInstanceId(symbol)->References.Upgrade(
        context, context.Container().GetInstance<GameSignalController>());
    return InstanceId();
  });
  return std::max<std::int64_t>(gain, 0);
}

std::int64_t NextSpin::GainByBoosting(InstanceId symbol, const platform::Guid& boosterId) const {
  ConstantBoosterProvider always;
  always.BoosterId = boosterId;
  return GainByBoosting(symbol, always);
}

std::int64_t NextSpin::GainByBoosting(InstanceId symbol, const IBoosterIdProvider& draw) const {
  const std::int64_t gain = GainPerSpinAfter(symbol, [&](const IGameContext& context) {
    context.Game()->Inventory.GetSymbolByInstanceId(symbol)->References.Boost(
        draw.Get(context), context, context.Container().GetInstance<GameSignalController>());
    return InstanceId();
  });
  return std::max<std::int64_t>(gain, 0);
}

std::int64_t NextSpin::GainByLevelling(const platform::Guid& relic) const {
  return GainPerSpinAfter(InstanceId(), [&](const IGameContext& context) {
    ++context.Player()->RelicData.Relics[relic].Level;
    return InstanceId();
  });
}

std::int64_t NextSpin::GainByCopying(InstanceId symbol) const {
  return GainPerSpinAfter(symbol, [&](const IGameContext& context) {
    return context.Container().GetInstance<EntityFactory>().Duplicate(context, symbol)->InstanceId();
  });
}

}  // namespace engine

#include "engine/api/next_spin.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <numeric>
#include <span>

#include "engine/api/queries.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/signals.h"
#include "engine/logic/difficulty/spin_container_pool.h"
#include "engine/logic/nodes/values/boosters.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/player/player.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

namespace {

constexpr std::size_t AtOnce = 64;  // deals

// What the middle half of spins make. A jackpot in one of ten would double their average, and nine would disappoint.
struct Usual {
  double Coins = 0;
  double Doubt = 0;

  explicit Usual(std::vector<std::int64_t> gains) {
    if (gains.empty()) return;
    std::ranges::sort(gains);
    const auto count = static_cast<double>(gains.size());
    const std::size_t quarter = gains.size() / 4;
    const std::span middle = std::span(gains).subspan(quarter, gains.size() - 2 * quarter);
    for (const std::int64_t gain : middle) Coins += static_cast<double>(gain) / static_cast<double>(middle.size());
    // The others count as if they were at its edges.
    double sum = 0, squares = 0;
    for (const std::int64_t gain : gains) {
      const auto kept = static_cast<double>(std::clamp(gain, middle.front(), middle.back()));
      sum += kept;
      squares += kept * kept;
    }
    const double variance = std::max(squares / count - sum * sum / count / count, 0.0);
    Doubt = std::sqrt(variance / count) * count / static_cast<double>(middle.size());
  }
};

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
      _run(RunInNextSpin(context)) {
  const std::int64_t surplus =
      std::ranges::distance(_run->Inventory.GetSymbols()) - _run->BoardSize.x * _run->BoardSize.y;
  _isFull = surplus >= 0;
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  const auto world = content.GetWorldById(_run->WorldId);
  if (surplus != 0 || !world || world->StartingEntityIds.empty()) return;
  _standIn = world->StartingEntityIds.back();
  if (const auto symbol = content.GetSymbolById(*_standIn)) _worthOfStandIn = symbol->Value->Get(context);
}

template <class Spin>
std::vector<std::int64_t> NextSpin::Play(std::size_t first, std::size_t count, Spin&& spin) const {
  std::vector<std::int32_t> seeds(count);
  std::iota(seeds.begin(), seeds.end(), static_cast<std::int32_t>(first));
  return _cores.execute([&] { return _trials.Try(seeds, spin); });
}

std::vector<std::int64_t> NextSpin::PlayUnchanged(std::size_t first, std::size_t count) const {
  const std::lock_guard lock(_guard);
  const std::size_t known = _unchanged.size();
  if (known < first + count) {
    const auto spin = [this](LightWeightSpinContainer& trial, std::int32_t seed) {
      return trial.PlaySpin(seed, *_player, *_run);
    };
    const std::vector<std::int64_t> more = Play(known, first + count - known, spin);
    _unchanged.insert(_unchanged.end(), more.begin(), more.end());
  }
  const auto begin = _unchanged.begin() + static_cast<std::ptrdiff_t>(first);
  return {begin, begin + static_cast<std::ptrdiff_t>(count)};
}

std::int64_t NextSpin::GainAsItIs() const { return std::llround(Usual(PlayUnchanged(0, 4 * AtOnce)).Coins); }

// Deals no more than it takes to be sure.
std::int64_t NextSpin::GainAfter(const Change& change) const {
  constexpr std::size_t AtMost = 1024;
  constexpr double OfItself = 0.1, OfTheSpin = 0.005;  // so much doubt doesn't matter
  std::vector<std::int64_t> gains, own(AtMost);
  const auto spin = [&](LightWeightSpinContainer& trial, std::int32_t seed) {
    const auto paid = trial.PlaySpinAfter(change, seed, *_player, *_run);
    own[static_cast<std::size_t>(seed)] = paid.Own;
    return paid.Total;
  };
  Usual gain({}), asItIs({});
  do {
    const std::size_t deals = gains.size();
    const std::vector<std::int64_t> before = PlayUnchanged(deals, AtOnce), after = Play(deals, AtOnce, spin);
    std::ranges::transform(after, before, std::back_inserter(gains), std::minus());
    gain = Usual(gains);
    asItIs = Usual(before);
  } while (gains.size() < AtMost && gain.Doubt > std::max(OfItself * std::abs(gain.Coins), OfTheSpin * asItIs.Coins));
  // Where dice and the like hide what it does to the others, only its own pay is sure.
  own.resize(gains.size());
  const double doubt = 2 * gain.Doubt, ownGain = Usual(std::move(own)).Coins;
  if (!_isFull && ownGain > 0 && std::abs(gain.Coins - ownGain) < doubt) return std::llround(ownGain);
  return std::abs(gain.Coins) < doubt ? 0 : std::llround(gain.Coins);
}

std::int64_t NextSpin::GainBy(const IEntityMetadataReferences& newcomer) const {
  return GainAfter([&](const IGameContext& context) {
    IGameContainer& services = context.Container();
    IEntityDecorator& picked = services.GetInstance<EntityFactory>().CreateUnasked(context, newcomer);
    // Nobody hears of what is bought as of a pick.
    const platform::Ref<IGameInputState> state = context.Game()->InputQueue.CurrentState();
    if (const auto pick = platform::As<const EntityPickInputState>(state))
      services.GetInstance<GameSignalController>().SendSignal(EntityPickedSignal{context, {}, picked, *pick});
    return picked.InstanceId();
  });
}

std::int64_t NextSpin::GainByHaving(InstanceId entity) const {
  const bool isReplaced = _standIn && _run->Inventory.GetSymbolByInstanceId(entity);
  const std::int64_t loss = GainAfter([&](const IGameContext& context) {
    Inventory& inventory = context.Game()->Inventory;
    const auto symbol = inventory.GetSymbolByInstanceId(entity);
    if (symbol && _standIn) {
      symbol->References = SymbolMetadataReferences(*_standIn);
    } else if (symbol) {
      inventory.RemoveSymbol(symbol);
    }
    std::erase_if(inventory.Relics(), [&](const auto& relic) { return relic->InstanceId == entity; });
    return InstanceId();
  });
  return (isReplaced ? _worthOfStandIn : 0) - loss;
}

// Neither an upgrade nor a boost takes anything away: what looks like that is luck.
std::int64_t NextSpin::GainByUpgrading(InstanceId symbol) const {
  const std::int64_t gain = GainAfter([&](const IGameContext& context) {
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
  const std::int64_t gain = GainAfter([&](const IGameContext& context) {
    context.Game()->Inventory.GetSymbolByInstanceId(symbol)->References.Boost(
        draw.Get(context), context, context.Container().GetInstance<GameSignalController>());
    return InstanceId();
  });
  return std::max<std::int64_t>(gain, 0);
}

std::int64_t NextSpin::GainByLevelling(const platform::Guid& relic) const {
  return GainAfter([&](const IGameContext& context) {
    ++context.Player()->RelicData.Relics[relic].Level;
    return InstanceId();
  });
}

std::int64_t NextSpin::GainByCopying(InstanceId symbol) const {
  return GainAfter([&](const IGameContext& context) {
    return context.Container().GetInstance<EntityFactory>().Duplicate(context, symbol)->InstanceId();
  });
}

}  // namespace engine

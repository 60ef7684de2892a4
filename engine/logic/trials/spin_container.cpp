#include "engine/logic/trials/spin_container.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <utility>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/foundations/module.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/signals.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/spin/deal_game_logic.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/spin/generation/board_generator.h"
#include "engine/logic/systems/unique/symbol_collector.h"
#include "engine/logic/systems/unique/thief.h"
#include "engine/logic/trials/simulation_stand_ins.h"
#include "engine/model/context/game_context.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/data_access/memory_data_access.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/module.h"

namespace engine {

using platform::Ref;

namespace {

// The dice of neighbouring seeds, or of evenly spaced ones, fall alike now and then, and then in all of them.
std::int32_t SeedOf(std::int32_t deal, std::int32_t spin = 0) {
  std::uint32_t bits = static_cast<std::uint32_t>(deal) + static_cast<std::uint32_t>(spin) * 0x9E3779B9;
  bits = (bits ^ bits >> 16) * 0x85EBCA6B;
  bits = (bits ^ bits >> 13) * 0xC2B2AE35;
  return static_cast<std::int32_t>((bits ^ bits >> 16) >> 1);
}

std::int32_t MoreOfEachMeal(IEntityDecorator& entity) {
  EntityGameComponentController& states = entity.Components();
  return states.GetOrCreateState<SymbolCollectorComponent::SymbolCollectorState>().CounterIncreaseBonus +
         states.GetOrCreateState<ThiefComponent::ThiefState>().CounterIncreaseBonus;
}

// What somebody has added to it, and by how much they have multiplied it.
std::pair<std::int64_t, float> ShareOf(const CellGains& with, const CellGains& without) {
  return {with.BaseValue - without.BaseValue, with.Multipliers / without.Multipliers};
}

// A corner, and what else is out of the middle's reach. With so many of its like there, whoever picks out the best may
// pass it over.
std::vector<SimpleVector2Int> PlacesOfCompany(SimpleVector2Int size, SimpleVector2Int middle) {
  constexpr std::size_t Most = 8;
  std::vector<SimpleVector2Int> places{{0, 0}};
  for (std::int32_t y = 0; y < size.y; ++y) {
    for (std::int32_t x = y == 0 ? 1 : 0; x < size.x && places.size() < Most; ++x) {
      const std::int32_t across = std::abs(x - middle.x), along = std::abs(y - middle.y);
      if (across > 0 && along > 0 && across + along > 2) places.push_back({x, y});
    }
  }
  return places;
}

// Who has come and who has gone by a change, so that later boards can be compared, too.
class Difference {
 public:
  using Symbols = std::vector<Ref<Symbol>>;

  Difference(const Symbols& before, const Symbols& after) {
    std::ranges::copy_if(after, std::back_inserter(_come), [&](const auto& it) { return !Has(before, it); });
    for (std::size_t i = 0; i < before.size(); ++i) {
      if (!Has(after, before[i])) _gone.emplace_back(i, before[i]);
    }
  }

  Symbols UndoneIn(Symbols symbols) const {
    std::erase_if(symbols, [this](const auto& it) { return it && Has(_come, it); });
    for (const auto& [place, symbol] : _gone)
      symbols.insert(symbols.begin() + static_cast<std::ptrdiff_t>(std::min(place, symbols.size())), symbol);
    return symbols;
  }

 private:
  static bool Has(const Symbols& symbols, const Ref<Symbol>& symbol) { return std::ranges::count(symbols, symbol) > 0; }

  Symbols _come;
  std::vector<std::pair<std::size_t, Ref<Symbol>>> _gone;
};

}  // namespace

Ref<Player> CloneForTrials(const Player& player) {
  const auto copy = platform::Make<Player>(player.Progress.HeroCatalog, player.RelicData);
  copy->Progress.XpData = player.Progress.XpData;
  copy->Progress.StatisticsTracker.GamesPlayed = player.Progress.StatisticsTracker.GamesPlayed;
  return copy;
}

LightWeightSpinContainer::LightWeightSpinContainer(const SharedServices& shared) {
  RegisterGameLogic(*this, ContainerRole::Simulation);
  RegisterUtilServices(*this);
  RegisterInMemoryDataAccess(*this);
  RegisterSignalDispatcher(*this);
  RegisterSimulationStandIns(Container());
  RegisterEmptyAnalyticsEventProvider(Container());
  Container().RegisterInstance(shared.Debug);
  Container().RegisterInstance(shared.Time);
  Container().RegisterInstance(shared.Content);
  Container().RegisterInstance<IGameMetadataController>(shared.Content);
  Container().RegisterInstance(shared.Unlocks);
  Container().Verify();
}

template <class Act>
auto LightWeightSpinContainer::TryOut(std::int32_t seed, const Player& player, Ref<Game> game, Act&& act) {
  ForgetSpin();  // whatever others have done in here
  // However it ends. Left for the next spin, its memory would be freed by another core.
  struct Forgetting {
    LightWeightSpinContainer& Container;
    ~Forgetting() { Container.ForgetSpin(); }
  } const forgetting{*this};

  Ref<Player> playerCopy = CloneForTrials(player);
  EventContainer eventsDump;
  const GameContext context(*this, game, playerCopy, eventsDump);
  IGameDataAccess& store = GetInstance<IGameDataAccess>();
  store.SetPlayerState(std::move(playerCopy));
  store.SetGameState(std::move(game));
  GetInstance<IRandomProvider>().SetSeed(seed);
  return act(context, eventsDump);
}

template <class Lay, class Read>
auto LightWeightSpinContainer::Try(std::int32_t seed, const Player& player, Ref<Game> game, Lay&& lay, Read&& read) {
  return TryOut(seed, player, std::move(game), [&](const IGameContext& context, EventContainer& events) {
    const std::unique_ptr<Board> board = lay(context);
    DealGameLogicController(context, *board, /*writeEvents=*/false).Execute(events);
    return read(*board);
  });
}

void LightWeightSpinContainer::BeginNextStage(const Player& player, Ref<Game> game) {
  constexpr std::int32_t Seed = 1;
  TryOut(Seed, player, std::move(game), [this](const IGameContext& context, EventContainer&) {
    GetInstance<GameStateController>().ProgressToNextStage(context);
  });
}

std::int64_t LightWeightSpinContainer::ExecuteSpin(std::int32_t seed, const Player& player, const Game& game) {
  return GainOf(seed, player, game.CloneForSimulation(_stock));
}

std::int64_t LightWeightSpinContainer::PlaySpin(std::int32_t deal, const Player& player, const Game& game,
                                                std::int32_t stake) {
  return GainOf(SeedOf(deal), player, game.CloneWithItsPast(_stock), stake);
}

std::int64_t LightWeightSpinContainer::PlaySpinWithout(const platform::Guid& symbol, std::int32_t seed,
                                                       const Player& player, const Game& game, std::int32_t stake) {
  const auto lay = [&](const IGameContext& context) {
    std::unique_ptr<Board> board = GetInstance<BaseBoardGenerator>().GenerateBoard(context, stake);
    for (Cell* const cell : board->Cells()) {
      // It keeps its cell: an empty one would be worth something to others.
      if (cell->Entity && cell->Entity->TypeId() == symbol) cell->Entity->State = SymbolStateType::Destroyed;
    }
    return board;
  };
  return Try(seed, player, game.CloneWithItsPast(_stock), lay,
             [=](const Board& board) { return board.CalculateTotalGain() * stake; });
}

std::int64_t LightWeightSpinContainer::GainOf(std::int32_t seed, const Player& player, Ref<Game> game,
                                              std::int32_t stake) {
  return Try(
      seed, player, std::move(game),
      [&](const IGameContext& context) { return GetInstance<BaseBoardGenerator>().GenerateBoard(context, stake); },
      [&](const Board& board) { return board.CalculateTotalGain() * stake; });
}

std::int32_t LightWeightSpinContainer::CountComers(std::int32_t seed, const Player& player, const Game& game) {
  std::vector<const Cell*> empty;
  const auto lay = [&](const IGameContext& context) {
    std::unique_ptr<Board> board = GetInstance<BaseBoardGenerator>().GenerateBoard(context, 1);
    std::ranges::copy_if(board->Cells(), std::back_inserter(empty), [](const Cell* cell) { return !cell->Entity; });
    return board;
  };
  return Try(seed, player, game.CloneWithItsPast(_stock), lay, [&](const Board&) {
    const auto hasPaid = [](const Cell* cell) { return cell->Entity && cell->Gains.CalculatedResult() > 0; };
    return static_cast<std::int32_t>(std::ranges::count_if(empty, hasPaid));
  });
}

auto LightWeightSpinContainer::TryInTheMiddle(const Symbol& symbol, bool hasCompany, IsCarried isCarried,
                                              const Player& player, const Game& game) -> Outcome {
  const Ref<Game> run = game.CloneWithItsPast(_stock);
  const SimpleVector2Int size = run->BoardSize, middle{size.x / 2, size.y / 2};
  std::vector<SimpleVector2Int> places{middle};
  if (hasCompany) std::ranges::copy(PlacesOfCompany(size, middle), std::back_inserter(places));
  auto& symbols = run->Inventory.Symbols();
  symbols.assign(static_cast<std::size_t>(size.x * size.y), nullptr);
  for (std::size_t i = 0; i < places.size(); ++i) {
    symbols[i] = platform::Make<Symbol>(symbol);
    symbols[i]->InstanceId = run->Inventory.GenerateNextInstanceId();
  }
  std::erase_if(run->Inventory.Relics(), [&](const Ref<Relic>& relic) { return !isCarried(*relic); });

  const auto lay = [&](const IGameContext&) {
    const auto decorate = [&](auto& entity) {
      return platform::Make<EntityLogicDecorator>(entity, GetInstance<IGameMetadataController>());
    };
    auto board = std::make_unique<Board>(size, 1);
    for (std::size_t i = 0; i < places.size(); ++i) board->SetEntityInCell(decorate(*symbols[i]), (*board)[places[i]]);
    for (const Ref<Relic>& relic : run->Inventory.Relics()) board->AddEquipment(decorate(*relic));
    return board;
  };
  return Try(/*seed=*/1, player, run, lay, [&](Board& board) {
    const Cell& cell = board[middle];
    return Outcome{cell.Gains, cell.Entity ? MoreOfEachMeal(*cell.Entity) : 0, GetInstance<IRandomProvider>().Next()};
  });
}

// Only the difference that relics make counts: what the symbol itself makes of the empty cells around it is no promise.
// Neither is what a relic draws lots for, which a symbol that is alone would always win, nor what depends on company.
auto LightWeightSpinContainer::RelicsShareOf(const Symbol& symbol, const Player& player, const Game& game)
    -> RelicsShare {
  const auto tryWith = [&](IsCarried isCarried, bool hasCompany = false) {
    return TryInTheMiddle(symbol, hasCompany, isCarried, player, game);
  };
  const auto none = [](const Relic&) { return false; };
  const bool hasRoomForTwo = game.BoardSize.x * game.BoardSize.y > 1;
  const Outcome without = tryWith(none);
  const Outcome withoutInCompany = tryWith(none, hasRoomForTwo);
  std::vector<InstanceId> sure;
  std::vector<platform::Guid> givers;
  std::int32_t moreOfEachMeal = 0;
  for (const Ref<Relic>& relic : game.Inventory.Relics()) {
    const auto isThis = [&](const Relic& other) { return other.InstanceId == relic->InstanceId; };
    const Outcome alone = tryWith(isThis);
    moreOfEachMeal += alone.MoreOfEachMeal;  // whatever else it draws lots for, such as where a Berry falls
    if (alone.NextDraw != without.NextDraw) continue;
    const auto [coins, factor] = ShareOf(alone.Gains, without.Gains);
    const auto [coinsInCompany, factorInCompany] =
        ShareOf(tryWith(isThis, hasRoomForTwo).Gains, withoutInCompany.Gains);
    // Some symbols gain by each multiplication on the board.
    const bool isSureOfCoins = coinsInCompany == coins || factor > 1;
    if (!isSureOfCoins || factorInCompany != factor) continue;
    sure.push_back(relic->InstanceId);
    if (alone.Gains.CalculatedResult() != without.Gains.CalculatedResult()) givers.push_back(relic->TypeId());
  }
  const Outcome with = tryWith([&](const Relic& relic) { return std::ranges::count(sure, relic.InstanceId) > 0; });
  const auto [coins, factor] = ShareOf(with.Gains, without.Gains);
  return {{coins, factor}, std::move(givers), moreOfEachMeal};
}

auto LightWeightSpinContainer::PlaySpinsAfter(const Change& change, std::span<const std::int32_t> stakes,
                                              std::int32_t deal, const Player& player, const Game& game) -> Gains {
  const auto play = [&](const IGameContext& context, EventContainer& events) {
    GameStageData& stage = context.Game()->StageData;
    const std::vector<Ref<Symbol>> before = context.Game()->Inventory.Symbols();
    const InstanceId ofInterest = change(context);
    const Difference changed(before, context.Game()->Inventory.Symbols());
    const std::int64_t balance = stage.Balance;
    Gains gains;
    for (std::int32_t spin = 0; const std::int32_t stake : stakes) {
      const std::int32_t seed = SeedOf(deal, spin++);
      GetInstance<GameSpinContextProvider>().ReclaimAllContexts();
      GetInstance<IRandomProvider>().SetSeed(seed);
      const std::unique_ptr<Board> board = GetInstance<BaseBoardGenerator>().GenerateLikeBoardOf(
          changed.UndoneIn(context.Game()->Inventory.Symbols()), context, stake, ConsistentRandom(seed));
      stage.CurrentStageSpinNumber += stake - 1;
      DealGameLogicController evaluation(context, *board, /*writeEvents=*/false);
      evaluation.Execute(events);
      evaluation.EndSpin(events);
      if (const auto cell = board->TryGetCellWithInstanceId(ofInterest)) gains.Own += cell->Gains.CalculatedResult();
      ++stage.CurrentStageSpinNumber;
    }
    gains.Total = stage.Balance - balance;
    return gains;
  };
  return TryOut(SeedOf(deal), player, game.CloneWithItsPast(_stock), play);
}

void LightWeightSpinContainer::ForgetSpin() {
  GetInstance<GameSpinContextProvider>().ReclaimAllContexts();
  IGameDataAccess& store = GetInstance<IGameDataAccess>();
  store.ClearAllGames();
  store.SetPlayerState(nullptr);
}

}  // namespace engine

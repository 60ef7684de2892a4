// An engine of its own in which spins are tried out. It has all of the game's logic, its own random provider and
// store, and stand-ins that do nothing for whatever would reach beyond the run. One thread uses it at a time.
#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "engine/foundations/game_container.h"
#include "engine/model/board/cell.h"
#include "engine/model/run/inventory.h"
#include "platform/core/function_ref.h"
#include "platform/core/guid.h"

namespace engine {

class EntityUnlockedController;
class Game;
class GameMetadataController;
class IDebug;
class ITimeUtils;
class Player;

// A player who has only what a spin reads.
platform::Ref<Player> CloneForTrials(const Player& player);

class LightWeightSpinContainer final : public IGameContainer {
 public:
  // All that it has in common with the real engine. These outlive it, and several threads use them at once.
  struct SharedServices {
    IDebug& Debug;
    ITimeUtils& Time;
    GameMetadataController& Content;
    EntityUnlockedController& Unlocks;
  };

  // Throws when one of its services cannot be made.
  explicit LightWeightSpinContainer(const SharedServices& shared);

  // What the next spin gains with that seed and a stake of 1. The player and the run are only read: the spin works on
  // copies, so it leaves nothing behind that another spin could notice.
  std::int64_t ExecuteSpin(std::int32_t seed, const Player& player, const Game& game);
  // The same, but it knows all that the real one would, and the dice are those of one of many deals, which have nothing
  // in common.
  std::int64_t PlaySpin(std::int32_t deal, const Player& player, const Game& game, std::int32_t stake = 1);
  // The same board, where those of that kind do nothing.
  std::int64_t PlaySpinWithout(const platform::Guid& symbol, std::int32_t seed, const Player& player, const Game& game,
                               std::int32_t stake);
  // How many symbols come by themselves into cells that were dealt empty, in time to pay.
  std::int32_t CountComers(std::int32_t seed, const Player& player, const Game& game);
  // With all that the stage brings along. The run itself moves on, and nobody hears of it.
  void BeginNextStage(const Player& player, platform::Ref<Game> game);
  // What the run's relics make of such a symbol wherever it lies, as far as that needs no luck.
  struct RelicsShare {
    CellGains Gains;                     // what they add, and by how much they multiply it
    std::vector<platform::Guid> Givers;  // those that do
    std::int32_t MoreOfEachMeal = 0;     // or theft
  };
  RelicsShare RelicsShareOf(const Symbol& symbol, const Player& player, const Game& game);
  // The stage's next spins with these stakes, one after the other and without the picks between them, after a change to
  // the run. As far as that allows, the boards are those of the same deal without a change; the first is PlaySpin's.
  // The change may answer with a symbol whose own pay is of interest.
  struct Gains {
    std::int64_t Total = 0;
    std::int64_t Own = 0;
  };
  using Change = std::function<InstanceId(const IGameContext&)>;
  Gains PlaySpinsAfter(const Change& change, std::span<const std::int32_t> stakes, std::int32_t deal,
                       const Player& player, const Game& game);

 private:
  // What becomes of a symbol in the middle of an otherwise empty board, or with its like around.
  struct Outcome {
    CellGains Gains;
    std::int32_t MoreOfEachMeal;
    float NextDraw;  // tells whether lots were drawn
  };
  using IsCarried = platform::FunctionRef<bool(const Relic&)>;
  Outcome TryInTheMiddle(const Symbol& symbol, bool hasCompany, IsCarried isCarried, const Player& player,
                         const Game& game);
  std::int64_t GainOf(std::int32_t seed, const Player& player, platform::Ref<Game> game, std::int32_t stake = 1);
  template <class Act>
  auto TryOut(std::int32_t seed, const Player& player, platform::Ref<Game> game, Act&& act);
  // A spin with the board that `lay` lays.
  template <class Lay, class Read>
  auto Try(std::int32_t seed, const Player& player, platform::Ref<Game> game, Lay&& lay, Read&& read);
  void ForgetSpin();

  Inventory::Stock _stock;  // of the entities in the copies
};

}  // namespace engine

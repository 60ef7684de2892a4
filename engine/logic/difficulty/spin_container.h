// An engine of its own in which spins are tried out. It has all of the game's logic, its own random provider and
// store, and stand-ins that do nothing for whatever would reach beyond the run. One thread uses it at a time.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/foundations/game_container.h"
#include "engine/model/board/cell.h"
#include "engine/model/run/inventory.h"
#include "platform/core/guid.h"

namespace engine {

class EntityUnlockedController;
class Game;
class GameMetadataController;
class IDebug;
class ITimeUtils;
class Player;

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
  // The same, but it knows all that the real one would.
  std::int64_t PlaySpin(std::int32_t seed, const Player& player, const Game& game);
  // The same board, without those of that kind: where they lay, nothing does.
  std::int64_t PlaySpinWithout(const platform::Guid& symbol, std::int32_t seed, const Player& player, const Game& game);
  // With all that the stage brings along. The run itself moves on, and nobody hears of it.
  void BeginNextStage(const Player& player, platform::Ref<Game> game);
  // What the run's relics make of such a symbol wherever it lies, as far as that needs no luck.
  struct RelicsShare {
    CellGains Gains;                     // what they add, and by how much they multiply it
    std::vector<platform::Guid> Givers;  // those that do
    std::int32_t MoreOfEachMeal = 0;     // or theft
  };
  RelicsShare RelicsShareOf(const Symbol& symbol, const Player& player, const Game& game);
  // What the whole board would earn more in the next spin with that seed if the run had such a symbol too, and it lay
  // on the board.
  std::int64_t GainBy(const SymbolMetadataReferences& newcomer, std::int32_t seed, const Player& player,
                      const Game& game);
  // What it would pay itself in that spin.
  std::int64_t PayOf(const SymbolMetadataReferences& newcomer, std::int32_t seed, const Player& player,
                     const Game& game);

 private:
  template <class Read>
  std::int64_t TryWith(const SymbolMetadataReferences& newcomer, std::int32_t seed, const Player& player,
                       const Game& game, Read&& read);
  std::int64_t GainOf(std::int32_t seed, const Player& player, platform::Ref<Game> game);
  template <class Act>
  auto TryOut(std::int32_t seed, const Player& player, platform::Ref<Game> game, Act&& act);
  // A spin with the board that `lay` lays.
  template <class Lay, class Read>
  auto Try(std::int32_t seed, const Player& player, platform::Ref<Game> game, Lay&& lay, Read&& read);
  void ForgetSpin();

  Inventory::Stock _stock;  // of the entities in the copies
};

}  // namespace engine

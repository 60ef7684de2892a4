// What a description's growing number comes to now. It is known by the words after it, which every language has among
// its texts:
//
//   +2 for each stage reached per fish    +6 per fish (grows by 2 each stage)
//   +1 a stage                            +3, where there is room for no more
//   +1 for each spin made                 +14 (grows by 1 each spin)
//   10% of the toll                       10% of the toll (now 28)
//
// What a symbol gathers for good grows as its own coins do, which no words say:
//
//   Eats Berries next to it: +2 for good  Eats Berries next to it: +6 for good
#pragma once

#include <optional>
#include <string>

namespace engine {
class GameContextProvider;
class SymbolEntityMetadata;
}  // namespace engine

namespace client {

class PlayerDataController;

class GrowingNumbers {
 public:
  GrowingNumbers(PlayerDataController& playerData, const engine::GameContextProvider& contexts)
      : _playerData(playerData), _contexts(contexts) {}

  std::string WorkOut(const std::string& description) const;
  // Absent where it isn't this symbol that gathers, or nothing is for good.
  std::optional<std::string> WorkOutForGood(const std::string& description, const engine::SymbolEntityMetadata& symbol,
                                            bool isUpgraded) const;

 private:
  bool IsRunUnderWay() const;

  PlayerDataController& _playerData;
  const engine::GameContextProvider& _contexts;
};

}  // namespace client

// What a description's growing number comes to now. It is known by the words after it, which every language has among
// its texts:
//
//   +2 for each stage reached per fish    +6 per fish (grows by 2 each stage)
//   +1 for each spin made                 +14 (grows by 1 each spin)
//   10% of the toll                       10% of the toll (now 28)
#pragma once

#include <string>

namespace engine {
class GameContextProvider;
}

namespace client {

class PlayerDataController;

class GrowingNumbers {
 public:
  GrowingNumbers(PlayerDataController& playerData, const engine::GameContextProvider& contexts)
      : _playerData(playerData), _contexts(contexts) {}

  std::string WorkOut(const std::string& description) const;

 private:
  bool IsRunUnderWay() const;

  PlayerDataController& _playerData;
  const engine::GameContextProvider& _contexts;
};

}  // namespace client

// What a description's growing number comes to now: "+2 for each stage reached" is +6 in the third, and "10% of the
// toll" so many coins. It is known by the words after it, which every language has among its texts.
#pragma once

#include <cstdint>
#include <optional>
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

  // "+6 per fish (grows by 2 each stage)". A share of the toll says itself how it grows, and is explained here too.
  std::string SumUp(const std::string& description) const;
  // "+2 for each stage reached (now +6) per fish"
  std::string Explain(const std::string& description) const;

 private:
  struct Found {
    std::string Before, Formula, After;  // make up the description
    std::string Now;
    std::string Growth;
  };
  std::optional<Found> Find(const std::string& description) const;
  bool IsRunUnderWay() const;

  PlayerDataController& _playerData;
  const engine::GameContextProvider& _contexts;
};

}  // namespace client

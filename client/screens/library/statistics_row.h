// A label that shows one number of the player's statistics, as it stands when the label appears.
#pragma once

#include "platform/core/enumeration.h"
#include "platform/scene/component.h"

namespace client {

class PlayerDataController;

enum class StatsticType : std::int32_t {
  TotalSpinAmount,
  GamesCount,
  MaxCoinsInSingleSpin = 3,
  MaxCoinsInSingleSymbol
};
constexpr auto ValuesOf(StatsticType) {
  using enum StatsticType;
  return platform::Enumeration<TotalSpinAmount, GamesCount, MaxCoinsInSingleSpin, MaxCoinsInSingleSymbol>;
}

class StatisticsRow final : public platform::Component {
 public:
  void Inject(const PlayerDataController& playerData) { _playerData = playerData; }

  static void Describe(platform::Description<StatisticsRow>& type);

 private:
  void OnEnable() override;

  platform::Ptr<const PlayerDataController> _playerData;
  StatsticType _type = StatsticType::TotalSpinAmount;
};

}  // namespace client

#pragma once

#include "platform/core/enumeration.h"
#include "platform/scene/component.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class IBaseEntityAsset;
class PlayerDataController;

enum class StatsticType : std::int32_t { TotalSpinAmount, MaxCoinsInSingleSpin = 3, MaxCoinsInSingleSymbol };
constexpr auto ValuesOf(StatsticType) {
  using enum StatsticType;
  return platform::Enumeration<TotalSpinAmount, MaxCoinsInSingleSpin, MaxCoinsInSingleSymbol>;
}

// A label with one number of the player's statistics. It is read when the label appears.
class StatisticsRow final : public platform::Component {
 public:
  struct Needs {
    const PlayerDataController& PlayerData;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<StatisticsRow>& type);

 private:
  void OnEnable() override;

  platform::Late<Needs> _needs;
  StatsticType _type = StatsticType::TotalSpinAmount;
};

// How often the player has picked a certain item.
class ItemStatisticsRow final : public platform::Component {
 public:
  // If there is no item, the row is hidden.
  void Setup(platform::Ptr<const IBaseEntityAsset> item, std::int64_t totalPicks);
  void Hide();

  static void Describe(platform::Description<ItemStatisticsRow>& type);

 private:
  platform::Weak<platform::Label> _title;
  platform::Weak<platform::Label> _totalPicks;
  platform::Weak<platform::Image> _icon;
};

}  // namespace client

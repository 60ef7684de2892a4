// While enabled, lets a ticker count to the shown value of one of the player's currencies, or of the stage's balance.
#pragma once

#include <cstdint>

#include "engine/model/enumerations/reward_types.h"
#include "platform/scene/component.h"

namespace client {

class GameDataController;
class NumericTextTicker;
class PlayerDataController;
template <class T>
class VisualResource;

class PlayerBalance final : public platform::Component {
 public:
  struct Needs {
    PlayerDataController& PlayerData;
    platform::Ptr<GameDataController> GameData;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<PlayerBalance>& type);

 private:
  void OnEnable() override;
  const VisualResource<std::int64_t>& Resource() const;
  void TickTo(std::int64_t newValue);

  bool _isStageCurrency = false;
  bool _skipAnimationIfGoingDown = false;
  engine::MetaGameResourceType _type = engine::MetaGameResourceType::SoftCurrency;
  platform::Weak<NumericTextTicker> _textTicker;

  platform::Late<Needs> _needs;
};

}  // namespace client

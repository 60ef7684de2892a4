#pragma once

#include "client/run/machine/game_state_handler.h"
#include "client/utils/data/player_pref_field.h"
#include "engine/model/run/in_game_shop.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class AnalyticsManager;
class GameDataController;
class GameEngineBridge;
class PlayerDataController;
class RateUsHandler;
class ScenesController;
class ScenesControllerTransitionContext;
class VarnholdResourceProvider;

struct ClientVisualConfig final : platform::Object {
  float DelayBeforeMidRunShopShowAfterMap = 3;  // seconds

  static void Describe(platform::Description<ClientVisualConfig>& type);
};

// Handles one visit, which may consist of several states of the shop.
class MidRunShopStateHandler final : public GameStateHandler<engine::InGameShopInputState>, public platform::Scoped {
 public:
  struct Needs {
    GameEngineBridge& Bridge;
    PlayerDataController& PlayerData;
    ScenesController& Scenes;
    GameDataController& GameData;
    const VarnholdResourceProvider& Resources;
    const ScenesControllerTransitionContext& Transition;
    RateUsHandler& RateUs;
    AnalyticsManager& Analytics;
    engine::IAnalyticsEventProvider& RunAnalytics;
  };
  explicit MidRunShopStateHandler(const Needs& needs) : _needs(needs) {}

  static constexpr StoredKey IsFirstTimeKey = OfPlayer("IsFirstTimeSeeingShop");

  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Task<InputState> PassBy();
  platform::Task<> WaitForTheMap();

  const Needs _needs;

  platform::Guid _clientMidRunShopId;
  bool _isSameInputState = false;
  BooleanPlayerPrefField _isFirstTimeSeeingShop{IsFirstTimeKey, [] { return true; }};
};

}  // namespace client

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
  MidRunShopStateHandler(GameEngineBridge& bridge, PlayerDataController& playerData, ScenesController& scenes,
                         GameDataController& gameData, const VarnholdResourceProvider& resourceProvider,
                         const ScenesControllerTransitionContext& transitionContext, RateUsHandler& rateUs,
                         AnalyticsManager& analytics, engine::IAnalyticsEventProvider& analyticsEventProvider)
      : _bridge(bridge),
        _playerData(playerData),
        _scenes(scenes),
        _gameData(gameData),
        _resourceProvider(resourceProvider),
        _transitionContext(transitionContext),
        _rateUs(rateUs),
        _analytics(analytics),
        _analyticsEventProvider(analyticsEventProvider) {}

  static constexpr StoredKey IsFirstTimeKey = OfPlayer("IsFirstTimeSeeingShop");

  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Task<InputState> PassBy();
  platform::Task<> WaitForTheMap();

  GameEngineBridge& _bridge;
  PlayerDataController& _playerData;
  ScenesController& _scenes;
  GameDataController& _gameData;
  const VarnholdResourceProvider& _resourceProvider;
  const ScenesControllerTransitionContext& _transitionContext;
  RateUsHandler& _rateUs;
  AnalyticsManager& _analytics;
  engine::IAnalyticsEventProvider& _analyticsEventProvider;

  platform::Guid _clientMidRunShopId;
  bool _isSameInputState = false;
  BooleanPlayerPrefField _isFirstTimeSeeingShop{IsFirstTimeKey, [] { return true; }};
};

}  // namespace client

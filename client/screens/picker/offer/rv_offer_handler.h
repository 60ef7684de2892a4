// Shows the offer that follows a pick, sends the player's answer to the engine, and shows how the symbol changes. If
// the offer can't be shown, it counts as declined. The picked symbol is always visible again afterwards.
#pragma once

#include "client/run/machine/game_state_handler.h"
#include "client/screens/picker/offer/rv_offer.h"
#include "engine/model/run/input_states.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class GameEngineBridge;
class ISymbolBoostFlow;
class PlayerDataController;
class SpinContext;

class PickerRVOfferStateHandler final
    : public GameStateHandler<engine::PostPickerUpgradeRvOfferInputState, engine::PostPickerBoostRvOfferInputState> {
 public:
  PickerRVOfferStateHandler(GameEngineBridge& engine, PlayerDataController& playerData, const SpinContext& spinContext,
                            ScenesController& scenes, engine::IAnalyticsEventProvider& analytics,
                            PickerFlyHandler& flyHandler, ShowEntityInformationModelFactory& modelFactory,
                            ISymbolBoostFlow& boostFlow)
      : _engine(engine),
        _playerData(playerData),
        _spinContext(spinContext),
        _scenes(scenes),
        _analytics(analytics),
        _flyHandler(flyHandler),
        _modelFactory(modelFactory),
        _boostFlow(boostFlow) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  std::optional<PickerRVOfferModel> CreatePickerRVOfferModel(
      const engine::BasePostPickerRvOfferInputState& state) const;
  platform::Task<bool> Offer(PickerRVOfferModel model);
  void SendOfferAnalytics(const PickerRVOfferModel& model, bool didWatchAd) const;
  platform::Task<> PlayPostAnimation(PickerRVOfferModel model);

  GameEngineBridge& _engine;
  PlayerDataController& _playerData;
  const SpinContext& _spinContext;
  ScenesController& _scenes;
  engine::IAnalyticsEventProvider& _analytics;
  PickerFlyHandler& _flyHandler;
  ShowEntityInformationModelFactory& _modelFactory;
  ISymbolBoostFlow& _boostFlow;
};

}  // namespace client

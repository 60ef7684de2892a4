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
  struct Needs {
    GameEngineBridge& Bridge;
    PlayerDataController& PlayerData;
    const SpinContext& Spin;
    ScenesController& Scenes;
    engine::IAnalyticsEventProvider& Analytics;
    PickerFlyHandler& Flights;
    ShowEntityInformationModelFactory& Information;
    ISymbolBoostFlow& BoostFlow;
  };
  explicit PickerRVOfferStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  std::optional<PickerRVOfferModel> CreatePickerRVOfferModel(
      const engine::BasePostPickerRvOfferInputState& state) const;
  platform::Task<bool> Offer(PickerRVOfferModel model);
  void SendOfferAnalytics(const PickerRVOfferModel& model, bool didWatchAd) const;
  platform::Task<> PlayPostAnimation(PickerRVOfferModel model);

  const Needs _needs;
};

}  // namespace client

// Handles the state in which the player picks an item. Sends the choice to the engine, and lets the picked item fly to
// its place. After a reroll, the engine's next state is such a pick again.
#pragma once

#include "client/run/machine/game_state_handler.h"
#include "client/screens/picker/picker_data.h"
#include "engine/model/run/input_states.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class AnalyticsDataManagerV2;
class GameEngineBridge;
class PickerFlyHandler;
class ScenesController;

class PickGameStateHandler final : public GameStateHandler<engine::EntityPickInputState> {
 public:
  struct Needs {
    ScenesController& Scenes;
    const VarnholdResourceProvider& Resources;
    GameEngineBridge& Bridge;
    GameDataController& GameData;
    const PickerDataFactory& Offers;
    PickerFlyHandler& Flights;
    engine::IAnalyticsEventProvider& Analytics;
    AnalyticsDataManagerV2& AnalyticsData;
  };
  explicit PickGameStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Task<InputState> Send(PickerData offer, ItemPickerInputResult choice);
  platform::Task<bool> ClaimRerollTokens();
  platform::Task<> ShowPickedItem(InputState next);
  void HandleAnalytics(const PickerData& offer, const engine::EntityMetadataReferencesDTO& picked) const;

  const Needs _needs;
  platform::Hold _boardCovered;  // held from one pick to the next
};

}  // namespace client

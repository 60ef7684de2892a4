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
  PickGameStateHandler(ScenesController& scenes, const VarnholdResourceProvider& resourceProvider,
                       GameEngineBridge& engine, GameDataController& gameData, const PickerDataFactory& dataFactory,
                       PickerFlyHandler& flyHandler, engine::IAnalyticsEventProvider& analytics,
                       AnalyticsDataManagerV2& analyticsData)
      : _scenes(scenes),
        _resourceProvider(resourceProvider),
        _engine(engine),
        _gameData(gameData),
        _dataFactory(dataFactory),
        _flyHandler(flyHandler),
        _analytics(analytics),
        _analyticsData(analyticsData) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Task<InputState> Send(PickerData offer, ItemPickerInputResult choice);
  platform::Task<bool> ClaimRerollTokens();
  platform::Task<> ShowPickedItem(InputState next);
  void HandleAnalytics(const PickerData& offer, const engine::EntityMetadataReferencesDTO& picked) const;

  ScenesController& _scenes;
  const VarnholdResourceProvider& _resourceProvider;
  GameEngineBridge& _engine;
  GameDataController& _gameData;
  const PickerDataFactory& _dataFactory;
  PickerFlyHandler& _flyHandler;
  engine::IAnalyticsEventProvider& _analytics;
  AnalyticsDataManagerV2& _analyticsData;
  platform::Hold _boardCovered;  // held from one pick to the next
};

}  // namespace client

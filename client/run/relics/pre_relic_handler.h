// A relic pick opens by itself. A player who lacks its slot is told why there is none: the first time at length.
#pragma once

#include "client/run/machine/game_state_handler.h"
#include "client/state/equipment/relic_slots.h"
#include "client/utils/data/player_pref_field.h"
#include "engine/model/run/input_states.h"

namespace client {

class GameDataController;
class GameEngineBridge;
class ScenesController;
class ScenesControllerTransitionContext;
class ShopContext;
class ToastProvider;

class PreRelicInputStateHandler final : public GameStateHandler<engine::PreRelicPickInputState> {
 public:
  struct Needs {
    const RelicMetaContext& Slots;
    const ShopContext& Shop;
    PlayerDataController& PlayerData;
    GameDataController& GameData;
    const ScenesControllerTransitionContext& Transition;
    ToastProvider& Toasts;
    ScenesController& Scenes;
    GameEngineBridge& Bridge;
  };

  explicit PreRelicInputStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Task<> ExplainTheLock();
  platform::Task<InputState> AdvanceToNextInputState();

  const Needs _needs;
  BooleanPlayerPrefField _seenTutorialPopup{OfPlayer("SeenFirstTimeHowToUnlockMoreRelicSlotsKey")};
};

}  // namespace client

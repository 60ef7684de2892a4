// Before a relic pick, the spin button turns golden and waits for a press. If the player lacks the slot, a popup
// explains why there is no pick. Later in the same run only a toast says so. While the shop is locked, the pick comes
// at once.
#pragma once

#include "client/run/machine/game_state_handler.h"
#include "client/state/equipment/relic_slots.h"
#include "client/utils/data/player_pref_field.h"
#include "engine/model/run/input_states.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace platform {
class SignalBus;
}

namespace client {

class GameDataController;
class GameEngineBridge;
class ScenesController;
class ScenesControllerTransitionContext;
class ShopContext;
class SpinButtonController;
class ToastProvider;

enum class PreRelicStatesType : std::int32_t {
  ShopLocked,
  AllSlotsAlreadyUnlocked,
  TheRelicSlotIsUnlockedAndHasAvailableChest,
  TheRelicSlotIsUnlockedAndHasNoAvailableChest,
  TheRelicSlotIsLockedFirstTimeEver,
  TheRelicSlotIsLockedFirstTimeInThisGame,
  TheRelicSlotIsLockedAndAlreadySeenPopup,
};

class PreRelicInputStateHandler final : public GameStateHandler<engine::PreRelicPickInputState> {
 public:
  struct Needs {
    const RelicMetaContext& Slots;
    const ShopContext& Shop;
    PlayerDataController& PlayerData;
    GameDataController& GameData;
    SpinButtonController& SpinButton;
    platform::SignalBus& Signals;
    engine::IAnalyticsEventProvider& Analytics;
    const ScenesControllerTransitionContext& Transition;
    ToastProvider& Toasts;
    ScenesController& Scenes;
    GameEngineBridge& Bridge;
  };
  explicit PreRelicInputStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  PreRelicStatesType GetPreRelicStatesType(const RelicSlotMetaData& slot);
  bool HasAvailableChestsByType(bool isHeroChest) const;
  platform::Task<> Explain(const RelicSlotMetaData& slot);
  platform::Task<InputState> PlayMissedRelicPickerAnimation();
  platform::Task<InputState> AdvanceToNextInputState();

  const Needs _needs;
  bool _firstTimeHandleRelicPickIsAlreadyUnlocked = true;
  bool _seenRelicSlotLockedInThisGame = false;
  BooleanPlayerPrefField _seenTutorialPopup{OfPlayer("SeenFirstTimeHowToUnlockMoreRelicSlotsKey")};
};

}  // namespace client

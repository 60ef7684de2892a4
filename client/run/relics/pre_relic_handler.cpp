#include "client/run/relics/pre_relic_handler.h"

#include <algorithm>

#include "client/analytics/events/offers.h"
#include "client/analytics/events/run.h"
#include "client/contracts/screens/relic_popups.h"
#include "client/events/signals.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/machine/spin_button.h"
#include "client/run/machine/transition_context.h"
#include "client/state/shop/shop_context.h"
#include "client/ui/toasts/toast_provider.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/player_dto.h"
#include "platform/reactive/await.h"
#include "platform/reactive/signal_bus.h"

namespace client {

using namespace platform;

Task<InputState> PreRelicInputStateHandler::Handle(InputState) {
  // Uses the slot of the completed stage, as the map and the engine do. The first empty slot could belong to an earlier
  // stage.
  const std::int64_t stagesCompleted = _needs.GameData.StagesCompleted();
  const RelicMetaContext::Slot slot = _needs.Slots.TryGetSlotOfStage(static_cast<std::int32_t>(stagesCompleted) - 1);
  const PreRelicStatesType type = slot ? GetPreRelicStatesType(*slot) : PreRelicStatesType::ShopLocked;
  if (type == PreRelicStatesType::ShopLocked) co_return co_await AdvanceToNextInputState();
  if (type == PreRelicStatesType::TheRelicSlotIsLockedAndAlreadySeenPopup) {
    co_return co_await PlayMissedRelicPickerAnimation();
  }

  const Hold look = _needs.SpinButton.SetButtonState(ButtonStateType::PreRelic);
  {
    const Hold pressable = _needs.SpinButton.EnablePressingSpinButton();
    co_await AwaitFirstValue(_needs.Signals.GetStream<SpinButtonClickedSignal>());
  }
  SendAnalytics(_needs.Analytics, PreRelicInputStateClickedAnalyticEvent{!slot->IsHeroSpecific, slot->StageIndex});
  co_await Explain(*slot);
  co_return co_await AdvanceToNextInputState();
}

PreRelicStatesType PreRelicInputStateHandler::GetPreRelicStatesType(const RelicSlotMetaData& slot) {
  using enum PreRelicStatesType;
  const engine::HeroType hero = _needs.GameData.CurrentHero();
  if (!_needs.Shop.IsFeatureUnlocked().Value()) return ShopLocked;
  if (slot.IsUnlockedForGame(hero)) {
    if (_needs.Slots.HasUnlockedAllSlots(slot.KeyFor(hero))) return AllSlotsAlreadyUnlocked;
    return HasAvailableChestsByType(slot.IsHeroSpecific) ? TheRelicSlotIsUnlockedAndHasAvailableChest
                                                         : TheRelicSlotIsUnlockedAndHasNoAvailableChest;
  }
  if (!_seenTutorialPopup.Value()) return TheRelicSlotIsLockedFirstTimeEver;
  return _seenRelicSlotLockedInThisGame ? TheRelicSlotIsLockedAndAlreadySeenPopup
                                        : TheRelicSlotIsLockedFirstTimeInThisGame;
}

bool PreRelicInputStateHandler::HasAvailableChestsByType(bool isHeroChest) const {
  if (_needs.Shop.TotalClaimableChestsAmount().Value().value_or(0) == 0) return false;
  const auto& owned = _needs.PlayerData.PremiumShopDto().Value()->ChestAmountByType;
  for (const auto& [id, chest] : _needs.Shop.ChestIdToPurchasableChestModels()) {
    const std::int64_t* const amount = owned.Find(id);
    if (amount && *amount > 0 && (!isHeroChest || chest.ChestAsset->IsHeroChest())) return true;
  }
  return false;
}

// Checks the slot again, because the player may have visited the shop while the button waited.
Task<> PreRelicInputStateHandler::Explain(const RelicSlotMetaData& slot) {
  using enum PreRelicStatesType;
  using enum PreRelicPickerOpenedFromType;
  const PreRelicStatesType type = GetPreRelicStatesType(slot);
  if (type == TheRelicSlotIsUnlockedAndHasAvailableChest &&
      std::exchange(_firstTimeHandleRelicPickIsAlreadyUnlocked, false)) {
    co_await ShowPreRelicPickerGetMoreRelicsPopup(_needs.Scenes, {slot.IsHeroSpecific, PreRelicPicker_HasEnoughRelics});
  } else if (type == TheRelicSlotIsLockedFirstTimeEver) {
    _seenTutorialPopup.Set(true);
    _seenRelicSlotLockedInThisGame = true;
    co_await ShowRelicPickerInfoPopup(_needs.Scenes, GetRelicPickerInfoOpenedFromType::FirstRelicPickerMissed);
  } else if (type == TheRelicSlotIsLockedFirstTimeInThisGame) {
    _seenRelicSlotLockedInThisGame = true;
    const std::int32_t missing =
        slot.AmountOfRelicsNeededToUnlocked - _needs.Slots.GetOwnedAmountOfRelics(slot, _needs.GameData.CurrentHero());
    co_await ShowPreRelicPickerGetMoreRelicsPopup(_needs.Scenes,
                                                  {slot.IsHeroSpecific, PreRelicPicker_NotEnoughRelics, missing});
  }
}

Task<InputState> PreRelicInputStateHandler::PlayMissedRelicPickerAnimation() {
  co_await WhenFalse(_needs.Transition.IsPlayingMapExitAnimation());
  _needs.Toasts.RequestToShowToast(ToastModel::CreateRelicPickerMissed());
  co_await DelaySeconds(3);
  co_return co_await AdvanceToNextInputState();
}

Task<InputState> PreRelicInputStateHandler::AdvanceToNextInputState() {
  if (Lifetime::Current()->IsClosed()) throw ScopeClosed();
  const auto response = co_await _needs.Bridge.ProcessPreRelicPickState();
  if (!IsValidResponse(response->Result)) CrashlyticsBridge::LogException("Invalid Response");
  if (response->Player) _needs.PlayerData.SetNewPlayerData(response->Player, response->Game);
  co_return response->InputState;
}

}  // namespace client

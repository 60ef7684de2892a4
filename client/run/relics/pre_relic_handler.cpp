#include "client/run/relics/pre_relic_handler.h"

#include "client/analytics/events/offers.h"
#include "client/contracts/screens/relic_popups.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/machine/transition_context.h"
#include "client/state/shop/shop_context.h"
#include "client/ui/toasts/toast_provider.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/player_dto.h"
#include "platform/reactive/await.h"

namespace client {

using namespace platform;

Task<InputState> PreRelicInputStateHandler::Handle(InputState) {
  // As the map has it, and the engine: not the first empty one, which an earlier stage may have left.
  const std::int64_t stagesCompleted = _needs.GameData.StagesCompleted();
  const RelicMetaContext::Slot slot = _needs.Slots.TryGetSlotOfStage(static_cast<std::int32_t>(stagesCompleted) - 1);
  // Only the map promises one, and so not before the first stage. Without a shop nobody can do anything about it.
  const bool isMissed = slot && slot->StageIndex >= 0 && !slot->IsUnlockedForGame(_needs.GameData.CurrentHero());
  if (isMissed && _needs.Shop.IsFeatureUnlocked().Value()) co_await ExplainTheLock();
  co_return co_await AdvanceToNextInputState();
}

Task<> PreRelicInputStateHandler::ExplainTheLock() {
  co_await WhenFalse(_needs.Transition.IsPlayingMapExitAnimation());
  if (_seenTutorialPopup.Value()) {
    // It lies over what comes next, so nobody waits for it.
    _needs.Toasts.RequestToShowToast(ToastModel::CreateRelicPickerMissed());
  } else {
    _seenTutorialPopup.Set(true);
    co_await ShowRelicPickerInfoPopup(_needs.Scenes, GetRelicPickerInfoOpenedFromType::FirstRelicPickerMissed);
  }
}

Task<InputState> PreRelicInputStateHandler::AdvanceToNextInputState() {
  if (Lifetime::Current()->IsClosed()) throw ScopeClosed();
  const auto response = co_await _needs.Bridge.ProcessPreRelicPickState();
  if (!IsValidResponse(response->Result)) CrashlyticsBridge::LogException("Invalid Response");
  if (response->Player) _needs.PlayerData.SetNewPlayerData(response->Player, response->Game);
  co_return response->InputState;
}

}  // namespace client

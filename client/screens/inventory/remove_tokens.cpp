/*
 * Publishes how many removals the player has and whether an advert may bring more, and carries out
 * both actions through the engine's bridge. Tokens are never counted here: a valid response goes
 * into the game data, whose change calls Sync, and that derives the published value anew. Both
 * actions share one gate, so a removal and an advert can't overlap.
 */
#include "client/screens/inventory/remove_tokens.h"

#include <fmt/format.h>

#include "client/analytics/events/analytics_event.h"
#include "client/analytics/events/run.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/state/adverts/ads_manager.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/log.h"

namespace client {

void RemoveTokenController::Initialize() {
  const auto onReady = [this](bool isReady) {
    _isAdReady = isReady;
    Sync();
  };
  _needs.Ads.ObserveReady(AdsManager::RemoveSymbolPlacement).Subscribe(onReady).AddTo(_subscriptions);
  _needs.GameData.LastGameDto().Subscribe([this](const auto&) { Sync(); }).AddTo(_subscriptions);
}

// Runs after a change of either source, and so needs a game to be present already. An advert
// counts only if it is loaded and the engine's data allows one too.
void RemoveTokenController::Sync() {
  const engine::GameDTO& game = *_needs.GameData.LastGameDto().Value();
  _tokens.Set({.IsAllowed = _needs.GameData.GetFeature(engine::FeatureType::Remove),
               .Amount = game.Inventory.RemoveTokens,
               .HasAd = _isAdReady && game.InGameRvData.IsRemoveTokensRvAvailable});
}

platform::Task<> RemoveTokenController::TryRemoveSymbol(engine::InstanceId instanceId) {
  // Returns at once instead of waiting in line, so a second tap doesn't remove another symbol
  // after the first.
  if (_singleExecutionGate.IsAcquired()) co_return;
  const platform::Hold gate = co_await _singleExecutionGate.Acquire();
  // Held across the request, because the asset's id is still needed for the event and the
  // analytics once the new game data no longer has the symbol.
  const platform::Ref<const SymbolInstance> symbol = _needs.Spin.GetSymbol(instanceId);
  if (!symbol) co_return;
  const auto response = co_await _needs.Bridge.RemoveSymbol(instanceId);
  // A refusal is only logged. The game data stays as it was, and SymbolRemoved isn't raised.
  if (!IsValidResponse(response->Result, OnRefusal::KeepQuiet)) {
    platform::Log::Error(
        fmt::format("Unable to remove symbol {}, {}", symbol->ToString(), platform::ToString(response->Result)));
    co_return;
  }
  _needs.GameData.SetNewGameData(response->Game, response->Resources ? &*response->Resources : nullptr).Dispose();
  SymbolRemoved.SafeInvoke(instanceId, symbol->Asset.Id());
  SafeSendAnalytics([&] { SendAnalytics(_needs.Analytics, RemovedEntityAnalyticsEvent{symbol->Asset.Id()}); });
}

// True only if the advert earned its reward, the engine accepted it, and the new game data has
// been set. Being busy gives false as well.
platform::Task<bool> RemoveTokenController::TryGetTokensForAd() {
  if (_singleExecutionGate.IsAcquired()) co_return false;
  const platform::Hold gate = co_await _singleExecutionGate.Acquire();
  if (!co_await _needs.Ads.ShowAdForReward(AdsManager::RemoveSymbolPlacement)) co_return false;

  const auto response = co_await _needs.Bridge.GetRemoveTokensFromRewardVideo();
  if (!IsValidResponse(response->Result)) co_return false;
  _needs.GameData.SetNewGameData(response->Game).Dispose();
  co_return true;
}

}  // namespace client

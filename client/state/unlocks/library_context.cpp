/*
 * Asks the engine whether the library's lock is open, and keeps a yes for good. Changes of the
 * player's progress or of the current run each start a Refresh that nobody awaits, so several may
 * overlap.
 */
#include "client/state/unlocks/library_context.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "engine/config/game_config.h"
#include "engine/config/lockers/feature_lockers.h"

namespace client {

void LibraryContext::Initialize() {
  const auto refresh = [this](const auto&) { Refresh().Forget(); };
  _needs.PlayerData.Progress().Subscribe(refresh).AddTo(_disposable);
  GameDataController::Instance().Subscribe(refresh).AddTo(_disposable);
}

platform::Task<> LibraryContext::Refresh() {
  const platform::Ptr<GameDataController> run = GameDataController::Instance().Value();
  // Once unlocked, further changes cost no request. Before that, it asks only with progress loaded
  // and a run outside the tutorial.
  if (_isFeatureUnlocked.Value() || !_needs.PlayerData.Progress().Value() || !run || run->IsInTutorial().Value())
    co_return;
  const auto& lockers = *_needs.Resources.GetGameConfig().Data().ClientOnlyNavBarContentLockers;
  const auto answer =
      co_await _needs.MetaBridge.IsUnlocked(engine::GetIsUnlockedRequest{lockers.LibraryTabContentLocker});
  // A no or an answer without a body changes nothing, so overlapping answers may arrive in any
  // order.
  if (answer.Body && answer.Body->IsUnlocked) _isFeatureUnlocked.Set(true);
}

}  // namespace client

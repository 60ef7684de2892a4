/*
 * Collects the player's ids as they arrive from the sign-ins, the attribution service and the
 * server, in no fixed order. Ids that come before the server's are kept without an event. The
 * server's id then opens the gate and raises one event for them all, and each later change raises
 * its own.
 */
#include "client/infra/identity/player_identity.h"

#include "client/analytics/debug/debug_switches.h"
#include "client/analytics/user_card.h"
#include "client/infra/identity/external_ids.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/reactive/await.h"
#include "platform/services/attribution.h"

namespace client {

void PlayerIdentity::Initialize() {
  platform::WhenTrue(_needs.PlatformId.AuthFinished(), [this] { OnPlatformLoginFinished(); }).AddTo(_disposable);
  _needs.SocialId.Id().Subscribe([this](const auto& id) { ChangeFacebookId(id); }).AddTo(_disposable);
  UpdateAppsflyerId().Forget();
}

std::string PlayerIdentity::DeviceId() {
  // Created at the first call and kept from then on. An override changes only the returned id, not
  // the stored one.
  if (_deviceId.Value().empty()) _deviceId.Set(platform::Guid::New().ToString());
  return _needs.OverrideIds.GetId(_deviceId.Value(), engine::ExternalIdType::Anonymous);
}

void PlayerIdentity::OnServerPlayerIdChange(platform::Guid playerId) {
  if (playerId.IsEmpty()) return;
  _realPlayerId = playerId.ToString();
  _lastKnownPlayerId.Set(_realPlayerId);
  _needs.UserCard.AddToUserCard(UserCardInfoType::PlayerID, _realPlayerId);
  // Set before the event, so that listeners who check the flag already see it as true.
  _didGetRealUserFromServer.Set(true);
  OnAnyPlayerIdentityChange();

  CrashlyticsBridge::SetCustomKey("PlayerID", _realPlayerId);
  // Empty while the sign-in to the platform is under way.
  const std::string platformId = _needs.PlatformId.Id().Value().value_or("");
  if (platformId.empty()) return;
  CrashlyticsBridge::SetCustomKey("PlatformID", platformId);
  _needs.UserCard.AddToUserCard(UserCardInfoType::PlatformID, platformId);
}

void PlayerIdentity::OnPlatformLoginFinished() {
  // A failed sign-in counts as finished, too, so success needs its own check.
  if (!_needs.PlatformId.IsLoggedInSuccessfully()) return;
  const std::string platformId = *_needs.PlatformId.Id().Value();
  _needs.UserCard.AddToUserCard(UserCardInfoType::PlatformID, platformId);
  Change(_platformId, platformId);
}

// The user card gets an absent id as it is, while the member turns it into an empty string.
void PlayerIdentity::ChangeFacebookId(const std::optional<std::string>& facebookId) {
  _needs.UserCard.AddToUserCard(UserCardInfoType::FacebookId, facebookId);
  Change(_facebookId, facebookId.value_or(""));
}

platform::Task<> PlayerIdentity::UpdateAppsflyerId() {
  co_await WaitUntil([this] { return _needs.Attribution.InstallationId().has_value(); });
  ChangeAppsflyerPlayerId(*_needs.Attribution.InstallationId());
}

// Stores the value before the event, so listeners read the new id. Values aren't compared: setting
// the same id again raises the event again.
void PlayerIdentity::Change(std::string& id, std::string value) {
  id = std::move(value);
  if (_didGetRealUserFromServer.Value()) OnAnyPlayerIdentityChange();
}

}  // namespace client

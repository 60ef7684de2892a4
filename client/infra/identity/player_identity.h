// All ids of the player. Passes them on to analytics and crash reports, and raises an event for each change after the
// player's own id is known. Unknown ids are empty.
#pragma once

#include <cstdint>
#include <string>

#include "client/utils/data/player_pref_field.h"
#include "client/utils/extensions/value_extensions.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/core/guid.h"
#include "platform/reactive/property.h"
#include "platform/reactive/subject.h"

namespace platform {
class IAttribution;
}

namespace client {

class FacebookIdManager;
class OverrideIDDeveloperController;
class PlatformIdManager;
class UserCardAnalyticContext;

class PlayerIdentity final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    PlatformIdManager& PlatformId;
    FacebookIdManager& SocialId;
    OverrideIDDeveloperController& OverrideIds;
    UserCardAnalyticContext& UserCard;
    platform::IAttribution& Attribution;
  };
  explicit PlayerIdentity(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override { _disposable.Dispose(); }

  std::string DeviceId();
  // The server's id for the player. The first is empty until it is known in this start, the second is stored from
  // earlier ones.
  const std::string& RealPlayerId() const { return _realPlayerId; }
  const std::string& LastKnownPlayerId() { return _lastKnownPlayerId.Value(); }
  // If there is none, logs that and returns 0.
  std::int64_t LastKnownPlayerIdAsLong() { return ToGuidAsLongHashCode(LastKnownPlayerId()); }
  const std::string& PlatformSpecificId() const { return _platformId; }
  const std::string& FacebookId() const { return _facebookId; }
  const std::string& KinoaId() const { return _kinoaId; }
  const std::string& AppsflyerId() const { return _appsflyerId; }

  platform::ReadOnlyReactiveProperty<bool> DidGetRealUserFromServer() const { return _didGetRealUserFromServer; }
  platform::Observable<platform::Unit> PlayerIdentityChange() const { return _playerIdentityChange; }

  void OnAnyPlayerIdentityChange() { _playerIdentityChange.OnNext(); }
  // An empty id is ignored.
  void OnServerPlayerIdChange(platform::Guid playerId);
  void ChangeKinoaPlayerId(std::string kinoaId) { Change(_kinoaId, std::move(kinoaId)); }
  void ChangeAppsflyerPlayerId(std::string appsflyerId) { Change(_appsflyerId, std::move(appsflyerId)); }

 private:
  void OnPlatformLoginFinished();
  void ChangeFacebookId(const std::optional<std::string>& facebookId);
  platform::Task<> UpdateAppsflyerId();
  void Change(std::string& id, std::string value);

  const Needs _needs;
  // Created and stored by the game, because desktops have no device id.
  StringPlayerPrefField _deviceId{OfDevice("DeviceUniqueIdentifier")};
  StringPlayerPrefField _lastKnownPlayerId{OfPlayer("PlayerIdKey")};
  std::string _realPlayerId;
  std::string _platformId;
  std::string _facebookId;
  std::string _kinoaId;
  std::string _appsflyerId;
  platform::ReactiveProperty<bool> _didGetRealUserFromServer;
  platform::Subject<> _playerIdentityChange;
  platform::DisposalList _disposable;
};

}  // namespace client

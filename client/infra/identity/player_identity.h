// Every id that the player is known by. It passes them on to analytics and crash reports, and tells of each change
// from when the player's own id is known. An id that isn't known is empty.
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
  PlayerIdentity(PlatformIdManager& platformIdManager, FacebookIdManager& facebookIdManager,
                 OverrideIDDeveloperController& overrideIds, UserCardAnalyticContext& userCard,
                 platform::IAttribution& attribution)
      : _platformIdManager(platformIdManager),
        _facebookIdManager(facebookIdManager),
        _overrideIDDeveloperController(overrideIds),
        _userCardAnalyticContext(userCard),
        _attribution(attribution) {}

  void Initialize() override;
  void Dispose() override { _disposable.Dispose(); }

  std::string DeviceId();
  // As the server knows the player: since this start, or as of any start.
  const std::string& RealPlayerId() const { return _realPlayerId; }
  const std::string& LastKnownPlayerId() { return _lastKnownPlayerId.Value(); }
  // 0 while there is none, which is logged.
  std::int64_t LastKnownPlayerIdAsLong() { return ToGuidAsLongHashCode(LastKnownPlayerId()); }
  const std::string& PlatformSpecificId() const { return _platformId; }
  const std::string& FacebookId() const { return _facebookId; }
  const std::string& KinoaId() const { return _kinoaId; }
  const std::string& AppsflyerId() const { return _appsflyerId; }

  platform::ReadOnlyReactiveProperty<bool> DidGetRealUserFromServer() const { return _didGetRealUserFromServer; }
  platform::Observable<platform::Unit> PlayerIdentityChange() const { return _playerIdentityChange; }

  void OnAnyPlayerIdentityChange() { _playerIdentityChange.OnNext(); }
  // An empty one changes nothing.
  void OnServerPlayerIdChange(platform::Guid playerId);
  void ChangeKinoaPlayerId(std::string kinoaId) { Change(_kinoaId, std::move(kinoaId)); }
  void ChangeAppsflyerPlayerId(std::string appsflyerId) { Change(_appsflyerId, std::move(appsflyerId)); }

 private:
  void OnPlatformLoginFinished();
  void ChangeFacebookId(const std::optional<std::string>& facebookId);
  platform::Task<> UpdateAppsflyerId();
  void Change(std::string& id, std::string value);

  PlatformIdManager& _platformIdManager;
  FacebookIdManager& _facebookIdManager;
  OverrideIDDeveloperController& _overrideIDDeveloperController;
  UserCardAnalyticContext& _userCardAnalyticContext;
  platform::IAttribution& _attribution;
  // A desktop has no id to give, so the installation makes one up and keeps it.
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

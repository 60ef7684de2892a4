// The player's login: the ids that it is made with, and what its answer has brought for the client.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/contracts/rewards.h"
#include "engine/meta/online/identifiers.h"
#include "platform/core/date_time.h"
#include "platform/device/preferences.h"
#include "platform/reactive/property.h"

namespace engine {
struct LoginResponse;
}

namespace client {

class FacebookIdManager;
class PlatformIdManager;
class PlayerIdentity;

// When, and with which version of the game, the player first logged in on this device.
class UserVersion {
 public:
  static constexpr platform::StoredKey FirstLoginDateKey = platform::OfPlayer("FirstLoginDateKey");
  static constexpr platform::StoredKey JoinUserBundleKey = platform::OfPlayer("JoinUserBundleKey");
  // Of older installations, and only read.
  static constexpr std::string_view JoinSprintPlayerPrefKey = "JoinSprintKey";

  // Reads both, or stores them if this is the first time.
  void SaveLoginFirstTime();

  platform::DateTime FirstTimeUserLogin() const { return _firstTimeUserLogin; }
  bool IsUserBeforeSprint11() const { return _versionUserJoined == BeforeSprint11; }

 private:
  static constexpr std::int32_t BeforeSprint11 = 1000;
  static constexpr std::int32_t Sprint11 = 1100;

  void SaveBundleVersion();

  std::optional<std::int32_t> _versionUserJoined;
  platform::DateTime _firstTimeUserLogin;
};

class LoginContext final : public engine::IIdentifiersCollectionProvider {
 public:
  LoginContext(PlayerIdentity& playerIdentity, PlatformIdManager& platformIdManager,
               FacebookIdManager& facebookIdManager)
      : _playerIdentity(playerIdentity), _platformIdManager(platformIdManager), _facebookIdManager(facebookIdManager) {}

  // After half a minute it reports that, and the login goes ahead with the ids that there are.
  platform::Task<> WaitForExternalLoginsWithTimeout();
  platform::Task<engine::IdentifiersCollection> GetIdentifiersCollection() override;
  // The player has signed in to the social network.
  platform::Observable<platform::Unit> FacebookChangeId() const;

  void Init(const engine::LoginResponse& loginResponse);

  // What follows needs this to be true.
  platform::ReadOnlyReactiveProperty<bool> DidLogin() const { return _didLogin; }
  // Levels beyond the last have its rewards.
  engine::ConcreteRewards GetPlayerRewardsFromLevel(std::int32_t playerLevelIndex) const;
  const client::UserVersion& UserVersion() const { return _userVersion; }

 private:
  PlayerIdentity& _playerIdentity;
  PlatformIdManager& _platformIdManager;
  FacebookIdManager& _facebookIdManager;
  client::UserVersion _userVersion;
  std::vector<engine::ConcreteRewards> _playerLevelRewards;
  platform::ReactiveProperty<bool> _didLogin;
};

}  // namespace client

// The player's login: the ids that the client sends, and the values that the answer contains for the client.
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

// The time of the player's first login on this device, and the version of the game at that time.
class UserVersion {
 public:
  static constexpr platform::StoredKey FirstLoginDateKey = platform::OfPlayer("FirstLoginDateKey");
  static constexpr platform::StoredKey JoinUserBundleKey = platform::OfPlayer("JoinUserBundleKey");
  // Written only by old versions of the game.
  static constexpr std::string_view JoinSprintPlayerPrefKey = "JoinSprintKey";

  // Reads both values. If this is the first login, stores them.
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
  struct Needs {
    PlayerIdentity& Identity;
    PlatformIdManager& PlatformId;
    FacebookIdManager& SocialId;
  };
  explicit LoginContext(const Needs& needs) : _needs(needs) {}

  // If the sign-ins take longer than half a minute, reports that and continues with the ids that are known.
  platform::Task<> WaitForExternalLoginsWithTimeout();
  platform::Task<engine::IdentifiersCollection> GetIdentifiersCollection() override;
  // Raised when the player has signed in to the social network.
  platform::Observable<platform::Unit> FacebookChangeId() const;

  void Init(const engine::LoginResponse& loginResponse);

  // The functions below may be used only when this is true.
  platform::ReadOnlyReactiveProperty<bool> DidLogin() const { return _didLogin; }
  // For levels above the last one, returns the last one's rewards.
  engine::ConcreteRewards GetPlayerRewardsFromLevel(std::int32_t playerLevelIndex) const;
  const client::UserVersion& UserVersion() const { return _userVersion; }

 private:
  const Needs _needs;
  client::UserVersion _userVersion;
  std::vector<engine::ConcreteRewards> _playerLevelRewards;
  platform::ReactiveProperty<bool> _didLogin;
};

}  // namespace client

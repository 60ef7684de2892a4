// The player's accounts outside of the game. If a sign-in fails, that is logged, and the sign-in counts as finished.
// Ids are never logged, because each of them is enough to download the player's save.
#pragma once

#include <optional>
#include <string>

#include "client/utils/data/player_pref_field.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/property.h"

namespace platform {
class IPlatformGameService;
class ISocialNetwork;
struct AuthStatusChange;
}  // namespace platform

namespace client {

class OverrideIDDeveloperController;

class ExternalIdManager {
 public:
  virtual ~ExternalIdManager() = default;

  // True when the sign-in has ended, even if it failed.
  platform::ReadOnlyReactiveProperty<bool> AuthFinished() const { return _authFinished; }
  platform::ReadOnlyReactiveProperty<std::optional<std::string>> Id() const { return _id; }
  virtual bool IsLoggedInSuccessfully() const { return !_id.Value().value_or("").empty(); }

 protected:
  void Finish(std::optional<std::string> id) {
    _id.Set(std::move(id));
    _authFinished.Set(true);
  }

 private:
  platform::ReactiveProperty<bool> _authFinished;
  platform::ReactiveProperty<std::optional<std::string>> _id;
};

// Signs in to the device's game service when the game starts, if the device has one.
class PlatformIdManager final : public ExternalIdManager,
                                public platform::IInitializable,
                                public platform::IDisposable {
 public:
  struct Needs {
    platform::Ptr<platform::IPlatformGameService> Service;
    OverrideIDDeveloperController& OverrideIds;
  };
  explicit PlatformIdManager(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override { _statusChanges.Dispose(); }
  // If it is called before AuthFinished is true, that is reported and the result is false.
  bool IsLoggedInSuccessfully() const override;

 private:
  void OnAuthStatusChange(const platform::AuthStatusChange& change);

  const Needs _needs;
  platform::Subscription _statusChanges;
};

// Signs in to the social network when the player asks for it. The device stores the account and logs in with it at each
// start, until somebody signs in with another. Only so does the game get the progress from the player's other devices.
class FacebookIdManager final : public ExternalIdManager,
                                public platform::IInitializable,
                                public platform::IDisposable {
 public:
  struct Needs {
    platform::Ptr<platform::ISocialNetwork> Network;
    OverrideIDDeveloperController& OverrideIds;
  };

  // Whether the game asks the network for an earlier sign-in when it starts. If not, the player can sign in again after
  // each start.
  static constexpr bool IsFacebookEnabled = false;

  explicit FacebookIdManager(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override { _resumptions.Dispose(); }
  // Always true if the network isn't asked.
  platform::ReadOnlyReactiveProperty<bool> FinishedAutoLogin() const { return _finishedAutoLogin; }
  platform::ReadOnlyReactiveProperty<bool> FbInitCompleted() const { return _fbInitCompleted; }

  platform::Task<> StartAutoLogin();
  platform::Task<> RequestFacebookLogin();

  // The id of the last account that signed in on this device, also before this start.
  std::optional<std::string> LatestId();
  void ForgetLatestId() { _latestUserId.Set(""); }

 private:
  platform::Task<> RetrieveLoginStatus();
  void Succeed(const std::string& userId);

  const Needs _needs;
  StringPlayerPrefField _latestUserId{OfDevice("LatestSocialSignIn")};
  platform::ReactiveProperty<bool> _finishedAutoLogin;
  platform::ReactiveProperty<bool> _fbInitCompleted;
  platform::Subscription _resumptions;
};

}  // namespace client

// The player's accounts outside the game. A sign-in that fails is logged and counts as finished. Each id alone fetches
// the player's save, so none is ever logged.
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

  // Well or badly.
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

// Signs in to the device's service for games at the start, where there is one.
class PlatformIdManager final : public ExternalIdManager,
                                public platform::IInitializable,
                                public platform::IDisposable {
 public:
  PlatformIdManager(platform::Ptr<platform::IPlatformGameService> service, OverrideIDDeveloperController& overrideIds)
      : _service(service), _overrideIDDeveloperController(overrideIds) {}

  void Initialize() override;
  void Dispose() override { _statusChanges.Dispose(); }
  // Asking before AuthFinished is reported, and false.
  bool IsLoggedInSuccessfully() const override;

 private:
  void OnAuthStatusChange(const platform::AuthStatusChange& change);

  platform::Ptr<platform::IPlatformGameService> _service;
  OverrideIDDeveloperController& _overrideIDDeveloperController;
  platform::Subscription _statusChanges;
};

// Signs in to the social network when the player asks for it. The account that this has led to is the device's from
// then on, until somebody else signs in: only so does each start bring what has been played on another device.
class FacebookIdManager final : public ExternalIdManager,
                                public platform::IInitializable,
                                public platform::IDisposable {
 public:
  // Whether the start asks the network for an earlier sign-in. Without that the player can sign in again at each start.
  static constexpr bool IsFacebookEnabled = false;

  FacebookIdManager(platform::Ptr<platform::ISocialNetwork> network, OverrideIDDeveloperController& overrideIds)
      : _network(network), _overrideIDDeveloperController(overrideIds) {}

  void Initialize() override;
  void Dispose() override { _resumptions.Dispose(); }
  // True from the start while the network isn't asked.
  platform::ReadOnlyReactiveProperty<bool> FinishedAutoLogin() const { return _finishedAutoLogin; }
  platform::ReadOnlyReactiveProperty<bool> FbInitCompleted() const { return _fbInitCompleted; }

  platform::Task<> StartAutoLogin();
  platform::Task<> RequestFacebookLogin();

  // Of whoever has signed in last, at whichever start.
  std::optional<std::string> LatestId();
  void ForgetLatestId() { _latestUserId.Set(""); }

 private:
  platform::Task<> RetrieveLoginStatus();
  void Succeed(const std::string& userId);

  platform::Ptr<platform::ISocialNetwork> _network;
  OverrideIDDeveloperController& _overrideIDDeveloperController;
  StringPlayerPrefField _latestUserId{OfDevice("LatestSocialSignIn")};
  platform::ReactiveProperty<bool> _finishedAutoLogin;
  platform::ReactiveProperty<bool> _fbInitCompleted;
  platform::Subscription _resumptions;
};

}  // namespace client

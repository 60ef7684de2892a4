/*
 * Signs the player in to the platform and to Facebook and reports each outcome through Finish,
 * with an id or with nothing. The platform manager waits for a status event, while the Facebook
 * manager first asks for an existing login and can later request one. Ids pass through OverrideIds
 * before they are handed out.
 */
#include "client/infra/identity/external_ids.h"

#include <fmt/format.h>

#include "client/analytics/debug/debug_switches.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/device/application_events.h"
#include "platform/services/sign_in.h"

namespace client {

using platform::Log;

namespace {

// For logs, which must not contain the result itself, because that has the player's id.
std::string_view OutcomeOf(const platform::SocialLoginResult& result) {
  // With neither an id nor an error, the result counts as cancelled.
  if (result.UserId) return "signed in";
  return result.Error ? "failed" : "cancelled";
}

}  // namespace

void PlatformIdManager::Initialize() {
  if (!_needs.Service || !_needs.Service->IsAvailable()) return Finish(std::nullopt);
  // Subscribed before Authenticate, so that a status reported during that call isn't missed.
  _statusChanges = _needs.Service->AuthStatusChanged.Add([this](const auto& change) { OnAuthStatusChange(change); });
  _needs.Service->Authenticate();
}

// While authentication is still running, the question is logged as an exception and answered with
// false.
bool PlatformIdManager::IsLoggedInSuccessfully() const {
  if (AuthFinished().Value()) return ExternalIdManager::IsLoggedInSuccessfully();
  CrashlyticsBridge::LogException("AuthFinished is not set yet, can't check if logged in successfully");
  return false;
}

void PlatformIdManager::OnAuthStatusChange(const platform::AuthStatusChange& change) {
  // An error outweighs the status, even if that says Authenticated.
  if (!change.Error && change.Status == platform::LocalPlayerAuthStatus::Authenticated)
    return Finish(_needs.OverrideIds.GetId(change.LocalPlayerId, engine::ExternalIdType::Platform));

  Log::Error(change.Error ? "Failed login with error : " + *change.Error
                          : "Failed login with result : " + platform::ToString(change.Status));
  Finish(std::nullopt);
}

void FacebookIdManager::Initialize() {
  if (IsFacebookEnabled) return StartAutoLogin().Forget();
  Log::Warning("Facebook was removed");
  // Without Facebook, all three states are completed at once, so nothing is left waiting for a
  // login.
  Finish(std::nullopt);
  _finishedAutoLogin.Set(true);
  _fbInitCompleted.Set(true);
}

platform::Task<> FacebookIdManager::StartAutoLogin() {
  if (!_needs.Network) {
    Log::Error("Failed to Initialize the Facebook SDK");
    co_return Finish(std::nullopt);
  }
  // Set before the login status is known: the automatic login finishes later, after
  // RetrieveLoginStatus.
  _fbInitCompleted.Set(true);
  _needs.Network->ActivateApp();
  _resumptions = platform::TheApplicationEvents().PauseChanged.Add([this](bool isPaused) {
    if (!isPaused) _needs.Network->ActivateApp();
  });
  co_await RetrieveLoginStatus();
  _finishedAutoLogin.Set(true);
}

platform::Task<> FacebookIdManager::RetrieveLoginStatus() {
  const platform::SocialLoginResult result = co_await _needs.Network->RetrieveLoginStatus();
  Log::Warning(fmt::format("FacebookIdManager::LoginStatusCallback {}", OutcomeOf(result)));
  if (result.UserId) co_return Succeed(*result.UserId);
  if (result.Error) {
    Log::Error("FacebookIdManager::Failed to retrieve login status automatically: " + *result.Error);
  } else {
    Log::Warning("FacebookIdManager::No current access token");
    // Only a clear answer that there is no login clears the stored id. After an error it stays,
    // and LatestId can still return it.
    ForgetLatestId();
  }
  Finish(std::nullopt);
}

std::optional<std::string> FacebookIdManager::LatestId() {
  const std::string& userId = _latestUserId.Value();
  if (userId.empty()) return std::nullopt;
  return _needs.OverrideIds.GetId(userId, engine::ExternalIdType::Facebook);
}

void FacebookIdManager::Succeed(const std::string& userId) {
  // Stores the id without the override, which LatestId applies at each read.
  _latestUserId.Set(userId);
  Finish(_needs.OverrideIds.GetId(userId, engine::ExternalIdType::Facebook));
}

platform::Task<> FacebookIdManager::RequestFacebookLogin() {
  if (IsLoggedInSuccessfully())
    co_return CrashlyticsBridge::LogException("Requested facebook login after auth finished");

  static constexpr std::string_view Permissions[] = {"public_profile", "email"};
  // Without a network this error stays in place, so the call ends in the branch for failures
  // below.
  platform::SocialLoginResult result{.Error = "this device has no social network"};
  if (_needs.Network) result = co_await _needs.Network->LogInWithReadPermissions(Permissions);
  Log::Warning(fmt::format("FacebookIdManager::AuthCallback {}", OutcomeOf(result)));

  if (result.UserId) {
    Succeed(*result.UserId);
  } else if (result.Error) {
    Log::Error("Error logging in to Facebook: " + *result.Error);
  } else {
    Log::Warning("User cancelled login");
  }
}

}  // namespace client

/*
 * Brings the player's login together: waits for the two external sign-ins, collects the ids for
 * the request, and takes over the values from the answer. The wait only limits the time, so the
 * collection holds whatever ids are known at that moment. Init must run before level rewards are
 * read, and it raises the login flag last, so that whoever reacts to the flag finds the rewards
 * and the join version in place.
 */
#include "client/infra/identity/login_context.h"

#include <fmt/format.h>

#include "client/infra/identity/external_ids.h"
#include "client/infra/identity/player_identity.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/data/build_info_asset.h"
#include "client/utils/data/json_pref_fields.h"
#include "engine/dto/responses/account_responses.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"
#include "platform/device/preferences.h"
#include "platform/reactive/await.h"

namespace client {

namespace {

constexpr float PlatformLoginTimeout = 30;  // seconds

std::optional<std::string> IdIfLoggedIn(const ExternalIdManager& account) {
  return account.IsLoggedInSuccessfully() ? account.Id().Value() : std::nullopt;
}

const char* LoginOutcome(const ExternalIdManager& account) {
  return account.IsLoggedInSuccessfully() ? "True" : "False";
}

}  // namespace

void UserVersion::SaveLoginFirstTime() {
  const auto now = [] { return platform::Application::Loop().UtcNow(); };
  _firstTimeUserLogin = StructPlayerPrefField<platform::DateTime>(FirstLoginDateKey, now).Value();
  SaveBundleVersion();
}

// Fixes the version in which the player joined, and the order of the cases matters. A stored
// version wins. Otherwise the older key decides: 1 gives 1000, which IsUserBeforeSprint11
// recognizes, and 0 gives 1100. This result isn't stored, so the older key must stay readable at
// later starts. Only when both keys are absent is the current version written.
void UserVersion::SaveBundleVersion() {
  auto& preferences = platform::PerApplication<platform::Preferences>();
  if (preferences.HasKey(JoinUserBundleKey)) {
    _versionUserJoined = preferences.GetInt(JoinUserBundleKey);
  } else if (preferences.HasKey(JoinSprintPlayerPrefKey)) {
    _versionUserJoined = preferences.GetInt(JoinSprintPlayerPrefKey) != 0 ? BeforeSprint11 : Sprint11;
  } else {
    _versionUserJoined = BuildInfoAsset::Instance()->BundleVersion;
    preferences.SetInt(JoinUserBundleKey, *_versionUserJoined);
  }
}

platform::Task<> LoginContext::WaitForExternalLoginsWithTimeout() {
  const platform::Task<> both = platform::WhenAll(
      {platform::WhenTrue(_needs.PlatformId.AuthFinished()), platform::WhenTrue(_needs.SocialId.AuthFinished())});
  // A true result means that the limit was reached. The helper's own log is off because the report
  // below also tells how each sign-in stands.
  if (both.IsCompleted() || !co_await AwaitWithTimeLimit(both, PlatformLoginTimeout, /*logIfTimeout=*/false)) co_return;

  CrashlyticsBridge::LogException(
      fmt::format("WaitForExternalLoginsWithTimeout: External logins timeout exceeded {} seconds\nPlatformIdManager: "
                  "{}\nFacebookIdManager: {}",
                  platform::TimeSpan::FromSeconds(PlatformLoginTimeout).ToString(), LoginOutcome(_needs.PlatformId),
                  LoginOutcome(_needs.SocialId)));
}

platform::Task<engine::IdentifiersCollection> LoginContext::GetIdentifiersCollection() {
  // The platform's id counts only if its sign-in succeeded in this start, but the social id is the
  // stored one, so an account from an earlier start is sent, too.
  co_return {_needs.Identity.DeviceId(), IdIfLoggedIn(_needs.PlatformId), _needs.SocialId.LatestId()};
}

// The first value that a subscriber would get is dropped, so an account that is already there
// raises nothing. If the values after it are absent, "" and "a", there is one event, for "a".
platform::Observable<platform::Unit> LoginContext::FacebookChangeId() const {
  return _needs.SocialId.Id()
      .Skip(1)
      .Where([](const std::optional<std::string>& id) { return id && !id->empty(); })
      .Select([](const std::optional<std::string>&) { return platform::Unit(); });
}

void LoginContext::Init(const engine::LoginResponse& loginResponse) {
  _playerLevelRewards = loginResponse.LevelUpRewardsDto.Rewards;
  _userVersion.SaveLoginFirstTime();
  _didLogin.Set(true);
}

engine::ConcreteRewards LoginContext::GetPlayerRewardsFromLevel(std::int32_t playerLevelIndex) const {
  if (!_didLogin.Value()) CrashlyticsBridge::LogException("GetPlayerRewardsFromLevel: is called before login");
  // Negative levels must be caught before the conversion to size_t, where -1 would become a huge
  // number and select the last entry. With three entries, level 1 gives the second and level 7
  // gives the third, as min(7, 2) is 2.
  if (_playerLevelRewards.empty() || playerLevelIndex < 0) return {};
  return _playerLevelRewards[std::min<std::size_t>(playerLevelIndex, _playerLevelRewards.size() - 1)];
}

}  // namespace client

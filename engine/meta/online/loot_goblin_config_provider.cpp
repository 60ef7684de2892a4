/*
 * Downloads a player's own settings for the loot goblin in the background and answers from a
 * cache, so that GetConfig never waits. The address in the save is the key:
 * OverrideLootGoblinConfig and BeginWith start a download for it, and GetConfig looks it up. A
 * null entry in the cache marks an address that is not tried again, and content's settings apply
 * then.
 */
#include "engine/meta/online/loot_goblin_config_provider.h"

#include <fmt/format.h>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/dto/responses/response.h"
#include "engine/foundations/http_status.h"
#include "engine/meta/online/connectivity.h"
#include "engine/model/player/player.h"
#include "engine/model/requests/account_requests.h"
#include "platform/async/main_loop.h"
#include "platform/async/time_limit.h"
#include "platform/core/json.h"
#include "platform/web/web_client.h"

namespace engine {

using platform::CancellationToken;
using platform::Ref;
using platform::Task;

namespace {

// For one attempt, not for all of them together.
constexpr std::chrono::milliseconds RemoteConfigTimeout{2500};
constexpr int SecondsAfterEachFailedDownload[] = {1, 2, 4, 8, 10, 60, 60, 60, 60, 60};

}  // namespace

const LootGoblinConfig& LootGoblinConfigProvider::GetConfig(const Player& player) const {
  if (const std::optional<std::string>& uri = player.PersonalConfigOverrides.LootGoblinRemoteConfigUri) {
    const auto cached = _cachedRemoteConfigs.find(*uri);
    // An entry can exist and be null, so finding it is not enough.
    if (cached != _cachedRemoteConfigs.end() && cached->second) return *cached->second;
  }
  return *_content.GameConfig().LootGoblinConfig;
}

Ref<BaseNonGameResponse> LootGoblinConfigProvider::OverrideLootGoblinConfig(
    Player& player, const OverrideLootGoblinConfigRequest& request) {
  std::optional<std::string>& uri = player.PersonalConfigOverrides.LootGoblinRemoteConfigUri;
  uri = request.NewConfigUri.empty() ? std::nullopt : std::optional(request.NewConfigUri);
  // The answer doesn't wait for the download. An address that was loaded before applies at once.
  if (uri && !_cachedRemoteConfigs.contains(*uri)) StartConfigLoadingTask(*uri);
  return platform::Make<BaseNonGameResponse>();
}

void LootGoblinConfigProvider::BeginWith(const Player& player) {
  const std::optional<std::string>& uri = player.PersonalConfigOverrides.LootGoblinRemoteConfigUri;
  if (uri && !uri->empty()) StartConfigLoadingTask(*uri);
}

void LootGoblinConfigProvider::StartConfigLoadingTask(const std::string& uri) {
  // The new source is in place before the old one is cancelled, so the token below belongs to the
  // new download.
  std::exchange(_download, platform::CancellationSource()).Cancel();
  TryLoadConfig(uri, _download.Token()).Forget();
}

// Takes the address by value, because the player's copy may change while the download runs.
Task<> LootGoblinConfigProvider::TryLoadConfig(std::string uri, CancellationToken cancellationToken) {
  if (_cachedRemoteConfigs.contains(uri)) co_return;
  for (const int seconds : SecondsAfterEachFailedDownload) {
    try {
      const Ref<const LootGoblinConfig> config = co_await Download(uri, cancellationToken);
      // Settings that are null without a reading error are logged and stored, and not tried again.
      // Errors throw and lead to another attempt.
      if (!config) _debug.Log("failed to deserialize loot goblin config from uri: " + uri, DebugMessageType::Error);
      _cachedRemoteConfigs[uri] = config;
      co_return;
    } catch (const std::exception& exception) {
      // A cancelled download must stop before it uses any member, because the provider's
      // destructor cancels too.
      cancellationToken.ThrowIfCancelled();
      _debug.Log(exception);
    }
    co_await _loop.Delay(std::chrono::seconds(seconds), cancellationToken);
  }
  // Keeps later calls from starting the ten attempts again, as long as this provider lives.
  _cachedRemoteConfigs[uri] = nullptr;
}

// Throws for a bad status, unreadable JSON or a time limit that has passed, and TryLoadConfig then
// treats them alike.
Task<Ref<const LootGoblinConfig>> LootGoblinConfigProvider::Download(std::string uri, CancellationToken token) {
  const platform::TimeLimit limit(_loop, RemoteConfigTimeout, token);
  const platform::WebResponse answer = co_await _httpClientProvider.HttpClient.Send({.Url = uri}, limit.Token());
  if (!answer.IsSuccessful()) {
    throw platform::Exception("The loot goblin's settings did not come: " +
                              (answer.Error.empty() ? HttpStatusName(answer.StatusCode) : answer.Error));
  }
  Ref<const LootGoblinConfig> config;
  const std::vector<platform::JsonProblem> problems = platform::ReadJson(answer.Body, config);
  if (!problems.empty()) {
    throw platform::Exception(
        fmt::format("The loot goblin's settings cannot be read. {}: {}", problems[0].Path, problems[0].Message));
  }
  // Runs don't check these settings, so they must pass the same checks as content.
  if (config) config->AssertSetupValidity(_container.GetInstance<IAssertTool>(), _container, config);
  co_return config;
}

}  // namespace engine

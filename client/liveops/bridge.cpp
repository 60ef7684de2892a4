/*
 * Passes the game's calls on to the live operations service and keeps two things of its own: the
 * player id last handed over, and whether start-up has finished. Initialize has to run to its end
 * before SetLanguage has any effect, since until then SetLanguage only reports an error. An
 * unsuccessful answer to the state request becomes an exception, while a successful one without
 * data reaches the caller as an empty optional.
 */
#include "client/liveops/bridge.h"

#include <fmt/format.h>

#include "client/contracts/service_settings.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/log.h"

namespace client {

using platform::Task;

Task<> KinoaBridge::Initialize(std::string engineId, std::string language) {
  co_await _needs.LiveOps.Initialize({.GameId = _needs.Settings.LiveOpsGameId,
                                      .GameToken = _needs.Settings.LiveOpsGameToken,
                                      .AllowsPersonalData = true,
                                      .LogsOnlyWarnings = true,
                                      .NetworkTimeout = NetworkRequestsTimeout,
                                      .MaxAttempts = 3,
                                      .Tick = std::chrono::milliseconds(60000),
                                      .ValidatesEvents = true});
  co_await InitializeMessaging();
  SetNewEnginePlayerID(std::move(engineId));
  _needs.LiveOps.SetLanguage(std::move(language));
  // Set last, so if an awaited step above throws, the flag stays false and later language changes
  // are reported instead of passed on.
  _isInitialized = true;
}

void KinoaBridge::SetLanguage(const std::string& language) {
  if (_isInitialized) return _needs.LiveOps.SetLanguage(language);
  CrashlyticsBridge::LogException("Tried to change language when KinoaBridge is not initialized");
}

void KinoaBridge::SetNewEnginePlayerID(std::string engineId) {
  // The service gets the id before it is moved into the field, because engineId can't be relied on
  // after the move.
  _needs.LiveOps.SetPlayerId(engineId);
  _playerId = std::move(engineId);
}

Task<std::optional<KinoaVarnholdPlayerState>> KinoaBridge::GetPlayerState() {
  const auto answer = co_await _needs.LiveOps.GetPlayerState();
  if (!answer.IsSuccessful()) throw platform::Exception("Kinoa OnPlayerStateReceived response failed");
  // Without data, default identifiers stand in, so that the log text can still be built.
  const auto ids = answer.Data.value_or(KinoaVarnholdPlayerState()).Identifiers;
  platform::Log::Info(
      fmt::format("The actual Player State received successfully: True.\n"
                  R"(Player ID: "{}", Native ID: "{}", Facebook ID: "{}", Google ID: "{}", Apple ID: "{}", )"
                  R"(Extra ID 1: "{}", Extra ID 2: "{}", Extra ID 3: "{}")",
                  answer.Data ? _playerId : "", ids.NativeId, ids.FacebookId, ids.GoogleId, ids.AppleId, ids.ExtraId1,
                  ids.ExtraId2, ids.ExtraId3));
  co_return answer.Data;
}

}  // namespace client

// What goes to the report server: all that is stored of the player, so that whoever reads a report can play the request
// again that led to it.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/async/task.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"

namespace platform {
class IWebClient;
}

namespace client {

class PlayerIdentity;
struct ServiceSettings;

// The texts are as they are stored, unread.
struct UserReportExtraData : platform::Object {
  std::string PlayerData;
  std::string GameData;
  std::optional<std::string> PlayerProfile;
  std::optional<std::string> ClientServerSyncBackLog;
  std::optional<std::string> NotificationQueue;
  platform::DateTime UtcTime;
  std::int32_t Seed = 0;
  std::optional<std::string> TournamentEndDate;
  std::optional<std::string> TournamentScoresLocalCache;
  std::string Ids;

  // Of this moment.
  static platform::Ref<UserReportExtraData> Create(PlayerIdentity& playerIdentity, std::int32_t seed);
  std::string ToJson() const;

  static void Describe(platform::Description<UserReportExtraData>& type);
};

// A report as it was posted or mailed, compressed or not. Absent, and logged, for a text that holds none.
platform::Ref<UserReportExtraData> LoadUserReport(std::string report);

class CrashReportDataSendController {
 public:
  CrashReportDataSendController(platform::IWebClient& web, const ServiceSettings& settings)
      : _web(web), _settings(settings) {}

  // True when the server has answered, whatever it said. Nothing is tried again.
  platform::Task<bool> SendCrashData(std::int64_t playerIdAsLong, std::string requestId, std::int64_t time,
                                     std::string blob, std::string logs);

 private:
  platform::IWebClient& _web;
  const ServiceSettings& _settings;
};

}  // namespace client

// The data that is sent to the report server. It contains everything that is stored about the player, so that
// developers can repeat the request that has failed.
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

// The texts are exactly as they are stored.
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

  // Creates a report with the present data.
  static platform::Ref<UserReportExtraData> Create(PlayerIdentity& playerIdentity, std::int32_t seed);
  std::string ToJson() const;

  static void Describe(platform::Description<UserReportExtraData>& type);
};

// Reads a report, compressed or not, as it was sent to the server or by mail. If the text contains none, logs that and
// returns nothing.
platform::Ref<UserReportExtraData> LoadUserReport(std::string report);

class CrashReportDataSendController {
 public:
  struct Needs {
    platform::IWebClient& Web;
    const ServiceSettings& Settings;
  };
  explicit CrashReportDataSendController(const Needs& needs) : _needs(needs) {}

  // Returns true if the server has answered, even with an error. Never tries again.
  platform::Task<bool> SendCrashData(std::int64_t playerIdAsLong, std::string requestId, std::int64_t time,
                                     std::string blob, std::string logs);

 private:
  const Needs _needs;
};

}  // namespace client

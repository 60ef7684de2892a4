/*
 * Gathers the saved records and ids that describe a player's state, uploads them and reads such a
 * report back. Create takes the records as raw text, and ToJson writes them under the names given
 * in Describe. LoadUserReport goes the opposite way, from Base64 through unzipping and the marker
 * to the JSON. SendCrashData gets the state already packed as a blob and posts it with the logs to
 * the configured address.
 */
#include "client/reporting/crashes/report_data.h"

#include <fmt/format.h>

#include "client/contracts/service_settings.h"
#include "client/infra/identity/player_identity.h"
#include "client/integration/store/raw_game_data.h"
#include "client/utils/extensions/value_extensions.h"
#include "client/utils/logs/compression_utils.h"
#include "client/utils/logs/debug_log_history.h"
#include "client/utils/serialization/json_util.h"
#include "platform/async/application.h"
#include "platform/core/description.h"
#include "platform/core/json.h"
#include "platform/core/log.h"
#include "platform/web/web_client.h"

namespace client {

namespace {

// Limits the time for which a bug report shows the loading screen.
constexpr std::chrono::seconds ReportTimeout{10};

// The body of the upload. The strings in Describe are its JSON keys, so a field can be renamed
// without changing what the server gets, but a string can't.
struct SendRequestData {
  std::int64_t PlayerIdAsLong = 0;
  std::string RequestId;
  std::int64_t RequestIdAsLong = 0;
  std::int64_t Timestamp = 0;
  std::string Blob;
  std::string Logs;

  static void Describe(platform::Description<SendRequestData>& type) {
    type.Member<&SendRequestData::PlayerIdAsLong>("_playerIdAsLong")
        .Member<&SendRequestData::RequestId>("_requestId")
        .Member<&SendRequestData::RequestIdAsLong>("_requestIdAsLong")
        .Member<&SendRequestData::Timestamp>("_timestamp")
        .Member<&SendRequestData::Blob>("_blob")
        .Member<&SendRequestData::Logs>("_logs");
  }
};

// An empty record becomes nullopt. Create uses this for the optional members, while PlayerData and
// GameData keep the text even if it is empty.
std::optional<std::string> RawDataIfAny(SavedRecord record) {
  std::string text = GetRawData(record);
  return text.empty() ? std::nullopt : std::optional(std::move(text));
}

// Returns the input itself if it can't be unzipped, so that LoadUserReport also accepts a report
// that was only Base64 encoded. Only platform::Exception leads to this; other exceptions pass to
// the caller.
std::string UnzipIfZipped(const std::string& bytes) {
  try {
    return CompressionUtils::Unzip(bytes);
  } catch (const platform::Exception& error) {
    platform::Log::Info("Unable to unzip report: " + error.Message());
    return bytes;
  }
}

}  // namespace

void UserReportExtraData::Describe(platform::Description<UserReportExtraData>& type) {
  using Data = UserReportExtraData;
  // The strings are the keys in the JSON of a report. If one changes, the member can no longer be
  // filled from reports written before.
  type.Named("Assets.Scripts.Debugging.UserReportExtraData", "Game")
      .Member<&Data::PlayerData>("c")
      .Member<&Data::GameData>("d")
      .Member<&Data::PlayerProfile>("PlayerProfile")
      .Member<&Data::ClientServerSyncBackLog>("ClientServerSyncBackLog")
      .Member<&Data::NotificationQueue>("NotificationQueue")
      .Member<&Data::UtcTime>("t")
      .Member<&Data::Seed>("s")
      .Member<&Data::TournamentEndDate>("TournamentEndDate")
      .Member<&Data::TournamentScoresLocalCache>("TournamentScoresLocalCache")
      .Member<&Data::Ids>("Ids");
}

// Reads the records at the moment of the call. To show the state before a request, it must run
// before that request changes them.
platform::Ref<UserReportExtraData> UserReportExtraData::Create(PlayerIdentity& playerIdentity, std::int32_t seed) {
  const auto data = platform::Make<UserReportExtraData>();
  data->PlayerData = GetRawData(SavedRecord::Player);
  data->GameData = GetRawData(SavedRecord::Games);
  data->PlayerProfile = RawDataIfAny(SavedRecord::PlayerProfile);
  data->ClientServerSyncBackLog = RawDataIfAny(SavedRecord::ClientServerSyncBackLog);
  data->NotificationQueue = RawDataIfAny(SavedRecord::NotificationQueue);
  data->UtcTime = platform::Application::Loop().UtcNow();
  data->Seed = seed;
  data->TournamentEndDate = RawDataIfAny(SavedRecord::TournamentEndDate);
  data->TournamentScoresLocalCache = RawDataIfAny(SavedRecord::TournamentScores);
  data->Ids = fmt::format("IDs:\nLast Known Real ID: {}\nReal ID: {}\nDevice ID: {}\nPlatform ID: {}\nFacebook ID: {}",
                          playerIdentity.LastKnownPlayerId(), playerIdentity.RealPlayerId(), playerIdentity.DeviceId(),
                          playerIdentity.PlatformSpecificId(), playerIdentity.FacebookId());
  return data;
}

std::string UserReportExtraData::ToJson() const { return platform::WriteJson(*this); }

// Returns null, after logging the reason, if the report can't be decoded or parsed, so the caller
// must test the result.
platform::Ref<UserReportExtraData> LoadUserReport(std::string report) {
  // Removes trailing whitespace before decoding. For "abc" and a line break the last other
  // character is at 2, so erasing starts at 3. For text of whitespace alone npos + 1 wraps to 0
  // and everything is erased.
  report.erase(report.find_last_not_of(" \t\r\n") + 1);
  try {
    std::string text = UnzipIfZipped(CompressionUtils::Base64UrlDecode(std::move(report)));
    const std::string_view marker = DebugLogHistory::ExtraDataMarkerV2;
    // Drops everything up to the end of the last marker. A marker of 4 characters at position 10
    // removes the first 14. Without a marker the whole text is read as JSON.
    if (const std::size_t at = text.rfind(marker); at != text.npos) text.erase(0, at + marker.size());
    const auto data = platform::Make<UserReportExtraData>();
    JsonUtil::PopulateObject(text, *data);
    return data;
  } catch (const std::exception& error) {
    platform::Log::Error("Unable to parse userReportExtraData: " + platform::DescribeException(error));
    return nullptr;
  }
}

platform::Task<bool> CrashReportDataSendController::SendCrashData(std::int64_t playerIdAsLong, std::string requestId,
                                                                  std::int64_t time, std::string blob,
                                                                  std::string logs) {
  if (_needs.Settings.ReportAddress.empty()) co_return false;
  // The id is empty if a report is made before the first request. It is then sent as 0 and not
  // hashed.
  const std::int64_t requestIdAsLong = requestId.empty() ? 0 : ToGuidAsLongHashCode(requestId);
  // The request id is copied, because the log line after the wait still needs it. The blob and the
  // logs can be moved, as they aren't used again.
  const SendRequestData data{playerIdAsLong, requestId, requestIdAsLong, time, std::move(blob), std::move(logs)};
  const platform::WebResponse response = co_await _needs.Web.Send({.Method = platform::HttpMethod::Post,
                                                                   .Url = _needs.Settings.ReportAddress,
                                                                   .Headers = {{"Content-Type", "application/json"}},
                                                                   .Body = WriteJson(data, platform::JsonLayout::Wire),
                                                                   .Timeout = ReportTimeout});
  // A status of 0 means that no response came, and is logged as 408. Any other status counts as
  // answered, so even a 500 returns true.
  const bool isAnswered = response.StatusCode != 0;
  platform::Log::Warning(fmt::format("Sent Crash Data {0} {1} {2} {3} {4}", playerIdAsLong, requestId, time,
                                     isAnswered ? response.StatusCode : 408, response.Error));
  co_return isAnswered;
}

}  // namespace client

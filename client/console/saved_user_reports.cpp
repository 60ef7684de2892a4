/*
 * Decodes a stored report and writes its records over those of the device. ScrambleUserId fills
 * ParsedData, which is what TryReplaceLocalSave takes. The replacement goes through one table
 * twice, first to check and then to write, so an unreadable record is found before anything has
 * changed.
 */
#include "client/console/saved_user_reports.h"

#include <algorithm>

#include "client/integration/store/raw_game_data.h"
#include "client/reporting/crashes/report_data.h"
#include "client/utils/logs/debug_log_history.h"
#include "platform/core/description.h"
#include "platform/core/log.h"

namespace client {

void SavedUserReportsRawReport::Describe(platform::Description<SavedUserReportsRawReport>& type) {
  type.Member<&SavedUserReportsRawReport::Title>("_title").Member<&SavedUserReportsRawReport::Data>("_data");
}

void SavedUserReportsRawReport::ScrambleUserId() {
  // ParsedData also marks the work as done. If decoding failed it is still empty, so the next call
  // tries again with the unchanged Data.
  if (ParsedData) return;
  ParsedData = LoadUserReport(Data);
  if (ParsedData) Data = DebugLogHistory::GetReportString(ParsedData->ToJson());
}

void SavedUserReports::Describe(platform::Description<SavedUserReports>& type) {
  type.Member<&SavedUserReports::Reports>("_reports");
}

bool TryReplaceLocalSave(const UserReportExtraData& report) {
  using enum SavedRecord;
  // A record that is absent from the report becomes an empty text, so absent and empty records are
  // treated alike.
  const std::pair<SavedRecord, std::string> records[] = {
      {Player, report.PlayerData},
      {Games, report.GameData},
      {NotificationQueue, report.NotificationQueue.value_or("")},
      {PlayerProfile, report.PlayerProfile.value_or("")},
      {ClientServerSyncBackLog, report.ClientServerSyncBackLog.value_or("")},
      {TournamentScores, report.TournamentScoresLocalCache.value_or("")},
      {TournamentEndDate, report.TournamentEndDate.value_or("")},
  };
  // Only the player is required. A report without tournament scores passes, but one with an empty
  // PlayerData is refused as a whole.
  const auto isSound = [](const auto& record) {
    return record.second.empty() ? record.first != Player : IsValidRawData(record.first, record.second);
  };
  if (!std::ranges::all_of(records, isSound)) {
    platform::Log::Error("The report's save cannot be read");
    return false;
  }
  for (const auto& [record, text] : records) {
    // A record that the report lacks is deleted, because the device's old one would belong to a
    // different player.
    if (text.empty()) {
      DeleteRawData(record);
    } else {
      ForceSetRawData(record, text);
    }
  }
  return true;
}

}  // namespace client

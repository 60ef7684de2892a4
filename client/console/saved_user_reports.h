// Players' saves that came with bug reports, for testers to load: data/saved_user_reports.yaml.
#pragma once

#include <string>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/object.h"
#include "platform/core/ref.h"

namespace client {

struct UserReportExtraData;

struct SavedUserReportsRawReport {
  std::string Title;
  std::string Data;  // the text that LoadUserReport reads
  // Absent until Data has been decoded, or if it contains no report.
  platform::Ref<UserReportExtraData> ParsedData = {};

  // Decodes the report and stores it as text again. Does this only once.
  void ScrambleUserId();

  static void Describe(platform::Description<SavedUserReportsRawReport>& type);
};

struct SavedUserReports final : platform::Object {
  std::vector<SavedUserReportsRawReport> Reports;

  static void Describe(platform::Description<SavedUserReports>& type);
};

// Replaces everything that the device has stored about its player by the report's records. The game must restart at
// once afterwards. If a record can't be read, that is logged and nothing changes.
bool TryReplaceLocalSave(const UserReportExtraData& report);

}  // namespace client

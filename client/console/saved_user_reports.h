// Players' saves that testers can load, as they came with a bug report: data/saved_user_reports.yaml.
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
  std::string Data;  // for LoadUserReport
  // Once it has been decoded; absent if it holds none.
  platform::Ref<UserReportExtraData> ParsedData = {};

  // Decodes the report and stores it anew as text, but only the first time.
  void ScrambleUserId();

  static void Describe(platform::Description<SavedUserReportsRawReport>& type);
};

struct SavedUserReports final : platform::Object {
  std::vector<SavedUserReportsRawReport> Reports;

  static void Describe(platform::Description<SavedUserReports>& type);
};

// Puts the report's records in place of all that the device has stored of its player; the game must restart at once. If
// any of them cannot be read, that is logged and nothing changes.
bool TryReplaceLocalSave(const UserReportExtraData& report);

}  // namespace client

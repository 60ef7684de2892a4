/*
 * Makes one entry for each stored report, with two ways to load it. Both handlers first have the
 * report decoded and stop if that gives nothing. The local way overwrites the device's records,
 * switches to new login ids and requests a restart. The cloud way passes the parsed player to the
 * cloud save and raises CloudSaveLoaded, without a restart.
 */
#include "client/console/load_user_page.h"

#include "client/analytics/debug/debug_switches.h"
#include "client/integration/account/cloud_save.h"
#include "client/integration/store/raw_game_data.h"
#include "client/reporting/crashes/report_data.h"
#include "engine/model/player/player.h"
#include "platform/core/json.h"
#include "platform/core/log.h"
#include "platform/device/application_events.h"
#include "platform/scene/assets.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using LoadUserPage = DevConsoleLoadUserController;

void LoadUserPage::Describe(Description<LoadUserPage>& type) {
  type.Members<&LoadUserPage::_prefab, &LoadUserPage::_container>();
}

void LoadUserPage::Awake() {
  // This is the page's own copy, which decoding changes. The handlers below keep references to its
  // elements, so the vector must not be resized or reassigned after the loop.
  _reports = LoadAsset<SavedUserReports>("saved_user_reports")->Reports;
  if (_reports.empty()) Log::Error("Unable to load");
  for (SavedUserReportsRawReport& report : _reports) {
    Node& entry = _prefab.Instantiate(*_container);
    entry.Find("name")->Get<Label>()->SetText(report.Title);
    entry.Find("load")->Get<Button>()->Clicked.Add([this, &report] { OnLoadClicked(report); }).AddTo(UntilDestroyed());
    entry.Find("loadCloud")
        ->Get<Button>()
        ->Clicked.Add([this, &report] { OnCloudClicked(report); })
        .AddTo(UntilDestroyed());
  }
}

void LoadUserPage::OnLoadClicked(SavedUserReportsRawReport& report) const {
  report.ScrambleUserId();
  // If the report is refused, the ids stay as they are and no restart is requested.
  if (!report.ParsedData || !TryReplaceLocalSave(*report.ParsedData)) return;
  // Logs in with new ids. Otherwise the tester's own account could have a later save, which would replace the loaded
  // one.
  _needs->OverrideIds.GenerateRandomID();
  _needs->OverrideIds.SetOverrideLoginIds(true);
  TheApplicationEvents().WantsToRestart = true;
}

void LoadUserPage::OnCloudClicked(SavedUserReportsRawReport& report) {
  report.ScrambleUserId();
  const Ref<UserReportExtraData> data = report.ParsedData;
  if (!data) return;
  // Checked before parsing, so that an unreadable player reaches neither the cloud save nor the
  // event's listeners.
  if (!IsValidRawData(SavedRecord::Player, data->PlayerData)) return Log::Error("The report's player cannot be read");
  Ref<engine::Player> player;
  ReadJson(data->PlayerData, player);
  // The task isn't awaited, so listeners of the event below can't rely on it having finished.
  _needs->CloudSave.HandleFakeCloudSaveData(player).Forget();
  CloudSaveLoaded.Invoke();
}

}  // namespace client

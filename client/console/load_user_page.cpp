#include "client/console/load_user_page.h"

#include "client/analytics/debug/debug_switches.h"
#include "client/console/saved_user_reports.h"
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
  const Ref<const SavedUserReports> saved = LoadAsset<SavedUserReports>("saved_user_reports");
  if (saved->Reports.empty()) Log::Error("Unable to load");
  for (const auto& [title, report] : saved->Reports) {
    Node& entry = _prefab.Instantiate(*_container);
    entry.Find("name")->Get<Label>()->SetText(title);
    entry.Find("load")->Get<Button>()->Clicked.Add([this, report] { OnLoadClicked(report); }).AddTo(UntilDestroyed());
    entry.Find("loadCloud")
        ->Get<Button>()
        ->Clicked.Add([this, report] { OnCloudClicked(report); })
        .AddTo(UntilDestroyed());
  }
}

void LoadUserPage::OnLoadClicked(const std::string& report) const {
  const Ref<UserReportExtraData> data = LoadUserReport(report);
  if (!data || !TryReplaceLocalSave(*data)) return;
  // The tester's own account may have a later save, which would take over again.
  _overrideIds->GenerateRandomID();
  _overrideIds->SetOverrideLoginIds(true);
  TheApplicationEvents().WantsToRestart = true;
}

void LoadUserPage::OnCloudClicked(const std::string& report) {
  const Ref<UserReportExtraData> data = LoadUserReport(report);
  if (!data) return;
  if (!IsValidRawData(SavedRecord::Player, data->PlayerData)) return Log::Error("The report's player cannot be read");
  Ref<engine::Player> player;
  ReadJson(data->PlayerData, player);
  _loadPlayerCloudSave->HandleFakeCloudSaveData(player).Forget();
  CloudSaveLoaded.Invoke();
}

}  // namespace client

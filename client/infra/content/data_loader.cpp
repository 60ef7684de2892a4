#include "client/infra/content/data_loader.h"

#include "client/analytics/debug/debug_switches.h"
#include "client/analytics/user_card.h"
#include "client/infra/content/data_holder.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/logs/execution_time_logger.h"
#include "platform/scene/problems.h"
#include "platform/services/crash_reporting.h"

namespace client {
namespace {

// The tests do this for the game's own content; a tester can have it done for any.
void LogWhatAssetsLack(const VarnholdDataHolder& holder) {
  platform::Problems problems;
  holder.Check(problems);
  for (const std::string& problem : problems.Lines()) EditorDebug::LogInfo(DebugFeature::AssetValidation, problem);
}

}  // namespace

std::unique_ptr<VarnholdDataHolder> DataLoader::Read(const std::string& folder) {
  const platform::Hold timer = ExecutionTimeLogger::Create(ExecutionTimeLogType::TimingLoadDataHolder);
  return VarnholdDataHolder::Read(folder);
}

void DataLoader::Load(std::unique_ptr<VarnholdDataHolder> content, bool hasTutorial) {
  if (!hasTutorial) content->Content.LeaveOutTutorial();
  if (EditorDebug::IsEnabled(DebugFeature::AssetValidation)) LogWhatAssetsLack(*content);

  const std::string economyTitle = content->GameConfig.EconomyTitle();
  _userCard.AddToUserCard(UserCardInfoType::EconomyTitle, economyTitle);
  TellCrashReporting(economyTitle).Forget();
  _resourceProvider.SetData(std::move(content));
}

platform::Task<> DataLoader::TellCrashReporting(std::string economyTitle) {
  co_await CrashlyticsBridge::AwaitReady();
  _crashReporting.SetCustomKey("EconomyTitle", economyTitle);
}

}  // namespace client

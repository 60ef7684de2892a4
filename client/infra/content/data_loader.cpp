/*
 * Decides which content the game runs with and hands it to the resources. Load reads the content
 * of the build as a reserve, updates the catalogue if there is a connection, and then tries to
 * load the downloaded bundle. EndsWell logs failures of the online steps, so that they lead to the
 * reserve and not to a failed start. _didSetDataHolderData makes sure that data is set only once,
 * whichever source is first. Requests of the content system pass through WebRequestOverride, which
 * can lead them to the content of an A/B test.
 */
#include "client/infra/content/data_loader.h"

#include <fmt/format.h>

#include "client/analytics/ab_testing.h"
#include "client/analytics/debug/debug_config.h"
#include "client/analytics/debug/debug_switches.h"
#include "client/analytics/user_card.h"
#include "client/contracts/service_settings.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/data_holder.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/logs/execution_time_logger.h"
#include "engine/foundations/game_container.h"
#include "engine/module.h"
#include "platform/core/files.h"
#include "platform/scene/problems.h"
#include "platform/services/crash_reporting.h"

namespace client {

using platform::Hold;
using platform::IContentSystem;
using platform::Task;
using Phase = ExecutionTimeLogType;

namespace {

// The label under which LoadAssets looks for the bundle in the catalogue.
constexpr char DataHolderLabel[] = "DataHolder";
constexpr float AbTestingPatience = 10;   // seconds
constexpr float DataHolderPatience = 20;  // seconds

void Trace(std::string_view text) { EditorDebug::LogInfo(DebugFeature::AbTesting, text); }

// Logs missing pictures and terms. Tests check the game's own content, and testers can use this for any other.
void LogWhatAssetsLack(const VarnholdDataHolder& holder) {
  platform::Problems problems;
  holder.Check(problems);
  for (const std::string& problem : problems.Lines()) EditorDebug::LogInfo(DebugFeature::AssetValidation, problem);
}

// Throws for missing pictures and terms in downloaded content, and for anything else with which the engine couldn't
// start.
void ThrowIfFaulty(VarnholdDataHolder& holder) {
  // Tries the content out in a container of its own, which is dropped afterwards, so the running
  // game doesn't notice a failure. Read has already thrown for problems in the files, so what the
  // reports add here comes from LoadInto.
  platform::Problems problems;
  holder.Check(problems);
  engine::DefaultGameContainer services;
  engine::RegisterEngine(services, platform::Application::Loop());
  holder.Content.LoadInto(services);
  for (const engine::ContentFileReport& report : holder.Content.Reports) problems.AddAt("content", report.ToString());
  problems.ThrowIfAny();
}

// Turns a time-out, for which AwaitWithTimeLimit gives true, into an exception, so that EndsWell
// can treat it like any other failure.
Task<> InTime(Task<> task, float seconds) {
  if (co_await AwaitWithTimeLimit(task, seconds, /*logIfTimeout=*/false))
    throw platform::Exception(fmt::format("It has taken more than {} seconds", seconds));
}

// Reports a task that fails, and returns false.
Task<bool> EndsWell(Task<> task, std::string complaint) {
  try {
    co_await task;
    co_return true;
  } catch (const platform::CancelledException&) {
    // Cancelling isn't a failure to recover from. It has to end the callers too, or Load would go
    // on with its next step.
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error, std::move(complaint));
    co_return false;
  }
}

Task<> AwaitAbTesting() {
  const Hold timing = ExecutionTimeLogger::Create(Phase::TimingAbTestingControllerWaitForInstance);
  Trace("HandleAbTesting #2");
  // The controller may not exist yet, so instance() is used only after this wait.
  co_await AbTestingController::WaitForInstance();
  co_await AbTestingController::instance()->AwaitReady();
  Trace("HandleAbTesting #3");
}

std::string GetUrlPathOverride() {
  DebugConfigController& debug = *DebugConfigController::instance();
  // A tester's override goes before the A/B test's value, but only in debug mode and if it isn't
  // empty.
  if (!debug.IsDebugMode().Value() || debug.AbTestOverride().empty())
    return AbTestingController::instance()->GetValueString(AbTestType::DataHolderUrlOverride);
  platform::Log::Error("URL Override for ABTest: " + debug.AbTestOverride());
  return debug.AbTestOverride();
}

std::string WebRequestOverride(std::string url) {
  Trace("WebRequestOverride #1");
  if (!url.starts_with("http://") && !url.starts_with("https://")) return url;
  const std::string pathOverride = GetUrlPathOverride();
  if (pathOverride.empty() || pathOverride == "/") return url;

  // The path begins at the first slash after the three characters of "://" and ends before a query
  // or fragment, which stay as they are. If there is no such slash or mark, find gives npos, and
  // min turns that into the end of the address.
  const std::size_t begin = std::min(url.find('/', url.find("://") + 3), url.size());
  const std::size_t length = std::min(url.find_first_of("?#", begin), url.size()) - begin;
  const std::string path = url.substr(begin, length);
  Trace("WebRequestOverride #2 pathOverride" + pathOverride);
  Trace("WebRequestOverride #3 originalPath" + path);
  url.replace(begin, length, DataLoader::ModifyPathWithOverride(path, pathOverride));
  platform::Log::Info(fmt::format("Path Override: {0} URI: {1}", pathOverride, url));
  return url;
}

}  // namespace

DataLoader::DataLoader(const Needs& needs) : _needs(needs) {}

Task<> DataLoader::Load() {
  Trace("Load #1");
  // Reads the content of the build first, while the first check for a connection is under way, because nearly all
  // players need it.
  Hold timing = ExecutionTimeLogger::Create(Phase::TimingLoadDataHolder);
  auto shipped = VarnholdDataHolder::Read(_needs.Settings.ContentFolder.empty() ? platform::SourcePath("content")
                                                                                : _needs.Settings.ContentFolder);
  // Ends the timing here, so that it doesn't include the waits for the network below.
  timing = {};
  // Set before the first request, so that a failed check of the catalogue is reported as well.
  _needs.ContentSystem.SetExceptionHandler([](const std::string& operation, const std::exception& exception) {
    CrashlyticsBridge::LogException(exception, "ResourceManagerExceptionHandler " + operation);
  });
  // If the newest catalogue can't be downloaded, the one of the last start is used.
  if (co_await _needs.Internet.HasInternetConnectionAtStart())
    co_await EndsWell(HandleAbTesting(), "Unable to load DataHolder");
  // Also runs without a connection, because the bundle may be stored from an earlier start.
  co_await EndsWell(InTime(LoadDataHolder(), DataHolderPatience), "Unable to load DataHolder");
  // The flag decides, not the result of EndsWell: LoadAssets also ends well if the catalogue lacks
  // the label, and then it has loaded nothing.
  if (!_didSetDataHolderData) SetDataHolderData(std::move(shipped));
}

Task<> DataLoader::HandleAbTesting() {
  Trace("HandleAbTesting #1");
  const bool isReady =
      co_await EndsWell(InTime(AwaitAbTesting(), AbTestingPatience), "Unable to wait for AbTestingController.instance");
  // Until the service is ready, the override isn't known, so the catalogue isn't checked and the
  // stored one stays in use.
  if (isReady) co_await OverrideLoadingPath();
}

Task<> DataLoader::OverrideLoadingPath() {
  const Hold timing = ExecutionTimeLogger::Create(Phase::TimingAbTestingControllerOverrideLoadingPath);
  Trace("OverrideLoadingPath #1");
  // Must come before the check, because the request for the catalogue has to be rewritten too.
  _needs.ContentSystem.SetWebRequestOverride(WebRequestOverride);
  const std::vector<std::string> catalogs = co_await _needs.ContentSystem.CheckForCatalogUpdates();
  Trace("OverrideLoadingPath #2");
  if (catalogs.empty()) co_return;
  platform::Log::Warning(fmt::format("Updating Catalogs: {0}", catalogs.size()));
  co_await _needs.ContentSystem.UpdateCatalogs(catalogs);
}

// Replaces the third part from the end and keeps the last two. With the override variant_b,
// /content/live/1/catalogue.json has the parts "", content, live, 1 and catalogue.json, and
// becomes /content/variant_b/1/catalogue.json.
std::string DataLoader::ModifyPathWithOverride(std::string_view originalPath, std::string_view pathOverride) {
  std::vector<std::string_view> parts(1);
  // After the last slash, find gives npos: substr then takes the rest, no further part is added,
  // and the loop ends.
  for (std::size_t begin = 0, end = 0; end != originalPath.npos; begin = end + 1) {
    end = originalPath.find('/', begin);
    parts.back() = originalPath.substr(begin, end - begin);
    if (end != originalPath.npos) parts.emplace_back();
  }
  // The count is capped, so that a path with fewer parts doesn't lead to a position before the
  // first.
  const auto beforeLast = [&](std::size_t count) { return parts.end() - std::min(count, parts.size()); };
  return fmt::format("{}/{}/{}", fmt::join(parts.begin(), beforeLast(3), "/"), pathOverride,
                     fmt::join(beforeLast(2), parts.end(), "/"));
}

Task<> DataLoader::LoadDataHolder() {
  Trace("LoadDataHolder #1");
  // The callback holds this, so the loader must outlive the download.
  return _needs.ContentSystem.LoadAssets(DataHolderLabel, [this](const auto& files) { HandleAssetLoaded(files); });
}

void DataLoader::HandleAssetLoaded(const IContentSystem::Files& files) {
  // Checks this before reading the files, because reading would make a running game stutter.
  if (_didSetDataHolderData) return platform::Log::Error(fmt::format("Tried to set data twice: {0}", DataHolderLabel));
  auto dataHolder = VarnholdDataHolder::Read(files);
  // Must come before the data is set. An exception passes through LoadAssets to EndsWell, and Load
  // then uses the content of the build.
  ThrowIfFaulty(*dataHolder);
  SetDataHolderData(std::move(dataHolder));
}

void DataLoader::SetDataHolderData(std::unique_ptr<VarnholdDataHolder> dataHolder) {
  Trace("SetDataHolderData #1");
  _didSetDataHolderData = true;
  // Without the tutorial, new players start in the first normal world.
  if (!_needs.Settings.HasTutorial) dataHolder->Content.LeaveOutTutorial();
  if (EditorDebug::IsEnabled(DebugFeature::AssetValidation)) LogWhatAssetsLack(*dataHolder);

  // Read before the holder is moved to the resources, as dataHolder is null after that.
  const std::string economyTitle = dataHolder->GameConfig.EconomyTitle();
  _needs.UserCard.AddToUserCard(UserCardInfoType::EconomyTitle, economyTitle);
  // Isn't awaited, so that the start doesn't depend on crash reporting. The task has its own copy
  // of the title, because it may outlast this method.
  TellCrashReporting(economyTitle).Forget();
  _needs.Resources.SetData(std::move(dataHolder));
}

Task<> DataLoader::TellCrashReporting(std::string economyTitle) {
  co_await CrashlyticsBridge::AwaitReady();
  _needs.CrashReporting.SetCustomKey("EconomyTitle", economyTitle);
}

}  // namespace client

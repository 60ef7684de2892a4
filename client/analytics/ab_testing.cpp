/*
 * Loads settings from a remote service once and answers lookups by key, converted to the type that
 * the caller wants. Load hands over the defaults, waits for the fetch, and then releases those who
 * wait in AwaitReady. A lookup tries the service first and falls back to the same table of
 * defaults, so it can be made at any time, even before loading has ended.
 */
#include "client/analytics/ab_testing.h"

#include <fmt/format.h>

#include <charconv>

#include "client/analytics/debug/debug_switches.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/services/game_analytics.h"
#include "platform/services/remote_config.h"

namespace client {
namespace {

platform::TypedParameters AbTestDefaults() {
  using enum AbTestType;
  using platform::ToString;
  return {{ToString(IapPackageType), "com.tarnzel.quillmere.remove_ads2"},
          {ToString(AdSpinInterval), 60},
          {ToString(MaxEnergy), 5},
          {ToString(EnergyRechargeTimeInMinutes), 30},
          {ToString(EnergyRefillGemPrice), 100},
          {ToString(DataHolderUrlOverride), ""},
          {ToString(TestName), ""},
          {ToString(StartingAnimationSpeed), 0.36}};
}

// Converts through text, because a server may send any value as text. Absent if the text isn't a T.
template <class T>
std::optional<T> SettingAs(const platform::TypedValue& value) {
  const std::string text = std::visit([](const auto& kind) { return fmt::to_string(kind); }, value);
  if constexpr (std::is_same_v<T, std::string>) {
    return text;
  } else if constexpr (std::is_same_v<T, bool>) {
    // The exact words come first, then numbers: "1" and "0.5" are true, "0" is false, and "yes" is
    // absent.
    if (text == "true" || text == "false") return text == "true";
    const auto number = SettingAs<double>(value);
    return number ? std::optional(*number != 0) : std::nullopt;
  } else {
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be used up, so for an integer "60" gives 60, but "60s" and "5.5" are
    // absent. A number too large for T is absent too.
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
  }
}

// Waits until the call ends, even if it fails, because the service then answers with the values that it has.
platform::Task<> AfterEndOf(platform::Task<> call) {
  // Taken before the wait, because the code after it may run on another thread until it has
  // switched back to the loop.
  platform::MainLoop& loop = platform::Application::Loop();
  try {
    co_await call;
  } catch (const std::exception&) {
    // Failures are ignored, because they are common without a network, and the defaults are used then.
  }
  co_await loop.SwitchToLoop();
}

}  // namespace

// Failures while waiting are swallowed by AfterEndOf, so _isInit becomes true even if the fetch
// fails. It stays false if an exception arises outside that wait, for example when a call throws
// before it returns its task.
platform::Task<> AbTestingController::Load() {
  co_await CrashlyticsBridge::AwaitReady();
  try {
    co_await AfterEndOf(_needs->RemoteConfig.SetDefaults(AbTestDefaults()));
    EditorDebug::LogInfo(DebugFeature::AbTesting, "#1 The defaults are set");
    co_await AfterEndOf(_needs->RemoteConfig.FetchAndActivate());
    EditorDebug::LogInfo(DebugFeature::AbTesting, "#2 The fetch has ended");
    _isInit = true;
  } catch (const std::exception& error) {
    platform::Log::Exception(error);
  }
  // Stands after the try block, so that waiting code goes on even if loading failed. It must
  // follow the change of _isInit, or a waiter could still read the defaults.
  _readySource.Give();
  if (_isInit) PostLoad();
}

void AbTestingController::PostLoad() {
  const std::string name = GetValueString(AbTestType::TestName);
  if (name.empty()) return;
  platform::Log::Warning("PostLoad: " + name);
  _needs->GameAnalytics.CustomEvent("AB Test", {{"Name", name}});
}

template <class T>
T AbTestingController::GetValue(AbTestType key) const {
  const std::string_view name = platform::NameOf(key);
  try {
    // Asks the service only after loading. A remote value that can't be converted counts as
    // absent, and the search goes on below.
    if (const auto remote = _isInit ? SettingAs<T>(_needs->RemoteConfig.GetValue(name)) : std::nullopt) return *remote;
  } catch (const std::exception&) {
    // Keeps the default value.
  }
  for (const auto& [known, value] : AbTestDefaults()) {
    // A default of another type gives an empty value: 0.36 read as an integer is 0.
    if (known == name) return SettingAs<T>(value).value_or(T());
  }
  CrashlyticsBridge::Log(fmt::format("Attempted to get A/B tested key which doesn't have a default value: {0}", name));
  return T();
}

// The template's body is visible only in this file, so callers elsewhere need these four
// functions, which also fix the types that can be asked for.
std::string AbTestingController::GetValueString(AbTestType key) const { return GetValue<std::string>(key); }
std::int64_t AbTestingController::GetValueLong(AbTestType key) const { return GetValue<std::int64_t>(key); }
bool AbTestingController::GetValueBoolean(AbTestType key) const { return GetValue<bool>(key); }
double AbTestingController::GetValueDouble(AbTestType key) const { return GetValue<double>(key); }

}  // namespace client

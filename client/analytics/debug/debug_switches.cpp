/*
 * Keeps testers' switches in player prefs and rewrites login ids. LogInfo asks for its feature's
 * switch first, so a disabled feature writes nothing. The id controller holds a tester number and
 * an on/off state, and GetId mixes that number into the caller's id while the state is on.
 * GenerateRandomID replaces the number, which changes the ids that later calls of GetId return.
 */
#include "client/analytics/debug/debug_switches.h"

#include "platform/core/description.h"
#include "platform/core/random.h"

namespace client {
namespace {

std::string KeyOf(DebugFeature feature) { return "DebugFeature" + platform::ToString(feature); }

std::int32_t DrawTesterNumber() { return platform::Random::Range(0, 10'000'000); }

// Returns null for a type without a case. GetId takes this as the sign to report the type and keep
// the id as it is.
const char* SuffixOf(engine::ExternalIdType type) {
  switch (type) {
    case engine::ExternalIdType::Anonymous:
      return "_DeviceID";
    case engine::ExternalIdType::Platform:
      return "_PlatformID";
    case engine::ExternalIdType::Facebook:
      return "_FacebookID";
  }
  return nullptr;
}

}  // namespace

bool EditorDebug::IsEnabled(DebugFeature feature) { return PlayerPrefUtil::GetBoolean(KeyOf(feature), false); }

void EditorDebug::SetEnabled(DebugFeature feature, bool isEnabled) {
  PlayerPrefUtil::SetBoolean(OfDevice(KeyOf(feature)), isEnabled);
}

void EditorDebug::LogInfo(DebugFeature feature, std::string_view text, platform::Log::Context context) {
  if (IsEnabled(feature)) platform::Log::Info(fmt::format("{}: {}", platform::NameOf(feature), text), context);
}

OverrideIDDeveloperController::OverrideIDDeveloperController()
    : _randomID(OfDevice("DebugModeController::RandomID"), DrawTesterNumber) {}

// With the number 42, the Anonymous id "abc" becomes "OVERRIDE_abc_42__DeviceID". The result stays
// the same until the number changes, so the device comes back as the same player.
std::string OverrideIDDeveloperController::GetId(std::string id, engine::ExternalIdType externalIdType) {
  if (!_isOverridingPreviousLoginIDs.Value()) return id;
  if (const char* const suffix = SuffixOf(externalIdType))
    return fmt::format("OVERRIDE_{0}_{1}_{2}", id, _randomID.Value(), suffix);
  CrashlyticsBridge::LogException(
      fmt::format(" {0} is not supported for override.", platform::ToString(externalIdType)));
  return id;
}

// GetId reads the live property, which takes the saved value only at construction. So both are
// set: one acts at once, the other after a restart.
void OverrideIDDeveloperController::SetOverrideLoginIds(bool isOverriding) {
  _isOverridingPreviousLoginIDs.Set(isOverriding);
  _savedOverridePreviousLoginId.Set(isOverriding);
}

void OverrideIDDeveloperController::GenerateRandomID() { _randomID.Set(DrawTesterNumber()); }

}  // namespace client

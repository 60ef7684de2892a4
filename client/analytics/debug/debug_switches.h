// Switches for testers. They keep their state when the game restarts.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "client/utils/data/json_pref_fields.h"
#include "engine/model/enumerations/player_types.h"
#include "platform/core/log.h"
#include "platform/reactive/property.h"

namespace client {

enum class DebugFeature : std::int32_t { AbTesting, AssetValidation };
constexpr auto ValuesOf(DebugFeature) {
  return platform::Enumeration<DebugFeature::AbTesting, DebugFeature::AssetValidation>;
}

// Switches for additional logging and checks. All of them are off at first.
class EditorDebug {
 public:
  static bool IsEnabled(DebugFeature feature);
  static void SetEnabled(DebugFeature feature, bool isEnabled);
  static void LogInfo(DebugFeature feature, std::string_view text, platform::Log::Context context = {});
};

// Changes the ids with which the player logs in, so that a device can log in as a new player.
class OverrideIDDeveloperController {
 public:
  OverrideIDDeveloperController();

  platform::ReadOnlyReactiveProperty<bool> IsOverridingPreviousLoginIDs() const {
    return _isOverridingPreviousLoginIDs;
  }
  std::string GetId(std::string id, engine::ExternalIdType externalIdType);
  void SetOverrideLoginIds(bool isOverriding);
  // Chooses new ids, so that the device logs in as another new player.
  void GenerateRandomID();

 private:
  StructPlayerPrefField<std::int32_t> _randomID;
  BooleanPlayerPrefField _savedOverridePreviousLoginId{OfDevice("DebugModeController::OverrideLoginIDs")};
  platform::ReactiveProperty<bool> _isOverridingPreviousLoginIDs{_savedOverridePreviousLoginId.Value()};
};

}  // namespace client

// The testers' switches, which outlast a restart and mostly take effect with it.
#pragma once

#include "client/analytics/debug/debug_switches.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/component.h"

namespace platform {
class Button;
class Toggle;
}  // namespace platform

namespace client {

class ServerConfig;

// Whom the device logs in as, and where.
class DevConsoleCloudControlController final : public platform::Component {
 public:
  void Inject(OverrideIDDeveloperController& overrideIds, ServerConfig& serverConfig);

  static void Describe(platform::Description<DevConsoleCloudControlController>& type);

 private:
  void Start() override;
  void OnOverrideLoginIdValueChanged(bool isOn) const;
  // All goes but the switches.
  void OnClearPrefsAndRestartClick() const;

  platform::Weak<platform::Button> _clearPrefsAndRestart;
  platform::Weak<platform::Button> _generateRandomUserId;
  platform::Weak<platform::Toggle> _setServerConfigToDevUrl;
  platform::Weak<platform::Toggle> _disablePreviousIDToggle;

  platform::Ptr<OverrideIDDeveloperController> _overrideIDDeveloperController;
  platform::Ptr<ServerConfig> _serverConfig;
};

class DevConsoleDebugFeatureController final : public platform::Component {
 public:
  static void Describe(platform::Description<DevConsoleDebugFeatureController>& type);

 private:
  void Start() override;

  platform::OrderedMap<DebugFeature, platform::Weak<platform::Toggle>> _toggles;
};

}  // namespace client

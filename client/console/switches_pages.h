// Switches for testers. They keep their state when the game restarts, and most take effect only then.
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

// Chooses the ids and the server with which the device logs in.
class DevConsoleCloudControlController final : public platform::Component {
 public:
  struct Needs {
    OverrideIDDeveloperController& OverrideIds;
    ServerConfig& Server;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<DevConsoleCloudControlController>& type);

 private:
  void Start() override;
  void OnOverrideLoginIdValueChanged(bool isOn) const;
  // Deletes all preferences except these switches.
  void OnClearPrefsAndRestartClick() const;

  platform::Weak<platform::Button> _clearPrefsAndRestart;
  platform::Weak<platform::Button> _generateRandomUserId;
  platform::Weak<platform::Toggle> _setServerConfigToDevUrl;
  platform::Weak<platform::Toggle> _disablePreviousIDToggle;

  platform::Late<Needs> _needs;
};

class DevConsoleDebugFeatureController final : public platform::Component {
 public:
  static void Describe(platform::Description<DevConsoleDebugFeatureController>& type);

 private:
  void Start() override;

  platform::OrderedMap<DebugFeature, platform::Weak<platform::Toggle>> _toggles;
};

}  // namespace client

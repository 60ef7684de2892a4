// Debug mode. Every build has it. Seven quick taps in a corner switch it on or off, and it stays so after a restart.
// While it is on, a column shows the buttons that other code has added. A scene includes all of this with `use:
// debug/debug_config`.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "client/utils/data/player_pref_field.h"
#include "client/utils/scene/singleton.h"
#include "platform/async/main_loop.h"
#include "platform/reactive/property.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
}

namespace client {

class OverrideIDDeveloperController;

class DebugConfigCanvas final : public platform::Component {
 public:
  static constexpr int ClicksAmount = 7;
  static constexpr std::chrono::seconds ClicksTime{2};

  platform::Event<> DebugModeRequestChange;

  void ShowDebugMode(bool isDebugMode);
  // The button is removed when the subscription ends.
  platform::Subscription AddButton(std::string title, std::function<void()> onClick);

  static void Describe(platform::Description<DebugConfigCanvas>& type);

 private:
  void Awake() override;
  void CountTap();

  platform::Weak<platform::Button> _button;
  platform::Weak<platform::Node> _devModeIndicator;
  platform::Weak<platform::Node> _buttonsContainer;
  platform::Template<platform::Button> _buttonPrefab;
  std::optional<platform::MainLoop::Duration> _firstTapTime;
  int _taps = 0;
};

class DebugConfigController final : public VxSingleton<DebugConfigController> {
 public:
  struct Needs {
    OverrideIDDeveloperController& OverrideIds;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::ReadOnlyReactiveProperty<bool> IsDebugMode() const { return _isDebugMode; }
  // The source of the content in debug mode. Empty for the usual one.
  const std::string& AbTestOverride() { return _abTestOverride.Value(); }
  void SetAbTestUrlOverride(std::string text) { _abTestOverride.Set(std::move(text)); }
  platform::Subscription AddButton(std::string title, std::function<void()> onClick);
  void SetOverrideLoginIds(bool isOverriding);

  static void Describe(platform::Description<DebugConfigController>& type);

 private:
  void InternalInit() override;

  platform::Weak<DebugConfigCanvas> _debugConfigCanvas;
  platform::Late<Needs> _needs;
  platform::ReactiveProperty<bool> _isDebugMode;
  BooleanPlayerPrefField _savedIsDebugMode{OfDevice("DebugModeController::IsDebug")};
  StringPlayerPrefField _abTestOverride{OfDevice("DebugModeController::AbTestOverride")};
};

}  // namespace client

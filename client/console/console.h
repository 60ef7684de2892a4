// The testers' console: clocks, currency, recording, and pages that change which player the device logs in as. Every
// build contains it, and any player can find debug mode. So the console shows nothing until the access code is typed.
// Its digest is a setting, and without that setting nothing unlocks the console.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/model/enumerations/reward_types.h"
#include "platform/async/task.h"
#include "platform/core/date_time.h"
#include "platform/core/ordered_map.h"
#include "platform/reactive/property.h"
#include "platform/scene/component.h"

namespace platform {
class Button;
class InputField;
class Label;
}  // namespace platform

namespace client {

class DevConsoleLoadUserController;

// The console's line about the next advert between stages.
std::string DescribeInterstitialCountdown(bool areRemoved, std::optional<std::int32_t> seconds);

// When the console is hidden, the access code stays typed, and a changed clock is still sent to the server.
class DevConsoleController final : public platform::Component {
 public:
  void Close();

  static void Describe(platform::Description<DevConsoleController>& type);

 private:
  template <class Service>
  Service& Get() const;
  void Awake() override;
  void OnClick(platform::Button& button, std::function<void()> action);
  void ConnectClock();
  void ConnectRecording();
  void ConnectInterstitialTimer();
  void ConnectAbTestOverride();
  void OnPasswordValueChanged(const std::string& text);
  platform::Task<> AddCurrency(engine::MetaGameResourceType type);
  void LogOutFromFacebook();

  platform::Weak<platform::InputField> _password;
  platform::Weak<platform::Node> _passwordProtectedContainer;
  platform::Weak<platform::Button> _closeButton;
  platform::OrderedMap<std::int32_t, platform::Weak<platform::Button>> _clockButtons;  // by the minutes that each adds
  platform::Weak<platform::Button> _resetOffset;
  platform::Weak<platform::Label> _offsetText;
  platform::Weak<platform::Button> _addHardCurrencyButton;
  platform::Weak<platform::Button> _addSoftCurrencyButton;
  platform::Weak<platform::Button> _smartLookRecorderButton;
  platform::Weak<platform::Node> _recordIndicatorArea;
  platform::Weak<platform::Label> _interstitialAdsTimerText;
  platform::Weak<platform::InputField> _abTestOverrideInput;
  platform::Weak<platform::Button> _openLoadUser;
  platform::Weak<platform::Button> _closeLoadUser;
  platform::Weak<DevConsoleLoadUserController> _devConsoleLoadUserController;

  platform::ReactiveProperty<platform::TimeSpan> _offset;  // as requested; the server may have refused it
  platform::Subscription _logOutButton;
  std::optional<platform::Hold> _forcedRecording;
};

// Adds the debug button that opens the console. The console is created only then, so that it costs players nothing.
class DevConsoleInstaller final : public platform::Component {
 private:
  void Start() override;
  void ShowConsole();

  platform::Weak<platform::Node> _console;
};

}  // namespace client

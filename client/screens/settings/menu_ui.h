// The settings menu: volumes, speed and effects, the language, a new run, and links. It stays loaded when a run closes.
#pragma once

#include <string>

#include "client/utils/scene/auto_initializable.h"
#include "client/utils/scene/singleton.h"

namespace platform {
class Button;
class ILinkOpener;
class ILocalNotifications;
class Slider;
class Toggle;
}  // namespace platform

namespace client {

class GameSettingsController;
class IGameController;
class RunEnd;
class ScenesController;
class UiFader;
class UserReportController;
class VxTextTemplate;
struct GameSettings;
struct ServiceSettings;

class MenuUI final : public VxSingleton<MenuUI>, public IAutoInitializable {
 public:
  struct Needs {
    GameSettingsController& Settings;
    ScenesController& Scenes;
    platform::Ptr<IGameController> Runs;
    platform::Ptr<RunEnd> End;
    platform::ILinkOpener& Links;
    const ServiceSettings& Addresses;
    UserReportController& UserReports;
    const platform::ILocalNotifications& Device;
  };
  void Inject(const Needs& needs);
  void Initialize() override;
  void Dispose() override { _disposables.DisposeItemsAndClear(); }

  void Show();
  void Hide();

  static void Describe(platform::Description<MenuUI>& type);

 private:
  void ConnectSettings();
  void ConnectButtons();
  // Hides the button if it has no address.
  void ConnectLink(platform::Button& button, const std::string& address);
  void Set(const GameSettings& settings);
  bool HasRunToReplace() const;
  platform::Task<> OnNewGameClicked();

  platform::Weak<UiFader> _fader;
  platform::Weak<platform::Slider> _musicVolume;
  platform::Weak<platform::Slider> _sfxVolume;
  platform::Weak<platform::Slider> _animationSpeed;
  platform::Weak<platform::Toggle> _vibrate;
  platform::Weak<platform::Toggle> _jackpotEffects;
  platform::Weak<platform::Toggle> _notifications;
  platform::Weak<platform::Node> _notificationToggleArea;  // hidden if the device doesn't allow notifications
  platform::Weak<platform::Button> _closeButton;
  platform::Weak<platform::Button> _newGameButton;
  platform::Weak<platform::Button> _selectLanguageButton;
  platform::Weak<platform::Button> _bugReportButton;
  platform::Weak<platform::Button> _discordButton;
  platform::Weak<platform::Button> _redditButton;
  platform::Weak<platform::Button> _privacyPolicyButton;
  platform::Weak<VxTextTemplate> _versionTextTemplate;

  platform::Late<Needs> _needs;
  // These belong to a run, and the menu exists longer.
  platform::Weak<IGameController> _gameController;
  platform::Weak<RunEnd> _runEnd;
  platform::DisposalList _disposables;
};

// Opens the menu when the Button on its node is pressed.
class SettingsButton final : public platform::Component {
  void Start() override;
};

}  // namespace client

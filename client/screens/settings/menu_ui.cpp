/*
 * Connects the menu's controls to the game settings in both directions, and its buttons to what
 * they start. Initialize wires everything into _disposables, and Show then refreshes only what
 * depends on the run and the device. Values from the controls go to GameSettingsController, whose
 * changes come back through Set. A new run is offered only while the end of the present one is
 * free to take, and the tap must then really take it.
 */
#include "client/screens/settings/menu_ui.h"

#include "client/contracts/run/game_controller.h"
#include "client/contracts/service_settings.h"
#include "client/events/game_events.h"
#include "client/reporting/crashes/user_report_controller.h"
#include "client/run/machine/run_end.h"
#include "client/screens/level_up/hero_level_up.h"
#include "client/screens/rewards/unlock_sequence.h"
#include "client/screens/settings/language_popup.h"
#include "client/state/settings/game_settings.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/data/build_info_asset.h"
#include "platform/scene/component_type.h"
#include "platform/services/link_opener.h"
#include "platform/services/local_notifications.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/slider.h"

namespace client {

namespace {

// True for scenes that would stay open when the run closes, such as the shop. They would cover the new run, and their
// rewards would have no counters to fly to.
bool WouldOutlastTheRun(SceneName scene) {
  using namespace SceneConsts;
  // These may be open without standing in the way of a new run, so they are let through before the
  // parent is looked at.
  constexpr std::array outOfTheWay = {Game,   TopBar,   NavigationBar, LoadingScreen,
                                      Toasts, Tutorial, HeroLevelUp,   UnlockSequenceScreen};
  if (std::ranges::count(outOfTheWay, scene) != 0) return false;
  const platform::Ptr<platform::Scene> open = platform::TheScenes().Find(scene);
  // A scene that isn't found, or whose parent is not the global scene, doesn't count.
  return open && open->Parent().Get() == &platform::TheScenes().Global();
}

}  // namespace

void MenuUI::Describe(platform::Description<MenuUI>& type) {
  type.Base<SingletonBase>()
      .Members<&MenuUI::_fader, &MenuUI::_musicVolume, &MenuUI::_sfxVolume, &MenuUI::_animationSpeed, &MenuUI::_vibrate,
               &MenuUI::_jackpotEffects, &MenuUI::_notifications, &MenuUI::_notificationToggleArea,
               &MenuUI::_closeButton, &MenuUI::_newGameButton, &MenuUI::_selectLanguageButton,
               &MenuUI::_bugReportButton, &MenuUI::_discordButton, &MenuUI::_redditButton,
               &MenuUI::_privacyPolicyButton, &MenuUI::_versionTextTemplate>();
}

void MenuUI::Inject(const Needs& needs) {
  _needs = needs;
  // Later code uses these weak fields and not _needs, because the menu can outlive both objects
  // and must be able to test for that.
  _gameController = _needs->Runs;
  _runEnd = _needs->End;
}

void MenuUI::Initialize() {
  ConnectSettings();
  ConnectButtons();
  _versionTextTemplate->SetParams(BuildInfoAsset::Instance()->Version);
  // A starting run removes the menu at once, without the rolling that Hide uses.
  EventBus::Subscribe<NewGameStartingEvent>([this](const auto&) { _fader->HideImmediate(); }).AddTo(_disposables);
}

void MenuUI::Show() {
  // Decided only when the menu opens. The run can end while it is visible, so OnNewGameClicked has
  // to check again.
  _newGameButton->GetNode().SetActive(HasRunToReplace());
  // Asked at each opening, because the player can change the permission outside the game.
  _notificationToggleArea->SetActive(_needs->Device.Permission() == platform::NotificationPermission::Authorized);
  _fader->Display().Forget();
}

void MenuUI::Hide() { RollUp(*_fader).Forget(); }

void MenuUI::ConnectSettings() {
  using Settings = GameSettingsController;
  // Serves sliders and toggles alike, since the handler accepts either type of value and
  // std::invoke calls the given member function on the settings. The member pointer is captured by
  // value, because the handler outlives this method.
  const auto connect = [this](const auto& control, auto change) {
    control->ValueChanged.Add([this, change](auto value) { std::invoke(change, _needs->Settings, value); })
        .AddTo(_disposables);
  };
  connect(_musicVolume, &Settings::OnMusicVolumeChanged);
  connect(_sfxVolume, &Settings::OnSfxVolumeChanged);
  connect(_animationSpeed, &Settings::OnAnimationSpeedChanged);
  connect(_vibrate, &Settings::OnVibrateChanged);
  connect(_jackpotEffects, &Settings::OnJackpotEffectChanged);
  connect(_notifications, &Settings::OnNotificationChanged);
  // An override can change the speed to be shown while the stored settings stay the same, so both
  // are watched.
  MergeWithoutReturnValue(_needs->Settings.ActiveGameSettings(), _needs->Settings.AnimationSpeedOverride())
      .Subscribe([this] { Set(_needs->Settings.ActiveGameSettings().Value()); })
      .AddTo(_disposables);
}

void MenuUI::Set(const GameSettings& settings) {
  // Setting without notifying keeps these writes from running the handlers of ConnectSettings,
  // which would send each value back as if the player had chosen it.
  _musicVolume->SetValueWithoutNotify(settings.MusicVolume);
  _sfxVolume->SetValueWithoutNotify(settings.SoundEffectsVolume);
  _vibrate->SetIsOnWithoutNotify(settings.VibrationsEnabled);
  _jackpotEffects->SetIsOnWithoutNotify(settings.IsJackpotEnabled);
  _notifications->SetIsOnWithoutNotify(settings.NotificationsEnabled);
  // Read from the controller and not from the argument, so that an override is included. While
  // there is one, the slider can't be moved.
  _animationSpeed->SetValueWithoutNotify(_needs->Settings.AnimationSpeed());
  _animationSpeed->SetInteractable(!_needs->Settings.AnimationSpeedOverride().Value());
}

void MenuUI::ConnectButtons() {
  _closeButton->Clicked.Add([this] { Hide(); }).AddTo(_disposables);
  // A click handler can't wait for a task, so the tasks here are started and left to run.
  _newGameButton->Clicked.Add([this] { OnNewGameClicked().Forget(); }).AddTo(_disposables);
  _selectLanguageButton->Clicked.Add([this] { ShowSelectLanguagePopup(_needs->Scenes).Forget(); }).AddTo(_disposables);
  _bugReportButton->Clicked.Add([this] { _needs->UserReports.SendUserReport("Menu UI").Forget(); }).AddTo(_disposables);
  ConnectLink(*_discordButton, _needs->Addresses.DiscordLink);
  ConnectLink(*_redditButton, _needs->Addresses.RedditLink);
  ConnectLink(*_privacyPolicyButton, _needs->Addresses.PrivacyPolicyLink);
}

void MenuUI::ConnectLink(platform::Button& button, const std::string& address) {
  button.GetNode().SetActive(!address.empty());
  // The address is copied into the handler, which lives longer than the reference.
  button.Clicked.Add([this, address] { _needs->Links.Open(address); }).AddTo(_disposables);
}

// False if the run is being ended already, because the code that does so also starts the next run.
bool MenuUI::HasRunToReplace() const {
  // The pointer is tested first, because it is empty when there is no run. One blocking scene is
  // enough for false: with a free run end, Game and TopBar alone give true, but adding a shop
  // under the global scene gives false.
  return _runEnd && !_runEnd->IsTaken() && std::ranges::none_of(_needs->Scenes.OpenedScenesIndex(), WouldOutlastTheRun);
}

platform::Task<> MenuUI::OnNewGameClicked() {
  Hide();
  // Takes the run's end, because the run may have ended while the menu was open.
  const platform::Hold end = _runEnd->Take();
  // If the end was already taken, the Hold is empty and the tap only closes the menu. Otherwise
  // the Hold lasts until StartNewGame has finished, so nobody else can take the end meanwhile.
  if (end) co_await _gameController->StartNewGame({.ToHandleGameOver = true});
}

void SettingsButton::Start() {
  // The menu is looked up at each press, so it needn't exist yet when this button starts.
  GetNode().Get<platform::Button>()->Clicked.Add([] { MenuUI::instance()->Show(); }).AddTo(UntilDestroyed());
}

}  // namespace client

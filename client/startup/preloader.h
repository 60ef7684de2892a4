// Starts the game: loads the content, logs the player in, and opens the last run or a new one. If any of that fails,
// the splash screen shows the reason and a button to quit.
#pragma once

#include "client/contracts/active_game_status.h"
#include "client/utils/scene/singleton.h"

namespace engine {
struct LoginResponse;
}

namespace platform {
class Label;
}

namespace client {

class PreloaderSceneController final : public VxSingleton<PreloaderSceneController> {
 public:
  static void Describe(platform::Description<PreloaderSceneController>& type);

 private:
  // Start-up uses nearly all services, but each only once. So it gets them where it needs them instead of injecting
  // them.
  template <class Service>
  Service& Get() const;

  void InternalInit() override { Boot().Forget(); }
  platform::Task<> Boot();
  platform::Task<> LoadGame();
  void InitDebugMode();
  void InitAnalytics();
  platform::Task<platform::Ref<engine::LoginResponse>> LogIn();
  platform::Task<ActiveGameStatus> ResumeOrStartRun(platform::Ref<engine::LoginResponse> login);
  platform::Task<ActiveGameStatus> StartRun(platform::Ref<const engine::PlayerDTO> player);
  void SendPreloaderLoadedAnalyticsEvent();
  platform::Task<> TellOfDamagedSave();
  void Quit();

  platform::Weak<platform::Node> _loading;
  platform::Weak<platform::Node> _failure;
  platform::Weak<platform::Label> _reason;
  platform::Weak<platform::Node> _isDevIndicator;
};

// Shows the splash screen behind everything while no run is open.
class PreloaderSecondarySplashScreenController final : public platform::Component {
 public:
  static void Describe(platform::Description<PreloaderSecondarySplashScreenController>& type);

 private:
  void Awake() override;

  platform::Weak<platform::Node> _secondarySplashAnimationContainer;
  platform::Weak<platform::Node> _greeting;
};

}  // namespace client

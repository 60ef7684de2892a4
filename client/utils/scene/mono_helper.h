// A component for code that has none. It can run routines, and raises events for frames and for the application.
#pragma once

#include "client/utils/scene/behaviour.h"

namespace client {

class VxMonoHelperConcrete final : public VxBehaviour {
 public:
  platform::Event<> LevelWasLoaded;  // raised when another scene becomes the active one
  platform::Event<bool> ApplicationPause;
  platform::Event<> ApplicationQuit;
  platform::Event<> OnUpdateFrame;
  platform::Event<> AndroidBackButtonClicked;

 private:
  void Awake() override;
  void Update() override;
  void OnDestroyed() override;
};

class VxMonoHelper {
 public:
  static constexpr const char* HelperSceneObjectName = "Vx Mono Helper";

  // Created when it is first used. Exists longer than all scenes.
  static VxMonoHelperConcrete& HelperSceneObject();
  // Uses that node from now on. If it is absent, creates a new one.
  static void Setup(platform::Ptr<platform::Node> helperSceneObject);
};

}  // namespace client

// A component for code that has none of its own: to run routines on, and to hear of frames and of the application.
#pragma once

#include "client/utils/scene/behaviour.h"

namespace client {

class VxMonoHelperConcrete final : public VxBehaviour {
 public:
  platform::Event<> LevelWasLoaded;  // the active scene has changed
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

  // Made on first use; it outlives all scenes.
  static VxMonoHelperConcrete& HelperSceneObject();
  // Uses that node, as it is, from now on; a new one if it is absent.
  static void Setup(platform::Ptr<platform::Node> helperSceneObject);
};

}  // namespace client

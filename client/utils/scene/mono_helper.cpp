/*
 * Keeps one helper component per application and turns signals of the platform into its events.
 * HelperSceneObject gets the component through Setup if none is alive. Awake then subscribes to
 * scene and application signals, and Update raises the events of each frame.
 */
#include "client/utils/scene/mono_helper.h"

#include "platform/device/application_events.h"
#include "platform/device/input.h"
#include "platform/scene/scenes.h"

namespace client {

using namespace platform;

namespace {

struct MonoHelperState {
  Weak<VxMonoHelperConcrete> Helper;
};

}  // namespace

VxMonoHelperConcrete& VxMonoHelper::HelperSceneObject() {
  // The reference is weak, so it is empty before the first use and again after the helper was
  // destroyed. Setup fills it in both cases, before the next line dereferences it.
  if (!PerApplication<MonoHelperState>().Helper) Setup(nullptr);
  return *PerApplication<MonoHelperState>().Helper;
}

void VxMonoHelper::Setup(Ptr<Node> helperSceneObject) {
  const bool isUsable = helperSceneObject && !helperSceneObject->IsDestroyed();
  Node& node = isUsable ? *helperSceneObject : Node::World().AddChild(HelperSceneObjectName);
  // Reuses a helper that the node already has, so repeated calls with one node don't add a second.
  PerApplication<MonoHelperState>().Helper = node.GetOrAdd<VxMonoHelperConcrete>();
}

void VxMonoHelperConcrete::Awake() {
  ApplicationEvents& application = TheApplicationEvents();
  // The handlers capture this, so each is tied to the component's lifetime and can't be called
  // after it.
  TheScenes().ActiveSceneChanged.Add([this](auto, auto) { LevelWasLoaded.Invoke(); }).AddTo(UntilDestroyed());
  application.PauseChanged.Add([this](bool isPaused) { ApplicationPause.Invoke(isPaused); }).AddTo(UntilDestroyed());
  application.Quitting.Add([this] { ApplicationQuit.Invoke(); }).AddTo(UntilDestroyed());
}

void VxMonoHelperConcrete::Update() {
  OnUpdateFrame.Invoke();
  if (TheInput().KeyWentDown(Key::Back)) AndroidBackButtonClicked.Invoke();
}

void VxMonoHelperConcrete::OnDestroyed() {
  LevelWasLoaded.RemoveAll();
  ApplicationPause.RemoveAll();
  ApplicationQuit.RemoveAll();
  OnUpdateFrame.RemoveAll();
}

}  // namespace client

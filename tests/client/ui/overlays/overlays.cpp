#include "client/ui/overlays/blur.h"
#include "client/ui/overlays/tutorial_bubble.h"
#include "platform/device/input.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using namespace platform;
using Overlays = ToolkitScene;

TEST_F(Overlays, TheBlurStaysUntilItsLastHolderLetsGo) {
  BlurTextureRequestController* requests = nullptr;
  TheScenes().StartGlobal([&](Scope& scope) {
    requests = &scope.Own<BlurTextureRequestController>();
    scope.RegisterInstance(*requests);
  });
  Load("  BlurTextureGenerator: {blurDisplayImage: blur}\n  children: [{name: blur, Backdrop: }]");
  requests->AcquireBlur().Dispose();
  Hold second = requests->AcquireBlur();
  RunFrames(2);
  EXPECT_TRUE(At("blur").IsActive() && First<Backdrop>().Color().A == 1);
  second.Dispose();
  RunFrames(2);
  EXPECT_FALSE(At("blur").IsActive());
}

TEST_F(Overlays, ABubbleStopsTimeUntilItIsTappedAfterItsHintOrDestroyed) {
  Load(R"(  TutorialBubbleController: {tapToContinue: hint}
  DelayObjectsSetActive: {disableOnEnable: true, objectsToSetActive: [hint]}
  children: [{name: hint}])");
  const auto tapAndWait = [] {
    TheInput().Feed({WindowEvent::Kind::PointerDown});
    TheInput().Feed({WindowEvent::Kind::PointerUp});
    RunFrames(9);
  };
  const Task<> dismissed = First<TutorialBubbleController>().Activate();
  tapAndWait();
  EXPECT_TRUE(!dismissed.IsCompleted() && Application::Loop().TimeScale() == 0);
  tapAndWait();
  EXPECT_TRUE(dismissed.IsCompleted() && Application::Loop().TimeScale() == 1);
  First<TutorialBubbleController>().Activate().Forget();
  Root->Destroy();
  RunFrames(2);
  EXPECT_EQ(Application::Loop().TimeScale(), 1);
}

}  // namespace
}  // namespace client

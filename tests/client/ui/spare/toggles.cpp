/*
 * Checks whom a toggle tells of its changes and when a late enable callback is due.
 */
#include "client/ui/spare/toggles.h"

#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using Toggles = ToolkitScene;

TEST_F(Toggles, OnlyThePlayersChangesAreTold) {
  Load("  UIToggle:\n  children: [{name: onGraphic}, {name: offGraphic}]");
  std::vector<bool> told;
  const auto listening = First<UIToggle>().ValueChangedByPlayer.Add([&](bool isOn) { told.push_back(isOn); });
  First<UIToggle>().SetIsOn(true);
  First<platform::IPointerHandler>().OnPointerClick({});
  // Setting it to on from code is not told; the click then turns it off, and that is the one
  // entry.
  EXPECT_EQ(told, std::vector{false});
  EXPECT_TRUE(At("offGraphic").IsActive() && !At("onGraphic").IsActive());
}

TEST_F(Toggles, AShowingThatIsOverWithinItsFrameHasNoLateCallback) {
  int lateCalls = 0;
  EnableStateHelper::Create(Load("  name: lamp"), {.LateEnabledCallback = [&] { ++lateCalls; }});
  // The lamp is hidden in the frame it was created in, which drops the pending call. Shown again
  // for a whole frame, it gets one.
  for (const bool isShown : {false, true}) {
    Root->SetActive(isShown);
    platform::RunFrames();
    EXPECT_EQ(lateCalls, isShown ? 1 : 0);
  }
}

}  // namespace
}  // namespace client

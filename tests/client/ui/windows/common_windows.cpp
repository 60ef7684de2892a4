/*
 * Starts a small game whose scene holds the permanent windows, asks a question through the shared
 * window controller and answers it by a tap, as a player would. The task from Show carries the
 * answer back to the caller.
 */
#include "client/ui/windows/common_windows.h"

#include "client/ui/overlays/blur.h"
#include "tests/support/player.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

TEST(CommonWindows, AreAnsweredThroughTheScreen) {
  robot::Player player({"Windows", [](const platform::Launch&) {
                          RegisterToolkit();
                          platform::TheScenes().StartGlobal([](platform::Scope& scope) {
                            scope.RegisterInstance(scope.Own<BlurTextureRequestController>());
                          });
                          platform::TheAssets().Add(
                              "scenes/asking.yaml",
                              "root: {children: [{use: marsh}, {use: permanent/overlays}, {use: permanent/windows}]}");
                          platform::TheScenes().LoadNow("Asking");
                        }});
  const auto crosses =
      GenericWindowsController::instance()->ConfirmWindow().Show("Cross the mere?", "The ferry", "Cross");
  // The tap has to wait for the window's text, because Show only begins the opening.
  player.Until("The ferry");
  player.Tap("accept");
  player.Wait(1);
  EXPECT_TRUE(crosses.Result());
}

}  // namespace
}  // namespace client

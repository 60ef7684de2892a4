/*
 * Checks how toasts queue, end and get their words. The first test builds a bare scene with just
 * the services registered here, so that it can follow the queue closely; the second runs the real
 * game and its content.
 */
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/overlays/blur.h"
#include "client/ui/scenes/loading_screen.h"
#include "client/ui/toasts/progress_toasts.h"
#include "client/ui/toasts/toast_provider.h"
#include "tests/client/support/game_player.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

TEST(Toasts, ComeOneAtATimeYieldToATapAndOutliveOneThatFails) {
  // The launch fills this in through a reference, so it is declared before the player and can be
  // used only once the player stands.
  platform::Ptr<ToastProvider> toasts;
  robot::Player player({"Toasts", [&toasts](const platform::Launch&) {
                          RegisterToolkit();
                          platform::TheScenes().StartGlobal([&toasts](platform::Scope& scope) {
                            scope.RegisterInstance(scope.Own<BlurTextureRequestController>());
                            scope.RegisterInstance(scope.Own<LoadingScreenContext>());
                            scope.RegisterInstance(scope.Own<ScenesController>());
                            toasts = scope.Own<ToastProvider>();
                            scope.RegisterInstance(*toasts);
                          });
                          platform::TheAssets().Add("scenes/shore.yaml",
                                                    "root: {children: [{use: marsh}, {use: permanent/overlays}]}");
                          platform::TheScenes().LoadNow("Shore");
                        }});
  // Announced before the request that causes it, so that the robot does not fail on the error.
  player.ExpectError("GenericCrashlyticsException:  ToastType WeekendBonus not found");
  toasts->RequestToShowGeneralError("Adrift", "The ferry has gone");
  // The request that fails stands between two good ones, so the purchase can only appear if the
  // queue goes on past it.
  toasts->RequestToShowToast({ToastType::WeekendBonus});
  toasts->RequestToShowPurchaseSuccessfully();
  player.Wait(1.2f);
  EXPECT_TRUE(player.Sees("The ferry has gone") && !player.Sees("Purchase complete"));
  // The tap ends the first toast, which makes way for the next.
  player.Tap("Adrift");
  player.Wait(1.2f);
  EXPECT_TRUE(player.Sees("Purchase complete") && !player.Sees("Adrift"));
  player.Wait(4);
  // Once the queue has run dry, the scene of the toasts is unloaded too.
  EXPECT_FALSE(platform::TheScenes().IsLoaded("Toasts"));
}

TEST(Toasts, TellOfQuestsAndAchievementsInContentsWords) {
  GamePlayer player;
  const auto& content = player.Get<VarnholdResourceProvider>();
  const DailyQuestAsset& quest = *content.GetAllDailyQuests().front();
  ToastProvider& toasts = player.Get<ToastProvider>();
  // Both are requested at once; the second has to follow by itself, without a tap.
  toasts.RequestToShowToast(CreateQuestProgressToast(quest, 4, 10));
  toasts.RequestToShowToast(CreateAchievementCompletedToast(*content.GetAllAchievements().front(), 0));
  player.Until("4 / 10");
  // The titles are read from the content, so rewording them does not break the test.
  player.Until(quest.Title());
  player.Until(content.GetAllAchievements().front()->GetTierTitle(0));
}

}  // namespace
}  // namespace client

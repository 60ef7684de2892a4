#include "client/contracts/online_popups.h"
#include "client/contracts/screens/tournament_screens.h"
#include "client/integration/mirrors/notifications.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/model/notifications/account.h"
#include "tests/client/support/game_player.h"

namespace client {
namespace {

TEST(SyncIcon, FollowsWhatTheEngineSaidLast) {
  GamePlayer player;
  auto& notifications = player.Get<EngineNotificationsContainer>();
  const auto isShownAfter = [&](platform::Ref<engine::INotification> notification) {
    notifications.AddNotifications({notification});
    EXPECT_FALSE(notifications.Notifications().Contains(notification));
    player.Wait(1);
    return player.CanTap("outOfSyncButton");
  };
  EXPECT_TRUE(isShownAfter(platform::Make<engine::OutOfSyncNotification>()));
  EXPECT_FALSE(isShownAfter(platform::Make<engine::SyncedWithServerNotification>()));
}

TEST(NoInternetPopup, OpensOnceHoweverOftenItIsAskedFor) {
  GamePlayer player;
  for (int round = 0; round < 2; ++round) {
    player.Get<INoInternetPopup>().ShowNoInternetPopup();
    player.Get<INoInternetPopup>().ShowNoInternetPopup();
    player.Until("No connection");
    player.Tap("Continue");
    player.UntilClosed("NoInternetPopup");
    player.Wait(0.5f);
  }
}

TEST(NoInternetPopup, ThePanelComesByItselfToAProfileThatIsMadeOffline) {
  for (const bool isOffline : {false, true}) {
    GamePlayer player({.Launch = {"", isOffline}});
    ShowRegistrationPopup(player.Get<ScenesController>(), /*showWelcomeToTournamentTitle=*/false).Forget();
    player.Wait(10);
    ASSERT_EQ(player.Sees("No connection"), isOffline);
    if (!isOffline) continue;
    player.Tap("Continue");
    player.Wait(10);
    EXPECT_FALSE(player.Sees("No connection"));
    EXPECT_TRUE(player.CanTap("That's me"));
  }
}

}  // namespace
}  // namespace client

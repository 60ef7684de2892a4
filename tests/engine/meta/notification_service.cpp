/*
 * Follows notifications through a request: a scope is started for a player, notifications are
 * added, and saving closes the scope and fills the answer. Claimable ones are also kept with the
 * player and return in later answers. Those that the server puts in the store's backlog are
 * collected at the start and end of a scope that has a player.
 */
#include "engine/meta/notification_service.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/model/data_access/memory_data_access.h"
#include "engine/model/notifications/run.h"
#include "engine/model/player/player.h"
#include "tests/support/test_clock.h"

namespace engine {
namespace {

using platform::Make;
using platform::Ref;

struct Gift final : IClaimableNotification {};

struct Notifications : testing::Test {
  RecordedDebug Debug;
  TestClock Clock{{}};
  // The members below refer to those above, so their order matters: Store needs Clock and Content,
  // and Service needs Debug and Store.
  GameMetadataController Content;
  MemoryDataAccess Store{Clock, Content};
  NotificationService Service{Debug, Store};
  const Ref<engine::Player> Owner = Make<engine::Player>();
  engine::Player& Player = *Owner;

  std::vector<Ref<INotification>> Answer() {
    NotificationService::NotificationList response;
    Service.SaveAndCloseScope(Player, response);
    return response.Items();
  }
};

TEST_F(Notifications, AClaimableOneIsRepeatedInEveryAnswerAndAPlainOneIsNot) {
  const Ref<INotification> gift = Make<Gift>();
  const Ref<INotification> plain = Make<RefreshStateNotification>();
  Service.StartNotificationScope(Player);
  Service.Add(gift);
  // Starting a scope again while one is open must not drop the gift that is already in it.
  Service.StartNotificationScope(Player);
  Service.Add(plain);
  EXPECT_EQ(Answer(), (std::vector{gift, plain}));

  Service.StartNotificationScope(Player);
  EXPECT_EQ(Answer(), std::vector{gift});
  EXPECT_EQ(Player.ClaimableNotifications.size(), 1u);
}

TEST_F(Notifications, ThoseOfTheServerComeBeforeAndAfterTheRequestsOwnAndWaitForAPlayer) {
  const Ref<INotification> prize = Make<Gift>();
  const Ref<INotification> early = Make<RefreshStateNotification>();
  const Ref<INotification> own = Make<RefreshStateNotification>();
  const Ref<INotification> late = Make<Gift>();
  Store.EnqueueNotificationToBacklog(prize);
  Store.EnqueueNotificationToBacklog(early);
  Service.StartNotificationScope(nullptr);
  // A scope without a player leaves the backlog alone, so both notifications are still there for
  // the next one.
  Service.CloseScopeWithoutSaving();

  Service.StartNotificationScope(Player);
  Service.Add(own);
  Store.EnqueueNotificationToBacklog(late);
  // The stored prize comes last because claimable ones that are not yet in the answer are appended
  // at the end. The late gift is in it already and is not repeated.
  EXPECT_EQ(Answer(), (std::vector{early, own, late, prize}));
  EXPECT_EQ(Player.ClaimableNotifications.size(), 2u);
}

TEST_F(Notifications, APrizeThatLeavesTheBacklogIsStoredBeforeAnyAnswer) {
  Store.EnqueueNotificationToBacklog(Make<Gift>());
  Service.StartNotificationScope(Player);

  // No answer has been built yet. The state is saved when the scope starts, or else a prize taken
  // from the backlog could be lost.
  ASSERT_TRUE(Store.GetPlayerState());
  EXPECT_EQ(Store.GetPlayerState()->ClaimableNotifications.size(), 1u);
}

TEST_F(Notifications, OutsideAScopeNothingReachesAnAnswer) {
  Service.StartNotificationScope(Player);
  Service.Add(Make<Gift>());
  Service.CloseScopeWithoutSaving();
  Service.Add(Make<RefreshStateNotification>());

  // The gift went with the abandoned scope, and the plain one was refused, so each wrong call
  // leaves one error and no notification.
  EXPECT_TRUE(Answer().empty());
  EXPECT_EQ(Debug.Messages,
            (std::vector<std::string>{
                "Error: Trying to add notification of type RefreshStateNotification without starting a scope",
                "Error: Trying to save notifications without starting a scope"}));
}

}  // namespace
}  // namespace engine

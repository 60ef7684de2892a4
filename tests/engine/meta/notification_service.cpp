#include "engine/meta/notification_service.h"

#include "engine/model/notifications/run.h"
#include "engine/model/player/player.h"
#include "tests/support/recorded_debug.h"

namespace engine {
namespace {

using platform::Make;
using platform::Ref;

struct Gift final : IClaimableNotification {};

struct Notifications : testing::Test {
  RecordedDebug Debug;
  NotificationService Service{Debug};
  engine::Player Player;

  std::vector<Ref<INotification>> Answer() {
    NotificationService::NotificationList response;
    Service.SaveAndCloseScope(Player, response);
    return response.Items();
  }
};

TEST_F(Notifications, AClaimableOneIsRepeatedInEveryAnswerAndAPlainOneIsNot) {
  const Ref<INotification> gift = Make<Gift>();
  const Ref<INotification> plain = Make<RefreshStateNotification>();
  Service.StartNotificationScope();
  Service.Add(gift);
  Service.StartNotificationScope();
  Service.Add(plain);
  EXPECT_EQ(Answer(), (std::vector{gift, plain}));

  Service.StartNotificationScope();
  EXPECT_EQ(Answer(), std::vector{gift});
  EXPECT_EQ(Player.ClaimableNotifications.size(), 1u);
}

TEST_F(Notifications, OutsideAScopeNothingReachesAnAnswer) {
  Service.StartNotificationScope();
  Service.Add(Make<Gift>());
  Service.CloseScopeWithoutSaving();
  Service.Add(Make<RefreshStateNotification>());

  EXPECT_TRUE(Answer().empty());
  EXPECT_EQ(Debug.Messages,
            (std::vector<std::string>{
                "Error: Trying to add notification of type RefreshStateNotification without starting a scope",
                "Error: Trying to save notifications without starting a scope"}));
}

}  // namespace
}  // namespace engine

#include <atomic>

#include "engine/meta/online/client_message_queue.h"
#include "engine/model/notifications/account.h"
#include "tests/support/online_bench.h"

namespace engine {

namespace {

using namespace std::chrono_literals;
using sandbox::ServerCondition;
using Offer = RemoteSaveSyncRequiredNotification;

// All devices belong to the same player, except the friend's.
class TwoDevices : public testing::Test {
 protected:
  static void Play(OnlineBench& device, std::uint64_t spins, std::int64_t gems) {
    device.Player().Cooldown.SpinCounter += spins;
    EarnGems(device, gems);
  }
  // Changes the save often without any progress.
  static void Tidy(OnlineBench& device) {
    for (int i = 0; i < 20; ++i) EarnGems(device, 1);
  }
  static void SignIn(OnlineBench& device, std::string name) {
    device.Ids.FacebookId = std::move(name);
    device(device.Api.LoginWithFacebook({device.Ids, {}}));
  }
  // As the client does after the game was away for more than a minute.
  static bool ComeBack(OnlineBench& device) {
    const platform::Task<bool> answer = device.Api.WasPlayedElsewhere();
    return device(answer);
  }
  static platform::Ref<Offer> PopOffer(OnlineBench& device) {
    return device.Get<ClientMessageQueueService>().PopNextMessage<Offer>();
  }
  static void Accept(OnlineBench& device, platform::Ref<Offer> offer) {
    ASSERT_TRUE(offer);
    device(device.Api.TrySyncPlayerSaveData({offer}));
  }
  int CountLoginsInTenMinutes(OnlineBench& device) {
    std::atomic<int> logins = 0;
    Server.TamperWithAnswers([&](std::string text) {
      ++logins;
      return text;
    });
    device.Pass(600s);
    Server.TamperWithAnswers({});
    return logins;
  }
  std::int64_t GemsInTheCloud() {
    OnlineBench other(Server, platform::Guid::New().ToString(), "platform");
    other.LogIn();
    return GemsOf(other);
  }
  void GiveTheFriendAnAccount() {
    Friend.LogIn();
    Tidy(Friend);
    SignIn(Friend, "friend");
    Friend.Pass(2s);
  }
  void LogInBoth() {
    for (OnlineBench* const device : {&Phone, &Tablet}) {
      device->LogIn();
      device->Pass(2s);
    }
  }

  sandbox::StandInServer Server;
  OnlineBench Phone{Server, "phone", "platform"};
  OnlineBench Tablet{Server, "tablet", "platform"};
  OnlineBench Friend{Server, "friends-phone"};
};

// The number of changes says nothing about the progress, and neither does the order in which the devices upload.
class LesserSave : public TwoDevices, public testing::WithParamInterface<ServerCondition> {};
INSTANTIATE_TEST_SUITE_P(, LesserSave, testing::Values(ServerCondition::Sound, ServerCondition::Gone));

TEST_P(LesserSave, NeverOverwritesWhatWasPlayedElsewhere) {
  LogInBoth();
  Server.SetCondition(GetParam());
  if (GetParam() == ServerCondition::Gone) Tidy(Phone);
  Phone.Pass(2s);
  Server.SetCondition(ServerCondition::Sound);
  Play(Tablet, 50, 1000);
  Tablet.Pass(2s);
  const std::int64_t gems = GemsOf(Tablet);
  Tidy(Phone);
  Phone.Pass(30s);
  EXPECT_EQ(GemsInTheCloud(), gems);
  EXPECT_TRUE(PopOffer(Phone));

  Play(Phone, 60, 1);
  Phone.Pass(20s);
  Tablet.LogIn();
  EXPECT_EQ(GemsOf(Tablet), gems) << "the player has not answered yet";
}

TEST_F(TwoDevices, PuttingTheGameAwayOftenIsNoProgress) {
  LogInBoth();
  Server.SetCondition(ServerCondition::Gone);
  OnlineBench restarted(Server, "");
  restarted.RestartFrom(Phone);
  restarted.LogIn();
  for (int i = 0; i < 5; ++i) restarted(restarted.Api.UploadPlayerSave({}));
  Server.SetCondition(ServerCondition::Sound);
  for (const std::int64_t gems : {1000, 1}) {
    EarnGems(Tablet, gems);
    Tablet.Pass(2s);
  }
  restarted.Pass(20s);
  EXPECT_EQ(GemsInTheCloud(), GemsOf(Tablet));
}

TEST_F(TwoDevices, WhoChangesToAnotherAccountLosesNothingOfTheFormer) {
  GiveTheFriendAnAccount();
  LogInBoth();
  Tidy(Phone);
  Phone.Pass(2s);
  Play(Tablet, 50, 1000);
  const std::int64_t gems = GemsOf(Tablet);
  SignIn(Tablet, "friend");
  Accept(Tablet, PopOffer(Tablet));
  EXPECT_EQ(Tablet.Player().Id, Friend.Player().Id);
  EXPECT_EQ(GemsInTheCloud(), gems);
}

TEST_F(TwoDevices, LoginsDoNotRepeatWhileAnotherPlayersSaveIsOffered) {
  GiveTheFriendAnAccount();
  LogInBoth();
  Tidy(Phone);
  Phone.Pass(2s);
  SignIn(Tablet, "friend");
  int offers = 0;
  for (int minute = 0; minute < 10; ++minute) {
    if (minute % 5 == 0) Tablet(Tablet.Api.UploadPlayerSave({}));
    Tablet.Pass(60s);
    while (PopOffer(Tablet)) ++offers;
  }
  EXPECT_LE(offers, 3);
}

// The id with which the tablet has signed in is lost. Its own id leads to another player.
TEST_F(TwoDevices, LoginsDoNotRepeatAfterALapsedSignIn) {
  GiveTheFriendAnAccount();
  Phone.LogIn();
  EarnGems(Phone, 1);
  SignIn(Phone, "friend");
  Accept(Phone, PopOffer(Phone));
  ASSERT_EQ(Phone.Player().Id, Friend.Player().Id);
  Phone.Ids.FacebookId.reset();
  OnlineBench restarted(Server, "");
  restarted.RestartFrom(Phone);
  restarted.LogIn();

  Tidy(Friend);
  Friend.Pass(2s);
  EarnGems(restarted, 1);
  EXPECT_LE(CountLoginsInTenMinutes(restarted), 5);
  restarted.TakeProblems();
}

// The tablet's game has been updated, and the phone's hasn't yet.
TEST_F(TwoDevices, LoginsDoNotRepeatWhileOnlyTheOtherDeviceCanReadTheSave) {
  LogInBoth();
  ++Tablet.Player().CurrentPlayerVersion;
  Play(Tablet, 50, 1);
  Tablet.Pass(2s);
  EarnGems(Phone, 1);
  EXPECT_LE(CountLoginsInTenMinutes(Phone), 5);
  Phone.TakeProblems();
}

// The phone's platform account is changed to a child's, which brings an offer, and back again.
TEST_F(TwoDevices, AnOfferAcceptedAfterTheSignInWasChangedBackReachesNoWrongAccount) {
  OnlineBench child(Server, "child", "childs-platform");
  child.LogIn();
  Tidy(child);
  child.Pass(2s);

  Phone.LogIn();
  EarnGems(Phone, 1000);
  Phone.Pass(2s);
  const platform::Guid owner = Phone.Player().Id;
  const std::int64_t gems = GemsOf(Phone);
  ASSERT_EQ(GemsInTheCloud(), gems);

  Phone.Ids.PlatformId = "childs-platform";
  EXPECT_FALSE(ComeBack(Phone));
  const auto offer = PopOffer(Phone);
  Phone.Ids.PlatformId = "platform";
  EXPECT_FALSE(ComeBack(Phone));
  Accept(Phone, offer);
  EXPECT_EQ(Phone.Player().Id, owner);
  Tidy(Phone);
  Phone.Pass(20s);
  EXPECT_GE(GemsInTheCloud(), gems);
}

// The player has made two more spins when the window opens, and looks at it only later.
TEST_F(TwoDevices, AnOfferThatWasOvertakenDoesNotReplaceTheBetterSave) {
  LogInBoth();
  Play(Tablet, 1, 1);
  Tablet.Pass(2s);
  EarnGems(Phone, 1);
  Phone.Pass(3s);
  const auto offer = PopOffer(Phone);
  Play(Phone, 2, 1000);
  EXPECT_FALSE(ComeBack(Phone));
  Accept(Phone, offer);
  EXPECT_GE(GemsOf(Phone), 1000);
}

}  // namespace

}  // namespace engine

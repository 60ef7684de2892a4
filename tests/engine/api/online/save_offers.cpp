#include "engine/meta/online/client_message_queue.h"
#include "engine/meta/online/remote_authentication.h"
#include "engine/model/notifications/account.h"
#include "tests/support/online_bench.h"

namespace engine {

namespace {

using namespace std::chrono_literals;
using sandbox::ServerCondition;
using Offer = RemoteSaveSyncRequiredNotification;

class SaveOffer : public testing::Test {
 protected:
  // Logs in with a new device id, so the figure comes from the server and not from the local state
  // of Phone or Tablet.
  std::int64_t GemsInTheCloud(std::string platformId = "platform") {
    OnlineBench other(Server, platform::Guid::New().ToString(), std::move(platformId));
    other.LogIn();
    return GemsOf(other);
  }
  static platform::Ref<Offer> PopOffer(OnlineBench& device) {
    return device.Get<ClientMessageQueueService>().PopNextMessage<Offer>();
  }
  // As the client does after the game was away for more than a minute.
  static bool ComeBack(OnlineBench& device) {
    const platform::Task<bool> answer = device.Api.WasPlayedElsewhere();
    return device(answer);
  }

  // Must stay above the benches: they are constructed from it and have to be destroyed before it.
  sandbox::StandInServer Server;
  OnlineBench Phone{Server, "phone", "platform"};
  OnlineBench Tablet{Server, "tablet", "platform"};
};

// Refers to the login ids instead of copying them, so a later assignment to Phone.Ids is seen at
// the next request. The ids must outlive this object.
class PresentIds final : public IIdentifiersCollectionProvider {
 public:
  explicit PresentIds(const LoginRequest& ids) : _ids(ids) {}
  platform::Task<IdentifiersCollection> GetIdentifiersCollection() override {
    co_return {_ids.DeviceId, _ids.PlatformId, _ids.FacebookId};
  }

 private:
  const LoginRequest& _ids;
};

// The phone's platform account is changed to a child's, which brings an offer, and back again.
TEST_F(SaveOffer, AnOfferAcceptedAfterTheSignInWasChangedBackReachesNoWrongAccount) {
  OnlineBench child(Server, "child", "childs-platform");
  child.LogIn();
  // The child has nine gains of 1 and the phone one gain of 1000, so gem total and number of gains
  // favour different saves.
  for (int i = 0; i < 9; ++i) EarnGems(child, 1);
  child.Pass(2s);

  PresentIds provider(Phone.Ids);
  Phone.Services.Container().RegisterInstance<IIdentifiersCollectionProvider>(provider);
  Phone.LogIn();
  EarnGems(Phone, 1000);
  Phone.Pass(2s);
  const platform::Guid owner = Phone.Player().Id;
  ASSERT_EQ(GemsInTheCloud(), GemsOf(Phone));
  const std::int64_t gems = GemsOf(Phone);

  Phone.Ids.PlatformId = "childs-platform";
  EXPECT_FALSE(ComeBack(Phone));
  const auto offer = PopOffer(Phone);
  ASSERT_TRUE(offer);
  Phone.Ids.PlatformId = "platform";
  EXPECT_FALSE(ComeBack(Phone));
  Phone(Phone.Api.TrySyncPlayerSaveData({offer}));
  EXPECT_EQ(Phone.Player().Id, owner);
  for (int i = 0; i < 9; ++i) EarnGems(Phone, 1);
  Phone.Pass(20s);
  // Had the phone taken the child's save, its uploads would have pulled this account below the
  // recorded gems.
  EXPECT_GE(GemsInTheCloud(), gems);
}

TEST_F(SaveOffer, LoginsDoNotRepeatWhileAnotherPlayersSaveIsOffered) {
  OnlineBench friends(Server, "friends-phone");
  friends.LogIn();
  friends.Ids.FacebookId = "friend";
  friends(friends.Api.LoginWithFacebook({friends.Ids, {}}));
  friends.Pass(2s);

  Phone.LogIn();
  Phone.Pass(2s);
  Tablet.LogIn();
  Tablet.Pass(2s);
  for (int i = 0; i < 20; ++i) EarnGems(Phone, 1);
  Phone.Pass(2s);
  Tablet.Ids.FacebookId = "friend";
  Tablet(Tablet.Api.LoginWithFacebook({Tablet.Ids, {}}));
  int offers = 0;
  for (int minute = 0; minute < 10; ++minute) {
    if (minute % 5 == 0) Tablet(Tablet.Api.UploadPlayerSave({}));
    Tablet.Pass(60s);
    while (PopOffer(Tablet)) ++offers;
  }
  // An offer with every pass would make 10.
  EXPECT_LE(offers, 3);
}

// The player has made two more spins when the window opens, and looks at it only later.
TEST_F(SaveOffer, AnOfferThatWasOvertakenDoesNotReplaceTheBetterSave) {
  Phone.LogIn();
  Phone.Pass(2s);
  Tablet.LogIn();
  ++Tablet.Player().Cooldown.SpinCounter;
  for (int i = 0; i < 5; ++i) EarnGems(Tablet, 1);
  Tablet.Pass(2s);
  EarnGems(Phone, 1);
  Phone.Pass(3s);
  const auto offer = PopOffer(Phone);
  ASSERT_TRUE(offer);
  // Two more spins here against the tablet's one make the popped offer outdated.
  Phone.Player().Cooldown.SpinCounter += 2;
  EarnGems(Phone, 1000);
  EXPECT_FALSE(ComeBack(Phone));
  Phone(Phone.Api.TrySyncPlayerSaveData({offer}));
  EXPECT_GE(GemsOf(Phone), 1000);
}

}  // namespace

}  // namespace engine

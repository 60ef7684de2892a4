#include "platform/core/per_application.h"
#include "platform/device/preferences.h"
#include "sandbox/services/simulated_adverts.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/screens/offers/support.h"

namespace client {

namespace {

struct RollingOffer : OffersTest {
  void Begin() {
    Deliver("stepping_stones");
    Player.BeGreeted();
    UntilOpen("RollingOffer");
  }
  // Only one step of the offer can be tapped at a time.
  void TakeNext() {
    Player.Tap("claimButton");
    Player.Wait(4);
  }
  void Close() {
    Player.Tap("close");
    Player.UntilClosed("RollingOffer");
  }
  // `connection` is that of the other device.
  void ExpectToGoOnAfterAnotherDevice(platform::LiveOpsStatus connection = platform::LiveOpsStatus::Success) {
    const std::int64_t gems = Gems(), florins = Florins();
    Begin();
    Service().Status = connection;
    TakeNext();
    Close();

    // Now the game acts as a second device, which hasn't received the message yet.
    platform::PerApplication<platform::Preferences>().DeleteKey("RollingOfferGuidKey");
    Player.Restart();
    Player.Until([&] { return IsInInbox("stepping_stones"); }, "it is back");
    Player.Tap("Shop");
    Player.Tap("rollingOffer");
    Player.Get<sandbox::SimulatedAdverts>().Script = {sandbox::SimulatedAdverts::Outcome::Watch};
    TakeNext();
    EXPECT_EQ(Florins(), florins + 100);
    EXPECT_EQ(Gems(), gems + 15);
  }
};

TEST_F(RollingOffer, IsTakenInOrderAcrossARestartAndEndsWithItsLastOffer) {
  const std::int64_t gems = Gems(), florins = Florins();
  Begin();
  EXPECT_FALSE(Player.CanTap("$1.99"));
  TakeNext();
  using Advert = sandbox::SimulatedAdverts::Outcome;
  Player.ExpectError("GenericCrashlyticsException: Showing ad Failed");
  Player.Get<sandbox::SimulatedAdverts>().Script = {Advert::Skip, Advert::Watch};
  Player.Tap("claimButton");
  Player.Tap("Tap to continue");
  EXPECT_EQ(Gems(), gems);
  TakeNext();
  Close();

  Player.Restart();
  Player.Until([&] { return IsInInbox("stepping_stones"); }, "it is back");
  Player.Tap("Shop");
  Player.Tap("rollingOffer");
  UntilOpen("RollingOffer");
  TakeNext();
  using Purchase = sandbox::SimulatedStore::Outcome;
  Player.Get<sandbox::SimulatedStore>().Script = {Purchase::Cancel, Purchase::Buy};
  TakeNext();
  EXPECT_TRUE(Player.CanTap("$1.99"));
  TakeNext();
  TakeNext();
  EXPECT_FALSE(Player.CanTap("claimButton"));
  Close();

  EXPECT_EQ(Gems(), gems + 15 + 250 + 50);
  EXPECT_EQ(Florins(), florins + 100 + 200 + 800);
  EXPECT_FALSE(Player.CanTap("rollingOffer"));
  Player.Restart();
  Service();
  Player.Wait(1);
  EXPECT_FALSE(IsInInbox("stepping_stones")) << "with nothing left to take";
}

TEST_F(RollingOffer, GoesOnFromAStepThatWasPaidForAfterTheGameHadClosed) {
  auto& buttons = Service().Samples().at("stepping_stones").Buttons;
  std::swap(*buttons.Find("RollingOffer_FirstOfferButtonKey"), *buttons.Find("RollingOffer_FourthOfferButtonKey"));
  const std::int64_t gems = Gems();
  Begin();
  Player.Get<sandbox::SimulatedStore>().Script = {sandbox::SimulatedStore::Outcome::Silence};
  TakeNext();

  Player.Restart();
  Player.Until([&] { return IsInInbox("stepping_stones"); }, "it is back");
  Player.Get<sandbox::SimulatedStore>().Deliver("com.tarnzel.quillmere.stepping_stone", "late");
  Player.Tap("Shop");
  Player.Tap("rollingOffer");
  Player.Get<sandbox::SimulatedAdverts>().Script = {sandbox::SimulatedAdverts::Outcome::Watch};
  TakeNext();
  EXPECT_EQ(Gems(), gems + 250 + 15);
}

TEST_F(RollingOffer, GoesOnWhereAnotherDeviceHasStopped) { ExpectToGoOnAfterAnotherDevice(); }

TEST_F(RollingOffer, GoesOnAlsoIfTheServiceNeverHeardOfTheOtherDevice) {
  Player.ExpectError("GenericCrashlyticsException: Failed to update Kinoa about claimed stage");
  ExpectToGoOnAfterAnotherDevice(platform::LiveOpsStatus::ConnectionError);
}

TEST_F(RollingOffer, IsNotOverBecauseAPictureCouldNotBeLoaded) {
  *Service().Samples().at("stepping_stones").Images.Find("RollingOffer_SecondOfferImageKey") = "unheard_of";
  Player.ExpectError("GenericCrashlyticsException: Unable to download");
  Begin();
  TakeNext();
  Close();
  Player.Restart();
  Player.Until([&] { return IsInInbox("stepping_stones"); }, "it is back");
}

TEST_F(RollingOffer, EndsAtAMissingPictureClosesWithItsMessageAndBeginsAnewWithTheNext) {
  Service().Samples().at("stepping_stones").Images.Remove("RollingOffer_FourthOfferImageKey");
  const std::int64_t florins = Florins();
  Begin();
  EXPECT_FALSE(Player.Sees("$1.99"));
  TakeNext();
  IKinoaMessagesController& messages = Player.Get<IKinoaMessagesController>();
  Finish(Player, messages.DeleteInboxMessage(messages.TryGetKinoaMessage(KinoaExternalConst::RollingOfferKey)));
  Player.UntilClosed("RollingOffer");

  platform::LiveOpsMessage empty = Service().Compose("stepping_stones");
  empty.Data->Buttons.Clear();
  Service().Push({empty});
  Player.Wait(0.5f);
  Begin();
  TakeNext();
  EXPECT_EQ(Florins(), florins + 2 * 100) << "an empty message doesn't hide it";
}

}  // namespace

}  // namespace client

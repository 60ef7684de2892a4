#include "engine/meta/online/cloud_save.h"

#include "engine/config/run/loot_goblin_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/contracts/loot_goblin.h"
#include "engine/logic/economy/loot_goblin_service.h"
#include "engine/meta/notification_service.h"
#include "engine/meta/online/client_message_queue.h"
#include "engine/meta/online/identity_client.h"
#include "engine/meta/online/player_profile.h"
#include "engine/meta/online/tournaments/score.h"
#include "engine/model/notifications/account.h"
#include "platform/core/json.h"
#include "platform/web/web_client.h"
#include "tests/support/online_bench.h"

namespace engine {

namespace {

using namespace std::chrono_literals;
using sandbox::ServerCondition;
using testing::Each;
using testing::HasSubstr;
using testing::Not;

class CloudSave : public testing::Test {
 protected:
  // The gems that the player finds on a new device.
  std::int64_t GemsInTheCloud() {
    // The random device id is new to the server, so only the shared platform id can lead to the
    // account, and no local progress competes with the uploaded save. The result says nothing
    // about accounts with another platform id.
    OnlineBench other(Server, platform::Guid::New().ToString(), "secret-platform");
    other.LogIn();
    return GemsOf(other);
  }

  // Takes the offer out of the queue, so a second call needs a new offer. The ASSERT_TRUE leaves
  // only this helper, and the calling test goes on.
  static void AcceptOffer(OnlineBench& device) {
    const auto offer = device.Get<ClientMessageQueueService>().PopNextMessage<RemoteSaveSyncRequiredNotification>();
    ASSERT_TRUE(offer);
    EXPECT_TRUE(device(device.Api.TrySyncPlayerSaveData({offer}))->DidUseRequestedData);
  }

  // The ids in these tests begin with "secret", so a log message that contains one is found by
  // that word. The failures that an unsound server causes are expected, and are taken away after
  // the search.
  static void ExpectNoSecretsLogged(OnlineBench& device) {
    EXPECT_THAT(device.Debug.Messages, Each(Not(HasSubstr("secret"))));
    device.TakeProblems();
  }

  // Declared before the devices, because they are built with it and must be destroyed before it.
  sandbox::StandInServer Server;
  OnlineBench Phone{Server, "secret-phone", "secret-platform"};
  OnlineBench Tablet{Server, "secret-tablet", "secret-platform"};
};

// The login is complete when the call returns, before any frame has run. The frame of one hour
// gives a delayed upload time to start, and still nothing is in flight.
TEST(Offline, TheGameStartsAtOnceAndAsksNobody) {
  ApiBench bench;
  const auto login = bench.Api.Login({"phone", "ann", "friend"});
  ASSERT_TRUE(login.IsCompleted());
  EarnGems(bench, 5);
  bench.Loop.RunFrame(1h);
  EXPECT_EQ(bench.Api.GetUserProfile({}).Result()->Result, ResponseResultType::TimeOut);
  EXPECT_EQ(bench.Get<platform::IWebClient>().RequestsInFlight(), 0u);
}

// Each pass of two seconds lets the upload finish before the other device logs in. The tablet
// builds on the phone's save, so the phone ends with 100 + 20 more gems and not with one of the
// two amounts.
TEST_F(CloudSave, ProgressFollowsThePlayerFromDeviceToDevice) {
  Phone.LogIn();
  const std::int64_t atFirst = GemsOf(Phone);
  EarnGems(Phone, 100);
  Phone.Pass(2s);

  EXPECT_EQ(Tablet.LogIn()->Player->PlayerId, Phone.Store().GetRemoteIdentity());
  EXPECT_EQ(Tablet.Player().Id, Phone.Player().Id);
  EarnGems(Tablet, 20);
  Tablet.Pass(2s);

  Phone.LogIn();
  EXPECT_EQ(GemsOf(Phone), atFirst + 120);
}

// The tablet takes over the phone's save and makes three changes, while the phone makes one
// without knowing of them. The phone's lower number must not replace the tablet's save, and the
// next login drops the phone's 7 gems. The empty backlog shows that the outdated upload is not
// tried again and again.
TEST_F(CloudSave, AnOlderSaveGivesWayAndNeverOverwritesANewerOne) {
  Phone.LogIn();
  EarnGems(Phone, 1);
  Phone.Pass(2s);
  // Each device has its own clock. Without the jump, the tablet could play at an earlier time than
  // the save that it takes over.
  Tablet.JumpTo(Phone.Clock.Now);
  Tablet.LogIn();
  for (int i = 0; i < 3; ++i) EarnGems(Tablet, 100);
  Tablet.Pass(2s);

  EarnGems(Phone, 7);
  Phone.Pass(20s);
  EXPECT_EQ(GemsInTheCloud(), GemsOf(Tablet));
  Phone.LogIn();
  Phone.Pass(20s);
  EXPECT_EQ(GemsOf(Phone), GemsOf(Tablet));
  EXPECT_TRUE(Phone.Store().IsClientServerSyncBacklogEmpty());
}

// Only the server's refusal tells them of each other.
TEST_F(CloudSave, OfTwoDevicesThatBothStayOpenTheOneWithMoreProgressStays) {
  Phone.LogIn();
  Phone.Pass(2s);
  Tablet.LogIn();
  // The tablet is ahead in the first round and the phone in the second, which starts from the save
  // that both share after the offer. Both devices earn five times, so the number of changes is
  // equal and only the additional spin sets them apart.
  for (OnlineBench* const played : {&Tablet, &Phone}) {
    OnlineBench& idle = played == &Phone ? Tablet : Phone;
    ++played->Player().Cooldown.SpinCounter;
    for (int i = 0; i < 5; ++i) {
      for (OnlineBench* const device : {played, &idle}) {
        EarnGems(*device, device == played ? 100 : 1);
        device->Pass(2s);
      }
    }
    played->Pass(20s);
    EXPECT_EQ(GemsInTheCloud(), GemsOf(*played));
    AcceptOffer(idle);
    EXPECT_EQ(GemsOf(idle), GemsOf(*played));
  }
}

TEST_F(CloudSave, IsUploadedSoonAfterTheConnectionIsBack) {
  Phone.LogIn();
  Server.SetCondition(ServerCondition::Gone);
  // The server cannot be asked, and the answer is then no instead of a failure.
  EXPECT_FALSE(Phone(Phone.Api.WasPlayedElsewhere()));
  Phone.Pass(60s);
  EarnGems(Phone, 100);
  Server.SetCondition(ServerCondition::Sound);
  Phone.Pass(20s);
  EXPECT_EQ(GemsInTheCloud(), GemsOf(Phone));
}

TEST_F(CloudSave, IsUploadedWhenTheGameIsPutAwayAndNotWhenItIsTakenUpAgain) {
  Phone.LogIn();
  Phone.Pass(2s);
  EarnGems(Phone, 100);
  // A game that is put away may get no further frame, so the upload has to leave within this call
  // and must not wait for the next frame.
  Phone.Api.UploadPlayerSave({}).Forget();
  Phone.Loop.AwaitWorkInFlight();  // runs no frame
  EXPECT_EQ(GemsInTheCloud(), GemsOf(Phone));

  Tablet.LogIn();
  EarnGems(Tablet, 20);
  Tablet.Pass(2s);
  // The phone still holds its older save when its frames go on. If it uploaded that again, the
  // tablet's 20 gems would be lost.
  Phone.Pass(3s);
  EXPECT_EQ(GemsInTheCloud(), GemsOf(Tablet));
}

// A save's number says little about its progress, because it also rises when the game is put away.
TEST_F(CloudSave, OfTwoThatWerePlayedOnTheOneWithMoreProgressStays) {
  struct Device {
    int Stars, Spins, TimesPutAway;
  };
  struct Case {
    Device OnPhone, OnTablet;
    std::string Stays;
  };
  // Stars count before spins, and spins before the save number. One spin beats being put away
  // three times, as in the first case, and one star with one spin beats two spins, as in the
  // fourth. In the last case both are equal, and the tablet's save stays because it is already in
  // the cloud.
  for (const Case& played : {Case{{0, 0, 3}, {0, 1, 1}, "tablet"},
                             {{0, 2, 1}, {0, 1, 1}, "phone"},
                             {{0, 2, 1}, {0, 1, 3}, "phone"},
                             {{1, 1, 1}, {0, 2, 1}, "phone"},
                             {{0, 1, 0}, {0, 0, 1}, "phone"},
                             {{0, 1, 1}, {0, 1, 1}, "tablet"}}) {
    // The server is the same for all cases, so each case needs an account and device ids of its
    // own, or it would find the save of the case before.
    const std::string account = platform::Guid::New().ToString();
    OnlineBench phone(Server, platform::Guid::New().ToString(), account);
    OnlineBench tablet(Server, platform::Guid::New().ToString(), account);
    const auto play = [](OnlineBench& device, std::string name, const Device& moves) {
      // The token travels with the save, so it later tells on which device the surviving save was
      // played.
      device.Player().TokenId = std::move(name);
      // Stars and spins are written straight into the player, without a request that would raise
      // the save number. So a case can combine much progress with a low number.
      device.Player().Progress.XpData.Xp += moves.Stars;
      device.Player().Cooldown.SpinCounter += static_cast<std::uint64_t>(moves.Spins);
      for (int i = 0; i < moves.TimesPutAway; ++i) device(device.Api.UploadPlayerSave({}));
      device.Pass(2s);
    };
    phone.LogIn();
    phone.Pass(2s);
    Server.SetCondition(ServerCondition::Gone);
    play(phone, "phone", played.OnPhone);
    Server.SetCondition(ServerCondition::Sound);
    tablet.JumpTo(phone.Clock.Now);
    tablet.LogIn();
    play(tablet, "tablet", played.OnTablet);

    // The phone logs in first and meets the tablet's save. If the phone's save wins, it must be in
    // the cloud before the tablet logs in, since the tablet learns of it only there.
    for (OnlineBench* const device : {&phone, &tablet}) {
      device->LogIn();
      device->Pass(20s);
      EXPECT_EQ(device->Player().TokenId, played.Stays);
    }
  }
}

TEST_F(CloudSave, OfAGameThatWasPutAwayDoesNotOverwriteWhatWasPlayedElsewhereMeanwhile) {
  Phone.LogIn();
  Phone(Phone.Api.UploadPlayerSave({}));
  Phone.Pass(2s);
  EXPECT_FALSE(Phone(Phone.Api.WasPlayedElsewhere()));

  Tablet.LogIn();
  ++Tablet.Player().Cooldown.SpinCounter;
  EarnGems(Tablet, 100);
  Tablet.Pass(2s);
  // The answer is not awaited here. The nine changes after it give the phone the higher number
  // before it knows of the tablet's save, and still the tablet's additional spin must win.
  const auto wasPlayedElsewhere = Phone.Api.WasPlayedElsewhere();
  for (int i = 0; i < 9; ++i) EarnGems(Phone, 1);
  Phone.Pass(20s);
  EXPECT_TRUE(wasPlayedElsewhere.Result());
  EXPECT_EQ(GemsInTheCloud(), GemsOf(Tablet));
  Phone.LogIn();
  EXPECT_EQ(GemsOf(Phone), GemsOf(Tablet));
}

// The phone's backlog gathers uploads before and after a score request, with four changes against
// the tablet's one. The tablet has one more spin, so its save wins in spite of the lower number.
// Then the waiting uploads have lost their purpose, and only the score request may remain.
TEST_F(CloudSave, WithALowerNumberIsNotUploadedForEachRequestOfTheOneThatItReplaces) {
  Phone.LogIn();
  Phone.Pass(2s);
  Server.SetCondition(ServerCondition::Gone);
  for (int i = 0; i < 3; ++i) EarnGems(Phone, 1);
  Phone.Get<ClientServerSyncAgent>().AddRequest(platform::Make<SyncScoreWithServerRequest>());
  EarnGems(Phone, 1);
  Server.SetCondition(ServerCondition::Sound);
  Tablet.LogIn();
  ++Tablet.Player().Cooldown.SpinCounter;
  EarnGems(Tablet, 100);
  Tablet.Pass(2s);

  OnlineBench restarted(Server, "");
  restarted.RestartFrom(Phone);
  restarted.LogIn();
  restarted.Pass(5s);
  EXPECT_EQ(GemsOf(restarted), GemsOf(Tablet));
  EXPECT_TRUE(restarted.Store().TryDequeueClientServerSyncBacklog()->Request.As<const SyncScoreWithServerRequest>());
  EXPECT_TRUE(restarted.Store().IsClientServerSyncBacklogEmpty());
  // Each also accepts an empty list, so failed score updates are allowed but not required, and
  // other problems are not allowed.
  EXPECT_THAT(restarted.TakeProblems(), Each(HasSubstr("Failed to update score")));
}

// The server is gone when the tablet logs in, so a new player starts there. When the sign-in is
// made up for, that game is already being played, and the phone's save may only be offered: until
// the player accepts, the tablet keeps its own player id.
TEST_F(CloudSave, ANewerSaveThatTurnsUpLaterIsOfferedAndNotForced) {
  Phone.LogIn();
  EarnGems(Phone, 100);
  Phone(Phone.Api.UploadPlayerSave({}));
  Phone.Pass(2s);
  Server.SetCondition(ServerCondition::Gone);
  Tablet.LogIn();
  Server.SetCondition(ServerCondition::Sound);
  Tablet.Pass(8s);

  const auto offer = Tablet.Get<ClientMessageQueueService>().PopNextMessage<RemoteSaveSyncRequiredNotification>();
  ASSERT_TRUE(offer);
  EXPECT_EQ(offer->Version, Phone.Player().SaveNumber());
  EXPECT_NE(Tablet.Player().Id, Phone.Player().Id);
  offer->RemotePlayer->Achievements.reset();  // a save from before achievements existed has none
  EXPECT_TRUE(Tablet(Tablet.Api.TrySyncPlayerSaveData({offer}))->DidUseRequestedData);
  EXPECT_EQ(GemsOf(Tablet), GemsOf(Phone));
  // The accepted save came without achievements, so taking it over has to create them.
  EXPECT_TRUE(Tablet.Player().Achievements);
}

TEST_F(CloudSave, ARunStaysOnlyInTheWorldWhereTheSaveHasItsHero) {
  Phone.LogIn();
  Phone.StartRun();
  Phone.Pass(2s);
  Tablet.LogIn();
  // Makes the offer by hand from a clone of the tablet's save. So the phone adopts it without the
  // server, and the two devices share no player object.
  const auto adoptOnThePhone = [this] {
    const auto save = platform::SerializationClone(Tablet.Store().GetPlayerState());
    Phone(Phone.Api.TrySyncPlayerSaveData({platform::Make<RemoteSaveSyncRequiredNotification>(save, 0)}));
    return Phone.Store().GetAllGames().size();
  };
  EXPECT_EQ(adoptOnThePhone(), 1u);
  // This refers into the tablet's player, so each assignment below changes the save that the next
  // adoption clones.
  std::int32_t& world =
      Tablet.Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::StartingHero).LastUnlockedWorldIndex;
  world = 2;
  const auto knight = Phone.Get<GameMetadataController>().GetHeroByType(HeroType::Knight);
  // The run now stands in a world of the other hero. With index 2 it stays nevertheless, and with
  // index 1 it has to go.
  Phone.Store().GetAllGames()[0]->WorldId = knight->WorldIds.front();
  EXPECT_EQ(adoptOnThePhone(), 1u) << "an update may have given the hero's last world to another one";
  world = 1;
  EXPECT_EQ(adoptOnThePhone(), 0u) << "its stages would count for another world";
}

TEST_F(CloudSave, WhoseVeryFirstStartIsCutShortFindsTheirOwnAccountUnasked) {
  Phone.LogIn();
  // A new device with the phone's ids but without its storage is like a game that was cut off
  // after the server had made the account and before the device stored it. It must find the same
  // player without an offer.
  OnlineBench again(Server, "secret-phone", "secret-platform");
  again.LogIn();
  EXPECT_EQ(again.Player().Id, Phone.Player().Id);
}

// The gems are earned while there is no account yet. Within the 12 seconds the sign-in must be
// made up for and the save must follow it.
TEST_F(CloudSave, ProgressFromBeforeTheAccountReachesTheNextDevice) {
  Server.SetCondition(ServerCondition::Gone);
  Phone.LogIn();
  EarnGems(Phone, 100);
  Server.SetCondition(ServerCondition::Sound);
  Phone.Pass(12s);
  EXPECT_EQ(GemsInTheCloud(), GemsOf(Phone));
}

// The device passes to a player with another platform id, once with the server there at that login
// and once without. The former player's save must neither reach the new account nor leave its run,
// profile or tournament score behind.
TEST_F(CloudSave, NothingStaysOfAPlayerWhoseDeviceIsTakenOver) {
  Phone.LogIn();
  EarnGems(Phone, 100);
  Phone.Pass(2s);
  for (const bool isServerThere : {true, false}) {
    OnlineBench shared(Server, platform::Guid::New().ToString(), platform::Guid::New().ToString());
    shared.LogIn();
    shared.StartRun();
    shared.Store().SetPlayerProfile(platform::Make<PlayerProfile>("Former"));
    shared.Store().SetTournamentScoreDataLocalCache({shared.Clock.Now, 900});
    // Many changes give this save the higher number.
    for (int i = 0; i < 9; ++i) EarnGems(shared, 1);

    // Only the platform id changes. The device id still belongs to the former player, so it must
    // not decide about the account.
    shared.Ids.PlatformId = Phone.Ids.PlatformId;
    if (!isServerThere) Server.SetCondition(ServerCondition::Gone);
    shared.LogIn();
    Server.SetCondition(ServerCondition::Sound);
    shared.Pass(30s);
    EXPECT_EQ(GemsInTheCloud(), GemsOf(Phone));
    AcceptOffer(shared);
    EXPECT_EQ(shared.Player().Id, Phone.Player().Id);
    EXPECT_TRUE(shared.Store().GetAllGames().empty());
    EXPECT_FALSE(shared.Store().GetPlayerProfile());
    EXPECT_EQ(shared.Store().GetTournamentScoreDataLocalCache().MaxScore, 0);
    EarnGems(shared, 10);
    shared.Pass(20s);
    EXPECT_EQ(GemsInTheCloud(), GemsOf(shared));
    // The phone takes over the 10 gems from the shared device, because the next round compares the
    // cloud with the phone again.
    Phone.LogIn();
  }
}

class UnsoundServer : public CloudSave, public testing::WithParamInterface<ServerCondition> {
 protected:
  // If the server is late, the login waits until its time limit.
  static void LogInAnyway(OnlineBench& device) {
    // The bench's own LogIn is not used, because the answer may come only at the time limit. Ten
    // seconds cover that limit, and the login must then be Ok even without a usable answer.
    const auto login = device.Api.Login(device.Ids);
    device.Pass(10s);
    ASSERT_TRUE(login.IsCompleted());
    EXPECT_EQ(login.Result()->Result, ResponseResultType::Ok);
  }
};

// The empty first argument gives the suite no prefix.
INSTANTIATE_TEST_SUITE_P(, UnsoundServer,
                         testing::Values(ServerCondition::Refusing, ServerCondition::RubbishPage,
                                         ServerCondition::RubbishJson, ServerCondition::Late, ServerCondition::Gone));

TEST_P(UnsoundServer, PlayGoesOnAndIsUploadedOnceItIsBack) {
  Phone.LogIn();
  Server.SetCondition(GetParam());
  EarnGems(Phone, 100);
  EarnGems(Phone, 20);
  Phone.Pass(30s);
  // The server turns unsound before the upload after the login has had its time, so no save has
  // been confirmed yet. If a rubbish answer counted as a confirmation, this number would rise and
  // the 120 gems would never be sent.
  EXPECT_EQ(Phone.Store().GetLastSaveNumberSynced(), 0);

  Server.SetCondition(ServerCondition::Sound);
  Phone.Pass(20s);
  EXPECT_TRUE(Phone.Store().IsClientServerSyncBacklogEmpty());
  EXPECT_EQ(GemsInTheCloud(), GemsOf(Phone));
}

TEST_P(UnsoundServer, TheBacklogOutlastsARestartAndASignInThatFails) {
  // Declared outside the block, so that the first phone is destroyed like a closed game while its
  // stored data lives on here.
  OnlineBench restarted(Server, {});
  {
    OnlineBench phone(Server, "secret-phone", "secret-platform");
    phone.Ids.FacebookId = "secret-friend";
    phone.LogIn();
    Server.SetCondition(GetParam());
    EarnGems(phone, 100);
    phone.Pass(2s);
    restarted.RestartFrom(phone);
  }
  LogInAnyway(restarted);
  restarted.Pass(30s);

  Server.SetCondition(ServerCondition::Sound);
  restarted.Pass(90s);
  EXPECT_TRUE(restarted.Store().IsClientServerSyncBacklogEmpty());
  EXPECT_EQ(GemsInTheCloud(), GemsOf(restarted));
  ExpectNoSecretsLogged(restarted);
}

// The first 100 gems are earned without an account, the other 20 after the sign-in has been made
// up for. Both must arrive, so the late account has to take the existing save and also receive
// later changes.
TEST_P(UnsoundServer, ANewPlayerGetsAnAccountLater) {
  Server.SetCondition(GetParam());
  LogInAnyway(Phone);
  EarnGems(Phone, 100);
  Server.SetCondition(ServerCondition::Sound);
  Phone.Pass(40s);
  EarnGems(Phone, 20);
  Phone.Pass(2s);
  EXPECT_EQ(GemsInTheCloud(), GemsOf(Phone));
  ExpectNoSecretsLogged(Phone);
}

TEST_F(CloudSave, TheGameCanEndWhileRequestsWaitForTheServer) {
  // The answers outlive the phone. Its destruction has to complete the waiting login, or whoever
  // awaits that task would wait forever.
  std::vector<platform::Task<>> answers;
  {
    OnlineBench phone(Server, "secret-phone");
    phone.LogIn();
    Server.SetCondition(ServerCondition::Late);
    EarnGems(phone, 1);
    phone.Pass(2s);
    answers.push_back(phone.Api.Login(phone.Ids));
  }
  EXPECT_TRUE(answers[0].IsCompleted());
}

TEST_F(CloudSave, ADamagedOneNeverReplacesTheLocalSave) {
  Phone.LogIn();
  Tablet.LogIn();
  Tablet.Player().IncrementSaveNumber(9);
  const std::string text = platform::WriteJson(Tablet.Player());
  // Puts another value in place of the one that follows the first occurrence of the member, up to
  // the next comma or line end. So "Level": 3, becomes "Level": "many", and the rest of the save
  // stays sound. The member must be spelled as in the text, with its colon and space.
  const auto with = [&text](std::string_view member, std::string_view value) {
    const std::size_t begin = text.find(member) + member.size();
    return ComputeCompressedSave(std::string(text).replace(begin, text.find_first_of(",\n", begin) - begin, value));
  };
  std::vector<std::uint8_t> cutOff = ComputeCompressedSave(text);
  cutOff.resize(cutOff.size() / 2);
  // The saves fail at different depths: the packed bytes end early, the text inside ends early,
  // the JSON is complete but holds no player, or a single member has a value that must be refused.
  const std::vector<std::uint8_t> saves[] = {cutOff,
                                             ComputeCompressedSave(text.substr(0, text.size() / 2)),
                                             ComputeCompressedSave("null"),
                                             ComputeCompressedSave("{}"),
                                             with("\"Level\": ", "\"many\""),
                                             with("\"CurrentPlayerVersion\": ", "6")};

  // The address is compared and not the content, so a replaced player is noticed even if its
  // values are equal.
  const engine::Player* const local = &Phone.Player();
  // The versions rise from 9 to 14 for the six saves, and the last upload gets 15. Each is newer
  // than the one before, so the phone has a reason to fetch it.
  auto upload = [this, version = 8](const std::vector<std::uint8_t>& save) mutable {
    const auto answer =
        Tablet.Get<IdentityApiClient>().UpdateSaveFile({*Phone.Store().GetRemoteIdentity(), save, ++version}, {});
    ASSERT_TRUE(Tablet(answer).IsSuccessful());
  };
  for (const auto& save : saves) {
    upload(save);
    EXPECT_EQ(Phone.LogIn()->Result, ResponseResultType::Ok);
    ASSERT_EQ(&Phone.Player(), local);
    EXPECT_EQ(Phone.Store().GetLastSaveNumberSynced(), 0);
    EXPECT_THAT(Phone.TakeProblems(), testing::Contains(HasSubstr("Failed to login in the foreground. ")));
  }

  // Once the local save has reached its number, it replaces the damaged one.
  upload(cutOff);
  // Twenty more lift the local number above the 15 of the damaged save, which allows the upload.
  Phone.Player().IncrementSaveNumber(20);
  Phone.LogIn();
  Phone.Pass(2s);
  EXPECT_EQ(GemsInTheCloud(), GemsOf(Phone));
}

class SocialLogin : public CloudSave {
 protected:
  // The id stays in the device's ids, so later logins of this device sign in with it as well.
  static platform::Ref<BaseNonGameResponse> Link(OnlineBench& device, std::string id = "secret-friend") {
    device.Ids.FacebookId = std::move(id);
    return device(device.Api.LoginWithFacebook({device.Ids, {}}));
  }
  static auto RewardsIn(const IResponse& response) {
    return ApiBench::NotificationsOf<FacebookLoginRewardsNotification>(response);
  }
};

// The reward belongs to the account and not to the device. Once the phone has claimed it, a second
// link, the link of the tablet and the takeover there must all bring none.
TEST_F(SocialLogin, PaysOnceAndLeadsOtherDevicesToTheAccount) {
  Phone.LogIn();
  const std::int64_t before = GemsOf(Phone);
  const auto linked = Link(Phone);
  ASSERT_EQ(RewardsIn(*linked).size(), 1u);
  const ClaimFacebookLoginRewardsRequest claim(*RewardsIn(*linked)[0]);
  const auto paid = Phone(Phone.Api.ClaimFacebookLoginRewards(claim));
  EXPECT_EQ(GemsOf(Phone), before + paid->Rewards.at(0)->Amount());
  EXPECT_TRUE(RewardsIn(*Link(Phone)).empty());
  Phone.Pass(2s);

  // The tablet has an account of its own until it signs in to the phone's.
  Tablet.Ids.PlatformId.reset();
  Tablet.LogIn();
  EXPECT_TRUE(RewardsIn(*Link(Tablet)).empty());
  const auto offer = Tablet.Get<ClientMessageQueueService>().PopNextMessage<RemoteSaveSyncRequiredNotification>();
  EXPECT_TRUE(RewardsIn(*Tablet(Tablet.Api.TrySyncPlayerSaveData({offer}))).empty());
  EXPECT_EQ(GemsOf(Tablet), GemsOf(Phone));
}

TEST_F(SocialLogin, WhoClosesTheGameOnTheOfferOfASaveIsAskedAgain) {
  Phone.LogIn();
  Link(Phone);
  for (int i = 0; i < 9; ++i) EarnGems(Phone, 100);
  Phone.Pass(2s);
  Tablet.Ids.PlatformId.reset();
  Tablet.LogIn();
  EarnGems(Tablet, 1);
  const platform::Guid guest = Tablet.Player().Id;
  Link(Tablet);

  OnlineBench restarted(Server, {});
  restarted.RestartFrom(Tablet);
  restarted.LogIn();
  // Closing the game is no consent: the guest's own save is still in play, and the login has put
  // the offer into the queue again.
  EXPECT_EQ(restarted.Player().Id, guest);
  AcceptOffer(restarted);
  EXPECT_EQ(GemsOf(restarted), GemsOf(Phone));
}

TEST_F(SocialLogin, AnOfferThatIsAcceptedLateBringsWhatWasPlayedSince) {
  Phone.LogIn();
  Link(Phone);
  Phone.Pass(2s);
  Tablet.Ids.PlatformId.reset();
  Tablet.LogIn();
  EarnGems(Tablet, 1);
  Link(Tablet);

  // These gems are earned after the offer was made. Accepting it must bring the save that is in
  // the cloud now, and not the one from the time of the offer.
  EarnGems(Phone, 100);
  Phone.Pass(2s);
  AcceptOffer(Tablet);
  EXPECT_EQ(GemsOf(Tablet), GemsOf(Phone));
}

// When the id with which the player has signed in is lost, the tablet's own id belongs to its first player again.
TEST_F(SocialLogin, OnASharedDeviceEachSaveStaysInItsAccount) {
  // The owner of the tablet is known by the device id alone in the first round, and by a platform
  // id as well in the second.
  for (const auto& platformId : {std::optional<std::string>(), {"secret-owner"}}) {
    OnlineBench phone(Server, platform::Guid::New().ToString());
    phone.LogIn();
    // Derived from the phone's random id, so the two rounds use different accounts on the same
    // server.
    const std::string wren = "secret-" + phone.Ids.DeviceId;
    Link(phone, wren);
    EarnGems(phone, 100);
    phone.Pass(2s);

    OnlineBench tablet(Server, platform::Guid::New().ToString(), platformId);
    tablet.LogIn();
    // The owner's save gets the higher number, so it would replace the other one if only numbers counted.
    for (int i = 0; i < 9; ++i) EarnGems(tablet, 1);
    const platform::Guid owner = tablet.Player().Id;
    const std::int64_t gemsOfOwner = GemsOf(tablet);
    Link(tablet, wren);
    AcceptOffer(tablet);
    EXPECT_EQ(tablet.Player().Id, phone.Player().Id);

    tablet.Ids.FacebookId.reset();
    // At both starts the account that the tablet has stored must count for more than its own ids.
    // Otherwise the 2 * 9 * 10 = 180 gems would go to the owner's account, and the phone would not
    // find them.
    for (int start = 0; start < 2; ++start) {
      tablet.LogIn();
      for (int i = 0; i < 9; ++i) EarnGems(tablet, 10);
      tablet.Pass(2s);
    }
    phone.LogIn();
    EXPECT_EQ(GemsOf(phone), GemsOf(tablet));

    // This device has the tablet's ids but none of its storage, so the server alone decides. It
    // must lead back to the owner, with the gems from before the other player signed in.
    OnlineBench reinstalled(Server, tablet.Ids.DeviceId, platformId);
    reinstalled.LogIn();
    EXPECT_EQ(reinstalled.Player().Id, owner);
    EXPECT_EQ(GemsOf(reinstalled), gemsOfOwner);
    tablet.TakeProblems();  // the login has reported the weaker id
  }
}

// Otherwise the login's answer could come last, and connect the other player's save with the former account.
TEST_F(SocialLogin, ReplacesALoginThatIsStillUnderWay) {
  Phone.LogIn();
  Link(Phone);
  EarnGems(Phone, 100);
  Phone.Pass(2s);
  Tablet.Ids.PlatformId.reset();
  Tablet.LogIn();
  EarnGems(Tablet, 1);
  Tablet.Pass(2s);

  Server.SetCondition(ServerCondition::Late);
  const auto wasPlayedElsewhere = Tablet.Api.WasPlayedElsewhere();
  Tablet.Ids.FacebookId = Phone.Ids.FacebookId;
  const auto link = Tablet.Api.LoginWithFacebook({Tablet.Ids, {}});
  // The server is late, so this request can be complete only because the link has ended it. Then a
  // single sign-in is left to decide about the account.
  EXPECT_TRUE(wasPlayedElsewhere.IsCompleted());
  Server.SetCondition(ServerCondition::Sound);
  Tablet(link);
  AcceptOffer(Tablet);
  EXPECT_EQ(Tablet.Store().GetRemoteIdentity(), Phone.Store().GetRemoteIdentity());
}

// The account is made in the background, where no response can carry the reward. So the next login
// must bring it. Nobody claims it here, and the login after that shows it again, but as one
// notification and not as two.
TEST_F(SocialLogin, ASignInInTheBackgroundNeitherLosesTheRewardNorDoublesIt) {
  Phone.Ids.FacebookId = "secret-friend";
  Server.SetCondition(ServerCondition::Gone);
  Phone.LogIn();
  Server.SetCondition(ServerCondition::Sound);
  Phone.Pass(8s);
  ASSERT_TRUE(Phone.Store().GetRemoteIdentity());
  EXPECT_EQ(RewardsIn(*Phone.LogIn()).size(), 1u);
  EXPECT_EQ(RewardsIn(*Phone.LogIn()).size(), 1u);
}

TEST_F(SocialLogin, AfterAStartWithoutTheServerAnAttemptHastensTheSignIn) {
  Server.SetCondition(ServerCondition::Gone);
  Phone.LogIn();
  Phone.Pass(30s);
  Server.SetCondition(ServerCondition::Sound);
  // There is no account yet, so the link itself fails. But it makes the device try to sign in at
  // once, and one second is then enough for the next link to succeed.
  EXPECT_EQ(Link(Phone)->Result, ResponseResultType::Fail);
  Phone.Pass(1s);
  EXPECT_EQ(RewardsIn(*Link(Phone)).size(), 1u);
  EXPECT_THAT(Phone.TakeProblems(), testing::ElementsAre("Error: tried to promote before being logged in"));
}

// The three links fail for different reasons: there is no sign-in yet, the id is blank, or the
// server refuses. The problems are compared in this order, and the last one shows *** in place of
// the id.
TEST_F(SocialLogin, FailsWithoutAnIdASignInOrAServer) {
  Server.SetCondition(ServerCondition::Gone);
  Phone.LogIn();
  EXPECT_EQ(Link(Phone)->Result, ResponseResultType::Fail);
  Server.SetCondition(ServerCondition::Sound);
  Phone.Ids.FacebookId.reset();
  Phone.LogIn();
  EXPECT_EQ(Link(Phone, "  ")->Result, ResponseResultType::Fail);
  Server.SetCondition(ServerCondition::Refusing);
  EXPECT_EQ(Link(Phone)->Result, ResponseResultType::Fail);

  EXPECT_FALSE(Phone.Player().IsSyncedWithFacebook);
  EXPECT_THAT(
      Phone.TakeProblems(),
      testing::ElementsAre("Error: tried to promote before being logged in", "Error: FacebookId is null",
                           "Error: Failed to promote player with external id: ***, status code: ServiceUnavailable"));

  Server.SetCondition(ServerCondition::Sound);
  // The refused link has left its id on the phone, so the sign-in can be made up for without
  // another attempt by the player. The tablet has only this id in common with the phone, and can
  // find the account by nothing else.
  Phone.Pass(8s);
  Tablet.Ids.PlatformId.reset();
  Tablet.Ids.FacebookId = Phone.Ids.FacebookId;
  Tablet.LogIn();
  EXPECT_EQ(Tablet.Player().Id, Phone.Player().Id) << "the sign-in is made up for";
}

TEST_F(CloudSave, TheServersGoblinComesAtOnce) {
  Phone.LogIn();
  Phone(Phone.Api.OverrideLootGoblinConfig({Server.LootGoblinUrl()}));
  Phone.Pass(1s);
  Phone.StartRun();
  Phone.Game().StageData.StageMetaDataIndex = 1;
  // The service is called directly and not through a request, so the test has to open the scope
  // for notifications itself.
  Phone.Get<NotificationService>().StartNotificationScope(nullptr);
  Phone.Get<LootGoblinService>().TryAddLootGoblin(Phone.Context());
  EXPECT_TRUE(Phone.Game().LootGoblinData);
}

TEST_F(CloudSave, BringsTheGoblinsSettingsToADeviceThatStaysOpen) {
  const auto chance = [](OnlineBench& device) {
    return device.Get<ILootGoblinConfigProvider>().GetConfig(device.Player()).ChanceToAppear;
  };
  Phone.LogIn();
  Phone.Pass(2s);
  Tablet.LogIn();
  const float usual = chance(Tablet);
  Phone(Phone.Api.OverrideLootGoblinConfig({Server.LootGoblinUrl()}));
  // The additional spin gives the phone more progress, so its save is the one that stays and is
  // offered.
  ++Phone.Player().Cooldown.SpinCounter;
  for (int i = 0; i < 3; ++i) EarnGems(Phone, 100);
  Phone.Pass(2s);
  // This change makes the tablet upload its save. The server's refusal then tells it of the
  // phone's, without a new login.
  EarnGems(Tablet, 1);
  Tablet.Pass(20s);
  AcceptOffer(Tablet);
  // The tablet has to fetch the settings after it has accepted the save, which takes a moment
  // more.
  Tablet.Pass(1s);
  EXPECT_EQ(chance(Tablet), chance(Phone));
  EXPECT_NE(chance(Tablet), usual);
}

}  // namespace

}  // namespace engine

/*
 * Sends small pieces of test code as requests through the wrappers for commands in a run and
 * outside of one. What the code returns or throws decides whether the answered input state ends,
 * whether the save number rises and whether changes are undone. The fixture is itself an ApiBench,
 * so calling it with a reply yields the response.
 */
#include "engine/api/command_handler.h"

#include "engine/api/claimable_notifications.h"
#include "engine/contracts/notifications.h"
#include "engine/logic/run/game_factory.h"
#include "engine/model/notifications/account.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/notifications/run.h"
#include "tests/support/api_bench.h"

namespace engine {

namespace {

using platform::Make;
using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;
using enum ResponseResultType;

// A request for tests. It contains the code that it runs.
using Errand = std::function<ResponseResultType(ICommand&)>;

// The handler takes a PreSpinInputState, so an errand needs a game that waits for a spin. StartRun
// in the fixture brings the game there.
void ErrandHandler(GameCommand<Errand>& command, PreSpinInputState&, BaseGameResponse& response) {
  response.Result = command.Request(command);
}

// Refusal also carries an Ok here: the response takes whatever result the chore returns.
Ref<BaseNonGameResponse> DoChore(Player& player, const std::function<ResponseResultType(Player&)>& chore) {
  return Refusal<BaseNonGameResponse>(chore(player));
}

struct Pipeline : testing::Test, ApiBench {
  Pipeline() { StartRun(); }

  Reply<BaseGameResponse> InRun(Errand errand) { return GameCommandWrapper<ErrandHandler>(Services, errand); }
  Reply<BaseNonGameResponse> OutOfRun(std::function<ResponseResultType(engine::Player&)> chore) {
    return NonGameCommandWrapper(Services, chore, DoChore, SyncRemotely::Yes);
  }
};

// While the errand runs, the urgent state becomes the first in the queue. If the pipeline then
// simply removed the first one, the unanswered urgent state would be lost and the answered one
// would stay. The answered state ends although the errand returns Fail.
TEST_F(Pipeline, EndsTheAnsweredStateEvenWhenAnotherWasPutInFrontOfIt) {
  const auto urgent = Make<PreRelicPickInputState>();
  const auto response = (*this)(InRun([&](ICommand& command) {
    command.Game()->InputQueue.AddNewInputState(urgent, /*isFirst=*/true);
    return Fail;
  }));
  EXPECT_EQ(response->InputState.Get(), urgent.Get());
  EXPECT_EQ(Game().InputQueue.Count(), 1u);
}

// The balance is high enough to complete the stage, but that counts only when the state ends:
// after OkSameInputState 0 stages are completed, and after the Ok that follows it is 1.
TEST_F(Pipeline, KeepsTheStateAndSoTheStageWhenAskedTo) {
  const auto waiting = Game().InputQueue.CurrentState();
  Game().StageData.Balance = 1'000'000;
  EXPECT_EQ((*this)(InRun([](ICommand&) { return OkSameInputState; }))->InputState, waiting);
  EXPECT_EQ(Game().GameSessionData.StagesCompleted, 0);
  EXPECT_EQ((*this)(InRun([](ICommand&) { return Ok; }))->Game->GameSessionData.StagesCompleted, 1);
}

TEST_F(Pipeline, FailsInTheWrongStateAndSaysWhich) {
  WaitFor<GameOverInputState>();
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.Spin({1}); }),
              ElementsAre(HasSubstr("Attempted to call SpinCommandHandler while in state engine::GameOverInputState\n"
                                    "instead of engine::PreSpinInputState")));
  (*this)(Api.EndGame({}));
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.Spin({1}); }), ElementsAre(HasSubstr("while in state Null")));
}

// The errand changes the player, the run, the pending notifications and the stored games, where it
// even puts another hero's run in place of the first. The spin at the end needs the old run with
// its input queue, and a notification that was left behind would show up in its response.
TEST_F(Pipeline, UndoesARequestThatThrowsMidway) {
  const auto spoil = [&]() -> ResponseResultType {
    Player().Resources.TryToAdd(MetaGameResourceType::HardCurrency, 5);
    Game().Inventory.Symbols().clear();
    Game().InputQueue = {};
    Get<INotificationService>().Add(Make<RefreshStateNotification>());
    const platform::Guid world = Game().WorldId;
    Get<IGameDataAccess>().DeleteGameState(Ref<engine::Game>(&Game()));
    Get<GameFactory>().GetOrCreate(Context(), HeroType::Knight, world);
    throw platform::Exception("midway");
  };
  EXPECT_THAT(ExpectRefused(Fail, [&] { return InRun([&](ICommand&) { return spoil(); }); }),
              ElementsAre(StartsWith("Exception: failed to execute command with exception: Exception: midway")));
  EXPECT_THAT(ExpectRefused(Fail, [&] { return OutOfRun([&](engine::Player&) { return spoil(); }); }),
              ElementsAre(StartsWith("Exception: failed to execute command: Exception: midway")));

  const auto spin = (*this)(Api.Spin({1}));
  EXPECT_EQ(spin->Result, Ok);
  EXPECT_TRUE(NotificationsOf<RefreshStateNotification>(*spin).empty());
}

// If the failing request took the prize out of the backlog and dropped it, the first refresh would
// hold none. The second round shows that another failure adds no copy: the refresh still holds
// exactly one.
TEST_F(Pipeline, LosesNoPrizeOfTheServersToAFailureAndPaysNoneTwice) {
  Get<IGameDataAccess>().EnqueueNotificationToBacklog(Make<HeroLevelUpNotification>());
  for (int round = 0; round < 2; ++round) {
    (*this)(InRun([](ICommand&) -> ResponseResultType { throw platform::Exception("midway"); }));
    EXPECT_EQ(TakeProblems().size(), 1u);
    EXPECT_EQ(NotificationsOf<HeroLevelUpNotification>(*(*this)(Api.RefreshPlayerData({}))).size(), 1u);
  }
}

// A refusal brings the player along in its response too, so only the number tells whether there is
// something new to save.
TEST_F(Pipeline, RaisesTheSaveNumberOnlyForSuccess) {
  const std::int32_t before = Player().SaveNumber();
  EXPECT_TRUE((*this)(OutOfRun([](engine::Player&) { return NotEnoughCurrency; }))->Player);
  EXPECT_EQ(Player().SaveNumber(), before);
  (*this)(OutOfRun([](engine::Player&) { return Ok; }));
  EXPECT_EQ(Player().SaveNumber(), before + 1);
}

// Refuses a player without a token.
Ref<BaseNonGameResponse> PayAGem(IGameContainer&, Player& player, const HeroLevelUpNotification&) {
  if (!player.TokenId) return Refusal<BaseNonGameResponse>();
  player.Resources.TryToAdd(MetaGameResourceType::HardCurrency, 1);
  return Make<BaseNonGameResponse>();
}

// The first claim fails inside PayAGem for want of a token, and the notification must survive
// that, or the second claim would find nothing. Once paid, it is gone. The id of a notification of
// another type is refused with the type that it really has, so PayAGem never gets it.
TEST_F(Pipeline, ANotificationIsClaimedOnceAndOnlyAsWhatItIs) {
  const auto levelUp = Make<HeroLevelUpNotification>();
  const auto other = Make<SeasonPassEndedNotification>();
  Player().ClaimableNotifications = {other, levelUp};
  ClaimLevelUpNotificationRequest request(*levelUp);
  const auto claim = [&] { return ClaimNotification<PayAGem>(Services, request); };

  ExpectRefused(Fail, claim);
  Player().TokenId = "token";
  EXPECT_EQ((*this)(claim())->Result, Ok);
  EXPECT_THAT(ExpectRefused(Fail, claim),
              ElementsAre("Error: can't find Claimable notification of type HeroLevelUpNotification"));
  request.Id = other->Id;
  EXPECT_THAT(ExpectRefused(Fail, claim),
              ElementsAre(HasSubstr("notification is of type SeasonPassEndedNotification")));
}

}  // namespace

}  // namespace engine

/*
 * Checks when quest slots appear, which quest fills them, and when a claimed one is filled again.
 * The fixture reduces content to four quests and keeps their ids, so that the tests can speak of
 * quests by position. A test sets levels, completion counts or the clock, sends a request, and
 * then reads the set of active positions.
 */
#include "engine/meta/quests/quest_service.h"

#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/quests_config.h"
#include "engine/dto/responses/response.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/notifications/progress.h"
#include "tests/support/game_bench.h"

namespace engine {

namespace {

using enum QuestDifficultyType;

// Two slots; the first two quests of content are easy, the other two hard.
struct QuestSlots : testing::Test, GameBench {
  QuestSlots() {
    Content.Quests.clear();
    for (const auto difficulty : {Easy, Easy, Hard, Hard}) {
      const auto quest = platform::Make<SpinTotalTimesQuestMetadata>();
      quest->Id = Ids.emplace_back(platform::Guid::New());
      // A target for one difficulty alone is what makes the quest easy or hard.
      quest->TargetPerDifficulty = {{difficulty, 10}};
      Content.Quests.push_back(quest);
    }
    Load();
    Config.QuestAmountPerDifficulty = {{Easy, 1}, {Hard, 1}};
    Config.FtueQuests = {};
    Player.Progress.XpData.Level = 5;
    Get<IGameDataAccess>().SetPlayerState(platform::Make<engine::Player>());  // a player without a run
  }

  void Request() {
    Send<CommandReceivedSignal>();
    Send<CommandHandledSignal>(BaseNonGameResponse());
  }

  // The positions of the active quests in `Ids`, sorted.
  std::set<std::ptrdiff_t> Active() const {
    std::set<std::ptrdiff_t> active;
    for (const auto& quest : Player.QuestsData.value().GetAllActiveQuests()) {
      // An id that isn't in the list would show as 4, the list's size.
      active.insert(std::ranges::find(Ids, quest->Id) - Ids.begin());
    }
    return active;
  }

  void CompleteAndClaim(std::size_t index) {
    const auto quest = Player.QuestsData->GetQuestStateById(Ids[index]).As<ActiveQuestState>();
    // Progress is set straight to the target, without spins. The quest must be active here, and
    // has to become claimable before the claim.
    quest->CurrentProgress = quest->Target;
    Player.QuestsData->ChangeQuestStateToClaimAble(*quest, Clock, Debug);
    Player.QuestsData->Claim(Context(), Config);
  }

  void CountCompletion(std::size_t index, std::uint32_t times) {
    Player.Progress.StatisticsTracker.QuestStatistics[Ids[index]].AmountOfQuestsCompleted = times;
  }

  // This and the id list are initialized before the constructor's body runs, which already uses
  // both.
  QuestsConfig& Config = Configure(&GameConfigMetadata::QuestsConfig);
  std::vector<platform::Guid> Ids;
};

TEST_F(QuestSlots, AppearAtTheirLevelAndBeginWithTheQuestsOfANewPlayer) {
  // Both are hard, although the slots ask for one of each difficulty; these quests take precedence
  // over that split.
  Config.FtueQuests = {{Ids[3], Hard}, {Ids[2], Hard}};
  Player.Progress.XpData.Level = 0;
  Request();
  EXPECT_FALSE(Player.QuestsData);

  Player.Progress.XpData.Level = 5;
  Request();
  EXPECT_THAT(Active(), testing::ElementsAre(2, 3));
  EXPECT_EQ(NotificationsOf<QuestsRefreshedNotification>().size(), 1u);
}

TEST_F(QuestSlots, GetTheQuestCompletedLeastOftenButNeverTheSameAgain) {
  CountCompletion(0, 5);
  CountCompletion(3, 1);
  Request();
  EXPECT_THAT(Active(), testing::ElementsAre(1, 2));

  CompleteAndClaim(1);
  Clock.Now += Config.QuestCooldown - platform::TimeSpan::FromSeconds(2);
  Request();
  EXPECT_THAT(Active(), testing::ElementsAre(2));

  // Two seconds before the cooldown ends the slot is still empty, and the smallest step later it
  // is filled. It gets quest 0 in spite of its 5 completions, because quest 1 was the last one
  // there.
  Clock.Now += platform::TimeSpan(1);
  Request();
  EXPECT_THAT(Active(), testing::ElementsAre(0, 2));
}

TEST_F(QuestSlots, KeepTheirQuestWhereContentHasNoOther) {
  Content.Quests.erase(Content.Quests.begin());
  Load();
  CountCompletion(3, 1);
  Request();
  CompleteAndClaim(1);
  Clock.Now += Config.QuestCooldown;
  // Quest 1 is now the only easy one, so it returns to its own slot and an error is logged.
  Request();
  EXPECT_THAT(Active(), testing::ElementsAre(1, 2));
  EXPECT_THAT(Debug.Messages,
              testing::ElementsAre("Error: failed to refresh quest, could not find a replacement quest"));
}

}  // namespace

}  // namespace engine

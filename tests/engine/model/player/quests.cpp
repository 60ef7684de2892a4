/*
 * Checks quest slots on their way from placeholder to active, claimable and claimed, and the
 * reward track that claimed quests advance. A change of state puts a new object in the slot's
 * place, so tests ask for the quests again afterwards. Claim spends claimable quests one point at
 * a time, collects the rewards of entries it reaches and stops at the end of a track. Requests
 * that cannot be met are logged and change nothing.
 */
#include "engine/model/player/quests.h"

#include "engine/contracts/quests.h"
#include "platform/core/json.h"
#include "tests/support/run_bench.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;
using platform::Ref;
using Reward = Ref<const IPlayerReward>;

struct PlainReward final : IPlayerReward {
  ConcreteRewards CreateConcreteRewards(const IGameContext&) const override { return {}; }
  std::vector<RewardType> GetAllRewardTypes() const override { return {}; }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
};

// Gives one reward while no track has been completed and another from then on, so a test can tell
// which track a reward came from.
struct TrackEntry final : IQuestRewardTrackEntry {
  TrackEntry(std::int32_t points, Reward first, Reward later) : Points(points), First(first), Later(later) {}
  std::int32_t RequiredQuestCompletion() const override { return Points; }
  Reward GetRewards(std::int32_t tracksCompleted) const override { return tracksCompleted == 0 ? First : Later; }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  std::int32_t Points;
  Reward First;
  Reward Later;
};

struct Config final : IQuestsConfig {
  // Decides how many slots the fixture starts with.
  std::int32_t AssignedQuestsAmount() const override { return 4; }
  std::span<const Ref<const IQuestRewardTrackEntry>> QuestRewardTrack() const override { return Track; }
  std::span<const Reward> BonusPerStreakLevel() const override { return Bonuses; }
  std::vector<Ref<const IQuestRewardTrackEntry>> Track;
  std::vector<Reward> Bonuses;
};

class QuestsTest : public testing::Test {
 protected:
  // Takes a slot from its current state to claimable. The quest must be active in the slot before
  // it can be marked, and its progress of 12 out of 10 shows that overshooting counts as complete.
  void Complete(const Ref<BaseQuestState>& slot) {
    const auto quest = Make<ActiveQuestState>(Guid::New(), 10, QuestDifficultyType::Medium);
    quest->CurrentProgress = 12;
    Quests.ChangeQuestStateToActiveQuest(slot->Id, quest, Bench.Debug);
    Quests.ChangeQuestStateToClaimAble(*quest, Bench.Clock, Bench.Debug);
  }

  RunBench Bench;
  Config Content;
  // Built from Content, which must be declared above it. The track is still empty then; tests fill
  // it before they call Claim.
  QuestsPlayerData Quests{Content};
};

TEST_F(QuestsTest, AreClaimedUpToTheEndOfTheTrack) {
  const Reward atTwo = Make<PlainReward>(), atThree = Make<PlainReward>(), later = Make<PlainReward>();
  const Reward firstBonus = Make<PlainReward>(), lastBonus = Make<PlainReward>();
  Content.Track = {Make<TrackEntry>(2, atTwo, later), Make<TrackEntry>(3, atThree, later)};
  Content.Bonuses = {firstBonus, lastBonus};
  for (const auto& slot : Quests.GetQuests()) Complete(slot);

  // Required points are totals, not steps: the second quest reaches 2 and the third reaches 3,
  // which ends the track. The fourth quest stays claimable.
  EXPECT_THAT(Quests.Claim(Bench.Context, Content), testing::ElementsAre(atTwo, atThree)) << "no streak, no bonus";
  EXPECT_EQ(Quests.GetAllClaimedQuest().size(), 3);
  EXPECT_EQ(Quests.GetAllClaimableQuest().size(), 1) << "waits for the next track";
  EXPECT_EQ(Quests.GetTracksCompleted(), 1);
  EXPECT_EQ(Quests.GetRewardTrackProgress(), 0);
  EXPECT_EQ(Quests.QuestStreakCount(), 1);
  EXPECT_EQ(Quests.QuestStreakResetTimeUtc(), platform::DateTime::Utc(2024, 2, 29, 23, 59));

  // Lifts the streak well past the two bonus levels, so the last bonus applies from here on.
  for (int i = 0; i < 5; ++i) Quests.ProgressStreak(Bench.Context);
  for (const auto& slot : Quests.GetAllClaimedQuest()) Complete(slot);
  // The three renewed quests and the one left over make 4, of which 3 fill the second track. The
  // bonus follows each reward, not just the end of the track.
  EXPECT_THAT(Quests.Claim(Bench.Context, Content), testing::ElementsAre(later, lastBonus, later, lastBonus));
  EXPECT_EQ(Quests.GetAllClaimableQuest().size(), 1);
}

TEST_F(QuestsTest, PassATrackThatContentHasShortenedBeforeAnyIsClaimed) {
  const Reward atTwo = Make<PlainReward>();
  Content.Track = {Make<TrackEntry>(5, nullptr, nullptr)};
  for (const auto& slot : Quests.GetQuests()) Complete(slot);
  Quests.Claim(Bench.Context, Content);
  // Four quests are claimed without reaching 5, so the progress lies beyond the end of the shorter
  // track that follows.
  ASSERT_EQ(Quests.GetRewardTrackProgress(), 4);

  Content.Track = {Make<TrackEntry>(2, atTwo, atTwo), Make<TrackEntry>(3, nullptr, nullptr)};
  Complete(Quests.GetQuests().front());
  // The progress of 4 already passes the new end at 3, so this call closes the track without
  // spending a quest or giving a reward.
  EXPECT_THAT(Quests.Claim(Bench.Context, Content), testing::IsEmpty());
  EXPECT_EQ(Quests.GetAllClaimableQuest().size(), 1);
  // The point left over, 4 - 3 = 1, is carried on. The waiting quest brings it to 2, which earns
  // atTwo.
  EXPECT_THAT(Quests.Claim(Bench.Context, Content), testing::ElementsAre(atTwo));
}

TEST_F(QuestsTest, AreNotClaimedOnAnImpossibleTrack) {
  Complete(Quests.GetQuests().front());
  // A track without entries has no end to reach.
  EXPECT_THROW(Quests.Claim(Bench.Context, Content), platform::Exception);
  // Required points must rise from entry to entry; two equal ones are refused.
  Content.Track = {Make<TrackEntry>(1, nullptr, nullptr), Make<TrackEntry>(1, nullptr, nullptr)};
  EXPECT_THROW(Quests.Claim(Bench.Context, Content), platform::Exception);
  // Both calls threw before they spent the quest.
  EXPECT_EQ(Quests.GetAllClaimableQuest().size(), 1);
}

TEST_F(QuestsTest, KeepTheirPlaces) {
  const auto slots = Quests.GetQuests();
  const auto quest = Make<ActiveQuestState>(Guid::New(), 10, QuestDifficultyType::Hard);
  Quests.ChangeQuestStateToActiveQuest(slots[1]->Id, quest, Bench.Debug);
  EXPECT_THAT(Quests.GetQuests(), testing::ElementsAre(slots[0], quest, slots[2], slots[3]));

  Quests.RemoveQuest(quest->Id, Bench.Debug);
  // Removal leaves a new placeholder in the slot, matched by class because the object is not known
  // here. The neighbours do not move.
  EXPECT_THAT(Quests.GetQuests(),
              testing::ElementsAre(slots[0], testing::Truly(platform::Is<PlaceholderQuestState, Ref<BaseQuestState>>),
                                   slots[2], slots[3]));

  // More than the 4 slots there are, so nothing changes. Cutting to 2 then drops slots from the
  // front.
  Quests.TruncateQuests(5);
  Quests.TruncateQuests(2);
  EXPECT_THAT(Quests.GetQuests(), testing::ElementsAre(slots[2], slots[3]));
}

TEST_F(QuestsTest, CanFillASlotThatWasSavedEmpty) {
  // Cloning stands in for saving and loading: a placeholder must come back with an id by which it
  // can be found.
  QuestsPlayerData read = platform::SerializationClone(Quests);
  const auto quest = Make<ActiveQuestState>(Guid::New(), 10, QuestDifficultyType::Hard);
  read.ChangeQuestStateToActiveQuest(read.GetQuests().at(1)->Id, quest, Bench.Debug);
  EXPECT_EQ(read.GetQuests().at(1), quest);
}

TEST_F(QuestsTest, AreFoundByTheirIdsAlsoWhenASaveHasLostOne) {
  Quests.GetQuests().at(1)->Id = {};
  const QuestsPlayerData read = platform::SerializationClone(Quests);
  // Compares the objects themselves: if two slots shared an id, the lookup would give the first
  // for both and fail here.
  for (const auto& quest : read.GetQuests()) EXPECT_EQ(read.GetQuestStateById(quest->Id), quest);
}

TEST_F(QuestsTest, LogWhatCannotBeDone) {
  const auto quest =
      Make<ActiveQuestState>(*Guid::Parse("0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3"), 10, QuestDifficultyType::Easy);
  // One short of the 10 that the quest needs.
  quest->CurrentProgress = 9;
  const auto before = Quests.GetQuests();
  Quests.ChangeQuestStateToActiveQuest(quest->Id, quest, Bench.Debug);
  // The quest is in no slot either, but the log speaks of its progress, so that is checked before
  // the lookup.
  Quests.ChangeQuestStateToClaimAble(*quest, Bench.Clock, Bench.Debug);
  Quests.RemoveQuest(quest->Id, Bench.Debug);
  EXPECT_THAT(
      Bench.Debug.Messages,
      testing::ElementsAre(
          "Error: ChangeQuestState: Quest with Id 0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3 not found in",
          "Error: ChangeQuestStateToClaimAble: Quest with Id 0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3 is not completed yet",
          "Error: RemoveQuest: Quest with Id 0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3 not found in"));
  EXPECT_EQ(Quests.GetQuests(), before);
}

}  // namespace

}  // namespace engine

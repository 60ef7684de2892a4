#include "client/run/spare/level_definition.h"
#include "client/run/spare/player_quests.h"
#include "platform/scene/template.h"
#include "tests/client/support/journal.h"

namespace client {
namespace {

using platform::Make;
using namespace platform::literals;

// This quest keeps the default id, which is empty.
struct CountedSpins final : DailyQuestMetadata {
  using DailyQuestMetadata::IncrementProgress;
  void RegisterToQuestEventsInternal() override { IsListening = true; }
  void UnregisterToQuestEventsInternal() override { IsListening = false; }
  std::string GetTextualDescription(const ActiveQuestState&) const override { return "Spin"; }
  bool IsListening = false;
};

constexpr platform::Guid UnknownKind = "11111111-1111-1111-1111-111111111111"_guid;

struct ClientQuests : testing::Test {
  ClientQuests() { GameResourceManager::DailyQuests().push_back(Kind); }
  GamePlayer Player;
  const platform::Ref<CountedSpins> Kind = Make<CountedSpins>();
};

TEST_F(ClientQuests, AdvanceWithTheirKindUntilEachIsCompletedOnce) {
  const auto near = Make<ActiveQuestState>(Kind->Id(), 3, 0), far = Make<ActiveQuestState>(Kind->Id(), 2000, 0);
  std::string heard;
  near->Progressed.Add([&](auto&) { heard += "progressed "; }).Detach();
  near->Completed.Add([&](auto&) { heard += "completed "; }).Detach();
  for (const auto& quest : {far, near, far}) quest->Register();
  for (const int amount : {-5, 2, 2, 1000}) Kind->IncrementProgress(amount);
  EXPECT_EQ(heard, "progressed completed ");
  EXPECT_EQ(near->CurrentProgress, 3);
  EXPECT_EQ(far->GetTextualDescriptionWithProgress(), "Spin (<style=verb>1,004/2,000</>)");
  EXPECT_TRUE(Kind->IsListening);
  Kind->IncrementProgress(1000);
  EXPECT_FALSE(Kind->IsListening);

  near->MarkClaimed(platform::DateTime::Utc(2027, 1, 1));
  near->IncrementProgress(1);
  EXPECT_EQ(near->CurrentProgress, 0);
  far->Merge(near.Get());
  EXPECT_EQ(far->DateClaimed, near->DateClaimed);
  EXPECT_EQ(far->Target, 2000);
}

TEST_F(ClientQuests, AMergeKeepsTheHigherCountAndPrefersKnownKinds) {
  const auto known = [&] { return Kind->CreateQuestInstance(); };
  const auto unknown = [] { return Make<ActiveQuestState>(UnknownKind, 1, 1); };
  PlayerDailyQuestsState ours, theirs;
  ours.ActiveQuests = {known(), known(), unknown(), nullptr, nullptr, known()};
  theirs.ActiveQuests = {known(), unknown(), unknown(), known(), unknown()};
  const std::vector<platform::Ref<ActiveQuestState>> merged{
      theirs.ActiveQuests[0], ours.ActiveQuests[1], theirs.ActiveQuests[2], theirs.ActiveQuests[3], nullptr,
      ours.ActiveQuests[5]};
  theirs.GetState(Kind->Id()).IncrementTimesCompleted();
  theirs.GetState(UnknownKind).IncrementTimesCompleted();
  ours.Merge(theirs);
  EXPECT_EQ(ours.ActiveQuests, merged);
  EXPECT_EQ(ours.QuestStates().size(), 1u);

  ours.GetState(Kind->Id()).IncrementTimesCompleted();
  ours.Merge(theirs);
  EXPECT_EQ(ours.GetState(Kind->Id()).TimesCompleted(), 2);
}

TEST(LevelDefinition, IsCutToTheBoardTheDiscountAndTheCap) {
  const LevelDefinition level{.Spins = 10, .RequiredCoins = 10, .AuthoredSize = {}};
  EXPECT_EQ(level.Size(), LevelDefinition::DefaultSize);
  EXPECT_EQ(level.Size({{4, 6}}), (engine::SimpleVector2Int{4, 4}));
  EXPECT_EQ(level.GetRequiredCoins(0.25f), 8);
  EXPECT_EQ(level.GetSpins(0, 3), 13);
  EXPECT_EQ(level.GetSpins(12, 3), 12);
}

TEST(WorldClearedUi, AsksWhetherToGoOn) {
  GamePlayer player;
  const platform::Task<bool> goesOn = platform::Template<WorldClearedUi>("run_end/world_cleared")
                                          .Instantiate(platform::Node::World(), platform::TheScenes().Global())
                                          .Show();
  player.Tap("Continue");
  EXPECT_TRUE(Finish(player, goesOn));
}

}  // namespace
}  // namespace client

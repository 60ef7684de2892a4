#include "engine/config/loading/content_folder.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "tests/support/game_bench.h"

namespace engine {

TEST(OwnContent, IsValid) {
  GameBench bench;
  ContentFolder content = ContentFolder::Read(QUILLMERE_SOURCE_DIR "/content");
  content.LoadInto(bench.Services);
  for (const ContentFileReport& report : content.Reports) ADD_FAILURE() << report.ToString();
}

// A run meets too few of them for the long runs to try every answer.
TEST(OwnContent, EveryAnswerToAQuestionMarkCanBeGiven) {
  for (const auto& event : OwnContent().QuestionMarkEvents) {
    for (const auto& option : event->Options) {
      SCOPED_TRACE(event->Id.ToString());
      GameBench bench;
      bench.Player.Progress.StatisticsTracker.GamesPlayed = 100;
      bench.Player.Resources.TryToAdd(MetaGameResourceType::HardCurrency, 1000);
      bench.Get<EntityUnlockedController>().BeginWith(bench.Player);
      bench.StartRun();
      bench.Game->StageData.StageMetaDataIndex = 3;
      bench.Game->StageData.Balance = bench.Game->Inventory.InGameCurrencyAmount = 1000;

      ASSERT_TRUE(option->IsChoiceEligible(bench.Context()));
      option->PerformChoice(bench.Context());
      EXPECT_THAT(bench.Debug.Messages, testing::Each(testing::StartsWith("Log:")));
    }
  }
}

TEST(Engine, CanMakeEveryService) {
  GameBench bench;
  EXPECT_NO_THROW(bench.Services.Container().Verify());
}

}  // namespace engine

// The machine plays all of the content, at random and for long. Nothing may be logged as wrong, and nothing may hang.
#include <random>
#include <sstream>

#include "client/terminal/narrator.h"
#include "client/terminal/questions.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/run/dynamic_difficulty_config.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/systems/unique/loot_goblin.h"
#include "engine/model/entity/entity_decorator.h"
#include "engine/model/run/input_states.h"
#include "platform/core/json.h"
#include "tests/support/game_bench.h"

namespace engine {

namespace {

using platform::Ref;

constexpr std::int32_t Runs = 24;
constexpr std::int32_t StagesOfARun = 11;  // one beyond the world's last
constexpr int MaxAnswersOfARun = 2000;

class LongRun : public testing::TestWithParam<std::int32_t> {
 protected:
  LongRun() {
    // Enough to keep the simulations under watch too.
    Bench.Configure(&GameConfigMetadata::DynamicDifficultyConfig).AmountOfSpinSimulations = 4;
  }

  std::size_t Draw(std::size_t count) { return Dice() % count; }

  Ref<Player> Veteran() {
    const auto player = platform::Make<Player>();
    player->Progress.StatisticsTracker.GamesPlayed = 100;
    player->Progress.XpData.Level = 30;
    for (const auto& [id, relic] : Content.Relics()) {
      player->RelicData.Relics.Set(id, {.TypeId = id, .Level = static_cast<std::int32_t>(Draw(5))});
    }
    return player;
  }

  // Every item is dealt to every eighth run, so all are played, in changing company, whatever the pickers offer.
  void DealItems(const IGameContext& context) {
    std::vector<platform::Guid> boosters;
    for (const auto& booster : Bench.Content.EntityBoosters) boosters.push_back(booster->Id);
    std::vector<const IEntityMetadata*> items;
    for (const auto& [id, item] : Content.AllEntities()) items.push_back(item.Get());
    std::mt19937 order(static_cast<std::uint32_t>(GetParam() / 8));
    for (std::size_t i = items.size(); i > 1; --i) std::swap(items[i - 1], items[order() % i]);

    bool hasHeroRelic = false;
    auto& factory = Bench.Get<EntityFactory>();
    for (auto i = static_cast<std::size_t>(GetParam() % 8); i < items.size(); i += 8) {
      if (const auto symbol = platform::As<const SymbolEntityMetadata>(*items[i])) {
        // The goblin comes with its loot, or not at all.
        if (symbol->Components->Has<LootGoblinComponent>(true)) continue;
        const bool isBoosted = symbol->IsBoostable && Draw(3) == 0;
        factory.Create(
            context, SymbolMetadataReferences(symbol->Id,
                                              isBoosted ? std::optional(boosters[Draw(boosters.size())]) : std::nullopt,
                                              symbol->IsUpgradable() && Draw(2) == 0));
      } else {
        // The hero's own picker needs the others.
        const auto relic = platform::As<const RelicEntityMetadata>(*items[i]);
        if (relic->HeroType == context.Game()->InGameHeroType && std::exchange(hasHeroRelic, true)) continue;
        factory.Create(context, RelicMetadataReferences(items[i]->Id));
      }
    }
  }

  GameBench Bench;
  const GameMetadataController& Content = Bench.Get<GameMetadataController>();
  std::mt19937 Dice{static_cast<std::uint32_t>(GetParam())};
};

void ExpectToSurviveSaving(const Ref<Game>& game) {
  const std::string saved = platform::WriteJson(game);
  Ref<Game> restored;
  EXPECT_TRUE(platform::ReadJson(saved, restored).empty());
  EXPECT_EQ(platform::WriteJson(restored), saved);
}

TEST_P(LongRun, LogsNothingWrong) {
  const auto& heroes = platform::NamedValues<HeroType>();
  RunSession run(Bench.Services, Veteran(), heroes[GetParam() % heroes.size()].Value, GetParam());
  const Ref<Game> game(run.Context().Game().Get());
  client::Questions questions(run, Content);
  std::ostringstream story;
  client::Narrator narrator(run, Content, story);
  DealItems(run.Context());

  for (int answers = 0; game->GameSessionData.StagesCompleted < StagesOfARun; ++answers) {
    ASSERT_LT(answers, MaxAnswersOfARun) << "The run goes round in circles";
    // No choice is too bad to see the next stage.
    if (game->StageData.RemainingStageSpins <= 2) game->StageData.Balance = 1'000'000;
    const client::Question question = questions.Next();
    if (question.Answers.empty()) break;
    const client::Answer& answer = question.Answers[Draw(question.Answers.size())];
    answer.Give();
    narrator.Tell(answer.Text, questions.TakeSpin());
    if (answers % 32 == 0) ExpectToSurviveSaving(game);
    ASSERT_THAT(Bench.Debug.Messages, testing::Each(testing::StartsWith("Log:")))
        << story.str().substr(std::max<std::size_t>(story.str().size(), 1500) - 1500);
  }
}

INSTANTIATE_TEST_SUITE_P(Seed, LongRun, testing::Range(0, Runs));

}  // namespace

}  // namespace engine

// Checks what must be true however content is tuned. tools/measure_balance measures the rest. The runs are played by
// simulated experienced players, who take what looks best.
#include <fmt/format.h>

#include <map>
#include <set>

#include "engine/api/forecast.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/difficulty/dynamic_difficulty_service.h"
#include "engine/logic/modifiers/board.h"
#include "engine/logic/modifiers/disable_feature.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/run/input_states.h"
#include "platform/core/json.h"
#include "simulation/single_run.h"
#include "tests/support/engine_bench.h"

namespace engine {

namespace {

struct Balance : testing::Test {
  TrialEngine Engine{OwnContent()};

  // Tries seed after seed until a run completes exactly that many stages.
  void PlayStages(int stages, std::uint32_t firstSeed = 1) {
    for (std::uint32_t seed = firstSeed; seed < firstSeed + 200; ++seed) {
      BeginSingleRun(Engine, {}, seed);
      RunPlayer(Engine, {}, seed).PlayStages(stages);
      if (Engine.Game().GameSessionData.StagesCompleted == stages) return;
    }
    FAIL() << "Nobody completes " << stages << " stages";
  }

  void ComeToAQuestion() {
    const auto isOne = [](const IGameInputState& state) { return platform::Is<QuestionMarkInputState>(state); };
    for (std::uint32_t seed = 1; seed < 20; ++seed) {
      BeginSingleRun(Engine, {}, seed);
      if (RunPlayer(Engine, {}, seed).PlayUntil(isOne, /*stages=*/10)) return;
    }
    FAIL() << "Nobody comes to a question mark";
  }
};

}  // namespace

// Dynamic difficulty must not make the last spin of a stage worse than chance, because a player who loses there is
// offered a revive for money.
TEST_F(Balance, ALastSpinPaysTheStageAsOftenAsFairDicePayIt) {
  int spins = 0, paid = 0;
  double fair = 0, variance = 0;
  for (std::uint32_t seed = 1; seed <= 16; ++seed) {
    const RunRecord run = PlaySingleRun(Engine, {.Habits = {.DoesJudgeLastSpins = true}}, seed);
    for (const auto& [chance, isPaid] : run.LastSpins) {
      ++spins, paid += isPaid;
      fair += chance, variance += chance * (1 - chance);
    }
  }
  EXPECT_GT(spins, 20);
  EXPECT_GT(paid, fair - 3 * std::sqrt(variance)) << "three times what chance makes of it";
}

// Dynamic difficulty compares a player's income with the tolls to come. If it compared it with earlier tolls, good
// players would lose spins that fair dice win. A shorter list of stages or a lower MinTarget is enough to cause that.
TEST_F(Balance, WhoEarnsJustWhatAStageAsksForIsNotHeldBack) {
  for (const auto& [type, hero] : Engine.Content().Heroes()) {
    for (int index = 0; index < std::ssize(hero->WorldIds); ++index) {
      BeginSingleRun(Engine, {type, index}, 1);
      Game& game = Engine.Game();
      const auto world = Engine.Content().GetWorldById(game.WorldId);
      for (int stage = 0; stage < world->TargetStagesToComplete; ++stage) {
        SCOPED_TRACE(fmt::format("{}, stage {}", game.WorldId.ToString(), stage + 1));
        game.StageData.StageMetaDataIndex = stage;
        const std::int64_t income = world->StageAt(stage)->Cost / world->StageAt(stage)->Spins;
        for (int i = 0; i < 8; ++i) game.DynamicDifficultyData.AverageCoinsPerSpinSlidingWindow.AddValue(income);
        Engine.Get<DynamicDifficultyServiceV2>().DynamicDifficultySeedSelector(Engine.Context());
        EXPECT_LT(game.DynamicDifficultyData.LastSpinDdaModifier.value(), 0.15f);
      }
    }
  }
}

TEST_F(Balance, AClearedWorldGoesOnForAWhileOnly) {
  constexpr int cleared = 10;
  constexpr int forEver = 35;
  constexpr int enough = 3;
  const auto changeTolls = [&](float share) {
    Engine.Game().ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::StageCurrencyCost,
                                                                         share);
  };
  int runs = 0;
  for (std::uint32_t seed = 1; seed <= 40 && runs < enough; ++seed) {
    BeginSingleRun(Engine, {}, seed);
    changeTolls(-0.5f);  // few would clear the world otherwise
    RunPlayer(Engine, {}, seed).PlayStages(cleared);
    if (Engine.Game().GameSessionData.StagesCompleted < cleared) continue;
    ++runs;
    changeTolls(0.5f);
    RunPlayer(Engine, {}, seed).PlayStages(forEver);
    EXPECT_LT(Engine.Game().GameSessionData.StagesCompleted, forEver);
  }
  EXPECT_EQ(runs, enough);
}

// From the fourth stage on, the toll for each spin is at most five times that of the stage before. Dynamic difficulty
// helps with such a rise, but a greater one looks impossible to the player.
TEST_F(Balance, TollsRiseEvenly) {
  for (const auto& [type, hero] : Engine.Content().Heroes()) {
    for (const auto& id : hero->WorldIds) {
      const auto world = Engine.Content().GetWorldById(id);
      for (int i = 1; i < world->TargetStagesToComplete; ++i) {
        SCOPED_TRACE(fmt::format("{}, stage {}", id.ToString(), i + 1));
        const StageMetadata &before = *world->StageAt(i - 1), &stage = *world->StageAt(i);
        EXPECT_GT(stage.Cost, before.Cost);
        EXPECT_GT(stage.Cost * before.Spins, before.Cost * stage.Spins) << "for each spin";
        if (i < 3) continue;
        EXPECT_LE(stage.Cost * before.Spins, 5 * before.Cost * stage.Spins) << "for each spin";
      }
    }
  }
}

// Players who have cleared a world expect the hero's next one to be harder.
TEST_F(Balance, EachWorldsBossAsksForMoreThanTheLast) {
  for (const auto& [type, hero] : Engine.Content().Heroes()) {
    std::int64_t before = 0;
    for (const auto& id : hero->WorldIds) {
      const auto world = Engine.Content().GetWorldById(id);
      const std::int64_t toll = world->StageAt(world->TargetStagesToComplete - 1)->Cost;
      EXPECT_GT(toll, before) << id.ToString();
      before = toll;
    }
  }
}

// Marks are useless to players who lose their run before they reach a run's shop.
TEST_F(Balance, AStallIsNeverMoreThanFourStagesAway) {
  for (const auto& [type, hero] : Engine.Content().Heroes()) {
    for (const auto& id : hero->WorldIds) {
      const auto world = Engine.Content().GetWorldById(id);
      int last = 0;
      for (int stage = 1; stage <= world->TargetStagesToComplete; ++stage) {
        EXPECT_LE(stage - last, 4) << id.ToString();
        if (world->StageAt(stage - 1)->EndEvent.As<const InGameShopStageEndEventMetadata>()) last = stage;
      }
    }
  }
}

TEST_F(Balance, NoSymbolMakesOrBreaksARun) {
  constexpr std::array<std::uint32_t, 12> firstSeeds{1, 21, 41, 61, 81, 101, 121, 141, 161, 181, 201, 221};
  std::map<std::string, double> factors;
  for (const std::uint32_t firstSeed : firstSeeds) {
    PlayStages(6, firstSeed);
    const auto gainAfter = [&](platform::FunctionRef<void(const GameContext&)> change) {
      return Engine.GainAfter(change, /*spins=*/8, /*tries=*/4, /*seed=*/1);
    };
    const double before = gainAfter([](const GameContext&) {});
    for (const auto& symbol : OwnContent().Symbols) {
      if (!symbol->AppearsInPicker) continue;
      const double after = gainAfter([&](const GameContext& context) {
        context.Container().GetInstance<EntityFactory>().Create(context, SymbolMetadataReferences(symbol->Id));
      });
      factors.try_emplace(symbol->Name, 1).first->second *= after / before;
    }
  }
  for (const auto& [symbol, factor] : factors) {
    // The factor says how one more symbol changes the gain of the next eight spins. It is the mean of several runs,
    // because one good symbol or one lucky spin can change a single poor run a lot. Marsh Gas lowers the gain, because
    // it destroys its neighbours.
    EXPECT_THAT(std::pow(factor, 1.0 / firstSeeds.size()), testing::AllOf(testing::Gt(0.7), testing::Lt(1.5)))
        << symbol;
  }
}

// Transforming a symbol into a rarer one opens such a pick.
TEST_F(Balance, APickCanAskForAnyRarityAtLeast) {
  BeginSingleRun(Engine, {}, 1);
  for (const auto rarity : {RarityType::Rare, RarityType::Epic, RarityType::Legendary}) {
    auto picker = EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(1);
    picker.WithMinimumPickRarity(rarity);
    const auto offers =
        Engine.Get<EntityPickerService>().GeneratePicks(Engine.Context(), *picker.Build(Engine.Context()));
    EXPECT_GE(Engine.Content().GetAnyEntityById(offers.at(0)->EntityId())->Rarity, rarity);
  }
}

TEST_F(Balance, WhereARoadPromisesNoCommonCardsNoneComesAfterASpin) {
  const auto isPickAfterASpin = [&](const IGameInputState& state) {
    return platform::Is<EntityPickInputState>(state) && Engine.Game().GameSessionData.TotalAmountOfSpins > 0;
  };
  int promises = 0;
  for (const RunSetUp& world : {RunSetUp{HeroType::Knight, 1}, RunSetUp{HeroType::StartingHero, 2}}) {
    for (std::uint32_t road = 0; road < 4; ++road) {
      BeginSingleRun(Engine, world, road);
      const RarityType plainest = Engine.Game().SymbolPickData.MinimalRarity;
      if (plainest == RarityType::Common) continue;
      ++promises;
      Engine.Game().SymbolPickData.QueuedPickers.clear();  // a world's first pick has a rule of its own
      ASSERT_TRUE(RunPlayer(Engine, {}, road).PlayUntil(isPickAfterASpin, 1));
      const auto pick = platform::As<const EntityPickInputState>(Engine.Game().InputQueue.CurrentState());
      for (const auto& card : pick->EntityMetadataReferencesList)
        EXPECT_GE(Engine.Content().GetSymbolById(card->EntityId())->Rarity, plainest);
    }
  }
  EXPECT_EQ(promises, 2);
}

TEST_F(Balance, EachFurtherTollThatAStageHasGatheredPaysFlorinsUpToFive) {
  const auto awaitsSpin = [](const IGameInputState& state) { return platform::Is<PreSpinInputState>(state); };
  std::map<double, std::int64_t> florins;
  for (const double tolls : {1.0, 1.9, 3.0, 6.0, 50.0}) {
    PlayStages(3);
    ASSERT_TRUE(RunPlayer(Engine, {}, 1).PlayUntil(awaitsSpin, 4));
    Engine.Game().Inventory.Symbols().clear();
    const auto toll = static_cast<double>(GetStageMetadata(Engine.Context())->GetModifiedCost(Engine.Context()));
    Engine.Game().StageData.Balance = static_cast<std::int64_t>(tolls * toll);
    const auto vow = platform::Make<DisableFeatureModifier>();  // disables nothing but rerolls
    vow->FeatureType = FeatureType::Reroll;
    Engine.Game().ActiveModifiers.RegisterModifier(Engine.Context(), vow);
    const auto owned = [&] { return Engine.Player().Resources.GetValueByType(MetaGameResourceType::SoftCurrency); };
    const std::int64_t before = owned();
    Engine(Engine.Api->Spin({1}));
    florins[tolls] = owned() - before;
  }
  EXPECT_EQ(florins[1.0], 20);
  EXPECT_EQ(florins[1.9], florins[1.0]);
  EXPECT_EQ(florins[3.0] - florins[1.0], 40);
  EXPECT_EQ(florins[6.0] - florins[1.0], 100);
  EXPECT_EQ(florins[50.0], florins[6.0]);
}

TEST_F(Balance, TheFirstPickKeepsToTheRulesOfItsRun) {
  const auto awaitsSpin = [](const IGameInputState& state) { return platform::Is<PreSpinInputState>(state); };
  int offersJudged = 0;
  for (const auto& [type, hero] : Engine.Content().Heroes()) {
    for (std::uint32_t seed = 1; seed <= 24; ++seed) {
      BeginSingleRun(Engine, {.Hero = type}, seed);
      ASSERT_TRUE(RunPlayer(Engine, {}, seed).PlayUntil(awaitsSpin, 1));
      const auto& excluded = Engine.Game().PickerGameData.ExcludedFromEntityPool;
      if (excluded.IsEmpty()) continue;
      Engine(Engine.Api->Spin({1}));
      const auto pick = Engine.Game().InputQueue.CurrentState().As<EntityPickInputState>();
      if (!pick) continue;  // the spin has paid the stage
      for (const auto& offer : pick->EntityMetadataReferencesList) {
        ++offersJudged;
        EXPECT_FALSE(excluded.Contains(offer->EntityId()))
            << Engine.Content().GetAnyEntityById(offer->EntityId())->Name;
      }
    }
  }
  EXPECT_GT(offersJudged, 0);
}

// The next toll must not rise with what the inventory earns, because that would punish good play. The modifier makes
// the inventory earn far more.
TEST_F(Balance, WhoeverDeclinesABargainPaysWhatTheMapHasTold) {
  ComeToAQuestion();
  const auto wind = platform::Make<MultiplyEveryCellModifier>();
  wind->MultiplyBy = 99;
  Engine.Game().ActiveModifiers.RegisterModifier(Engine.Context(), wind);
  const std::int32_t next = Engine.Game().GameSessionData.StagesCompleted;
  const std::int64_t told = GetToll(Engine.Context(), next).Coins;
  const TrialEngine::Moment moment = Engine.Remember();
  for (const auto& bargain : OwnContent().QuestionMarkEvents) {
    if (!platform::Is<QuestionMarkSkipOptionMetadata>(*bargain->Options.back())) continue;
    const auto state = moment.Game->InputQueue.CurrentState().As<QuestionMarkInputState>();
    state->QuestionMarkMetadataId = bargain->Id;
    Engine.ReturnTo(moment, /*seed=*/1);
    Engine(FreeAnswersTo(*state, Engine.Context()).back().Send(*Engine.Api, {}));
    EXPECT_EQ(GetToll(Engine.Context(), next).Coins, told) << bargain->Id.ToString();
  }
}

// A question mark comes between two stages. An answer that changed only the coins or the luck of a stage would do
// nothing, because both end with the stage.
TEST_F(Balance, EveryAnswerToAQuestionMarkMakesADifference) {
  ComeToAQuestion();
  // Some answers ask for symbols that can still be upgraded.
  for (const platform::Guid& symbol : Engine.Content().GetWorldById(Engine.Game().WorldId)->StartingEntityIds)
    Engine.Get<EntityFactory>().Create(Engine.Context(), SymbolMetadataReferences(symbol));
  const TrialEngine::Moment moment = Engine.Remember();
  moment.Player->Resources.TryToAdd(MetaGameResourceType::HardCurrency, 100);
  moment.Player->Resources.TryToAdd(MetaGameResourceType::SoftCurrency, 200);
  moment.Game->Inventory.InGameCurrencyAmount = 100;
  // Without a toll, each stage ends after one spin, before other symbols can eat what the answer has changed.
  moment.Game->ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::StageCurrencyCost, -1);
  for (const auto& question : OwnContent().QuestionMarkEvents) {
    const auto state = moment.Game->InputQueue.CurrentState().As<QuestionMarkInputState>();
    state->QuestionMarkMetadataId = question->Id;
    Engine.ReturnTo(moment, /*seed=*/1);
    const std::vector<RunAnswer> answers = FreeAnswersTo(*state, Engine.Context());
    std::set<std::string> outcomes;
    for (const RunAnswer& answer : answers) {
      Engine.ReturnTo(moment, /*seed=*/1);
      Engine(answer.Send(*Engine.Api, {}));
      Engine.Random.SetSeed(1);  // the answer may have drawn random numbers
      std::string outcome;
      // The state is recorded after each of two stages, because the second may take back what the first has given.
      for (int stage = 0; stage < 2; ++stage) {
        RunPlayer(Engine, {}, 1).PlayStages(Engine.Game().GameSessionData.StagesCompleted + 1);
        const Game& game = Engine.Game();
        outcome += platform::WriteJson(game.Inventory) + platform::WriteJson(game.ActiveModifiers) +
                   platform::WriteJson(Engine.Player().Resources) +
                   platform::WriteJson(Engine.Player().PremiumShopData) + platform::WriteJson(game.SymbolPickData);
      }
      outcomes.insert(std::move(outcome));
    }
    EXPECT_EQ(outcomes.size(), answers.size()) << question->Id.ToString();
  }
}

}  // namespace engine

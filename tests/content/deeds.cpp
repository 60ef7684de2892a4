// What cards promise beyond the coins of a spin, tried in a run by the player's own requests, at each level. Nothing
// here knows how the engine comes to its result.
#include "tests/content/deeds.h"

#include <fmt/format.h>

#include <set>

#include "engine/api/forecast.h"
#include "engine/api/next_spin.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/entity_picks.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/foundations/signals.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/run/entity_pick.h"
#include "simulation/single_run.h"
#include "tests/engine/api/run/run_requests_bench.h"

namespace engine {

namespace {

using enum PickActionType;
using enum ResponseResultType;

class DeedBench : public RunRequestsBench {
 public:
  // With the number on its card.
  int Carry(std::string_view name, int level, std::string_view number) {
    const auto relic = Get<GameMetadataController>().GetRelicById(IdOf(name));
    Game().Inventory.Relics().clear();
    Game().Inventory.Symbols().clear();
    Player().RelicData.Relics.Set(relic->Id, {.TypeId = relic->Id, .Level = level});
    Relic = Get<EntityFactory>().Create(Context(), RelicMetadataReferences(relic->Id))->InstanceId();
    for (const auto& parameter : relic->RelicParameters) {
      if (parameter->Id == number) return platform::As<const IntRelicParameter>(parameter)->At(level);
    }
    return 0;
  }

  // On its slot.
  int Shown() { return Game().Inventory.Relics().front()->Counter(); }
  void LevelUp(std::string_view name) {
    Player().RelicData.Relics.Find(IdOf(name))->ReplicasAmount = 1000;
    Player().Resources.TryToAdd(MetaGameResourceType::SoftCurrency, 1'000'000);
    Expect(Ok, Api.LevelUpEquipment({IdOf(name)}));
  }

  // What it pays beside a single symbol that earns 100.
  std::int64_t SpinWithAHundred() {
    Game().Inventory.Symbols().clear();
    Owned(Own("Tally Stick"))->SetCounter(100);
    return Spin() - 100;
  }
  std::int64_t Spin(std::int32_t stake = 1) {
    WaitFor<PreSpinInputState>().SpinInvestmentOptions = {stake};
    Game().StageData.RemainingStageSpins = 9;
    constexpr int debt = 1000;  // so that no stage is paid
    Game().StageData.Balance = -debt;
    Expect(Ok, Api.Spin({stake}));
    return Game().StageData.Balance + debt;
  }
  void CompleteStage() {
    Answer(Skip, "Pebble");  // whatever comes before the stage
    Game().StageData.RemainingStageSpins = 1;
    Game().StageData.Balance = GetStageMetadata(Context())->GetModifiedCost(Context());
    const int before = Game().GameSessionData.StagesCompleted;
    Expect(Ok, Api.Spin({1}));
    EXPECT_EQ(Game().GameSessionData.StagesCompleted, before + 1);
  }

  void Answer(PickActionType action, std::string_view name) {
    const auto picker = Get<IEntityPickInputStateFactory>().Create(
        Context(), EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(1).Build(Context()));
    WaitFor(picker).EntityMetadataReferencesList = {platform::Make<SymbolMetadataReferences>(IdOf(name))};
    Expect(Ok, Api.PickEntity({action, 0}));
  }

  // How many questions of that kind the run asks.
  template <class Question>
  int CountAsked(platform::FunctionRef<bool(const Question&)> fits) {
    const auto isWanted = [&](const IGameInputState& state) {
      const auto question = platform::As<const Question>(state);
      return question && fits(*question);
    };
    return static_cast<int>(Game().InputQueue.Query(isWanted).size());
  }
  RarityType RarityOf(const IEntityMetadataReferences& it) {
    return Get<GameMetadataController>().GetAnyEntityById(it.EntityId())->Rarity;
  }
  int CountOwned(std::string_view name) {
    return static_cast<int>(std::ranges::count(Game().Inventory.Symbols(), IdOf(name), &Symbol::TypeId));
  }

  InstanceId Relic;
};

struct Deed {
  std::string_view Name;
  void (*Holds)(DeedBench& run, std::string_view name, int level);

  friend void PrintTo(const Deed& deed, std::ostream* out) { *out << deed.Name; }
};

// Beside those that it upgrades at once.
void UpgradesForEach(DeedBench& run, int atFirst, int more, platform::FunctionRef<void()> deed) {
  run.Game().BoardSize = {5, 4};
  for (int i = 0; i < 16; ++i) run.Own("Reed");
  const auto expectUpgraded = [&](int count) {
    run.Spin();
    const auto isUpgraded = [](const auto& symbol) { return symbol->References.IsUpgraded(); };
    EXPECT_EQ(std::ranges::count_if(run.Game().Inventory.Symbols(), isUpgraded), count);
  };
  for (int spin = 0; spin < 2; ++spin) expectUpgraded(atFirst);
  deed();
  expectUpgraded(atFirst + more);
}

// It asks its question, and then rests for so many spins. A stake counts as all that it takes.
template <class Question>
void AsksEvery(int spins, DeedBench& run, platform::FunctionRef<bool(const Question&)> fits) {
  for (const char* const symbol : {"Pebble", "Pebble", "Frog", "Lily", "Pike", "Reed"}) run.Own(symbol);
  run.WaitFor<PreSpinInputState>();
  run.Expect(Ok, run.Api.ActivateEntityManually({run.Relic}));
  EXPECT_EQ(run.CountAsked<Question>(fits), 1);
  for (int stake = 3; spins > 0; stake = 1) {
    EXPECT_EQ(run.Shown(), spins) << "until it can be used again";
    run.Spin(stake);
    spins -= stake;
  }
  EXPECT_EQ(run.Shown(), 0);
}

void BringsAnotherForPicks(DeedBench& run, std::string_view brought, std::string_view picked, int picks) {
  for (int pick = 0; pick < picks; ++pick) {
    EXPECT_EQ(run.CountOwned(brought), 1);
    run.Answer(Pick, "Pebble");
    run.Answer(Skip, picked);
    run.Answer(Pick, picked);
  }
  run.Spin();
  EXPECT_EQ(run.CountOwned(brought), 2);
}

void PinsCharms(DeedBench& run, std::string_view relic, int level, int charms) {
  const int spins = run.Carry(relic, level, "Spins");
  for (int i = 0; i < 8; ++i) run.Own("Pebble");
  for (int spin = 1; spin <= 2 * spins; ++spin) {
    run.Spin();
    const auto isBoosted = [](const auto& symbol) { return symbol->References.BoosterId().has_value(); };
    EXPECT_EQ(std::ranges::count_if(run.Game().Inventory.Symbols(), isBoosted), charms * (spin / spins))
        << "Spin " << spin;
  }
}

const Deed Deeds[] = {
    {"Letter Rack",
     [](DeedBench& run, std::string_view name, int level) {
       BringsAnotherForPicks(run, "Scroll", "Quill", run.Carry(name, level, "Letters"));
     }},
    {"Muster Roll", [](DeedBench& run, std::string_view name,
                       int level) { BringsAnotherForPicks(run, "Lance", "Duck", run.Carry(name, level, "Animals")); }},
    {"Crowbar",
     [](DeedBench& run, std::string_view name, int level) {
       const int spins = run.Carry(name, level, "Spins");
       // On so small a board, one at most is there to be opened.
       run.Game().BoardSize = {1, 1};
       for (int spin = 1; spin <= spins; ++spin) {
         EXPECT_EQ(run.CountOwned("Strongbox"), 1);
         run.Spin();
       }
       EXPECT_EQ(run.CountOwned("Strongbox"), 2);
       EXPECT_EQ(run.CountOwned("Lockpick"), 2);
     }},
    {"Nesting Box",
     [](DeedBench& run, std::string_view name, int level) {
       const int spins = run.Carry(name, level, "Spins");
       const auto countBirds = [&run] {
         const auto isUpgraded = [](const auto& symbol) { return symbol->References.IsUpgraded(); };
         return std::ranges::count_if(run.Game().Inventory.Symbols(), isUpgraded);
       };
       EXPECT_EQ(countBirds(), 1);
       run.Game().Inventory.Symbols().clear();
       for (int spin = 1; spin <= spins; ++spin) {
         run.Spin();
         EXPECT_EQ(countBirds(), spin == spins);
       }
     }},
    {"Bookmark",
     [](DeedBench& run, std::string_view name, int level) {
       UpgradesForEach(run, run.Carry(name, level, "Symbols"), 1, [&] {
         run.Answer(Pick, "Pebble");
         run.Answer(Skip, "Pebble");
       });
     }},
    {"Pumice",
     [](DeedBench& run, std::string_view name, int level) {
       const int symbols = run.Carry(name, level, "Symbols");
       UpgradesForEach(run, symbols, symbols, [&] {
         run.Game().Inventory.RemoveTokens = 1;
         run.Expect(OkSameInputState, run.Api.RemoveSymbol({run.Own("Pebble")}));
       });
     }},
    {"Entrant's Sash",
     [](DeedBench& run, std::string_view name, int level) {
       run.Carry(name, level, "");
       const std::int64_t first = run.Spin();
       EXPECT_GT(first, 0);
       for (const char* const picked : {"Penny", "Penny"}) run.Answer(Pick, picked);
       EXPECT_EQ(run.Spin(), 3 * first);
     }},
    {"Almanac",
     [](DeedBench& run, std::string_view name, int level) {
       const auto countPicks = [&run] {
         return run.CountAsked<EntityPickInputState>([](const EntityPickInputState& picker) {
           const auto isUpgraded = [](const auto& it) {
             return platform::As<const SymbolMetadataReferences>(it)->IsUpgraded();
           };
           const auto& offers = picker.EntityMetadataReferencesList;
           return offers.size() == 4 && std::ranges::any_of(offers, isUpgraded);
         });
       };
       const int spins = run.Carry(name, level, "Spins");
       for (int spin = 1; spin <= 2 * spins; ++spin) {
         run.Spin();
         EXPECT_EQ(countPicks(), spin == 1 || spin % spins == 0) << "Spin " << spin;
       }
     }},
    {"Wax Seal", [](DeedBench& run, std::string_view name, int level) { PinsCharms(run, name, level, 4); }},
    {"Sewing Kit", [](DeedBench& run, std::string_view name, int level) { PinsCharms(run, name, level, 3); }},
    {"Tabard", [](DeedBench& run, std::string_view name, int level) { PinsCharms(run, name, level, 3); }},
    {"Ferry Bell",
     [](DeedBench& run, std::string_view name, int level) {
       const int stages = run.Carry(name, level, "Stages");
       for (int stage = 1; stage <= 2 * stages; ++stage) {
         run.CompleteStage();
         // Others may have an Epic one by luck.
         const int picks = run.CountAsked<EntityPickInputState>([&](const EntityPickInputState& picker) {
           return picker.PickMetadata->ForceRarities == std::vector{RarityType::Epic} &&
                  run.RarityOf(*picker.EntityMetadataReferencesList.front()) == RarityType::Epic;
         });
         EXPECT_EQ(picks, stage % stages == 0) << "Stage " << stage;
       }
     }},
    {"Oath Ring",
     [](DeedBench& run, std::string_view name, int level) {
       const int share = run.Carry(name, level, "Share");
       for (int cleared = 0; cleared < 3; ++cleared) {
         EXPECT_EQ(run.Shown(), share * cleared);
         EXPECT_EQ(run.SpinWithAHundred(), share * cleared);
         run.CompleteStage();
         run.Answer(Skip, "Pebble");
       }
       if (level < 4) {
         run.LevelUp(name);
         EXPECT_EQ(run.SpinWithAHundred(), run.Shown());
         EXPECT_GT(run.Shown(), share * 3);
       }

       const int rerolls = run.Carry(name, level, "Rerolls");
       Inventory& inventory = run.Game().Inventory;
       const auto tokensOfAStage = [&] {
         run.Game().StageData.StageMetaDataIndex = 0;  // later ones bring some themselves
         inventory.RemoveTokens = inventory.RerollTokens = 0;
         run.CompleteStage();
         return std::pair(inventory.RemoveTokens, inventory.RerollTokens);
       };
       const auto withRing = tokensOfAStage();
       inventory.Relics().clear();
       const auto [removals, others] = tokensOfAStage();
       EXPECT_EQ(withRing, std::pair(removals + 1, others + rerolls));
     }},
    {"Copying Press",
     [](DeedBench& run, std::string_view name, int level) {
       run.Carry(name, level, "");
       AsksEvery<DuplicateSymbolInstanceInputState>(6, run, [](const auto& it) { return it.EntityIds.size() == 6; });
     }},
    {"Limner's Brush",
     [](DeedBench& run, std::string_view name, int level) {
       const int symbols = run.Carry(name, level, "Symbols");
       AsksEvery<BoostSymbolInstancesInputState>(6, run, [&](const auto& it) { return it.AmountToBoost == symbols; });
     }},
    {"Pedlar's Pack",
     [](DeedBench& run, std::string_view name, int level) {
       run.Carry(name, level, "");
       AsksEvery<EntityPickInputState>(8, run, [&](const EntityPickInputState& it) {
         return it.EntityMetadataReferencesList.size() == 3 &&
                std::ranges::all_of(it.EntityMetadataReferencesList,
                                    [&](const auto& card) { return run.RarityOf(*card) == RarityType::Epic; });
       });
     }},
    {"Drowned Bell",
     [](DeedBench& run, std::string_view name, int) {
       const auto spinsOfAStage = [&run] {
         return GetStageMetadata(run.Context())->GetModifiedSpinAmount(run.Context());
       };
       const int before = spinsOfAStage();
       run.Player().Progress.StatisticsTracker.GamesPlayed = 10;
       run.Own(name);
       for (int spin = 0; spin < 3; ++spin) run.Spin();
       EXPECT_EQ(spinsOfAStage(), before + 1);
     }},
    {"Bog Imp",
     [](DeedBench& run, std::string_view name, int) {
       const auto chests = [&] {
         std::int64_t all = 0;
         for (const auto& [id, amount] : run.Player().PremiumShopData.ChestAmountByType) all += amount;
         return all;
       };
       run.Game().Inventory.Relics().clear();
       run.Game().Inventory.Symbols().clear();
       const InstanceId imp = run.Own(name);
       const auto& loot = run.Content.GameConfig->LootGoblinConfig->CapturingReward;
       run.Game().LootGoblinData = {loot->CreateConcreteRewards(run.Context()), run.IdOf(name), imp};
       const std::int64_t before = chests();
       for (int spin = 1; spin <= 3; ++spin) {
         EXPECT_TRUE(run.Owned(imp));
         EXPECT_EQ(run.Spin(), 0);
         EXPECT_EQ(chests() - before, spin == 3 ? 1 : 0);
       }
       EXPECT_FALSE(run.Owned(imp));
     }},
    {"Old Sampler",
     [](DeedBench& run, std::string_view name, int) {
       run.Game().Inventory.Relics().clear();
       run.Game().Inventory.Symbols().clear();
       run.Game().GameSessionData.StagesCompleted = 8;  // before that, no pick is left to draw a Legendary one
       for (const std::string_view owned : {name, {"Reed"}, {"Verse"}, {"Willow"}, {"Willow"}, {"Horn of Plenty"}})
         run.Own(owned);
       run.Spin();
       const auto isBetweenTheRarest = [&](const EntityPickInputState& picker) {
         std::set<platform::Guid> offers;
         for (const auto& offer : picker.EntityMetadataReferencesList) offers.insert(offer->EntityId());
         return offers == std::set{run.IdOf("Horn of Plenty"), run.IdOf("Willow"), run.IdOf("Verse")};
       };
       EXPECT_EQ(run.CountAsked<EntityPickInputState>(isBetweenTheRarest), 1);
     }},
};

struct CardsOfDeeds : DeedBench, testing::WithParamInterface<std::tuple<Deed, int>> {};

TEST_P(CardsOfDeeds, TellWhatHappensBetweenSpins) {
  const auto& [deed, level] = GetParam();
  SCOPED_TRACE(fmt::format("{} of level {}", deed.Name, level + 1));
  deed.Holds(*this, deed.Name, level);
}

INSTANTIATE_TEST_SUITE_P(All, CardsOfDeeds, testing::Combine(testing::ValuesIn(Deeds), testing::Range(0, 5)));

using CardsOfPicks = DeedBench;

TEST_F(CardsOfPicks, CarryTheBoostersThatArePromisedOnceTheRunHasAny) {
  for (const bool hasBoosters : {false, true}) {
    SCOPED_TRACE(hasBoosters);
    Game().GameSessionData.Features.ToggleStates[FeatureType::EntityBoosters] = hasBoosters;
    std::size_t promised = 0;
    for (int spins = 0; spins < 60; ++spins) {
      Spin();
      const auto pick = Awaited<EntityPickInputState>();
      const auto rules = platform::As<const SymbolPickEventMetadata>(*pick->PickMetadata);
      promised += rules->ForcedBoosterIds.size();
      for (std::size_t i = 0; i < rules->ForcedBoosterIds.size(); ++i) {
        const auto card = platform::As<const SymbolMetadataReferences>(*pick->EntityMetadataReferencesList.at(i));
        EXPECT_EQ(card->BoosterId(), rules->ForcedBoosterIds[i]);
      }
    }
    EXPECT_EQ(promised > 0, hasBoosters);
  }
}

// What the badges in a pick, the stall and the satchel say.
struct CardsOfWorth : DeedBench {
  // As the spin has noted it.
  static float WorthIn(const SpinResponse& spin, InstanceId symbol) {
    for (const CellDTO& cell : spin.PostSpinBoard.Cells) {
      if (!cell.History) continue;
      for (const HistoryRowDTO& row : cell.History->History()) {
        if (row.Type == CellHistoryRow::RowType::BaseWorth && row.Actor == symbol) return row.Value;
      }
    }
    return 0;
  }

  void ExpectWorthOfNext(std::string_view name, bool isUpgraded) {
    Game().Inventory.Symbols().clear();
    const Symbol& symbol = *Owned(Own(name, isUpgraded));
    const InstanceId id = symbol.InstanceId;
    const auto type =
        platform::As<const SymbolEntityMetadata>(Get<GameMetadataController>().GetAnyEntityById(symbol.TypeId()));
    const auto told = static_cast<float>(WorthInNextSpin(Context(), *type, isUpgraded, symbol.Counter()).Coins);
    if (!Awaited<PreSpinInputState>()) Answer(Skip, "Pebble");
    EXPECT_EQ(told, WorthIn(*Expect(Ok, Api.Spin({1})), id));
    Game().SymbolPickData.QueuedPickers.clear();  // nobody will answer them
  }
};

TEST_F(CardsOfWorth, TellWhatTheNextSpinPays) {
  Player().Progress.XpData.Level = 9;  // which has unlocked all of them
  Player().Progress.StatisticsTracker.GamesPlayed = 10;
  DoEveryDeed(Player(), Get<GameMetadataController>());
  Game().Inventory.Relics().clear();
  Game().GameSessionData.TotalAmountOfSpins = 30;
  for (const auto& symbol : OwnContent().Symbols) {
    for (const bool isUpgraded : {false, true}) {
      SCOPED_TRACE(symbol->Name + (isUpgraded ? ", upgraded" : ""));
      for (const int spinsDone : {0, 2}) {
        SCOPED_TRACE(fmt::format("After {} spins of the stage", spinsDone));
        WaitFor<PreSpinInputState>();
        Game().StageData = {.Balance = -60, .RemainingStageSpins = 9, .CurrentStageSpinNumber = spinsDone};
        ExpectWorthOfNext(symbol->Name, isUpgraded);
      }
      SCOPED_TRACE("After the stage");
      Game().Inventory.Symbols().clear();
      WaitFor<PreSpinInputState>();
      Game().StageData.Balance = 1'000'000;
      Expect(Ok, Api.Spin({1}));
      ExpectWorthOfNext(symbol->Name, isUpgraded);
    }
  }
}

// Nor is it any relic's doing.
TEST_F(CardsOfWorth, DontTellWhatComesOnlyWhenTheCountIsOver) {
  const auto mussel =
      platform::As<const SymbolEntityMetadata>(Get<GameMetadataController>().GetAnyEntityById(IdOf("Mussel")));
  Carry("Pedlar's Pack", /*level=*/4, "");
  EXPECT_EQ(WorthInNextSpin(Context(), *mussel, /*isUpgraded=*/true).Coins, 2);
}

TEST_F(CardsOfWorth, CountOnTheBoardOfTheNextSpin) {
  const SimpleVector2Int board = Game().BoardSize;
  EXPECT_EQ(BoardSizeInNextSpin(Context()), board);
  Game().StageData.Balance = 1'000'000;
  EXPECT_EQ(BoardSizeInNextSpin(Context()), SimpleVector2Int(4, 4)) << "as the first world's second stage has it";
  Game().MaxBoardSize = board;
  EXPECT_EQ(BoardSizeInNextSpin(Context()), board) << "since a rule of the run keeps it small";
}

TEST_F(CardsOfWorth, CountWhatABoosterAddsForCertain) {
  Game().BoardSize = {1, 1};
  for (const auto& booster : OwnContent().EntityBoosters) {
    SCOPED_TRACE(booster->Id.ToString());
    Game().Inventory.Symbols().clear();
    const auto symbol = Owned(Own("Reed"));
    symbol->References.Boost(booster->Id, Context(), Get<GameSignalController>());
    const auto type =
        platform::As<const SymbolEntityMetadata>(Get<GameMetadataController>().GetAnyEntityById(symbol->TypeId()));
    // Luck may bring more, at times.
    std::int64_t least = Spin();
    for (int spins = 0; spins < 20; ++spins) least = std::min(least, Spin());
    EXPECT_EQ(WorthInNextSpin(Context(), *type, false, symbol->Counter(), booster->Id).Coins, least);
  }
}

TEST_F(CardsOfWorth, TellWhatASymbolWouldChangeOfTheBoard) {
  const auto gain = [&](std::string_view name) {
    return NextSpin(Context()).GainBy(SymbolMetadataReferences(IdOf(name)));
  };
  Game().Inventory.Symbols().clear();
  EXPECT_EQ(gain("Penny"), 1);
  for (int pennies = 0; pennies < 3; ++pennies) Own("Penny");
  EXPECT_EQ(gain("Penny"), 1 + 3 + 3) << "which is what the others gain by it, too";
  EXPECT_EQ(gain("Sapling"), 1) << "since it has yet to grow";
  EXPECT_EQ(Game().Inventory.Symbols().size(), 3u) << "they were only tried out";
  while (Game().Inventory.Symbols().size() < 20) Own("Penny");
  EXPECT_LT(gain("Sapling"), 0) << "which only takes the place of a better one";
}

// One spin in ten finds one, and nine would disappoint whoever counted on it.
TEST_F(CardsOfWorth, PromiseNoJackpot) {
  Game().Inventory.Symbols().clear();
  const std::int64_t usual = NextSpin(Context()).GainBy(SymbolMetadataReferences(IdOf("Dredger")));
  EXPECT_EQ(usual, 2);
}

// One spin in four pays a hundred times as much.
TEST_F(CardsOfWorth, TellOnlyTheLeastWhereTheMostIsNoGuide) {
  Game().Inventory.Symbols().clear();
  Own("Pebble");
  EXPECT_EQ(NextSpin(Context()).UsualGains().High, 1);
  Own("Dredger");
  TakeProblems();  // a newcomer has yet to unlock it
  Game().StageData.StageMetaDataIndex = 6;
  const NextSpin::Range gains = NextSpin(Context()).UsualGains();
  EXPECT_GT(gains.Low, 0);
  EXPECT_FALSE(gains.High);
}

// Each of ten coins. With a pick between them, two bring a little more than twice as much as one.
TEST_F(CardsOfWorth, TellTheOddsOfTheSpinsThatAreLeft) {
  Game().Inventory.Symbols().clear();
  for (int pebbles = 0; pebbles < 10; ++pebbles) Own("Pebble");
  const std::int64_t toll = GetStageMetadata(Context())->GetModifiedCost(Context());
  for (const auto& [lacking, inOne, inTwo, staked] :
       {std::tuple(10, 1, 1, 1), {11, 0, 1, 1}, {20, 0, 1, 1}, {21, 0, 1, 0}, {22, 0, 0, 0}}) {
    Game().StageData.Balance = toll - lacking;
    Game().StageData.RemainingStageSpins = 1;
    EXPECT_EQ(NextSpin(Context()).ChanceToPay(), inOne) << lacking;
    Game().StageData.RemainingStageSpins = 2;
    EXPECT_EQ(NextSpin(Context()).ChanceToPay(), inTwo) << lacking;
    EXPECT_EQ(NextSpin(Context()).ChanceToPay(/*stake=*/2), staked) << lacking;
    EXPECT_EQ(NextSpin(Context()).ChanceToPay(Toll{lacking, 2}), inTwo) << lacking;
  }
}

// The larger a board, the more is drawn before luck decides; some such draws once fell alike in all trials.
TEST_F(CardsOfWorth, ForetellLuckAsOftenAsItComes) {
  constexpr double Chance = 0.3;
  Game().Inventory.Symbols().clear();
  Own("Laurel Wreath"), Own("Pearl");
  TakeProblems();  // a newcomer has yet to unlock the first
  Game().StageData.RemainingStageSpins = 1;
  for (std::int32_t width = 1; width <= 20; ++width) {
    Game().BoardSize = {width, 8};
    Game().StageData.Balance = 0;
    const std::int64_t plain = NextSpin(Context()).UsualGain();
    Game().StageData.Balance = GetStageMetadata(Context())->GetModifiedCost(Context()) - plain - 1;
    EXPECT_NEAR(NextSpin(Context()).ChanceToPay(), Chance, 0.15) << width;
  }
}

TEST_F(CardsOfWorth, TellWhatARelicsNextLevelAddsToEachSpin) {
  Carry("Pennant", /*level=*/0, "");
  Game().BoardSize = {2, 1};
  Game().Inventory.Symbols().clear();
  Own("Ballad"), Own("Ballad");
  const std::int64_t gain = NextSpin(Context()).GainByLevelling(IdOf("Pennant")), before = Spin();
  ++Player().RelicData.Relics[IdOf("Pennant")].Level;
  EXPECT_EQ(gain, Spin() - before);
  EXPECT_GT(gain, 0);
}

TEST_F(CardsOfWorth, FindNoRoomWhereARelicsGiftWillLie) {
  Carry("Letter Rack", /*level=*/0, "");
  Game().BoardSize = {2, 1};
  Game().Inventory.Symbols().clear();
  Own("Penny");
  EXPECT_EQ(FreeCellsInNextSpin(Context()), 1);
  Game().Inventory.Relics().front()->SetCounter(6);
  EXPECT_EQ(FreeCellsInNextSpin(Context()), 0) << "since the next Scroll comes before the symbols pay";
}

// A foe whose place it took would let everybody else earn more.
TEST_F(CardsOfWorth, TakeNoFoesPlaceOnAFullBoard) {
  Game().Inventory.Symbols().clear();
  Own("Old Whiskers");
  while (Game().Inventory.Symbols().size() < 20) Own("Pearl");
  EXPECT_EQ(NextSpin(Context()).GainBy(SymbolMetadataReferences(IdOf("Pearl"))), 0);
}

TEST_F(CardsOfWorth, LeaveTheFoesOfAPaidStageBehind) {
  Game().Inventory.Symbols().clear();
  Own("Penny");
  Game().ActiveModifiers.RegisterModifier(
      Context(), platform::Make<TemporalSymbolsGameModifier>(platform::Guid::New(), SourceType::StageStartEvent,
                                                             std::vector{IdOf("Cormorant")}));
  Get<GameSignalController>().SendSignal(NewStageStartedSignal{Context()});
  const SymbolMetadataReferences ballad(IdOf("Ballad"));
  EXPECT_LE(NextSpin(Context()).GainBy(ballad), 6) << "since symbols pay half";
  Game().StageData.Balance = 1'000'000;
  EXPECT_GT(NextSpin(Context()).GainBy(ballad), 6);
}

TEST_F(CardsOfWorth, CountWhatTheRunsRelicsAddForCertain) {
  struct {
    const char* Relic;
    const char* Symbol;
    int Worth;
    bool HasAShare;
  } const cases[] = {{"Feed Bag", "Duck", 1 + 4 * 2, true},
                     {"Feed Bag", "Pebble", 1, false},
                     {"Silver Scales", "Inkblot", 8, true},
                     {"Silver Scales", "Surveyor", 8, true},  // 5 of 12 cells
                     {"Old Boots", "Beacon", 20, false},      // by chance ×2
                     {"Surveyor's Chain", "Beacon", 20, false},
                     {"Reading Glasses", "Fine Print", 1 + 4 * 9, true},
                     {"Creel", "Swan", 41, true}};
  for (const auto& [relic, name, worth, hasAShare] : cases) {
    SCOPED_TRACE(fmt::format("{} with {}", name, relic));
    Carry(relic, /*level=*/0, "");
    Game().GameSessionData.StagesCompleted = 3;
    Game().Inventory.Symbols().clear();
    const Symbol& symbol = *Owned(Own(name));
    const auto type =
        platform::As<const SymbolEntityMetadata>(Get<GameMetadataController>().GetAnyEntityById(symbol.TypeId()));
    const Worth told = WorthInNextSpin(Context(), *type, false, symbol.Counter());
    EXPECT_EQ(told.Coins, worth);
    EXPECT_EQ(told.Relics, hasAShare ? std::vector{IdOf(relic)} : std::vector<platform::Guid>());
    std::int64_t least = Spin();
    for (int spins = 0; spins < 12; ++spins) {
      Random.SetSeed(7919 * spins);  // a spin of one symbol takes as many draws as the last, and may come out the same
      least = std::min(least, Spin());
    }
    EXPECT_EQ(least, worth);
  }
}

TEST_F(CardsOfWorth, CountWhatRelicsMakeOfAMeal) {
  for (const char* const relic : {"Feed Bag", "Creel", "Old Boots"}) {
    SCOPED_TRACE(relic);
    Carry(relic, /*level=*/0, "");
    Game().BoardSize = {2, 1};
    Game().Inventory.Symbols().clear();
    const auto duck = platform::As<const SymbolEntityMetadata>(
        Get<GameMetadataController>().GetAnyEntityById(Owned(Own("Duck"))->TypeId()));
    const Worth before = WorthInNextSpin(Context(), *duck, false);
    constexpr std::int32_t Berry = 2;
    const GainForGood told = GainByCounting(Context(), *duck, false, Berry + MoreOfEachMeal(Context(), *duck));
    EXPECT_EQ(told.IsRaisedByRelics, relic == std::string_view("Creel"));
    Own("Berry");
    Spin();
    const auto fed = Game().Inventory.GetSymbols().begin();
    EXPECT_EQ(WorthInNextSpin(Context(), *duck, false, (*fed).Counter()).Coins, before.Coins + told.Coins);
  }
}

TEST_F(CardsOfWorth, CountAMealAlikeBeforeEverySpin) {
  Carry("Wicker Basket", /*level=*/0, "");
  const auto duck =
      platform::As<const SymbolEntityMetadata>(Get<GameMetadataController>().GetAnyEntityById(IdOf("Duck")));
  for (int spin = 0; spin < 3; ++spin) {  // before one of them, the next Berry is due
    EXPECT_EQ(MoreOfEachMeal(Context(), *duck), 1) << spin;
    Spin();
  }
}

TEST_F(CardsOfWorth, KnowTheCountThatAFreshOneComesWith) {
  Carry("Bookmark", /*level=*/0, "");  // upgrades it in the same spin
  const auto tallyStick =
      platform::As<const SymbolEntityMetadata>(Get<GameMetadataController>().GetAnyEntityById(IdOf("Tally Stick")));
  EXPECT_EQ(WorthInNextSpin(Context(), *tallyStick, false).Coins, 2 * 2);
}

TEST_F(CardsOfWorth, PromiseNothingThatARelicDrawsLotsFor) {
  Carry("Surveyor's Chain", /*level=*/0, "");
  const auto beacon =
      platform::As<const SymbolEntityMetadata>(Get<GameMetadataController>().GetAnyEntityById(IdOf("Beacon")));
  EXPECT_EQ(WorthInNextSpin(Context(), *beacon, false, {}).Coins, 12) << "not three times as much";
}

TEST_F(CardsOfWorth, PromiseNothingThatDependsOnCompany) {
  Carry("Herbarium", /*level=*/0, "");
  Game().BoardSize = {6, 6};
  const auto reed =
      platform::As<const SymbolEntityMetadata>(Get<GameMetadataController>().GetAnyEntityById(IdOf("Reed")));
  const Worth told = WorthInNextSpin(Context(), *reed, false, {});
  EXPECT_EQ(told.Coins, 1);
  EXPECT_TRUE(told.Relics.empty());
}

TEST_F(CardsOfWorth, PromiseNothingOfEmptyCells) {
  Carry("Creel", /*level=*/0, "");
  const auto bittern =
      platform::As<const SymbolEntityMetadata>(Get<GameMetadataController>().GetAnyEntityById(IdOf("Bittern")));
  EXPECT_EQ(WorthInNextSpin(Context(), *bittern, false, {}).Coins, 2);  // ×1.5, rounded up
}

TEST_F(CardsOfWorth, CountWhatWasEatenOrStolen) {
  for (const std::string_view name : {"Duck", "Magpie", "Otter"}) {
    for (const bool isUpgraded : {false, true}) {
      SCOPED_TRACE(fmt::format("{}{}", name, isUpgraded ? ", upgraded" : ""));
      Game().Inventory.Symbols().clear();
      const auto symbol = Owned(Own(name, isUpgraded));
      symbol->SetCounter(5);
      const auto type =
          platform::As<const SymbolEntityMetadata>(Get<GameMetadataController>().GetAnyEntityById(symbol->TypeId()));
      EXPECT_EQ(WorthInNextSpin(Context(), *type, isUpgraded, symbol->Counter()).Coins, Spin());
    }
  }
}

}  // namespace

std::vector<std::string_view> NamesWithDeeds() {
  std::vector<std::string_view> names;
  for (const Deed& deed : Deeds) names.push_back(deed.Name);
  return names;
}

}  // namespace engine

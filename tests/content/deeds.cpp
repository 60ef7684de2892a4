// Tests what items' cards promise beyond the coins of a spin, at each level of the item. The tests send a player's
// requests to a run, and know nothing of how the engine comes to its result.
#include "tests/content/deeds.h"

#include <fmt/format.h>

#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/entity_picks.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/foundations/signals.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/model/run/entity_pick.h"
#include "simulation/single_run.h"
#include "tests/engine/api/run/run_requests_bench.h"

namespace engine {

namespace {

using enum PickActionType;
using enum ResponseResultType;

class DeedBench : public RunRequestsBench {
 public:
  // Makes this relic the run's only item, and returns the number with that name on its card.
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

  // The relic's counter, which its slot shows.
  int Shown() { return Game().Inventory.Relics().front()->Counter(); }
  void LevelUp(std::string_view name) {
    Player().RelicData.Relics.Find(IdOf(name))->ReplicasAmount = 1000;
    Player().Resources.TryToAdd(MetaGameResourceType::SoftCurrency, 1'000'000);
    Expect(Ok, Api.LevelUpEquipment({IdOf(name)}));
  }

  // What the relic pays in a spin whose only symbol earns 100 coins.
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
    Answer(Skip, "Pebble");  // drops all questions that come before the stage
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

  // The number of matching questions that the run asks.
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

// Checks that the relic upgrades `atFirst` symbols at once, and `more` after the deed.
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

// Checks that the relic asks its question, and then can't be used for that many spins. A stake of three counts as three
// spins.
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
       // On a board of one cell, at most one Strongbox can be opened.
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
         // Other picks may offer an Epic symbol by chance.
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
         run.Game().StageData.StageMetaDataIndex = 0;  // later stages give tokens themselves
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
       const auto meetAnImp = [&] {
         run.Game().Inventory.Symbols().clear();
         const InstanceId imp = run.Own(name);
         const auto& loot = run.Content.GameConfig->LootGoblinConfig->CapturingReward;
         run.Game().LootGoblinData = {loot->CreateConcreteRewards(run.Context()), run.IdOf(name), imp};
         return imp;
       };
       const InstanceId imp = meetAnImp();
       const std::int64_t before = chests();
       for (int spin = 1; spin <= 5; ++spin) {
         EXPECT_TRUE(run.Owned(imp));
         EXPECT_EQ(run.Spin(), 0);
         EXPECT_EQ(chests() - before, spin == 5 ? 1 : 0);
       }
       EXPECT_FALSE(run.Owned(imp));

       // Marsh Gas makes it drop the chest at once, on whichever side it is.
       run.Game().BoardSize = {2, 1};
       for (int blownUp = 1; blownUp <= 5; ++blownUp) {
         meetAnImp();
         run.Own("Marsh Gas");
         run.Spin();
         EXPECT_EQ(chests() - before, 1 + blownUp);
       }
     }},
    {"Old Sampler",
     [](DeedBench& run, std::string_view name, int) {
       using Names = std::vector<std::string_view>;
       const std::tuple<int, Names, Names> cases[] = {
           {8, {"Reed", "Verse", "Willow", "Willow", "Horn of Plenty"}, {"Horn of Plenty", "Willow", "Verse"}},
           // So early, picks have no Legendary symbols, and a symbol that the run doesn't have never takes their place.
           {2, {"Reed", "Willow", "Horn of Plenty"}, {"Willow", "Reed"}}};
       for (const auto& [stages, owned, offered] : cases) {
         run.Game().Inventory.Relics().clear();
         run.Game().Inventory.Symbols().clear();
         run.Game().GameSessionData.StagesCompleted = stages;
         run.Own(name);
         for (const std::string_view symbol : owned) run.Own(symbol);
         run.Spin();
         std::vector<platform::Guid> expected;
         for (const std::string_view symbol : offered) expected.push_back(run.IdOf(symbol));
         const auto isExpected = [&](const EntityPickInputState& picker) {
           return std::ranges::is_permutation(picker.EntityMetadataReferencesList, expected, {},
                                              [](const auto& offer) { return offer->EntityId(); });
         };
         EXPECT_EQ(run.CountAsked<EntityPickInputState>(isExpected), 1) << stages;
       }
     }},
};

struct CardsOfDeeds : DeedBench, testing::WithParamInterface<std::tuple<Deed, int>> {};

TEST_P(CardsOfDeeds, TellWhatHappensBetweenSpins) {
  const auto& [deed, level] = GetParam();
  SCOPED_TRACE(fmt::format("{} of level {}", deed.Name, level + 1));
  deed.Holds(*this, deed.Name, level);
}

INSTANTIATE_TEST_SUITE_P(All, CardsOfDeeds, testing::Combine(testing::ValuesIn(Deeds), testing::Range(0, 5)));

using CardsOfRelics = DeedBench;

// Only what they pay in coins grows with the stake. So relics that pay coins count one spin, and all others each spin
// that the stake uses up.
TEST_F(CardsOfRelics, CountTheSpinsOfAStake) {
  const std::pair<std::string_view, int> cases[] = {
      {"Almanac", 2},    {"Black Ledger", 2}, {"Crowbar", 2},  {"Golden Quill", 2},  {"Nesting Box", 2},
      {"Sewing Kit", 2}, {"Tabard", 2},       {"Wax Seal", 2}, {"Wicker Basket", 2}, {"Rain Barrel", 1}};
  for (const auto& [name, counted] : cases) {
    Carry(name, 0, "");
    Game().Inventory.Symbols().clear();
    const int before = Shown();
    Spin(/*stake=*/2);
    EXPECT_EQ(std::abs(Shown() - before), counted) << name;
  }
}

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

}  // namespace

std::vector<std::string_view> NamesWithDeeds() {
  std::vector<std::string_view> names;
  for (const Deed& deed : Deeds) names.push_back(deed.Name);
  return names;
}

}  // namespace engine

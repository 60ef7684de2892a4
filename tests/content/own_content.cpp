#include <fmt/format.h>

#include <regex>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/loading/content_folder.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/progress/player_levels.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/run/conditionals.h"
#include "engine/spare/metadata_container.h"
#include "platform/core/description.h"
#include "platform/core/files.h"
#include "platform/core/json.h"
#include "platform/core/visit_records.h"
#include "tests/content/building_blocks.h"
#include "tests/support/game_bench.h"
#include "tests/support/lobby_bench.h"

namespace engine {

TEST(OwnContent, IsValid) {
  GameBench bench;
  ContentFolder content = ContentFolder::Read(platform::SourcePath("content"));
  content.LoadInto(bench.Services);
  for (const ContentFileReport& report : content.Reports) ADD_FAILURE() << report.ToString();
}

TEST(OwnContent, ComesBackFromASnapshot) {
  GameBench bench;
  const MetadataContainer snapshot(bench.Get<GameMetadataController>(), bench.Content.TournamentConfig);
  const std::string text = platform::WriteJson(snapshot);
  MetadataContainer read;
  EXPECT_THAT(platform::ReadJson(text, read), testing::IsEmpty());
  EXPECT_EQ(read.Symbols.size(), bench.Content.Symbols.size());
  EXPECT_TRUE(platform::WriteJson(read) == text);
}

// The long runs meet too few question marks to try every answer.
TEST(OwnContent, EveryAnswerToAQuestionMarkCanBeGiven) {
  for (const auto& event : OwnContent().QuestionMarkEvents) {
    for (const auto& option : event->Options) {
      SCOPED_TRACE(event->Id.ToString());
      GameBench bench;
      bench.Player.Progress.StatisticsTracker.GamesPlayed = 100;
      bench.Player.Resources.TryToAdd(MetaGameResourceType::HardCurrency, 1000);
      bench.Player.Resources.TryToAdd(MetaGameResourceType::SoftCurrency, 1000);
      bench.Get<EntityUnlockedController>().BeginWith(bench.Player);
      bench.StartRun();
      // The first stages of a run unlock these features.
      for (const FeatureType feature : {FeatureType::Reroll, FeatureType::Remove})
        bench.Game->GameSessionData.Features.ToggleStates[feature] = true;
      bench.Game->StageData.StageMetaDataIndex = 3;
      bench.Game->StageData.Balance = bench.Game->Inventory.InGameCurrencyAmount = 1000;

      ASSERT_TRUE(option->IsChoiceEligible(bench.Context()));
      option->PerformChoice(bench.Context());
      EXPECT_THAT(bench.Debug.Messages, testing::Each(testing::StartsWith("Log:")));
    }
  }
}

// A stage without spins would end the run.
TEST(OwnContent, NoStrangerTakesAllSpinsOfAStage) {
  GameBench bench;
  bench.Player.Progress.XpData.Level = 9;  // all question marks can come at this level
  for (const auto& world : OwnContent().Worlds) {
    for (std::int32_t stage = 0; stage + 1 < std::ssize(world->Stages()); ++stage) {
      if (!platform::Is<QuestionMarkStageEndEventMetadata>(world->StageAt(stage)->EndEvent)) continue;
      bench.Game->StageData.StageMetaDataIndex = stage;
      const auto takesAll = [&](const NumericValueGameModifier& change) {
        return change.Type == NumericParameterType::StageSpinAmount &&
               static_cast<float>(world->StageAt(stage + 1)->Spins) + change.ToAdd < 1;
      };
      for (const auto& event : OwnContent().QuestionMarkEvents) {
        const bool canCome = !event->PoolEligibility || event->PoolEligibility->IsConditionalMet(bench.Context());
        EXPECT_FALSE(canCome && platform::Holds<NumericValueGameModifier>(event, takesAll))
            << event->Id.ToString() << " after stage " << stage + 1 << " of " << world->Id.ToString();
      }
    }
  }
}

// These question marks may come twice in a run, and a rule that lasts for the rest of the run can't be added twice.
TEST(OwnContent, StrangersWhoComeWhenNobodyElseIsLeftChangeNoRuleForGood) {
  for (const platform::Guid& id : OwnContent().GameConfig->QuestionMarkConfig->FallbackPool) {
    const auto& events = OwnContent().QuestionMarkEvents;
    const auto event = std::ranges::find(events, id, [](const auto& it) { return it->Id; });
    EXPECT_FALSE(platform::Holds<ActivateGameModifierAction>(*event, [](const ActivateGameModifierAction& agreement) {
      return !platform::Is<ITemporalGameModifier>(*agreement.Modifier);
    })) << id.ToString();
  }
}

TEST(OwnContent, NoLevelTakesFewerStarsThanTheOneBefore) {
  const GameBench bench;
  EXPECT_TRUE(std::ranges::is_sorted(bench.Content.GameConfig->PlayerLevels->XpPerLevel));
}

TEST(OwnContent, EachLevelOfARelicIsWorthItsPrice) {
  for (const auto& relic : OwnContent().Relics) {
    for (int level = 1; level < 5 && !relic->RelicParameters.empty(); ++level) {
      EXPECT_NE(relic->GetRelicParameters(level - 1), relic->GetRelicParameters(level)) << relic->Name << level;
    }
  }
}

// A chest gives a lower rarity than promised if only heroes have relics of the promised one. New players could meet
// this, because they can get only a few relics at first.
TEST(OwnContent, ANewcomersChestsHoldTheRaritiesThatTheyPromise) {
  for (const auto& chest : OwnContent().RelicChests) {
    LobbyBench bench;
    bench.Enter(0);
    for (int opened = 0; opened < 10; ++opened) {
      bench(bench.Api.ClientTrustAddChestRewards({{{chest->Id, 1}}}));
      const auto opening = bench(bench.Api.OpenEquipmentChest({chest->Id}));
      std::vector<RarityType> rarities;
      for (const auto& reward : opening->Rewards) {
        if (const auto relic = reward.As<const ExtendedRewardDTO<RelicInstanceRewardData>>())
          rarities.push_back(bench.Get<GameMetadataController>().GetRelicById(relic->ExtendedData.TypeId)->Rarity);
      }
      EXPECT_THAT(rarities, testing::IsSupersetOf(chest->GuaranteedRarities));
    }
  }
}

// If the guaranteed rarities leave no relic to chance, the shop must not show chances of other rarities.
TEST(OwnContent, AChestsOddsHaveOnlyWhatItsGuaranteesLeaveRoomFor) {
  for (const auto& chest : OwnContent().RelicChests) {
    for (const ChestRewardConfig& config : chest->RewardConfigs) {
      const auto hasRoom = [&](const auto& relics) { return relics->Result > std::ssize(chest->GuaranteedRarities); };
      if (std::ranges::any_of(config.RelicAmountGenerator, hasRoom)) continue;
      for (const auto& option : config.RandomRelicRewards)
        EXPECT_THAT(chest->GuaranteedRarities, testing::Contains(option->Result->Rarity)) << chest->Id.ToString();
    }
  }
}

// A chest's sheet shows the copies of random relics, also if the chest always contains the same relics.
TEST(OwnContent, AChestHasAsManyCopiesOfItsFixedRelicsAsItsSheetPromises) {
  for (const auto& chest : OwnContent().RelicChests) {
    for (const ChestRewardConfig& config : chest->RewardConfigs) {
      for (const auto& relic : config.GuaranteedRelicRewards) {
        const auto allows = [&](const auto& option) {
          return option->Result->MinReplicaAmount <= relic->Amount && relic->Amount <= option->Result->MaxReplicaAmount;
        };
        EXPECT_TRUE(std::ranges::all_of(config.RandomRelicRewards, allows)) << chest->Id.ToString();
      }
    }
  }
}

// A stage that promises a relic must give one in a player's first run too.
TEST(OwnContent, ANewcomerHasEveryRelicSlot) {
  for (std::int32_t seed = 1; seed <= 10; ++seed) {
    SCOPED_TRACE(seed);
    LobbyBench bench;
    bench.Enter(0);
    bench.Random.SetSeed(seed);
    const auto& content = bench.Get<GameMetadataController>();
    const RelicShopConfig& shop = *content.GameConfig().PremiumShopConfig->RelicShopConfig;
    const platform::Guid parcel = shop.RelicChestFtueConfig.FtueChestId;
    bench(bench.Api.ClientTrustAddChestRewards({{{parcel, 1}}}));
    bench(bench.Api.OpenEquipmentChest({parcel}));
    bench.StartRun();
    PlayerHeroData& hero = bench.Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::StartingHero);
    std::int32_t stagesCleared = 0;
    for (const auto slot : content.GameConfig().RelicPickerConfig->GetOrderedPickerStageIndexes()) {
      SCOPED_TRACE(slot->StageIndex);
      while (stagesCleared <= slot->StageIndex) {
        hero.LastUnlockedStage = ++stagesCleared;
        const auto claimed = bench(bench.Api.ClaimStageMilestone({.StageNumber = stagesCleared}));
        for (const auto& levelUp : bench.NotificationsOf<HeroLevelUpNotification>(*claimed))
          bench(bench.Api.ClaimLevelUpNotification(ClaimLevelUpNotificationRequest(*levelUp)));
      }
      bench.Game().GameSessionData.StagesCompleted = slot->StageIndex + 1;
      bench.WaitFor<PreRelicPickInputState>();
      bench(bench.Api.ProcessPreRelicPickState({}));
      ASSERT_TRUE(bench.Awaited<EntityPickInputState>());
      bench(bench.Api.PickEntity({}));
    }
    EXPECT_EQ(bench.Game().Inventory.Relics().size(), 4u);
  }
}

// Players must be able to open each chest that they get as a reward, but this one opens only for adverts. So content
// names it only twice, in the shop's settings.
TEST(OwnContent, NeverRewardsWithTheChestThatAdvertsOpen) {
  GameBench bench;
  const auto& shop = *bench.Get<GameMetadataController>().GameConfig().PremiumShopConfig->RelicShopConfig;
  const std::string content =
      platform::WriteJson(MetadataContainer(bench.Get<GameMetadataController>(), bench.Content.TournamentConfig));
  const std::regex given("\"ChestId\": ?\"" + shop.FreeRelicChestConfig.ChestId.ToString() + "\"");
  EXPECT_EQ(std::distance(std::sregex_iterator(content.begin(), content.end(), given), std::sregex_iterator()), 2);
}

TEST(OwnContent, CopiesNothingOfWhichARunGetsOnlyOne) {
  for (const auto& symbol : OwnContent().Symbols) {
    const EntityGameComponentController& components = *symbol->Components;
    if (components.Has<OnePerGameComponent>(true))
      EXPECT_TRUE(components.Has<NonDuplicatableComponent>(true)) << symbol->Name;
  }
}

TEST(OwnContent, HasARowForEachItemInItemsMd) {
  const std::string rows = platform::ReadFile(platform::SourcePath("content/items.md"));
  std::vector<std::string> missing;
  const auto look = [&](const auto& items) {
    for (const auto& item : items) {
      const std::string row = fmt::format("| {} | {}", item->Name, platform::ToString(item->Rarity));
      if (rows.find("\n" + row) == rows.npos) missing.push_back(row);
    }
  };
  look(OwnContent().Symbols);
  look(OwnContent().Relics);
  EXPECT_THAT(missing, testing::IsEmpty());
}

// The long runs can't test a building block that no item uses.
TEST(OwnContent, UsesEveryComponentNodeFormulaAndModifier) {
  const auto users = UsersOfTypes(ContentFolder::Read(platform::SourcePath("content")));
  // These have no user for good reasons. No field takes a set of numbers. Only the price of relics is rounded in
  // batches, and it is rounded up. Only the login streak creates modifiers, and they have to last. Only a relic that a
  // world begins with can reduce the cost of its stages, and our worlds give none, because a run doesn't show a relic
  // that the player doesn't own. The milestones of stages fix the experience, so no modifier adds to it.
  constexpr std::array exceptions{"RelicIntSetValueProvider",
                                  "+RoundDown",
                                  "+RoundClosest",
                                  "TemporalSymbolsGameModifierMetadata",
                                  "ReduceStageCostComponent",
                                  "XpGameModifierMetadata",
                                  "IncreaseXpGameModifier"};
  std::vector<std::string> unused;
  for (const platform::RecordType* const type : BuildingBlocks()) {
    const auto isIn = [&](std::string_view family) { return type->Name().find(family) != std::string_view::npos; };
    if (!users.contains(type) && std::ranges::none_of(exceptions, isIn)) unused.emplace_back(type->Name());
  }
  EXPECT_THAT(unused, testing::IsEmpty()) << "No file of content/ uses these";
}

TEST(Engine, CanMakeEveryService) {
  GameBench bench;
  EXPECT_NO_THROW(bench.Services.Container().Verify());
}

}  // namespace engine

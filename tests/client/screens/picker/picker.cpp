#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/game_controller.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/items/slot_item.h"
#include "client/run/machine/game_state_handler.h"
#include "client/screens/picker/luck/luck_window.h"
#include "client/screens/picker/modifiers.h"
#include "client/screens/picker/option_button.h"
#include "client/screens/spare/item_picker_ui.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/picks.h"
#include "engine/logic/modifiers/rules/run_rules.h"
#include "engine/logic/nodes/actions/change_entity.h"
#include "engine/logic/nodes/actions/picks.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/entity/entity.h"
#include "platform/ui/image.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/hasty_finger.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"
#include "tests/client/support/tiles.h"
#include "tests/support/loaded_content.h"
#include "tests/support/small_scene.h"

namespace client {

using namespace platform;
using engine::RarityType;
using sandbox::SimulatedAdverts;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

Guid SymbolNamed(const Save& save, std::string_view name) {
  return (*std::ranges::find(save.Content.Symbols, name, [](const auto& symbol) { return symbol->Name; }))->Id;
}

// Makes the run offer these symbols, as it does after a spin.
engine::EntityPickInputState& OfferSymbols(Save& save, const std::vector<std::string_view>& names) {
  save.Get<engine::SymbolPickController>().AddSymbolPickerState(save.Context(), RarityType::Common);
  auto& offer = save.WaitFor(
      save.Game()
          .InputQueue
          .Query([](const engine::IGameInputState& state) { return Is<const engine::EntityPickInputState>(state); })
          .at(0)
          .As<engine::EntityPickInputState>());
  offer.EntityMetadataReferencesList.clear();
  for (const std::string_view name : names) {
    offer.EntityMetadataReferencesList.push_back(Make<engine::SymbolMetadataReferences>(SymbolNamed(save, name)));
  }
  return offer;
}

void OfferRelics(Save& save) {
  const auto slot = save.Content.GameConfig->RelicPickerConfig->GetStartOfGameRelicsPickerConfig();
  save.Get<engine::RelicPickService>().TryEnqueueRelicPicker(save.Context(), *slot);
}

void OfferRelicsAndRerollsForGems(Save& save) {
  OfferRelics(save);
  save.Awaited<engine::EntityPickInputState>()->RerollPrice = 10;
}

void UntilTheBoard(GamePlayer& player) {
  player.Until([&] { return player.Get<IMainGameStateController>().IsWaitingForSpinClick().Value(); },
               "the board waits for a spin");
}

Ref<const SymbolInstance> NewestSymbol(const GamePlayer& player) {
  Ref<const SymbolInstance> newest;
  for (const auto& [id, symbol] : player.Get<SpinContext>().Symbols()) {
    if (!newest || id > newest->InstanceId) newest = symbol;
  }
  return newest;
}

bool IsInSight(const GamePlayer& player, const SymbolInstance& symbol) {
  return player.Get<SlotItemsController>().Get(symbol.InstanceId)->GetNode().IsActive();
}

std::int64_t GemsOf(const GamePlayer& player) {
  return player.Get<PlayerDataController>().HardCurrency().Data().Value();
}

}  // namespace

TEST(Picker, GivesTheVeryCardThatWasTapped) {
  GamePlayer player(Save().Then([](Save& save) {
    auto& cards = OfferSymbols(save, {"Frog", "Heron", "Moon", "Fog"}).EntityMetadataReferencesList;
    cards.push_back(
        Make<engine::SymbolMetadataReferences>(SymbolNamed(save, "Frog"), save.Content.EntityBoosters[1]->Id, true));
  }));
  player.Until("Frog+");
  player.Tap("Frog+");
  UntilTheBoard(player);

  const auto picked = NewestSymbol(player);
  EXPECT_EQ(picked->Asset.FileStem(), "frog");
  EXPECT_TRUE(picked->IsUpgraded && picked->BoosterId);
  EXPECT_TRUE(IsInSight(player, *picked));
}

TEST(Picker, AQuickTapTakesTheCardHoweverTheFramesCome) {
  using enum WindowEvent::Kind;
  using namespace std::chrono_literals;
  struct Frame {
    std::vector<WindowEvent::Kind> Heard;
    std::chrono::milliseconds SinceTheLast;
  };
  const struct {
    const char* What;
    std::vector<Frame> Frames;
  } cases[] = {{"both halves come in one frame", {{{PointerDown, PointerUp}, 20ms}}},
               {"both come in a slow frame", {{{PointerDown, PointerUp}, 1s}}},
               {"the finger lifts in a slow frame", {{{PointerDown}, 20ms}, {{PointerUp}, 1s}}},
               {"it lifts two frames after a slow one", {{{PointerDown}, 1s}, {{}, 30ms}, {{PointerUp}, 30ms}}},
               {"the device halts, and tells of it late",
                {{{PointerDown}, 20ms}, {{}, 1s}, {{}, 100ms}, {{}, 100ms}, {{PointerUp}, 20ms}}}};
  for (const auto& [what, frames] : cases) {
    GamePlayer player(Save().Then([](Save& save) { OfferSymbols(save, {"Mussel", "Moon"}); }));
    player.Until("Mussel");
    player.Wait(1);
    const Vector2 card = robot::FindTappable("Mussel")->Point;
    for (const auto& [heard, sinceTheLast] : frames) {
      for (const WindowEvent::Kind half : heard) TheInput().Feed({half, card});
      Application::Loop().RunFrame(sinceTheLast);
    }
    player.Wait(1);
    EXPECT_FALSE(player.IsOpen("EntityInfoPopup")) << what;
    EXPECT_EQ(NewestSymbol(player)->Asset.FileStem(), "mussel") << what;
  }
}

TEST(Picker, RerollsWhileThereAreTokensAndThenCanOnlyBeSkipped) {
  GamePlayer player(Save().AtLevel(2).Then([](Save& save) {
    save.Game().Inventory.RerollTokens = 1;
    OfferSymbols(save, {"Moon"});
  }));
  const auto& run = player.Get<GameDataController>();
  const int symbols = player.Get<SpinContext>().Symbols().Count();
  player.Until("Moon");
  player.Wait(0.6f);
  player.Tap("reroll");
  player.Until([&] { return player.CanTap("option3"); }, "three new cards are dealt");
  EXPECT_EQ(run.Inventory().Value().RerollTokens, 0);
  player.Wait(0.6f);
  EXPECT_TRUE(player.Sees("New"));
  player.Tap("reroll");
  player.Until("Not enough rerolls");

  player.Tap("skip");
  UntilTheBoard(player);
  EXPECT_EQ(player.Get<SpinContext>().Symbols().Count(), symbols);
}

TEST(Picker, MarksAsNewWhatHasNeverBeenOffered) {
  const std::tuple<int, int, bool> cases[] = {{0, 0, true}, {1, 0, false}, {1, 1, true}, {2, 1, false}};
  for (const auto& [timesCounted, rerolls, isNew] : cases) {
    GamePlayer player(Save().Then([&](Save& save) {
      OfferSymbols(save, {"Moon"}).RerollCounter = rerolls;
      auto& statistics = save.Player().Progress.StatisticsTracker.EntitiesStatistics;
      statistics[save.IdOf("Moon")].AppearedInPickerAmount = timesCounted;
    }));
    player.Until([&] { return player.CanTap("option1"); }, "the cards are dealt");
    EXPECT_EQ(player.Sees("New"), isNew) << "counted " << timesCounted << " times, after " << rerolls << " rerolls";
  }
}

TEST(Picker, AHastySecondRerollIsIgnored) {
  GamePlayer player(Save().AtLevel(2).Then([](Save& save) {
    save.Game().Inventory.RerollTokens = 9;
    OfferSymbols(save, {"Moon"});
  }));
  const auto tokens = [&] { return player.Get<GameDataController>().Inventory().Value().RerollTokens; };
  player.Until([&] { return player.CanTap("reroll"); }, "it can be rerolled");
  player.Wait(0.6f);
  const Vector2 reroll = robot::FindTappable("reroll")->Point;
  player.Tap(reroll);
  player.Until([&] { return tokens() < 9 && player.CanTap("option3"); }, "there are other cards");
  const std::int32_t left = tokens();
  player.Tap(reroll);
  player.Wait(0.6f);
  EXPECT_EQ(tokens(), left);
  player.Tap(reroll);
  player.Until([&] { return tokens() < left; }, "the next is heard");
}

TEST(Picker, ATapOnAPictureInACardTellsOfItAndTakesNothing) {
  GamePlayer player(Save().Then([](Save& save) { OfferSymbols(save, {"Mussel", "Moon"}); }));
  player.Until("Mussel");
  player.Wait(1);
  const Vector2 pearl = PlaceInDescription("pearl");
  player.Tap(pearl);
  player.Until("Pearl");
  player.Tap("close");
  player.UntilClosed("EntityInfoPopup");
  player.Tap(pearl + Vector2{0, 100});
  UntilTheBoard(player);
  EXPECT_EQ(NewestSymbol(player)->Asset.FileStem(), "mussel");
}

TEST(Picker, RerollsForAnAdvertOnlyOnceItHasBeenWatched) {
  GamePlayer player(Save().AtLevel(5).Then([](Save& save) {
    save.Game().Inventory.RerollTokens = 0;
    save.Game().GameSessionData.StagesCompleted = save.Game().StageData.StageMetaDataIndex = 2;
    save.Game().GameSessionData.RerollTokensUsed = 1;
  }));
  player.Get<SimulatedAdverts>().Script = {SimulatedAdverts::Outcome::Fail, SimulatedAdverts::Outcome::Watch};
  player.ExpectError("GenericCrashlyticsException: Showing ad");
  player.ExpectError("Show Ad Result: Failed Info: ");
  const auto tokens = [&] { return player.Get<GameDataController>().Inventory().Value().RerollTokens; };
  player.Tap("spin");
  player.Tap("rerollAdvert");
  player.Wait(2);
  EXPECT_EQ(tokens(), 0);

  player.Tap("rerollAdvert");
  player.Until([&] { return tokens() == 1; }, "the reroll has taken one of the advert's two tokens");
}

TEST(Picker, OffersNoAdvertThatWouldNotPayForTheReroll) {
  for (const std::int32_t price : {2, 3}) {
    GamePlayer player(Save().AtLevel(5).Then([price](Save& save) {
      save.Game().Inventory.RerollTokens = 0;
      save.Game().GameSessionData.StagesCompleted = 2;
      save.Game().GameSessionData.RerollTokensUsed = 4;
      OfferSymbols(save, {"Heron", "Moon", "Frog"}).RerollPrice = price;
    }));
    player.Until([&] { return player.CanTap("skip"); }, "the cards have come");
    player.Wait(2);  // the button appears late
    EXPECT_EQ(player.CanTap("rerollAdvert"), price == 2);
  }
}

TEST(Picker, WhoeverRerollsInHasteOpensNoAdvert) {
  GamePlayer player(Save().AtLevel(5).Then([](Save& save) {
    save.Game().Inventory.RerollTokens = 1;
    save.Game().GameSessionData.StagesCompleted = 2;
    save.Game().GameSessionData.RerollTokensUsed = 1;
    OfferSymbols(save, {"Heron", "Moon", "Frog"});
  }));
  auto& adverts = player.Get<SimulatedAdverts>().Script;
  adverts = {SimulatedAdverts::Outcome::Watch};
  player.Until([&] { return player.CanTap("reroll"); }, "it can be rerolled");
  const auto button = robot::FindShown(*platform::TheScenes().Find("Picker"), "reroll")->WorldRect().At({0.5f, 0.5f});
  for (int taps = 0; taps < 3; ++taps) {
    player.Tap(button);
    player.Wait(0.7f);
  }
  EXPECT_EQ(player.Get<GameDataController>().Inventory().Value().RerollTokens, 0);
  EXPECT_EQ(adverts.size(), 1u);
  player.Until([&] { return player.CanTap("rerollAdvert"); }, "it is offered to whoever waits");
}

TEST(Picker, AHastyTapWhereSpinWasSpendsNothing) {
  for (const std::int32_t tokens : {1, 0}) {
    GamePlayer player(Save().AtLevel(5).Then([tokens](Save& save) {
      save.Game().Inventory.RerollTokens = tokens;
      save.Game().GameSessionData.StagesCompleted = 2;
      save.Game().GameSessionData.RerollTokensUsed = 1;
      OfferSymbols(save, {"Heron", "Moon", "Frog"});
    }));
    player.Until([&] { return player.CanTap(tokens > 0 ? "reroll" : "rerollAdvert"); }, "it can be rerolled");
    TapWhereSpinWas(player);
    EXPECT_TRUE(player.CanTap("Heron")) << "with " << tokens << " tokens";
  }
}

TEST(Picker, TellsWhatIsSpecialAboutTheOfferAndWhereItsLuckComesFrom) {
  GamePlayer player(Save().OwningEveryRelic().Then(OfferRelics).Then([](Save& save) {
    auto& relics = *save.Awaited<engine::EntityPickInputState>();
    const auto basket =
        std::ranges::find(save.Content.Relics, "Wicker Basket", [](const auto& relic) { return relic->Name; });
    relics.EntityMetadataReferencesList = {Make<engine::RelicMetadataReferences>((*basket)->Id)};
    save(save.Api.PickEntity({}));

    auto& offer = OfferSymbols(save, {"Berry", "Heron", "Moon"});
    const auto rules =
        Make<engine::SymbolPickEventMetadata>(*As<const engine::SymbolPickEventMetadata>(offer.PickMetadata));
    rules->ForceRarities = {RarityType::Rare, RarityType::Legendary};
    rules->LuckModifierSnapshot = {.SkipCounter = 2, .SkipLuckBonus = 0.25f};
    offer.PickMetadata = rules;
  }));
  player.Until([&] { return player.CanTap("relic1"); }, "the basket recommends the berry");
  player.Until("You own 0");
  player.Tap("modifiers");
  player.Until("At least 1 Legendary card");
  player.Tap("modifiersNotice");
  player.Tap("x1.25");
  player.Until("Skipped picks, until you take a card");
}

TEST(RelicPicker, TakesNoGemsForARerollThatComesAfterThePick) {
  GamePlayer player(Save().AtLevel(6).WithGems(100).OwningEveryRelic().Then(OfferRelicsAndRerollsForGems));
  player.Until("Choose a relic");
  player.Until([&] { return player.CanTap("slotButton"); }, "the slots that it fills are in sight");
  player.Wait(0.6f);
  player.Tap("rerollRelics");
  player.Until([&] { return GemsOf(player) == 90; }, "the reroll is paid");
  player.Tap("relicLuck");
  player.Until("Next");
  player.Tap("oddsNotice");

  player.Wait(0.6f);
  player.Tap("option1");
  player.Tap("rerollRelics");
  UntilTheBoard(player);
  EXPECT_EQ(GemsOf(player), 90);
  EXPECT_THAT(Journalled(player, {"Item_Pick", "Rerolled"}), testing::SizeIs(1));
  EXPECT_EQ(player.Get<SpinContext>().Equipments().Count(), 1);
}

TEST(RelicPicker, AHastyTapWhereSpinWasSpendsNothing) {
  GamePlayer player(
      Save().AtLevel(6).WithGems(100).OwningEveryRelic().Then(OfferRelicsAndRerollsForGems).Then([](Save& save) {
        save.Awaited<engine::EntityPickInputState>()->HasRvReroll = true;
      }));
  player.Until([&] { return player.CanTap("rerollForAdvert"); }, "it can be rerolled");
  TapWhereSpinWas(player);
  EXPECT_EQ(GemsOf(player), 100);
}

TEST(RelicPicker, ShowsALevelThatIsReachedBeforeTheChoice) {
  Save save;
  const Guid creel = save.IdOf("Creel");
  save.OwningEveryRelic().WithCoins(5000).Player().RelicData.Relics.Set(creel,
                                                                        {.TypeId = creel, .ReplicasAmount = 1000});
  GamePlayer player(save.Then(OfferRelics).Then([creel](Save& save) {
    save.Awaited<engine::EntityPickInputState>()->EntityMetadataReferencesList = {
        Make<engine::RelicMetadataReferences>(creel)};
  }));
  player.Until("Level 1");
  const auto answer = player.Get<IMetaEngineBridge>().LevelUpEquipment(creel);
  player.Until([&] { return answer.IsCompleted(); }, "the engine has answered");
  player.Get<PlayerDataController>().SetNewPlayerData(answer.Result()->Player);
  player.Until("Level 2");
}

TEST(RelicPicker, OffersNoRerollInARunThatHasForswornThem) {
  GamePlayer player(Save().AtLevel(6).WithGems(100).OwningEveryRelic().Then(OfferRelics).Then([](Save& save) {
    save.Game().GameSessionData.Features.ToggleStates[engine::FeatureType::Reroll] = false;
  }));
  player.Until("Choose a relic");
  player.Wait(0.6f);
  EXPECT_TRUE(player.CanTap("option1"));
  EXPECT_FALSE(player.CanTap("rerollRelics"));
}

TEST(RelicPicker, TellsHowManyRelicsARerollLacks) {
  Save save;
  for (const auto& relic : save.Content.Relics) {
    auto& owned = save.Player().RelicData.Relics;
    if (!relic->HeroType && relic->Rarity == RarityType::Common && owned.Count() < 3)
      owned.Set(relic->Id, {.TypeId = relic->Id});
  }
  GamePlayer player(save.AtLevel(6).WithGems(100).Then(OfferRelics));
  player.Until("Choose a relic");
  player.Wait(0.6f);
  player.Tap("rerollRelics");
  player.Until("more in chests to reroll");
  player.Tap("notEnoughRelicsTooltip");
  EXPECT_EQ(GemsOf(player), 100);
}

TEST(RelicPicker, TellsWhoAsksHowToFindMore) {
  GamePlayer player(Save().AtLevel(6).OwningEveryRelic().Then(OfferRelics));
  player.Tap("relicPickerInfoButton");
  player.Until("Chests hold relics");
}

TEST(RelicPicker, MissingGemsAreOfferedInTheStoreAndThenPayForTheReroll) {
  GamePlayer player(Save().AtLevel(6).WithGems(0).OwningEveryRelic().Then(OfferRelicsAndRerollsForGems));
  player.Until("Choose a relic");
  player.Wait(0.6f);
  player.Tap("rerollRelics");
  player.Tap("Buy");
  player.Until([&] { return GemsOf(player) > 0; }, "the gems have come");
  const std::int64_t bought = GemsOf(player);
  player.Wait(4);
  player.Tap("rerollRelics");
  player.Until([&] { return GemsOf(player) == bought - 10; }, "the reroll is paid");
  player.Play(0);
  EXPECT_EQ(player.Get<PlayerDataController>().HardCurrency().Visual().Value(), bought - 10);
}

TEST(RelicPicker, AnAdvertRerollsForNothingAndItsLuckMayCrossATier) {
  GamePlayer player(
      Save().AtLevel(6).WithGems(100).OwningEveryRelic().Then(OfferRelicsAndRerollsForGems).Then([](Save& save) {
        save.Awaited<engine::EntityPickInputState>()->HasRvReroll = true;
        save.Game().GameLuckData.RelicPickerLuckPoints = 3;
      }));
  player.Get<SimulatedAdverts>().Script = {SimulatedAdverts::Outcome::Watch};
  player.Tap("rerollForAdvert");
  player.Until("Relic luck 2");
  player.Wait(2);
  EXPECT_FALSE(player.CanTap("rerollForAdvert"));
  EXPECT_EQ(GemsOf(player), 100);
  player.Tap("relicLuck");
  player.Until("Next");
}

TEST(ItemPickerUi, OffersMissingGemsAndReportsNoPickForAnAdvertsReroll) {
  GamePlayer player(Save().AtLevel(6).WithGems(0).OwningEveryRelic().Then(OfferRelicsAndRerollsForGems));
  player.Until("Choose a relic");
  const auto offer = player.Get<IMainGameStateController>().NextInputState().Value();
  ItemPickerUi& picker =
      Template<ItemPickerUi>("picker/single").Instantiate(*TheScenes().Find("Picker")->TopNodes().at(0));
  const Task<ItemPickerInputResult> answer =
      picker.Display(player.Get<PickerDataFactory>().Create(offer.As<const engine::EntityPickInputState>()));
  player.Until("Take one");
  player.Wait(1);
  player.Tap("rerollButton");
  player.Until("Not enough gems");
  player.Tap("Cancel");
  player.Get<SimulatedAdverts>().Script = {SimulatedAdverts::Outcome::Watch};
  player.Tap("rerollForAdvert");
  EXPECT_EQ(Finish(player, answer).PickActionType, engine::PickActionType::RerollWithRv);
  EXPECT_THAT(EventsSent(player, "reroll_entity_pick"), testing::SizeIs(1));
  EXPECT_THAT(Journalled(player, {"Item_Pick", "Rerolled"}), testing::IsEmpty());
}

TEST(Picker, AnAdvertBoostsWhatWasPickedAlsoAfterARestart) {
  GamePlayer player(Save().Then([](Save& save) {
    OfferSymbols(save, {"Heron", "Moon"});
    const auto boost = Make<engine::PostPickerBoostRvOfferInputState>();
    boost->TargetSymbolInstanceId = save.Game().Inventory.GenerateNextInstanceId() + 1;
    boost->PickedBoosterId = save.Content.EntityBoosters[0]->Id;
    save.Game().InputQueue.AddNewInputState(boost, /*isFirst=*/false);
  }));
  player.Tap("Heron");
  player.Until([&] { return player.CanTap("watch"); }, "the boost is offered");
  player.Restart();
  player.Get<SimulatedAdverts>().Script = {SimulatedAdverts::Outcome::Watch};
  player.Tap("watch");
  UntilTheBoard(player);
  EXPECT_TRUE(NewestSymbol(player)->BoosterId);
  EXPECT_TRUE(IsInSight(player, *NewestSymbol(player)));
}

struct OfferAfterPick : testing::TestWithParam<bool> {};

TEST_P(OfferAfterPick, UpgradesOnlyForAnAdvertAndLeavesTheSymbolInSight) {
  const bool watches = GetParam();
  GamePlayer player(Save().Then([](Save& save) {
    OfferSymbols(save, {"Heron", "Moon"});
    const auto upgrade = Make<engine::PostPickerUpgradeRvOfferInputState>();
    upgrade->TargetSymbolInstanceId = save.Game().Inventory.GenerateNextInstanceId() + 1;
    save.Game().InputQueue.AddNewInputState(upgrade, /*isFirst=*/false);
  }));
  player.Get<SimulatedAdverts>().Script = {SimulatedAdverts::Outcome::Watch};
  player.Tap("Heron");
  player.Until("Heron+");
  EXPECT_FALSE(IsInSight(player, *NewestSymbol(player)));

  player.Tap(watches ? "watch" : "decline");
  if (watches) player.Tap("close");  // the upgraded symbol's popup
  UntilTheBoard(player);
  EXPECT_EQ(NewestSymbol(player)->IsUpgraded, watches);
  EXPECT_TRUE(IsInSight(player, *NewestSymbol(player)));
}
INSTANTIATE_TEST_SUITE_P(Picker, OfferAfterPick, testing::Bool());

TEST(Picker, IsStillThereAfterTheGameWasClosedOnIt) {
  const TemporaryHome home;
  GamePlayer player(Save().Then([](Save& save) { OfferSymbols(save, {"Heron", "Moon"}); }),
                    {.Launch = {.Home = home.Path}});
  player.Until("Heron");
  player.Restart();
  player.Until("Heron");
}

using PickerModifiers = SmallScene;

TEST_F(PickerModifiers, CountEachRarityAboveCommonAndPutTheRarestFirst) {
  engine::SymbolPickEventMetadata rules;
  rules.MinimumPickRarity = RarityType::Common;
  rules.ForceRarities = {RarityType::Rare, RarityType::Common, RarityType::Epic, RarityType::Rare};
  rules.ForcedBoosterIds.resize(3);
  const auto linesFor = [&](const std::vector<RarityType>& cards) {
    std::vector<std::string> lines;
    for (const auto& modifier : GetPickerModifiers(rules, cards)) lines.push_back(modifier.Description);
    return lines;
  };
  using testing::ContainsRegex;
  EXPECT_THAT(
      linesFor({RarityType::Rare, RarityType::Common, RarityType::Epic, RarityType::Rare}),
      ElementsAre(ContainsRegex("At least 1 .*Epic"), ContainsRegex("At least 2 .*Rare"), "Cards with charms: 3"));
  EXPECT_THAT(linesFor({RarityType::Rare, RarityType::Common}),
              ElementsAre(ContainsRegex("At least 1 .*Rare"), "Cards with charms: 3"))
      << "there were no more of them";

  rules = {};
  rules.MinimumPickRarity = RarityType::Rare;
  rules.TotalPickAmount = 3;
  rules.SourceType = engine::SourceType::ConsecutiveLogins;
  EXPECT_THAT(linesFor({RarityType::Epic, RarityType::Epic, RarityType::Common}),
              ElementsAre("A gift from your campfire", ContainsRegex("At least 2 .*Rare.* or better")));
}

// Otherwise the rows wouldn't add up to the sum below them.
TEST(LuckRows, NameTheItemsOnlyWhereThePickCountsThemAll) {
  const Guid lily = Guid::New();
  const auto of = LuckIncreaseRecord::CreatedFromEntity;
  const std::vector records{of(lily, 0.5f), of(lily, 0.25f), of(lily, 0.5f)};
  using Row = LuckModifierItemRowData;
  const auto rows = GetLuckRowData(records, {.BaseLuckBonus = 1.25f, .SkipCounter = 3, .SkipLuckBonus = 0.3f});
  EXPECT_THAT(rows, ElementsAre(testing::Field(&Row::Copies, 2), testing::Field(&Row::Copies, 1),
                                testing::Field(&Row::Copies, 3)));
  EXPECT_EQ(rows.back().Source.LuckIncreaseType, LuckIncreaseType::Skip);

  for (const auto& known : {records, {}}) {
    const auto sum = GetLuckRowData(known, {.BaseLuckBonus = 0.5f});
    ASSERT_EQ(sum.size(), 1u);
    EXPECT_EQ(sum[0].Source, (LuckIncreaseRecord{LuckIncreaseType::EvolveLuck, 0.5f, {}}));
  }
  EXPECT_TRUE(GetLuckRowData(records, {}).empty());
}

}  // namespace client

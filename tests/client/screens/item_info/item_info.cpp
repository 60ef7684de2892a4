#include "client/contracts/screens/entity_info.h"
#include "client/contracts/screens/rewards.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/items/slot_item.h"
#include "client/screens/item_info/booster_popup.h"
#include "client/screens/item_info/item_tooltips.h"
#include "client/screens/item_info/relic_info_popup.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/descriptions/description_text.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/tiles/information_model.h"
#include "engine/dto/equipment_dto.h"
#include "engine/dto/inventory_dto.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/scene/assets.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"
#include "robot/legibility.h"
#include "robot/sight.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"
#include "tests/client/support/tiles.h"
#include "tests/support/loaded_content.h"

namespace client {
namespace {

ShowEntityInformationModel InformationOf(GamePlayer& player, std::string_view file) {
  const auto& asset = AssetOfFile(player.Get<VarnholdResourceProvider>().GetAllEntities(), file);
  return player.Get<ShowEntityInformationModelFactory>().Create({OptionalEntityInstance(asset)});
}

void TapPictureInDescription(GamePlayer& player, std::string_view name) {
  player.Wait(1.2f);  // a popup that the player hasn't asked for ignores taps at first
  player.Tap(PlaceInDescription(name));
}

TEST(ItemInformation, APictureInADescriptionLeadsToItsItemAndClosingLeadsBack) {
  GamePlayer player;
  const auto shown = ShowEntityInfoPopup(player.Get<ScenesController>(), InformationOf(player, "sapling"));
  TapPictureInDescription(player, "willow");
  player.Until("Willow");
  player.Tap("close");
  player.Until("Sapling");
  player.Tap("close");
  player.Until([&] { return shown.IsCompleted(); }, "the popup has closed");
}

TEST(ItemInformation, TheEmptyCellMayBePicturedAndLookedUpToo) {
  GamePlayer player;
  ShowEntityInfoPopup(player.Get<ScenesController>(), InformationOf(player, "sapling")).Forget();
  player.Until("Sapling");
  player.Wait(0.5f);
  platform::Node::World().GetInChildren<DescriptionText>()->GetNode().Get<platform::Label>()->SetText(
      player.Get<DescriptionParser>().ParseDescription("Likes <#Empty Cell>"));
  TapPictureInDescription(player, "empty cell");
  player.Until("It pays nothing.");
}

TEST(ItemInformation, WhatComesUpgradedIsExplainedSoInEveryLanguage) {
  GamePlayer player;
  const auto& items = player.Get<VarnholdResourceProvider>().GetAllEntities();
  for (const platform::Language& language : platform::TheLocalization().Languages()) {
    SCOPED_TRACE(language.Name);
    platform::TheLocalization().SetLanguage(language.Name);
    std::string sheet;
    for (const Fact& fact :
         player.Get<DescriptionParser>().ExplainItem(AssetOfFile(items, "crowbar").Id(), false, false))
      sheet += fact.Text + "\n";
    EXPECT_THAT(sheet, testing::HasSubstr(AssetOfFile(items, "strongbox").Name() + "+<"));
    EXPECT_THAT(sheet, testing::HasSubstr(AssetOfFile(items, "lockpick").Name() + "<"));
  }
}

TEST(ItemInformation, WhateverARelicNamesCanBeLookedUpOnItsSheet) {
  GamePlayer player;
  ShowEntityInfoPopup(player.Get<ScenesController>(), InformationOf(player, "feed_bag")).Forget();
  player.Until("Feed Bag");
  player.Wait(1);
  TapPictureInDescription(player, "duck");
  player.Until("Eats");
}

TEST(ItemInformation, ARelicThatASymbolNamesIsNotHiddenByTheSymbol) {
  GamePlayer player;
  ShowEntityInfoPopup(player.Get<ScenesController>(), InformationOf(player, "pebble")).Forget();
  player.Until("Pebble");
  TapPictureInDescription(player, "looking glass");
  player.UntilClosed("EntityInfoPopup");
  EXPECT_TRUE(player.Sees("Pebbles also pay"));
}

TEST(ItemInformation, ARelicsSheetLeadsToTheShopOnlyIfNoPopupWouldHideIt) {
  GamePlayer player(Save().AtLevel(4));
  const auto canLeave = [&player] {
    ShowEntityInfoPopup(player.Get<ScenesController>(), InformationOf(player, "bookmark")).Forget();
    player.Until("Bookmark");
    player.Wait(1);
    return player.CanTap("ctaButton");
  };
  EXPECT_TRUE(canLeave());
  platform::TheAssets().Add("scenes/bare/popup.yaml", R"(
root: {use: popup, with: {text: Wait, layer: AboveNavigationBar}, SceneController: })");
  Finish(player, player.Get<ScenesController>().Show("Popup"));
  EXPECT_FALSE(canLeave());
}

TEST(ItemInformation, ASymbolOnTheBoardTellsHowItCameByItsCoins) {
  GamePlayer player;
  player.Play(1);
  const auto symbols = platform::Node::World().GetAllInChildren<SlotItem>();
  // The Wellspring in this world, the Mere, doubles plants.
  for (const auto& [name, isMultiplied] : {std::pair("reed", true), std::pair("penny", false)}) {
    const auto shown =
        std::ranges::find(symbols, name, [](auto item) { return item->SymbolInstance().Asset.FileStem(); });
    player.Tap((*shown)->GetNode().WorldRect().Center());
    player.Until("In the last spin");
    player.Wait(1);
    EXPECT_TRUE(player.Sees("Paid"));
    EXPECT_EQ(player.Sees("multiplies"), isMultiplied);
    EXPECT_TRUE(player.Sees("Coins in all"));
    EXPECT_TRUE(player.Sees("Multiplier"));
    player.Tap("close");
    player.Wait(1);
  }
}

TEST(ItemInformation, ALongSheetLeavesItsButtonOnTheScreen) {
  GamePlayer player(BoardSave({"Strongbox", "Pebble"}, {2, 1}));
  player.Play(1);
  const engine::InstanceId strongbox = player.Get<SpinContext>().Symbols().begin()->first;
  auto sheet = Finish(player, player.Get<ShowEntityInformationModelFactory>().Create(player.Get<SpinContext>(),
                                                                                     strongbox, /*withDestroyed=*/false,
                                                                                     /*showAsUnlockedAlways=*/true));
  sheet.SelectionScreenContextType = ShowConfirmationType::Boost;
  ShowEntityInfoPopup(player.Get<ScenesController>(), std::move(sheet)).Forget();
  player.Until("Strongbox");
  player.Wait(1);
  EXPECT_GT(platform::Node::World().Find("confirm")->WorldRect().Y, 0);
}

// What is beside a picture counts as the picture, because fingers are large, but not the words around it.
TEST(ItemInformation, ATapOnPlainWordsOpensNothing) {
  GamePlayer player;
  ShowEntityInfoPopup(player.Get<ScenesController>(), InformationOf(player, "sapling")).Forget();
  player.Until("Sapling");
  player.Wait(1.2f);
  const platform::Vector2 willow = PlaceInDescription("willow");
  player.Tap(willow + platform::Vector2{0, 90});
  player.Wait(1);
  EXPECT_TRUE(player.Sees("Sapling"));
  player.Tap(willow + platform::Vector2{0, 38});
  player.Until([&] { return !player.Sees("Sapling"); }, "the Willow's sheet");
}

TEST(ItemInformation, ACopycatIgnoresWhatMultipliesIt) {
  GamePlayer player(BoardSave({"Forger", "Pebble", "Maypole", "Moneylender"}, {2, 2}));
  player.Play(1);
  player.Tap("SlotItem: Forger");
  player.Until("ignores multipliers");
}

// The card already describes the next stage, in which the symbol pays more. So it says that the coins are from the
// last.
TEST(ItemInformation, CoinsOfThePaidStageAreToldAsSuch) {
  GamePlayer player(Save().WithTheStagePaid());
  player.Play(1);
  player.Tap("SlotItem: Penny");
  player.Until("Last spin of the last stage");
}

TEST(ItemInformation, ASymbolTellsWhatTheNumberOnItMeans) {
  Save save;
  const auto sapling =
      save.Get<engine::EntityFactory>().Create(save.Context(), engine::SymbolMetadataReferences(save.IdOf("Sapling")));
  sapling->WrappedEntity().SetCounter(7);
  const engine::InstanceId id = sapling->InstanceId();
  GamePlayer player(std::move(save));
  const auto sheet = player.Get<ShowEntityInformationModelFactory>().Create(
      player.Get<SpinContext>(), id, /*withDestroyed=*/false, /*showAsUnlockedAlways=*/true);
  ShowEntityInfoPopup(player.Get<ScenesController>(), Finish(player, sheet)).Forget();
  player.Until("Still to show: 7 times");
}

// A symbol that comes between two spins may get the cell of one that has gone.
TEST(ItemInformation, ASymbolIsNotCreditedWithWhatItsCellSawBefore) {
  GamePlayer player;
  player.Play(1);
  const auto& run = player.Get<SpinContext>();
  const auto hasHistoryIn = [&](engine::InstanceId symbol, engine::SimpleVector2Int cell) {
    return HasHistory(Finish(player, player.Get<ShowEntityInformationModelFactory>().Create(
                                         run, symbol, cell, /*withDestroyed=*/false, /*showAsUnlockedAlways=*/true)));
  };
  const auto [first, itsCell] = *run.SymbolPositions().begin();
  const auto newest = std::ranges::max_element(run.Symbols(), {}, [](const auto& entry) { return entry.first; })->first;
  EXPECT_TRUE(hasHistoryIn(first, itsCell));
  EXPECT_FALSE(hasHistoryIn(newest, itsCell));
}

TEST(ItemInformation, AnUpgradeShowsTheSymbolBeforeAndAfter) {
  GamePlayer player;
  const auto shown = ShowEntityUpgradePopup(player.Get<ScenesController>(), InformationOf(player, "beacon"));
  player.Until("Beacon");
  EXPECT_FALSE(player.Sees("Beacon+"));
  player.Until("Beacon+");
  player.Wait(5);
  EXPECT_FALSE(shown.IsCompleted());
  player.Tap("close");
  player.Until([&] { return shown.IsCompleted(); }, "the popup has gone");
}

TEST(ItemInformation, ABoostersToolTipGoesAtTheNextTap) {
  GamePlayer player;
  const auto& mist = AssetOfFile(player.Get<VarnholdResourceProvider>().GetAllBoosters(), "marsh_mist");
  const auto shown = player.Get<IBoosterToolTipProvider>().Show(mist, {900, 900});
  player.Until("Marsh Mist");
  player.Wait(0.3f);
  player.Tap({900, 1000});
  EXPECT_TRUE(shown.IsCompleted());
  EXPECT_FALSE(player.Sees("Marsh Mist"));
}

TEST(ItemInformation, AQuestsToolTipSaysYesOnlyForItsButton) {
  GamePlayer player;
  for (const bool rerolls : {true, false}) {
    const platform::Task<bool> answer = ItemToolTips::instance()->ShowRerollQuest({540, 400});
    player.Tap(rerolls ? "rerollQuest" : "clickArea");
    EXPECT_EQ(Finish(player, answer), rerolls);
  }
}

TEST(ItemInformation, APacksToolTipListsWhatIsInIt) {
  GamePlayer player;
  const std::vector<ClientRewardData> pack{{ClientRewardType::HardCurrency, 35}, {ClientRewardType::SoftCurrency, 420}};
  player.Get<IRewardPackToolTip>().ShowRewardPack(pack, {200, 900});
  player.Wait(0.5f);
  EXPECT_TRUE(player.Sees("420"));
  player.Tap({900, 1400});
  EXPECT_FALSE(player.Sees("420"));
}

TEST(ItemInformation, TheRewardBoosterCountsItsTimeDown) {
  Save save;
  save.Player().BoostersData.HasInGameRewardBoosterUntil = save.Clock.Now + platform::TimeSpan::FromHours(5.5);
  GamePlayer player(save);
  const auto shown = ShowBoosterPopup(player.Get<ScenesController>());
  player.Until("5h28m55s left");
  player.Tap("close");
  player.Until([&] { return shown.IsCompleted(); }, "the popup has closed");
}

struct RelicPopup : testing::Test {
  void Open(std::int64_t replicas, std::int64_t coins) {
    Save save;
    Inkwell = save.IdOf("Inkwell");
    save.Player().RelicData.Relics.Set(Inkwell, {.TypeId = Inkwell, .ReplicasAmount = replicas});
    Player.emplace(save.AtLevel(2).WithCoins(coins));
    Player->Play(0);  // closes the day's gift
    Player->Get<IEquipmentRewardInformation>().ShowEquipment(Inkwell, /*allowUpgradeOption=*/true);
    Player->Wait(0.5f);
  }
  const EquipmentInstance& Relic() { return **Player->Get<IEquipmentContext>().Owned().Find(Inkwell); }

  std::optional<GamePlayer> Player;
  platform::Guid Inkwell;
};

TEST_F(RelicPopup, PaysForTheNextLevelAndShowsItsNumbers) {
  Open(1000, 5000);
  const std::int64_t left = 5000 - Relic().LevelUpCost()->SoftCurrencyCost;
  Player->Tap("upgradeButton");
  Player->Until("Lv 2");
  const auto& florins = Player->Get<PlayerDataController>().SoftCurrency().Visual();
  EXPECT_EQ(florins.Value(), 5000) << "they are still flying";
  Player->Wait(1);
  EXPECT_EQ(florins.Value(), left);
  EXPECT_THAT(robot::VisibleTexts(), testing::Contains(testing::ContainsRegex("[0-9]+% .*[0-9]+%")));
}

TEST_F(RelicPopup, UpgradesMayOverlapAndTheFlorinsAreCountedAfterTheLast) {
  Open(1000, 5000);
  const auto& florins = Player->Get<PlayerDataController>().SoftCurrency();
  Player->Tap("upgradeButton");
  Player->Until("Lv 2");
  Player->Wait(0.3f);
  Player->Tap("upgradeButton");
  Player->Until("Lv 3");
  Player->Wait(0.4f);
  EXPECT_EQ(florins.Visual().Value(), 5000) << "the first effect is over, the second is not";
  Player->Wait(1);
  EXPECT_EQ(florins.Visual().Value(), florins.Data().Value());
}

TEST_F(RelicPopup, ShowsTheFlorinsThatAreLeftAlsoWhileAChestHoldsTheirCounter) {
  Open(1000, 5000);
  auto& florins = Player->Get<PlayerDataController>().SoftCurrency();
  const platform::Hold chest = florins.HoldShownValue();
  Player->Tap("upgradeButton");
  Player->Until("Lv 2");
  Player->Wait(1);
  EXPECT_EQ(florins.Visual().Value(), florins.Data().Value());
}

TEST(RelicPopups, FitBelowTheGearWithAllThereIsToKnow) {
  GamePlayer player;
  for (const char* const language : {"English", "Spanish"}) {
    platform::TheLocalization().SetLanguage(language);
    for (const auto& relic : player.Get<VarnholdResourceProvider>().GetAllEquipments()) {
      ShowEntityInfoPopup(player.Get<ScenesController>(),
                          player.Get<ShowEntityInformationModelFactory>().Create({OptionalEntityInstance(*relic)}))
          .Forget();
      player.Wait(0.3f);
      const float gear = platform::Node::World().Find("topBarSettingButton")->WorldRect().Y;
      const platform::Rect sheet = EquipmentItemInfoPopup::instance()->GetNode().Find("scroll")->WorldRect();
      const platform::Rect cross = EquipmentItemInfoPopup::instance()->GetNode().Find("close")->WorldRect();
      EXPECT_GE(sheet.Y, 0) << relic->Name() << " in " << language;
      EXPECT_LE(cross.Max().Y, gear) << relic->Name() << " in " << language;
    }
  }
}

TEST_F(RelicPopup, WithoutCopiesThereIsNoUpgrade) {
  Open(0, 5000);
  EXPECT_FALSE(Player->CanTap("upgradeButton"));
}

TEST_F(RelicPopup, WithoutFlorinsItSaysSoAndLeadsToTheShop) {
  Open(1000, 0);
  EXPECT_EQ(platform::Node::World().Find("upgradeButton")->Get<platform::Button>()->State(),
            platform::WidgetState::Disabled);
  Player->Tap("upgradeButton");
  Player->Until("Not enough florins");
  Player->UntilOpen("Shop");
  EXPECT_EQ(Relic().EquipmentLevelIndex(), 0);
}

TEST(ItemInformation, EveryRelicCanBeReadUpInEveryLanguage) {
  GamePlayer player(Save().OwningEveryRelic().AfterStages(9));
  for (const char* const language : {"English", "Spanish"}) {
    platform::TheLocalization().SetLanguage(language);
    for (const auto& relic : player.Get<VarnholdResourceProvider>().GetAllEquipments()) {
      EquipmentItemInfoPopup::instance()->Show({OptionalEntityInstance(*relic)}).Forget();
      player.Wait(0.6f);
      EXPECT_THAT(robot::IllegibleTexts(), testing::IsEmpty()) << relic->Name();
      player.Tap("close");
    }
  }
}

TEST(EntityInfoPopup, MayBeClosedBeforeItHasAnythingToShow) {
  GamePlayer player;
  platform::TheScenes().LoadNow("EntityInfoPopup");
  EXPECT_NO_THROW(player.Tap("close"));
}

}  // namespace
}  // namespace client

#include "client/screens/bars/tab_statuses.h"
#include "client/state/bars/nav_bar_context.h"
#include "client/state/bars/return_back.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/ordering/canvas_order.h"
#include "client/ui/scenes/navigation_tab.h"
#include "client/ui/scenes/scene_controller.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/scene/assets.h"
#include "platform/ui/label.h"
#include "sandbox/services/journal.h"
#include "tests/client/support/changed_player.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

constexpr PageHeight Above(static_cast<int>(CanvasSortingOrderType::LobbyPopup1));

TEST(NavigationBar, EveryTabOpensAndReturnsInEitherOrder) {
  std::vector<std::pair<const char*, const char*>> tabs = {{"shopTab", "Shop"},
                                                           {"relicsTab", "Equipment"},
                                                           {"heroesTab", "HeroCenter"},
                                                           {"seasonTab", "DailyQuestsAndSeasonPass"},
                                                           {"tournamentTab", "TournamentCenter"}};
  GamePlayer player(Save().AtLevel(7));
  for (int round = 0; round < 2; ++round, std::ranges::reverse(tabs)) {
    for (const auto& [tab, scene] : tabs) {
      player.Tap(tab);
      player.UntilOpen(scene);
      player.Tap("returnBackButton");
      player.Until([&] { return !player.IsOpen(scene) && player.CanTap("spin"); }, "the run is back");
    }
  }
}

TEST(NavigationBar, TheShopsBadgeCountsEachChestOnceAndNoSeenGifts) {
  GamePlayer player(Save().AtLevel(4));
  ShopContext& shop = player.Get<ShopContext>();
  AnswerWith(player, [&](engine::PlayerDTO& dto) {
    dto.DailyRewardDto = {};
    dto.PremiumShopDTO.FreeChestsAmount = 2;
    dto.PremiumShopDTO.ChestAmountByType = {{shop.FreeChestGuid(), 2},
                                            {shop.ShopOrderedPurchasableChestModels()[0].ChestId(), 3}};
  });
  std::vector<std::int32_t> shown;
  const platform::Subscription badge =
      player.Get<TabStatuses>().Of(NavigationButtonType::Shop).Count.Subscribe([&](std::int32_t count) {
        shown.push_back(count);
      });
  shop.SetHourlyGiftsSeen();
  EXPECT_THAT(shown, testing::ElementsAre(5, 3));
}

TEST(TopBar, ANewcomerSeesNoCurrencies) {
  GamePlayer player(Save().WithGems(4321));
  player.Wait(1);
  EXPECT_FALSE(player.Sees("4,321"));
  EXPECT_TRUE(player.CanTap("topBarSettingButton"));
}

TEST(TopBar, APlusLeadsFromARelicsSheetToTheShop) {
  GamePlayer player(Save().AtLevel(4).OwningEveryRelic());
  player.Tap("relicsTab");
  player.Tap("bookmark");
  player.Tap("more");
  player.UntilOpen("Shop");
  EXPECT_FALSE(player.CanTap("upgradeButton")) << "the sheet has closed";
}

TEST(TopBar, ShowsWhatTheNewestRequestAsksForAndWaitsForHeldAmounts) {
  GamePlayer player(Save().AtLevel(2).WithGems(4321).WithCoins(8765));
  player.Tap("mapTab");
  player.Until("8,765");
  {
    const auto picker = player.Get<TopBarRequestsQueueController>().ShowResourcesOnly(Above, {TopBarItemType::Gem},
                                                                                      SettingsIcon::Hidden);
    player.Wait(0.1f);
    EXPECT_TRUE(player.Sees("4,321"));
    EXPECT_FALSE(player.Sees("8,765"));
    EXPECT_FALSE(player.CanTap("topBarSettingButton"));
  }
  auto& gems = player.Get<PlayerDataController>().HardCurrency();
  const platform::Hold flight = gems.BlockVisualUpdate().Acquire();
  gems.SetData(5000);
  player.Wait(1);
  EXPECT_TRUE(player.Sees("4,321"));
  gems.SyncVisualToData();
  player.Until("5,000");
}

struct NavigationTabsTest : testing::Test {
  ScenesController& Scenes() { return Player.Get<ScenesController>(); }
  bool IsOpen(std::string_view scene) {
    Player.Wait(0.5f);
    return Player.IsOpen(scene);
  }

  static constexpr std::string_view Map = "PlayerProgressMapWindow";
  static constexpr std::string_view Relics = "Equipment";
  GamePlayer Player{Save().AtLevel(1)};
};

TEST_F(NavigationTabsTest, OneIsOpenAtATimeAndTheReturnButtonClosesIt) {
  int returns = 0;
  const auto counting = Player.Get<TutorialGlobalEvents>().NavBarBackButtonClicked().Subscribe([&] { ++returns; });
  Player.Tap("mapTab");
  EXPECT_TRUE(IsOpen(Map));
  Player.Tap("relicsTab");
  EXPECT_TRUE(IsOpen(Relics));
  EXPECT_FALSE(IsOpen(Map));
  EXPECT_FALSE(Player.CanTap("mapTab"));

  Player.Tap("returnBackButton");
  EXPECT_FALSE(IsOpen(Relics));
  EXPECT_EQ(returns, 1);
  Player.Tap("mapTab");
  Player.Wait(0.5f);
  Player.Tap("mapTab");
  EXPECT_FALSE(IsOpen(Map));

  std::string reports;
  for (const std::string& line : Player.Get<sandbox::Journal>().Lines()) reports += line;
  EXPECT_THAT(reports, testing::HasSubstr("OpenedTab='Equipment' PreviousOpenedTab='PlayerProgressMap'"));
}

TEST(NavigationBar, TheReturnButtonNamesTheTabThatHasBeenOpenLongestAndClosesAll) {
  GamePlayer player(Save().AtLevel(4));
  player.Tap("heroesTab");
  player.Tap("heroRelics");
  player.UntilOpen("Equipment");
  player.Wait(0.5f);
  const platform::Ptr<platform::Node> words = platform::Node::World().Find("returnBackButton/label");
  EXPECT_EQ(words->Get<platform::Label>()->Words(), "Heroes");
  player.Tap("returnBackButton");
  player.Until([&] { return player.CanTap("spin"); }, "the run is back");
}

TEST_F(NavigationTabsTest, AScreensOwnWayBackComesFirst) {
  Player.Tap("relicsTab");
  ASSERT_TRUE(IsOpen(Relics));
  platform::Hold page;
  page = Player.Get<NavigationBarReturnBackHandler>().Request(
      ReturnBackButtonModel::CreateReturnBack("page", Above, [&page] { page.Dispose(); }));
  Player.Tap("Back");
  EXPECT_TRUE(IsOpen(Relics));
  Player.Tap("returnBackButton");
  EXPECT_FALSE(IsOpen(Relics));
}

TEST_F(NavigationTabsTest, APageThatOpensBeneathOneLeavesItsWayBack) {
  Player.Tap("relicsTab");
  ASSERT_TRUE(IsOpen(Relics));
  const platform::Hold encounter = Player.Get<NavigationBarReturnBackHandler>().Request(
      ReturnBackButtonModel::CreateHideNavBar("encounter", BeneathAllPages));
  Player.Tap("returnBackButton");
  EXPECT_FALSE(IsOpen(Relics));
  EXPECT_FALSE(Player.CanTap("relicsTab"));
}

TEST_F(NavigationTabsTest, NoneOpensUnseenBehindAPopup) {
  platform::TheAssets().Add("scenes/bare/popup.yaml", R"(
root: {use: popup, with: {text: Wait, layer: LobbyPopup3}, SceneController: })");
  constexpr SceneName popup = "Popup";
  const platform::Hold purse =
      Player.Get<TopBarRequestsQueueController>().ShowResourcesOnly(Above, {TopBarItemType::Gem}, SettingsIcon::Hidden);
  Finish(Player, Scenes().Show(popup));
  Player.Tap("relicsTab");
  EXPECT_FALSE(IsOpen(Relics));
  Player.Until([this] { return !Player.CanTap("more"); }, "the plus has gone, because it would lead nowhere");

  Finish(Player, Scenes().UnloadScene(popup));
  Player.Tap("more");
  EXPECT_TRUE(IsOpen("Shop"));
}

TEST_F(NavigationTabsTest, LockedBlockedAndFoldedTabsTakeNoTaps) {
  const auto canTap = [this](std::string_view name) {
    Player.Wait(1);
    return Player.CanTap(name);
  };
  EXPECT_FALSE(canTap("heroesTab"));
  {
    const platform::Hold pack = Player.Get<NavBarContext>().BlockNavBar();
    EXPECT_FALSE(canTap("relicsTab"));
  }
  EXPECT_TRUE(canTap("relicsTab"));

  const platform::Hold pick = Player.Get<MinimizeNavigationBarController>().MinimizeNavbar();
  EXPECT_FALSE(canTap("relicsTab"));
  Player.Tap("shortCutNavBar");
  Player.Tap("relicsTab");
  Player.Tap("returnBackButton");
  EXPECT_FALSE(canTap("relicsTab")) << "while the pick goes on";
}

}  // namespace
}  // namespace client

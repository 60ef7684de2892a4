#include "client/contracts/run/game_controller.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/machine/spin_events.h"
#include "client/screens/settings/menu_ui.h"
#include "client/state/settings/game_settings.h"
#include "engine/logic/economy/in_game_shop_service.h"
#include "platform/async/application.h"
#include "platform/text/localization.h"
#include "robot/sight.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

GameSettings SettingsOf(GamePlayer& player) {
  return player.Get<GameSettingsController>().ActiveGameSettings().Value();
}

void SlideToTheEnd(GamePlayer& player, std::string_view slider) {
  player.Until([&] { return player.CanTap(slider); }, "the slider is there");
  player.Wait(0.5f);
  const platform::Vector2 middle = robot::FindTappable(slider)->Point;
  player.Drag(middle, {1070, middle.Y});
}

TEST(Menu, SettingsAndLanguageOutlastALaunch) {
  GamePlayer player;
  player.Tap("topBarSettingButton");
  player.Tap("vibrate");
  SlideToTheEnd(player, "musicVolume");
  player.Tap("Language");
  player.Tap("Español");
  player.Until("Idioma");
  player.Restart();
  EXPECT_FALSE(SettingsOf(player).VibrationsEnabled);
  EXPECT_EQ(SettingsOf(player).MusicVolume, 1);
  player.Tap("topBarSettingButton");
  player.Until("Ajustes");
}

TEST(Menu, AStallIsReadInTheLanguageThatIsChosenThere) {
  GamePlayer player(Save().Then([](Save& save) {
    save.Get<engine::InGameShopService>().SetInGameShopInputState(save.Context(), 0, 0, 0);
    save.Game().InputQueue.TryProgressToNextState();
  }));
  player.Until("Upgrade a Symbol");
  for (const char* const button : {"topBarSettingButton", "Language", "Español", "close", "close"}) player.Tap(button);
  player.Until("Mejora un símbolo");
}

TEST(Menu, WhatIsOpenFollowsAChangeOfTheLanguage) {
  GamePlayer player(Save().AtLevel(12));
  player.Play(1);
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"shopTab", "Reed Basket", "Cesta de juncos"},
      {"relicsTab", "The Knight", "El Caballero"},
      {"heroesTab", "The Knight", "El Caballero"},
      {"seasonTab", "Get the Premium Pass", "Consigue el pase prémium"}};
  for (const auto& [button, inEnglish, inSpanish] : cases) {
    SCOPED_TRACE(button);
    player.OpenTab(button);
    player.Until(inEnglish);
    platform::TheLocalization().SetLanguage("Spanish");
    EXPECT_TRUE(player.Sees(inSpanish));
    platform::TheLocalization().SetLanguage("English");
    player.Play(0);
  }
}

TEST(Menu, AStagesEndAndAPickFollowAChangeOfTheLanguage) {
  GamePlayer player(Save().AtLevel(12).WithTheStagePaid());
  const auto expectBoth = [&](const char* inEnglish, const char* inSpanish) {
    player.Until(inEnglish);
    platform::TheLocalization().SetLanguage("Spanish");
    player.Until(inSpanish);
    EXPECT_FALSE(player.Sees(inEnglish));
    platform::TheLocalization().SetLanguage("English");
  };
  player.Tap("spin");
  expectBoth("marks for the stall", "marcos del puesto");
  expectBoth("Rare pick", "Cartas raras");
  player.Tap("Sail on");
  expectBoth("Rare cards in this pick", "Raro: al menos 3 cartas");
}

TEST(Menu, StartsANewRunAndServesThatToo) {
  GamePlayer player;
  for (int run = 0; run < 2; ++run) {
    const platform::Weak<GameDataController> before = player.Get<GameDataController>();
    player.Tap("topBarSettingButton");
    player.Tap("newGameButton");
    player.Until([&] { return !before && GameDataController::IsInGame(); }, "another run has begun");
    player.Play(0);
    EXPECT_FALSE(player.Sees("Music"));
  }
}

TEST(Menu, DoesNotStayOpenOverARunThatBeginsBehindIt) {
  GamePlayer player;
  player.Tap("topBarSettingButton");
  player.Until("Music");
  Finish(player, player.Get<IGameController>().StartNewGame({.ToHandleGameOver = true}));
  player.Until([&] { return player.CanTap("spin"); }, "the new run waits for its spin");
}

TEST(Menu, ANewRunTakesTheOldOnesPopupsAlong) {
  const auto leaveAt = [](Save& save, const std::string& popup) {
    SCOPED_TRACE(popup);
    GamePlayer player(save);
    player.UntilOpen(popup);
    player.Wait(1);
    const platform::Weak<platform::Scene> run = platform::TheScenes().Find("Game");
    const platform::Weak<platform::Scene> shown = platform::TheScenes().Find(popup);
    MenuUI::instance()->Show();
    player.Tap("newGameButton");
    player.Until([&] { return !run && player.IsOpen("NavigationBar"); }, "another run is shown");
    EXPECT_FALSE(shown);
    player.Play(0);
  };
  leaveAt(Save().JustRisenTo(1), "HeroLevelUp");
  BoardSave offer({}, {3, 3});
  offer.WaitFor<engine::PostPickerUpgradeRvOfferInputState>().TargetSymbolInstanceId = offer.Own("Owl").Id;
  leaveAt(offer, "PickerRVOffer");
}

TEST(Menu, OffersNoNewRunBehindTheShop) {
  GamePlayer player(Save().AtLevel(3));
  player.Tap("shopTab");
  player.Wait(1);
  player.Tap("topBarSettingButton");
  player.Until("Music");
  EXPECT_FALSE(player.Sees("End run and start over"));
}

TEST(SpeedReminder, ComesAfterQuickTapsDuringAnimationsAndNotAgainSoon) {
  GamePlayer player;
  player.Wait(1);
  const auto tapAway = [&](float pause) {
    for (int tap = 0; tap < 6; ++tap) {
      player.Tap({540, 1500});
      player.Wait(pause);
    }
    player.Wait(0.3f);
    return player.Sees("In a hurry?");
  };
  EXPECT_FALSE(tapAway(0.1f));
  const platform::Hold animation = player.Get<AnimationSpeedRageContext>().ListenToRageGate.Acquire();
  EXPECT_FALSE(tapAway(0.6f));
  player.Wait(2);
  ASSERT_TRUE(tapAway(0.05f));

  player.Tap(robot::FindTappable("Continue")->Point);
  player.Wait(1);
  EXPECT_LT(platform::Application::Loop().TimeScale(), 0.001);
  player.Tap("Continue");
  player.Wait(1);
  EXPECT_EQ(platform::Application::Loop().TimeScale(), 1);
  EXPECT_FALSE(tapAway(0.05f));

  player.Skip(1);
  ASSERT_TRUE(tapAway(0.05f));
  SlideToTheEnd(player, "animationSpeed");
  EXPECT_EQ(SettingsOf(player).AnimationSpeed, 1);
}

}  // namespace
}  // namespace client

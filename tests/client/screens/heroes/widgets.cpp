#include "client/state/bars/top_bar_requests.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/ui/heroes/hero_tabs.h"
#include "client/ui/heroes/hero_xp_bar.h"
#include "platform/scene/template.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using namespace platform;

Node& TopOf(std::string_view scene) { return *TheScenes().Find(scene)->TopNodes().front(); }

TEST(HeroTabs, ATapOrASwipeChangesTheScenesHero) {
  GamePlayer player(Save().AtLevel(4));
  player.Tap("heroesTab");
  player.Until("Choose your hero");
  const Node& strip = Template<HeroTabScrollerController>("heroes/tabs").Instantiate(TopOf("HeroCenter")).GetNode();
  player.Wait(0.5f);
  const auto& shown = TheScenes().Find("HeroCenter")->Get<HeroesVisualContext>().VisualSelectedHero();
  const HeroesData& heroes = player.Get<HeroesData>();

  const Vector2 middle = strip.WorldRect().Center();
  player.Tap(middle);
  player.Wait(1);
  EXPECT_EQ(shown.Value(), heroes.IndexToHeroType(1));
  player.Drag(middle, middle + Vector2{225, 0}, 0.6f);
  player.Wait(1);
  EXPECT_EQ(shown.Value(), heroes.IndexToHeroType(0));
}

TEST(HeroXPBar, ShowsOnlyWhileThereIsAHero) {
  GamePlayer player;
  ReactiveProperty<std::optional<engine::HeroType>> hero;
  Hold request = player.Get<TopBarRequestsQueueController>().ShowHeroEXPBar(
      BeneathAllPages, {TopBarItemType::HeroLevel}, SettingsIcon::Shown, {hero}, /*isInTutorial=*/false);
  HeroXPView& bar = *TopOf("TopBar").GetAllInChildren<HeroXPView>(Inactive::Include).front();
  EXPECT_FALSE(bar.GetNode().IsActiveSelf());
  hero.Set(engine::HeroType::StartingHero);
  bar.SyncHeroBarText(3, 6, 9);
  player.Until("Level 7");
  request.Dispose();
  EXPECT_FALSE(player.Sees("Level 7"));
}

}  // namespace
}  // namespace client

// Adds screens and widgets that the game doesn't use to the running game.
#include <fmt/format.h>

#include "client/contracts/screens/lobby.h"
#include "client/events/signals.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/spare/lobby.h"
#include "client/screens/spare/world_unlocked.h"
#include "client/state/heroes/heroes_data.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/spare/slot_item_display.h"
#include "platform/reactive/signal_bus.h"
#include "platform/scene/assets.h"
#include "tests/client/support/journal.h"

namespace client {
namespace {

using namespace platform;

Node& TopOf(std::string_view scene) { return *TheScenes().Find(scene)->TopNodes().front(); }

TEST(Lobby, ShowsAgainWhenTheLastHideRequestEnds) {
  GamePlayer player;
  auto& lobby = TheScenes().LoadNow("Lobby").Find<LobbySceneController>();
  const CanvasGroup& canvas = *lobby.GetNode().Get<CanvasGroup>();
  Hold first = lobby.RequestHide(), second = lobby.RequestHide();
  first.Dispose();
  EXPECT_EQ(canvas.Alpha(), 0);
  second.Dispose();
  EXPECT_EQ(canvas.Alpha(), 1);
}

TEST(Lobby, TellsWhereThePlayerCameFromOnceItMay) {
  GamePlayer player;
  auto& scenes = player.Get<ScenesController>();
  Finish(player, scenes.UnloadScene(SceneConsts::NavigationBar));
  std::vector<TransitionedToLobbySource> heard;
  const Subscription listening = player.Get<SignalBus>().GetStream<TransitionedToGameSignal>().Subscribe(
      [&](const TransitionedToGameSignal& signal) { heard.push_back(signal.Source); });
  TaskSource<> fade;
  Finish(player, ShowLobby(scenes, TransitionedToLobbySource::Game, fade.Task()));
  EXPECT_TRUE(heard.empty());
  fade.Complete();
  EXPECT_EQ(heard, std::vector{TransitionedToLobbySource::Game});
}

TEST(EquipmentSlotItemDisplay, ShowsItsRelicOnceTheWorldsLastStageIsCleared) {
  GamePlayer player;
  TheAssets().Add("templates/relic_place.yaml", R"(
root: {EquipmentSlotItemDisplay: {display: tile}, children: [{name: tile, use: tiles/relic_tile, active: false}]})");
  const auto& relic = player.Get<VarnholdResourceProvider>().GetAllEquipments().front();
  EquipmentItemController& tile =
      Template<EquipmentSlotItemDisplay>("relic_place").Instantiate(TopOf("Game")).EquipmentItemController();
  Finish(player, tile.SetData({OptionalEntityInstance(*relic)}, /*andActivate=*/false));
  GameDataController& run = player.Get<GameDataController>();
  run.StageCompletedIndex().SetData(run.WorldStagesCount() - 1);
  EXPECT_FALSE(tile.GetNode().IsActive());
  run.StageCompletedIndex().SetData(run.WorldStagesCount());
  EXPECT_TRUE(tile.GetNode().IsActive());
}

TEST(WorldUnlocked, FillsTheBarHeroAfterHeroAndOnlyThenLetsThePlayerCollect) {
  GamePlayer player;
  const auto& heroes = player.Get<HeroesData>().OrderedVisualModels();
  const std::int64_t second = heroes[1]->LevelToUnlockIndex, third = heroes[2]->LevelToUnlockIndex;
  WorldUnlockedUi& window = Template<WorldUnlockedUi>("heroes/world_unlocked").Instantiate(TopOf("Game"));
  const Task<> shown = window.TryDisplay({.DidWin = true,
                                          .MetaResourcesAwarded = {{engine::MetaGameResourceType::HardCurrency, 25}},
                                          .CurrentPlayedHero = engine::HeroType::StartingHero,
                                          .EndStarsCount = second + 1,
                                          .IsFirstTimeFinishingThisWorld = true});
  player.Until(fmt::format("0/{}", second));
  player.Wait(0.5f);
  player.Tap({540, 400});
  player.Until(fmt::format("1/{}", third - second));
  player.Wait(2);
  ASSERT_FALSE(shown.IsCompleted());
  player.Tap({540, 400});
  player.Until([&] { return shown.IsCompleted(); }, "the rewards' flight");
  player.Play(1);
}

}  // namespace
}  // namespace client

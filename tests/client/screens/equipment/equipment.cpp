#include <filesystem>

#include "app/sandboxed/sandboxed_game.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/state/equipment/due_upgrades.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/model/run/game.h"
#include "platform/core/files.h"
#include "platform/scene/assets.h"
#include "platform/scene/template.h"
#include "platform/ui/input/button.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

std::vector<std::string> OwnedInView() {
  std::vector<std::string> names;
  for (const auto tile : platform::Node::World().Find("ownedContainer")->GetAllInChildren<EquipmentItemController>())
    names.push_back(tile->GetData().Asset().Name());
  return names;
}

TEST(EquipmentTab, ListsAPagesRelicsByRarityAndLevelAndFollowsAnUpgrade) {
  Save save;
  save.AtLevel(2).WithCoins(5000);
  for (const auto& [name, level] : {std::pair{"Creel", 0}, {"Old Boots", 1}, {"Spyglass", 0}, {"Bookmark", 0}}) {
    const platform::Guid id = save.IdOf(name);
    save.Player().RelicData.Relics.Set(id, {.TypeId = id, .ReplicasAmount = 100, .Level = level});
  }
  GamePlayer player(save);
  player.Tap("Relics");
  player.Until("The Scribe: 1 of 6 found");
  EXPECT_THAT(OwnedInView(), testing::ElementsAre("Bookmark"));

  player.Tap("All Heroes");
  player.Wait(0.5f);
  EXPECT_THAT(OwnedInView(), testing::ElementsAre("Spyglass", "Old Boots", "Creel"));
  player.Tap("old_boots");
  player.Tap("upgradeButton");
  player.Wait(1);
  player.Tap("close");
  player.Wait(0.5f);
  EXPECT_TRUE(player.Sees("Lv 3"));
}

TEST(EquipmentTab, UpgradesAtOneTapAllThatTheFlorinsPayForAndFirstWhatIsInTheRun) {
  Save save;
  for (const char* const name : {"Bookmark", "Creel", "Inkwell", "Tinderbox", "Weathervane"})
    save.Player().RelicData.Relics.Set(save.IdOf(name), {.TypeId = save.IdOf(name), .ReplicasAmount = 6});
  GamePlayer player(save.AtLevel(2).WithCoins(1000));  // for the Epic one and another
  player.Tap("Relics");
  player.Tap("All Heroes");
  player.Wait(0.5f);
  player.Tap("Level up 2 for");
  player.Tap("Continue");
  const auto levelOf = [&](const char* name) {
    return (*player.Get<IEquipmentContext>().Owned().Find(save.IdOf(name)))->EquipmentLevelIndex();
  };
  EXPECT_EQ(levelOf("Weathervane"), 1);
  EXPECT_EQ(levelOf("Bookmark") + levelOf("Creel") + levelOf("Tinderbox") + levelOf("Inkwell"), 1);
  player.Wait(0.5f);
  EXPECT_FALSE(player.CanTap("upgradeButton"));

  player.Get<EngineHost>().Store().GetCurrentlyActiveGame()->Inventory.Relics().push_back(
      platform::Make<engine::Relic>(engine::RelicMetadataReferences(save.IdOf("Creel"))));
  player.Get<PlayerDataController>().SoftCurrency().SetData(1100);
  EXPECT_EQ(player.Get<DueUpgrades>().PlanAll().Levels.front().first->Asset.Id(), save.IdOf("Creel"));
}

TEST(EquipmentTab, UpgradesFirstAHerosOwnOnTheirPage) {
  Save save;
  for (const char* const name : {"Creel", "Pennant"})
    save.Player().RelicData.Relics.Set(save.IdOf(name), {.TypeId = save.IdOf(name), .ReplicasAmount = 6});
  GamePlayer player(save.AtLevel(2).WithCoins(400));  // for either
  const auto first = [&](DueUpgrades::Page inView) {
    return player.Get<DueUpgrades>().PlanAll(inView).Levels.at(0).first->Asset.Id();
  };
  EXPECT_EQ(first({}), save.IdOf("Creel"));
  EXPECT_EQ(first(engine::HeroType::Knight), save.IdOf("Pennant"));
}

TEST(EquipmentTab, UpgradesFirstWhatIsUsedMostUnlessThePlayerChoosesAnother) {
  Save save;
  for (const char* const name : {"Creel", "Weathervane"})
    save.Player().RelicData.Relics.Set(save.IdOf(name), {.TypeId = save.IdOf(name), .ReplicasAmount = 6});
  engine::EntityStatisticsTracker taken;
  taken.SelectedInPickerAmount = 1;
  save.Player().Progress.StatisticsTracker.EntitiesStatistics.Set(save.IdOf("Creel"), taken);
  GamePlayer player(save.AtLevel(2).WithCoins(800));  // for either
  const auto levelOf = [&](const char* name) {
    return (*player.Get<IEquipmentContext>().Owned().Find(save.IdOf(name)))->EquipmentLevelIndex();
  };
  EXPECT_EQ(player.Get<DueUpgrades>().PlanAll().Levels.at(0).first->Asset.Id(), save.IdOf("Creel"));
  player.Tap("Relics");
  player.Until("Tap one to put it first or leave it out.");
  player.Tap("Choice: Weathervane");
  player.Tap("upgradeButton");
  player.Tap("Continue");
  EXPECT_EQ(levelOf("Weathervane"), 1);
  EXPECT_EQ(levelOf("Creel"), 0);
}

TEST(EquipmentTab, OffersWhatWasLeftOutOnceNothingElseIsLeft) {
  Save save;
  for (const char* const name : {"Creel", "Weathervane"})
    save.Player().RelicData.Relics.Set(save.IdOf(name), {.TypeId = save.IdOf(name), .ReplicasAmount = 6});
  GamePlayer player(save.AtLevel(2).WithCoins(20000));
  player.Tap("Relics");
  player.Tap("Choice: Creel");
  player.Tap("upgradeButton");
  player.Tap("Continue");
  player.Tap("Level up 1 for");
  player.Tap("Continue");
  EXPECT_GT((*player.Get<IEquipmentContext>().Owned().Find(save.IdOf("Creel")))->EquipmentLevelIndex(), 0);
}

TEST(EquipmentTab, SaysWhatAMissingRelicIsLockedBy) {
  const TemporaryHome content;
  std::filesystem::copy(platform::SourcePath("content"), content.Path, std::filesystem::copy_options::recursive);
  const std::string file = content.Path + "/relics/bookmark.json";
  std::string relic = platform::ReadFile(file);
  relic.insert(relic.find("[", relic.find(R"("Components": [)")) + 1, R"({
    "$type": "Varnhold.Core.Data.ECS.Components.MetaComponents.LockedContentComponent, Varnhold.Core.Data",
    "Id": "a6bce708-5d93-56a4-8ee7-1f3a2dd6e32e",
    "LockConditions": {
      "$type": "Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.Core.PlayerLevelContentLocker, Varnhold.Core.Data",
      "Target": 7
    }
  },)");
  platform::ReplaceFile(file, relic);

  platform::Game game = app::SandboxedGame(app::Tutorial::LeftOut);
  game.Start = [folder = content.Path, start = game.Start](const platform::Launch& launch) {
    platform::TheAssets().Add("data/settings.yaml", "ServiceSettings: {contentFolder: " + folder + "}");
    start(launch);
  };
  GamePlayer player(game, {});
  player.Play(0);  // past the day's gift
  player.Get<ScenesController>().Show(SceneConsts::Equipment).Forget();
  player.Until("Lv 7");
}

TEST(EquipmentMerge, PreviewsTheNextRarityOfTheOneRelicThatItHolds) {
  GamePlayer player(Save().AtLevel(2).OwningEveryRelic());
  player.Tap("Relics");
  player.Until("6 of 6 found");
  platform::Node& panel =
      platform::Template<>("market/merge_panel").Instantiate(*platform::Node::World().Find("cabinet")->Parent());
  player.Wait(0.5f);
  const auto isOffered = [](std::string_view relic) {
    return platform::Node::World().Find(relic)->Get<platform::Button>()->IsInteractable();
  };
  EXPECT_FALSE(isOffered("first_edition")) << "nothing is rarer";

  player.Tap("wax_seal");
  player.Tap("close");
  EXPECT_EQ(RelicOf(panel.Find("mergeResult")->Get<EquipmentItemController>()->GetData())->RarityType(),
            engine::RarityType::Legendary);
  EXPECT_FALSE(isOffered("reading_glasses"));
  player.Tap("mergeSlot");
  EXPECT_TRUE(isOffered("reading_glasses"));
  EXPECT_FALSE(panel.Find("mergeResult")->IsActive());

  panel.SetActive(false);
  EXPECT_TRUE(isOffered("first_edition"));
}

}  // namespace
}  // namespace client

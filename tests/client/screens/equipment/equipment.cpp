#include <filesystem>

#include "app/sandboxed/sandboxed_game.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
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
  player.UntilOpen("Equipment");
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

TEST(EquipmentTab, PromisesMoreCopiesOnlyOfRelicsThatCanUseThem) {
  Save save;
  save.AtLevel(12).OwningEveryRelic();
  for (const auto& relic : save.Content.Relics) {
    if (relic->HeroType == engine::HeroType::StartingHero) save.Player().RelicData.Relics.Find(relic->Id)->Level = 100;
  }
  GamePlayer player(save);
  player.Tap("Relics");
  player.Until("Bookmark");
  EXPECT_FALSE(player.Sees("Chests bring more copies"));
  player.Tap("The Knight");
  player.Until("Chests bring more copies");
}

TEST(EquipmentTab, SaysWhenTheHeroOfAPageJoins) {
  GamePlayer player(Save().AtLevel(1));
  player.Tap("Relics");
  player.Until("Relics of The Scribe");
  player.Wait(0.5f);
  player.Tap({650, 1620});
  player.Until("The Knight is on his way: level 3");
  player.Tap({880, 1620});
  player.Until("Joins you at level 7");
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
  player.Play(0);  // closes the day's gift
  player.Get<ScenesController>().Show(SceneConsts::Equipment).Forget();
  player.Until("Lv 7");
  player.Tap("bookmark");
  player.Until("Reach level 7");
  EXPECT_FALSE(player.Sees("Chests may hold it"));
}

TEST(EquipmentMerge, PreviewsTheNextRarityOfTheOneRelicThatItHolds) {
  GamePlayer player(Save().AtLevel(2).OwningEveryRelic());
  player.Tap("Relics");
  player.UntilOpen("Equipment");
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

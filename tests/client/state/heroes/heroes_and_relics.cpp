/*
 * Checks how the client's view of heroes and relics follows the engine's answers. One test changes
 * the hero on the screen and then synchronises the choice, and the other feeds made-up answers
 * into the player's mirror and reads the counts derived from them.
 */
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/heroes/hero_acknowledgement.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "engine/dto/player_dto.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/support/loaded_content.h"

namespace client {

using namespace platform;
using engine::HeroType;

TEST(Heroes, ANewOneIsMarkedUntilTheEngineHasSelectedThem) {
  GamePlayer player(Save().AtLevel(4));
  const HeroesData& heroes = player.Get<HeroesData>();
  // Held by reference, so later reads see the mark change.
  const auto& marked = player.Get<HeroAcknowledgeContext>().UnacknowledgedNewHero();
  EXPECT_TRUE(heroes.IsFeatureUnlocked().Value());
  EXPECT_EQ(heroes.HighestUnlockedHero().FileStem(), "knight");
  EXPECT_EQ(marked.Value(), HeroType::Knight);

  HeroesVisualContext& shown = player.Get<HeroesVisualContext>();
  shown.ChangeToVisualHero(HeroType::Knight);
  // The change so far is visible on the screen alone. The engine's selection follows when the
  // synchronisation is answered, and the mark goes with it.
  EXPECT_EQ(heroes.SelectedHero().Value(), HeroType::StartingHero);
  const Task<> change = shown.RequestSyncVisualHeroWithEngine();
  player.Until([&] { return change.IsCompleted(); }, "the engine has answered");
  EXPECT_EQ(heroes.SelectedHero().Value(), HeroType::Knight);
  EXPECT_EQ(marked.Value(), std::nullopt);
}

TEST(OwnedRelics, FollowEachAnswerAndAreCountedForTheirHero) {
  GamePlayer player;
  PlayerDataController& mirror = player.Get<PlayerDataController>();
  const IEquipmentContext& relics = player.Get<IEquipmentContext>();
  const auto& content = player.Get<VarnholdResourceProvider>();
  const Guid knights = GetAllEquipmentsOfHero(content, HeroType::Knight).at(0)->Id();
  // Copies the last answer and replaces its relics, with none for an empty value and otherwise one
  // that has this many replicas. The value is read inside the loop, which doesn't run when it is
  // empty.
  const auto answerWith = [&](std::optional<std::int64_t> replicas) {
    const auto answer = Make<engine::PlayerDTO>(*mirror.LastPlayerDto().Value());
    answer->MetaEquipmentDto.EquipmentInstances.assign(replicas ? 1 : 0, {});
    for (auto& relic : answer->MetaEquipmentDto.EquipmentInstances) {
      relic.TypeId = knights;
      // The upgrade needs four replicas, so an answer with 3 leaves nothing to upgrade and one
      // with 4 makes the count 1.
      relic.LevelUpCosts = {{4, 1000}};
      relic.ReplicasAmount = *replicas;
    }
    mirror.SetNewPlayerData(answer);
  };

  answerWith(3);
  const auto first = relics.Owned().At(knights);
  answerWith(3);
  // A repeated answer must leave the entry equal to the one held before.
  EXPECT_EQ(relics.Owned().At(knights), first);
  EXPECT_EQ(relics.TotalUpgradeableEquipmentAmount().Value(), 0);
  answerWith(4);
  EXPECT_EQ(relics.TotalUpgradeableEquipmentAmount().Value(), 1);

  const auto& models = player.Get<HeroesData>().HeroVisualModels();
  EXPECT_EQ(models.At(HeroType::Knight)->RelicsCount().Value(), 1);
  // The relic belongs to the knight, so the other hero's count has to stay at 0.
  EXPECT_EQ(models.At(HeroType::StartingHero)->RelicsCount().Value(), 0);
  answerWith(std::nullopt);
  EXPECT_FALSE(relics.HasEquipment(knights));
  EXPECT_EQ(models.At(HeroType::Knight)->RelicsCount().Value(), 0);
}

}  // namespace client

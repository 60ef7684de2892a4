#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/tutorial/script.h"
#include "engine/dto/equipment_dto.h"
#include "platform/scene/scenes.h"
#include "tests/client/support/game_player.h"

namespace client {
namespace {

using enum TutorialStateType;

struct Tutorial : testing::Test {
  TutorialStateType State() { return Player.Get<TutorialGlobalData>().TutorialState().Value(); }
  const OwnedEquipment& Relics() { return Player.Get<IEquipmentContext>().Owned(); }

  GamePlayer Player{GamePlayer::WithTutorial{}};
  robot::Autoplay Autoplay{Player};
};

TEST_F(Tutorial, LeadsThroughEveryLineAndTheLessonsOfPackChestAndUpgrade) {
  Player.Until("Give the reels a spin");
  EXPECT_FALSE(Player.CanTap("satchel"));

  std::vector<TutorialStateType> reached, expected{NewTutorialRun1Stage2Spin3_ShowChestBubbleScreen, NewTutorialEnded};
  for (const TutorialLine& line : TutorialScript()) expected.push_back(line.State);
  const auto watching = Player.Get<TutorialGlobalData>().TutorialState().Subscribe(
      [&](TutorialStateType state) { reached.push_back(state); });
  Autoplay.Runs(2);
  EXPECT_THAT(reached, testing::IsSupersetOf(expected));
  EXPECT_EQ(State(), NoTutorial);

  Autoplay.Until([] { return platform::TheScenes().IsLoaded("MidRunShop"); });
  Player.Tap("tapToContinueButton");
  Player.Until("The first is free");
  Autoplay.Until([] { return platform::TheScenes().IsLoaded("BoosterPackOpening"); });

  Autoplay.Until([&] {
    return std::ranges::any_of(Relics(), [](const auto& relic) { return relic.second->EquipmentLevelIndex() > 0; });
  });
  EXPECT_FALSE(Player.Get<ShopContext>().IsFirstTimeOpeningRvGift().Value());
  Autoplay.Spins(1);
  EXPECT_FALSE(Player.Get<TutorialGlobalData>().IsInTutorial().Value());
}

TEST_F(Tutorial, GoesOnWhereverTheGameIsClosedAndGivesOneChest) {
  TutorialStateType furthest = NewTutorialStart;
  while (furthest != NewTutorialEnded) {
    Autoplay.Until([&] { return State() > furthest || State() == NoTutorial; });
    ASSERT_GT(State(), furthest);
    furthest = State();
    if (furthest == NewTutorialRun1Stage2Spin3_ShowChestBubbleScreen) {
      Autoplay.Until([&] { return Relics().Count() > 0; });
    }
    Player.Restart();
  }
  Autoplay.Until([&] { return State() == NoTutorial; });
  EXPECT_EQ(Relics().Count(), 3);
  for (const auto& [id, relic] : Relics()) EXPECT_LE(relic->ReplicasAmount(), 6);
}

}  // namespace
}  // namespace client

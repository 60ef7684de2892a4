#include <gmock/gmock.h>

#include "client/screens/owed_rewards/compensation.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

TEST(Compensation, OfAnOldSaveIsToldOnceAndOneLossAfterTheOther) {
  using namespace platform::literals;
  GamePlayer player(Save().Then([](Save& save) {
    constexpr auto lost = "9dcaf7a2-cec2-459f-97b7-57f600f36dc7"_guid;
    save.Player().PermaItemsOldData.Set(lost, {.TypeId = lost, .ReplicasAmount = 6, .Level = 7});
    save.Player().EquipmentInstances.emplace_back();
    save.Player().CurrentPlayerVersion = 2;
  }));
  player.Until("Your old equipment");
  EXPECT_TRUE(player.Sees("15,000 gems"));
  player.Tap("Collect");
  player.Until("Your old relics");
  player.Tap("Write to us");
  EXPECT_THAT(Journalled(player, {"mailto:support@quillmere.invalid"}), testing::SizeIs(1));
  player.Tap("Back to the game");
  player.Tap("Collect");
  player.Play(1);

  player.Restart();
  player.Wait(3);
  EXPECT_TRUE(player.CanTap("spin")) << "it is told once";

  const platform::Task<> third =
      ShowCompensation(player.Get<ScenesController>(), engine::MigrationFromPlayerV6EndlessWorldUpdate(150));
  player.Until("150 gems");
  player.Tap("Collect");
  Finish(player, third);
}

}  // namespace
}  // namespace client

/*
 * Runs pairs of relic records through two ways of combining them, collecting invalid references
 * and merging into a player's map, and expects the same winner from both. A shared table drives
 * the comparison, so the two paths cannot drift apart in how they rank records. The other tests
 * cover a relic that is new to the map and the range of discount proportions.
 */
#include "engine/model/player/relics.h"

#include "tests/support/recorded_debug.h"

namespace engine {

using platform::Guid;

struct Contest {
  std::int32_t StoredLevel;
  std::int64_t StoredReplicas;
  std::int32_t IncomingLevel;
  std::int64_t IncomingReplicas;
  bool IsIncomingBetter;
};
// Level decides first: level 3 with 0 replicas beats level 2 with 5, and level 1 with 9 loses.
// Replicas count only at equal levels, and a full tie keeps the stored record.
constexpr Contest Contests[] = {
    {2, 5, 3, 0, true}, {2, 5, 2, 6, true}, {2, 5, 2, 5, false}, {2, 5, 2, 4, false}, {2, 5, 1, 9, false}};

TEST(Relics, OfTwoRecordsTheBetterOneIsKept) {
  const Guid id = Guid::New();
  for (const Contest& contest : Contests) {
    const PlayerRelicData stored{.TypeId = id, .ReplicasAmount = contest.StoredReplicas, .Level = contest.StoredLevel};
    const PlayerRelicData incoming{
        .TypeId = id, .ReplicasAmount = contest.IncomingReplicas, .Level = contest.IncomingLevel};
    const PlayerRelicData& better = contest.IsIncomingBetter ? incoming : stored;

    PlayerInvalidMetaDataReferences invalid;
    RecordedDebug debug;
    invalid.AddPermaItem(stored, debug);
    invalid.AddPermaItem(incoming, debug);
    EXPECT_EQ(invalid.InvalidPermaItems().At(id).Level, better.Level);
    EXPECT_EQ(invalid.InvalidPermaItems().At(id).ReplicasAmount, better.ReplicasAmount);
    // The second record under the same id adds no message, even when it replaces the first.
    EXPECT_EQ(debug.Messages.size(), 1);

    platform::OrderedMap<Guid, PlayerRelicData> relics = {{id, stored}};
    EXPECT_EQ(PlayerRelicData::MergePermaItemsData(relics, {{id, incoming}}), contest.IsIncomingBetter);
    EXPECT_EQ(relics.At(id).Level, better.Level);
    EXPECT_EQ(relics.At(id).ReplicasAmount, better.ReplicasAmount);
  }
}

TEST(Relics, AnUnknownOneIsAddedWithoutCountingAsAChange) {
  platform::OrderedMap<Guid, PlayerRelicData> relics;
  const Guid id = Guid::New();
  // The result is false although the map has grown, so a caller cannot use it to detect additions.
  EXPECT_FALSE(PlayerRelicData::MergePermaItemsData(relics, {{id, {.TypeId = id, .Level = 4}}}));
  EXPECT_EQ(relics.At(id).Level, 4);
}

TEST(Relics, DiscountsAreProportions) {
  PlayerRelicsData relics;
  RecordedDebug debug;
  const Guid id = Guid::New();
  relics.SetDiscountProportion(id, 1, debug);
  // NaN is neither below 0 nor above 1, so a check for those two cases alone would let it through.
  for (const float wrong : {1.01f, -0.01f, std::numeric_limits<float>::quiet_NaN()}) {
    relics.SetDiscountProportion(id, wrong, debug);
  }
  EXPECT_EQ(relics.GetDiscountProportion(id), 1);
  EXPECT_EQ(relics.GetDiscountProportion(Guid::New()), 0);
  EXPECT_THAT(debug.Messages,
              testing::Contains("Error: [SetDiscountProportion] discountPercentage 1.01 is not in range [0,1]"));
  EXPECT_EQ(debug.Messages.size(), 3);
}

}  // namespace engine

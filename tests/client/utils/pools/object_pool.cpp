/*
 * Checks how an object pool fills itself, hands out and takes back instances, and ends with its
 * scene. The fixture registers a minimal poolable template and loads a small scene.
 * GetOrCreatePool returns one shared pool for a template, and instances go back through their own
 * Recycle, at once or after a delay. Delays are counted in frames of an eighth of a second.
 */
#include "client/utils/pools/object_pool.h"

#include "client/utils/module.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using platform::RunFrames;
using Sparks = ObjectPool<SimplePoolableObject>;

struct ObjectPools : platform::SmallScene {
  ObjectPools() {
    UtilsModule.RegisterTypes();
    platform::TheAssets().Add("templates/test_spark.yaml", "root: {SimplePoolableObject: }");
    Spark = platform::Template<SimplePoolableObject>("test_spark");
    Load("  name: top");
  }
  platform::Template<SimplePoolableObject> Spark;
};

TEST_F(ObjectPools, FillOneAFrameAndHandOutTheLastReturned) {
  // A starting count above the maximum gives no pool and logs an error.
  EXPECT_FALSE(Sparks::GetOrCreatePool(Spark, {.StartingCount = 5, .MaxCount = 3}));
  EXPECT_THAT(TakeErrors(), testing::ElementsAre("Invalid pool parameters."));
  const auto pool = Sparks::GetOrCreatePool(Spark, {.StartingCount = 3});
  EXPECT_EQ(Sparks::GetOrCreatePool(Spark), pool);
  RunFrames();
  EXPECT_EQ(pool->InstanceCount(), 2);
  const auto spark = pool->Get();
  RunFrames(5);
  // One instance is in use and three are idle: the pool fills up to its starting count beside
  // those handed out.
  EXPECT_EQ(pool->InstanceCount(), 4);
  spark->GetNode().SetParent(*Root);
  spark->Recycle();
  // A second return must change nothing, or the used count would be wrong and the instance could
  // be handed out twice.
  spark->Recycle();
  EXPECT_EQ(pool->UsedInstanceCount(), 0);
  EXPECT_EQ(spark->GetNode().Parent(), pool->Container());
  EXPECT_EQ(pool->Get(), spark);
}

TEST_F(ObjectPools, AStaleDelayedReturnLeavesTheNextUserAlone) {
  const auto pool = Sparks::GetOrCreatePool(Spark);
  const auto spark = pool->Get();
  spark->Recycle(0.25f);
  spark->Recycle();
  // Gets the same spark, whose first delay of two frames is still outstanding. If that one still
  // counted, the spark would be inactive after three frames; its own delay ends with the fourth.
  pool->Get()->Recycle(0.5f);
  RunFrames(3);
  EXPECT_TRUE(spark->GetNode().IsActive() && spark->IsRecycling());
  RunFrames();
  EXPECT_FALSE(spark->GetNode().IsActive() || spark->IsRecycling());
}

TEST_F(ObjectPools, GoWithTheirScene) {
  const auto pool = Sparks::GetOrCreatePool(Spark, {.UseSetActive = false, .Container = Root});
  // Leaves a return pending while the scene unloads, so the pool has to go with work still open.
  pool->Get()->Recycle(9);
  platform::TheScenes().Unload("Small").Forget();
  RunFrames(2);
  EXPECT_FALSE(pool->Get());
  EXPECT_NE(Sparks::GetOrCreatePool(Spark), pool);
}

}  // namespace
}  // namespace client

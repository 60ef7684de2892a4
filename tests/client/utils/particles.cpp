/*
 * Plays a pooled particle effect and checks when its task completes and when the instance returns
 * to its pool. TakeEffect builds the pool on first use and hands out an instance; Play then starts
 * a wait that is a fraction of the effect's two seconds. Frames last an eighth of a second, which
 * the frame counts in the tests rest on.
 */
#include "client/utils/module.h"
#include "client/utils/particles/pooled_particle_system.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using platform::ParticleSystem;
using platform::RunFrames;

struct Effects : platform::SmallScene {
  Effects() { UtilsModule.RegisterTypes(); }

  // The longest part of this effect lasts two seconds.
  PooledParticleSystem& TakeEffect() {
    platform::TheAssets().Add("templates/blast.yaml", R"(root: {PooledParticleSystem: , ParticleSystem: {picture: coin},
      children: [{ParticleSystem: {picture: coin, duration: 2, rate: 8, simulationSpeed: 1.5}}]})");
    // Created once, so a second call within a test draws from the same pool and can get the same
    // instance back.
    if (!Pool)
      Pool = ObjectPool<PooledParticleSystem>::GetOrCreatePool(platform::Template<PooledParticleSystem>("blast"));
    return *Pool->Get();
  }

  platform::Ref<ObjectPool<PooledParticleSystem>> Pool;
};

TEST_F(Effects, APooledOneIsCutOffWhereItsWaitEnds) {
  PooledParticleSystem& effect = TakeEffect();
  // Half of two seconds is one second, or eight frames: seven are not enough, and the eighth
  // completes the task, stops the particles and returns the instance.
  const platform::Task<> played = effect.Play({10, 20}, false, 0.5f);
  RunFrames(7);
  EXPECT_FALSE(played.IsCompleted());
  EXPECT_EQ(effect.GetNode().Position(), (platform::Vector2{10, 20}));
  RunFrames();
  EXPECT_TRUE(played.IsCompleted());
  EXPECT_FALSE(effect.GetNode().Get<ParticleSystem>()->IsAlive());
  EXPECT_EQ(Pool->UsedInstanceCount(), 0);
}

TEST_F(Effects, AtASpeedItPlaysOutAfterItsWait) {
  PooledParticleSystem& effect = TakeEffect();
  // At double speed the half lasts 0.5 seconds, four frames, and the whole effect eight. The task
  // completes after the first four, but the instance stays in use until the effect has played out.
  const platform::Task<> played = effect.Play({}, 2.0f, 0.5f);
  RunFrames(4);
  EXPECT_TRUE(played.IsCompleted());
  // The child's own speed is multiplied, not replaced: 1.5 times 2.
  EXPECT_EQ(effect.GetNode().Child(0).Get<ParticleSystem>()->SimulationSpeed, 3);
  RunFrames(3);
  EXPECT_EQ(Pool->UsedInstanceCount(), 1);
  RunFrames();
  EXPECT_EQ(Pool->UsedInstanceCount(), 0);
}

TEST_F(Effects, AnOldWaitDoesNotTakeItFromItsNextUser) {
  PooledParticleSystem& effect = TakeEffect();
  effect.Play({}, false, 0.125f).Forget();
  effect.Recycle();
  // The test means something only if the same instance is handed out again. The old wait of 0.25
  // seconds then ends within the four frames below.
  ASSERT_EQ(&TakeEffect(), &effect);
  RunFrames(4);
  EXPECT_EQ(Pool->UsedInstanceCount(), 1);
}

}  // namespace
}  // namespace client

#include "client/utils/spare/particle_helpers.h"

#include "client/utils/module.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

struct ParticleHelpers : platform::SmallScene {
  ParticleHelpers() { UtilsModule.RegisterTypes(); }
};

TEST_F(ParticleHelpers, TheCallbackTakesThePlaceOfAnotherStopAction) {
  Load("  {ParticleSystem: {picture: coin, duration: 0.25, stopAction: destroy}, ParticleSystemCallback: }");
  int stops = 0;
  const platform::Subscription counting = First<ParticleSystemCallback>().Stopped.Add([&stops] { ++stops; });
  platform::RunFrames(5);
  EXPECT_EQ(stops, 1);
  EXPECT_TRUE(Root);
  EXPECT_THAT(Logged.Others, testing::ElementsAre("Particle system callback was Destroy, setting to Callback"));
}

TEST_F(ParticleHelpers, AFadedTrailEndsItsParticlesAndGetsItsLengthBack) {
  Load("  {ParticleSystem: {picture: coin, lifetime: 9, trailLifetime: 0.5}}");
  platform::ParticleSystem& system = First<platform::ParticleSystem>();
  StartTrail(system);
  FadeTrail(system, 0.25f);
  platform::RunFrames();
  EXPECT_EQ(system.TrailLifetime, 0);
  EXPECT_EQ(system.ParticleCount(), 1);
  platform::RunFrames(2);
  EXPECT_EQ(system.TrailLifetime, 0.5f);
  EXPECT_EQ(system.ParticleCount(), 0);
}

}  // namespace
}  // namespace client

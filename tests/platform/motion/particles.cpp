/*
 * Counts the particles that systems emit over hand-run frames, and compares the counts with sums
 * of rate, time and distance. Lifetimes of nine seconds keep particles from dying before they are
 * counted. The last test judges the picture itself by one pixel.
 */
#include "platform/motion/particles.h"

#include "platform/ui/renderer.h"
#include "tests/support/small_scene.h"

namespace platform {
namespace {

using Particles = SmallScene;

TEST_F(Particles, BurstsAndRatesCountTheSameInFramesOfAnyLength) {
  for (const int frames : {1, 4, 64}) {
    Node& node = Node::World().AddChild();
    ParticleSystem& system = node.Add<ParticleSystem>();
    system.Duration = 0.5f;
    system.Rate = 16;
    system.Lifetime = {9, 9};
    system.Bursts = {{0, 100}, {0.25f, 20}};
    RunFrames(frames, std::chrono::nanoseconds(std::chrono::seconds(1)) / frames);
    // 100 and 20 from the bursts and 16 * 0.5 from the rate. A single frame of one second must not
    // lose the later burst or emit beyond the duration.
    EXPECT_EQ(system.ParticleCount(), 128) << frames;
    EXPECT_FALSE(system.IsEmitting());
  }
}

TEST_F(Particles, ATrailIsLeftOnlyOnTheWay) {
  Node& node = Node::World().AddChild();
  node.SetPosition({0, 0});
  ParticleSystem& trail = node.Add<ParticleSystem>();
  trail.RateOnWay = 2;
  trail.Lifetime = {9, 9};
  trail.Loop = true;
  RunFrames(4);
  EXPECT_EQ(trail.ParticleCount(), 0);
  for (const float x : {100.0f, 250.0f}) {
    node.SetPosition({x, 0});
    RunFrames(1);
  }
  // Two particles per 100 units: the ways of 100 and 150 give 2 and 3.
  EXPECT_EQ(trail.ParticleCount(), 5);
}

TEST_F(Particles, TheStopActionWaitsForTheLastParticleBelow) {
  Load(R"(  {ParticleSystem: {picture: coin, loop: true, stopAction: disable},
             children: [{name: smoke, ParticleSystem: {picture: coin, loop: true, rate: 8, lifetime: 1}}]})");
  RunFrames(4);
  First<ParticleSystem>().Stop();
  // Smoke born just before the stop lives 1 s, which is eight frames: it's still there after seven
  // and gone after nine.
  RunFrames(7);
  EXPECT_TRUE(Root->IsActive());
  RunFrames(2);
  EXPECT_FALSE(Root->IsActive());
}

TEST_F(Particles, OnlyThoseOnTheRealClockMoveWhileTimeStands) {
  Load(R"(  {ParticleSystem: {picture: coin, rate: 8},
             children: [{name: real, ParticleSystem: {picture: coin, rate: 8, realTime: true, simulationSpeed: 2}}]})");
  Application::Loop().SetTimeScale(0);
  RunFrames(2);
  EXPECT_EQ(First<ParticleSystem>().ParticleCount(), 0);
  // 8 a second, at double speed, for two eighths of a second.
  EXPECT_EQ(At("real").Get<ParticleSystem>()->ParticleCount(), 4);
}

TEST_F(Particles, StreamIntoTheirTarget) {
  Load(R"(  children: [{Image: {color: black}}, {name: purse, size: 0, at: [300, 800]},
             {size: 0, ParticleSystem: {picture: kit/leaf, bursts: 3, speed: 300, size: 100, target: purse, alphaOverLife: {keys: 0 1}}}])");
  RunFrames(100, std::chrono::milliseconds(10));
  // The purse is at (540 + 300, 960 + 800), so 160 below the top, and a tenth of that is (84, 16).
  // Alpha rises from 0 to 1, so white here means particles at the end of their lives.
  EXPECT_EQ(Renderer::Capture(0.1f)->Pixel(84, 16), Color::White());
}

}  // namespace
}  // namespace platform

#include "client/utils/spare/simple_animations.h"

#include "client/utils/module.h"
#include "client/utils/spare/camera_shake.h"
#include "client/utils/spare/position_shake.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

struct SimpleAnimations : platform::SmallScene {
  SimpleAnimations() { UtilsModule.RegisterTypes(); }
};

TEST_F(SimpleAnimations, MoveTheirNodes) {
  Load(R"(  TilterController: {tilterArray: tilter}
  RotatorController: {rotatorArray: rotator}
  children:
    - {name: bouncer, BounceAnimationController: {animationCurve: Linear, animationDuration: 0.375, bounceAmplitude: 30}}
    - {name: pulse, PulseAnimationController: {animationCurve: Linear, phaseTime: 1, amplitude: 0.5}}
    - {name: tilter, Tilter: {maxZAxis: 30}}
    - {name: wobbler, TilterAnimator: {animationCurve: Linear, animationDuration: 1, maxXTilt: 10}}
    - {name: rotator, Rotator: {enabled: false}})");
  First<TilterController>().Tilt(2);
  First<TilterAnimator>().Play(3);
  First<RotatorController>().SetRotators(true);
  platform::RunFrames(4);
  EXPECT_NEAR(At("bouncer").LocalPosition().Y, 10, 0.001f);
  EXPECT_EQ(At("pulse").LocalScale().X, 0.75f);
  EXPECT_EQ(At("tilter").LocalRotation().Z, 30);
  EXPECT_EQ(At("wobbler").LocalRotation().X, 15);
  EXPECT_EQ(At("rotator").LocalRotation().Z, 45);
}

TEST_F(SimpleAnimations, APendulumSwingsEverWiderAndPointsStayInTheirCircle) {
  Load(R"(  children:
    - name: leaf
      PendulumAnimationController: {targetTransform: self, cycleDurationBase: 1, maximumLifetime: 2, posXAmplitudeBase: 100}
    - {name: circle, at: [200, 0], scale: 2, RandomPointsInCircleProvider: {radius: 10}})");
  std::array<float, 2> widest{};
  for (int frame = 0; frame < 16; ++frame) {
    platform::RunFrames();
    widest[frame / 8] = std::max(widest[frame / 8], std::abs(At("leaf").LocalPosition().X));
  }
  EXPECT_LE(widest[0], 50);
  EXPECT_THAT(widest[1], testing::AllOf(testing::Gt(60), testing::Le(100)));

  float farthest = 0;
  for (const platform::Vector2 point : First<RandomPointsInCircleProvider>().GetRandomPoints(100)) {
    farthest = std::max(farthest, (point - At("circle").Position()).Length());
  }
  EXPECT_THAT(farthest, testing::AllOf(testing::Gt(10), testing::Le(20.001f)));
}

TEST_F(SimpleAnimations, AShakeEndsWhereTheFirstBeganEvenIfAnotherFollowsAtOnce) {
  Load("  rotation: 10\n  RotationShake:");
  for (int shake = 0; shake < 2; ++shake) {
    rotation::CameraShake::instance()->Shake(1, 0.5f);
    platform::RunFrames(2);
    EXPECT_NE(Root->LocalRotation().Z, 10);
  }
  platform::RunFrames();
  EXPECT_EQ(Root->LocalRotation(), platform::Vector3(0, 0, 10));
}

TEST_F(SimpleAnimations, AShakenPositionComesBackAlsoFromAShakeWithinAShake) {
  CameraShake& shake = *Load("  CameraShake:").Get<CameraShake>();
  const platform::Vector2 rest = Root->Position();
  for (int again = 0; again < 2; ++again) {
    shake.ShakeCamera(20, 0.25f);
    platform::RunFrames(2);
    EXPECT_NE(Root->Position(), rest);
  }
  platform::RunFrames(4);
  EXPECT_EQ(Root->Position(), rest);
}

TEST_F(SimpleAnimations, WithNothingToDoTheyWarnAndGo) {
  Load("  BounceAnimationController:\n  RotatorController:").Get<RotatorController>()->SetRotators(true);
  platform::RunFrames();
  EXPECT_THAT(Root->Components(), testing::IsEmpty());
  EXPECT_EQ(Logged.Others.size(), 2);
}

}  // namespace
}  // namespace client

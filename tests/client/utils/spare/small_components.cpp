#include "client/utils/spare/small_components.h"

#include "client/utils/module.h"
#include "client/utils/spare/cached_components.h"
#include "platform/core/files.h"
#include "platform/motion/particles.h"
#include "platform/scene/validation.h"
#include "platform/ui/draw_order.h"
#include "platform/ui/input/scroll_view.h"
#include "platform/ui/input/tap_map.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

struct SmallComponents : platform::SmallScene {
  SmallComponents() { UtilsModule.RegisterTypes(); }
};

TEST_F(SmallComponents, ACacheLooksAgainForAMissingOneOnlyWhenForced) {
  CachedComponents cache(Load("  {}"));
  EXPECT_FALSE(cache.Has<platform::Mask>());
  platform::Mask& mask = Root->Add<platform::Mask>();
  EXPECT_FALSE(cache.Has<platform::Mask>());
  EXPECT_EQ(&cache.GetOrCreate<platform::Mask>(), &mask);
  EXPECT_TRUE(cache.Has<platform::Mask>());
  Root->DestroyNow();
  EXPECT_FALSE(cache.Has<platform::Mask>(true));
}

TEST_F(SmallComponents, AChildAwareButtonShadesAllBelowIt) {
  Load("  {ChildAwareButton: {disabled: red, fadeDuration: 0}, children: [{children: [{name: icon, Image: }]}]}");
  First<ChildAwareButton>().SetInteractable(false);
  EXPECT_EQ(At("icon").Get<platform::Graphic>()->Shade().ToHex(), "FF0000FF");
}

TEST_F(SmallComponents, AQueueModifierCountsFromItsCanvas) {
  Load("  {Canvas: 10, children: [{name: raised, Image: , RenderQueueModifier: 1}, {Image: }]}");
  EXPECT_EQ(platform::TapMap().GraphicAt({5, 5})->GetNode().Name(), "raised");
}

TEST_F(SmallComponents, AListIsAtItsTopAndAnEffectPlaysWheneverTheyAppear) {
  Load(R"(  children:
    - {use: list, height: 500, ScrollRectAutoReset: , children: [{height: 2000}]}
    - {ParticleSystem: {picture: coin, playOnEnable: false, loop: true}, ParticleSystemAutoplay: }
    - {name: sketches, DisableChildrenOnRuntime: , children: [{name: sketch}]})");
  platform::RunFrames();
  First<platform::ScrollView>().SetNormalizedPosition({0, 0.5f});
  ASSERT_EQ(First<platform::ScrollView>().NormalizedPosition().Y, 0.5f);
  Root->SetActive(false);
  Root->SetActive(true);
  platform::RunFrames();
  EXPECT_EQ(First<platform::ScrollView>().NormalizedPosition().Y, 1);
  EXPECT_TRUE(First<platform::ParticleSystem>().IsEmitting());
  EXPECT_FALSE(At("sketch").IsActiveSelf());
}

TEST_F(SmallComponents, OneThatLacksItsPartnerIsNamedByValidation) {
  platform::TheAssets().Add("scenes/lonely.yaml", "root:\n  ScrollRectAutoReset:\n  PooledParticleSystem:");
  EXPECT_THAT(
      platform::ValidateAssets().Lines(),
      testing::IsSupersetOf({testing::HasSubstr("needs a ScrollView"), testing::HasSubstr("needs a ParticleSystem")}));
}

TEST(TextureUtil, GivesNothingForWhatIsNoPicture) {
  for (const char* const path : {"assets/lost.png", "assets", "assets/README.md"}) {
    EXPECT_FALSE(TextureUtil::LoadTextureFromLocalPath(platform::SourcePath(path))) << path;
  }
}

}  // namespace
}  // namespace client

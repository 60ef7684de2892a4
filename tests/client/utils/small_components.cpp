/*
 * Tests a component cache, a button that shades its descendants and a modifier of drawing order,
 * each on a small scene loaded from text.
 */
#include "client/utils/scene/small_components.h"

#include "client/utils/module.h"
#include "client/utils/scene/cached_components.h"
#include "platform/ui/draw_order.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

struct SmallComponents : platform::SmallScene {
  SmallComponents() { RegisterClientUtilities(); }
};

TEST_F(SmallComponents, ACacheLooksAgainForAMissingOneOnlyWhenForced) {
  CachedComponents cache(Load("  {}"));
  EXPECT_FALSE(cache.Has<platform::Mask>());
  platform::Mask& mask = Root->Add<platform::Mask>();
  // The cache remembers that there was no mask, so adding one behind its back goes unnoticed.
  // GetOrCreate looks again and must return the existing mask, not add another.
  EXPECT_FALSE(cache.Has<platform::Mask>());
  EXPECT_EQ(&cache.GetOrCreate<platform::Mask>(), &mask);
  EXPECT_TRUE(cache.Has<platform::Mask>());
  Root->DestroyNow();
  // Forced to look again after its node is destroyed, the cache must drop the mask it remembered.
  EXPECT_FALSE(cache.Has<platform::Mask>(true));
}

TEST_F(SmallComponents, AChildAwareButtonShadesAllBelowIt) {
  Load("  {ChildAwareButton: {disabled: red, fadeDuration: 0}, children: [{children: [{name: icon, Image: }]}]}");
  First<ChildAwareButton>().SetInteractable(false);
  EXPECT_EQ(At("icon").Get<platform::Graphic>()->Shade().ToHex(), "FF0000FF");
}

TEST_F(SmallComponents, AQueueModifierCountsFromItsCanvas) {
  // The later image would normally lie on top. The modifier lifts the first to one above its
  // canvas, 11 against 10.
  Load("  {Canvas: 10, children: [{name: raised, Image: , RenderQueueModifier: 1}, {Image: }]}");
  EXPECT_EQ(platform::TopGraphicAt({5, 5})->GetNode().Name(), "raised");
}

}  // namespace
}  // namespace client

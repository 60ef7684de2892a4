/*
 * Checks the number a counter ends on and the life of a thrown text.
 */
#include "client/ui/spare/text_effects.h"

#include "platform/ui/label.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using platform::RunFrames;

struct TextEffects : ToolkitScene {};

TEST_F(TextEffects, ACounterRoundsHalvesToTheEvenNeighbour) {
  Load("  {Label: \"-\", TextCounterAnimation: {finalValue: 12.5}}");
  RunFrames();
  // Rounding halves up would give 13.
  EXPECT_EQ(First<platform::Label>().Text(), "12");
}

TEST_F(TextEffects, AThrownTextFliesOnWithoutItsEmitterAndIsPutAway) {
  Load("  TextParticleSystem: {textTemplate: {Label: , TextParticle: }}");
  First<TextParticleSystem>().Emit({100, 100}, "+5", {0, 200}, 1);
  // The particle is looked up from the world, as it must not hang below the emitter that is
  // destroyed next.
  const platform::Node& particle = platform::Node::World().GetInChildren<TextParticle>()->GetNode();
  Root->DestroyNow();
  RunFrames(4);
  EXPECT_NEAR(particle.Position().Y, 200, 26);
  RunFrames(6);
  // It is deactivated rather than destroyed, so the reference still holds.
  EXPECT_FALSE(particle.IsActive());
}

}  // namespace
}  // namespace client

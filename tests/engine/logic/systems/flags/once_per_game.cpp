/*
 * Checks that a once-per-game type counts as consumed from its creation on, even after its entity
 * is destroyed.
 */
#include "engine/logic/systems/flags/once_per_game.h"

#include "tests/support/spin_bench.h"

namespace engine {

TEST(OncePerGame, StaysUsedUpAfterTheEntityIsGone) {
  SpinBench bench({1, 1});
  const platform::Guid type = bench.DefineSymbol(1, {Make<OnePerGameComponent>()}).Id;
  IGameSpinContext& context = bench.ContextOf(nullptr);
  EXPECT_FALSE(OnePerGameComponent::WasConsumed(context, type));
  // Nullopt creates the entity without a cell, so the board plays no part.
  context.Logic().Destroy(context, context.Logic().CreateEntity(context, type, std::nullopt));
  EXPECT_TRUE(OnePerGameComponent::WasConsumed(context, type));
}

}  // namespace engine

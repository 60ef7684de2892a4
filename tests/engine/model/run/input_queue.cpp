/*
 * Adds input states at different places in the queue and reads back their order. A query that
 * accepts everything exposes the whole queue without removing anything, and the last test replaces
 * its content with a game over.
 */
#include "engine/model/run/input_queue.h"

#include "engine/model/run/input_states.h"

namespace engine {

namespace {

using platform::Make;
using platform::Ref;
using testing::ElementsAre;

std::vector<Ref<IGameInputState>> StatesOf(const PlayerInputState& queue) {
  return queue.Query([](const IGameInputState&) { return true; });
}

TEST(PlayerInputState, KeepsQuestionsInOrder) {
  PlayerInputState queue;
  EXPECT_FALSE(queue.CurrentState());
  EXPECT_FALSE(queue.TryProgressToNextState());

  const Ref<IGameInputState> spin = Make<PreSpinInputState>();
  const Ref<IGameInputState> pick = Make<EntityPickInputState>();
  const Ref<IGameInputState> boost = Make<BoostSymbolInstancesInputState>();
  const Ref<IGameInputState> event = Make<QuestionMarkInputState>();
  // With nothing to extend, the pick becomes the current state. The spin then goes to the end, the
  // boost directly behind the pick, and the event in front of all.
  queue.ExtendCurrentInputState(pick);
  queue.AddNewInputState(spin, /*isFirst=*/false);
  queue.ExtendCurrentInputState(boost);
  queue.AddNewInputState(event, /*isFirst=*/true);
  EXPECT_THAT(StatesOf(queue), ElementsAre(event, pick, boost, spin));
  EXPECT_THAT(queue.Query([](const IGameInputState& state) { return platform::Is<EntityPickInputState>(state); }),
              ElementsAre(pick));

  // A question that was not settled is asked again.
  queue.ExtendCurrentInputState(queue.CurrentState());
  // The current event now stands twice at the front. Progressing drops one copy, which leaves the
  // order as it was.
  EXPECT_TRUE(queue.TryProgressToNextState());
  EXPECT_THAT(StatesOf(queue), ElementsAre(event, pick, boost, spin));
}

TEST(PlayerInputState, ForgetsEverythingWhenTheRunIsOver) {
  PlayerInputState queue;
  queue.AddNewInputState(Make<PreSpinInputState>(), false);
  queue.AddNewInputState(Make<PreSpinInputState>(), false);
  queue.ForceGameOver(/*didWin=*/true);
  // Both waiting spins are gone, so the game over is the sole state left.
  ASSERT_EQ(queue.Count(), 1u);
  const auto gameOver = queue.CurrentState().As<GameOverInputState>();
  EXPECT_TRUE(gameOver->DidWin);
  EXPECT_FALSE(gameOver->ReviveData);
}

}  // namespace

}  // namespace engine

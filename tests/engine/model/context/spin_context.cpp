/*
 * Checks how spin contexts follow from one another and how their pool reuses them. A context made
 * from another one remembers the activation that led to it, and this becomes the source of its
 * events. The pool lends contexts out and takes them back one by one or all together, so a reused
 * context must carry nothing over from its last use.
 */
#include "engine/model/context/spin_context.h"

#include "engine/model/context/game_context.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/events/event_source.h"
#include "engine/model/run/game.h"
#include "tests/support/test_content.h"
#include "tests/support/test_entity.h"

namespace engine {

namespace {

class SpinContextTest : public testing::Test {
 protected:
  SpinContextTest() { Container.Container().RegisterInstance(Pool); }

  IGameSpinContext& Root() { return Pool.CreateNew(nullptr, nullptr, nullptr, nullptr, nullptr, nullptr, nullptr); }
  static EntityEventSourceContext EntitySourceOf(const IGameSpinContext& context) {
    // Throws if the source is of another kind, which fails the test.
    return std::get<EntityEventSourceContext>(CreateEventSourceContext(context));
  }

  DefaultGameContainer Container;
  // Built from Container, which must therefore be declared first.
  GameSpinContextProvider Pool{Container};
  TestSymbol Lantern{"Lantern"};
  TestSymbol Moth{"Moth"};
  TestEntity Source{1, Lantern};
  TestEntity Target{2, Moth};
  NonDuplicatableComponent Component;
};

TEST_F(SpinContextTest, ContinuesAnActivationInAContextOfItsOwn) {
  IGameSpinContext& parent = Root().CreateNewContext(Source, Target);
  // Without an active component, there is no activation that an event could be traced to.
  EXPECT_TRUE(std::holds_alternative<UnknownEventSourceContext>(CreateEventSourceContext(parent)));
  parent.SetActiveComponent(Component);
  // No source is given, so the child keeps that of its parent. Its events name the parent's
  // component and activation.
  IGameSpinContext& child = parent.CreateNewContext(nullptr, Source);
  EXPECT_EQ(static_cast<GameSpinContext&>(child).ToString(), "Source: Lantern, Target: Lantern");

  const EntityEventSourceContext source = EntitySourceOf(child);
  EXPECT_EQ(source.SourceInstanceId, 1);
  EXPECT_EQ(source.SourceComponentId, Component.Id);
  EXPECT_EQ(source.CorrelatedComponentActivationEventId, parent.ActiveComponentEventId());
  // The same component again, but each activation has an event id of its own.
  child.SetActiveComponent(Component);
  EXPECT_NE(child.ActiveComponentEventId(), parent.ActiveComponentEventId());
}

TEST_F(SpinContextTest, ReplacesATransformedEntity) {
  IGameSpinContext& context = Root().CreateNewContext(Source, Source);
  // Has the id of Source but another symbol, as an entity does after a transformation. Target has
  // id 2, so passing it changes nothing.
  TestEntity transformed(1, Moth);
  context.UpdateSourceAndTargetByEntityId(Target);
  EXPECT_EQ(context.Source().Get(), &Source);
  context.UpdateSourceAndTargetByEntityId(transformed);
  EXPECT_EQ(context.Source().Get(), &transformed);
  EXPECT_EQ(context.Target().Get(), &transformed);
}

TEST_F(SpinContextTest, HandsNoContextOutTwice) {
  IGameSpinContext& first = Root();
  auto& second = static_cast<GameSpinContext&>(Root());
  second.SetActiveComponent(Component);
  Pool.ReturnToPool(second);
  // Returned twice, but handed out only once: the next context is this one, emptied, and the one
  // after that is another.
  Pool.ReturnToPool(second);
  IGameSpinContext& third = Root();
  EXPECT_EQ(&third, &second);
  EXPECT_FALSE(third.ActiveComponent());
  EXPECT_TRUE(third.ActiveComponentEventId().IsEmpty());
  EXPECT_NE(&Root(), &third);

  // Also takes back contexts that nobody returned, such as first, which is among the next three.
  Pool.ReclaimAllContexts();
  const std::set<IGameSpinContext*> again{&Root(), &Root(), &Root()};
  EXPECT_EQ(again.size(), 3u);
  EXPECT_TRUE(again.contains(&first));
}

TEST_F(SpinContextTest, GivesWorkOutsideASpinABoard) {
  Game game;
  game.BoardSize = {4, 2};
  const GameContext inRun(Container, game, nullptr, nullptr);
  EXPECT_FALSE(inRun.AsSpinContext());
  // The new context gets a board of the run's size and counts as one spin invested. Without a
  // game, there is no size to go by and no board.
  const IGameSpinContext& context = Pool.CreateFromGameContext(inRun, nullptr);
  EXPECT_EQ(static_cast<const IGameContext&>(context).AsSpinContext().Get(), &context);
  EXPECT_EQ(context.Game().Get(), &game);
  EXPECT_EQ(context.Board()->Size(), game.BoardSize);
  EXPECT_EQ(context.Board()->SpinAmountInvested(), 1);
  EXPECT_FALSE(Pool.CreateFromGameContext(GameContext(Container, nullptr, nullptr, nullptr), nullptr).Board());
}

}  // namespace

}  // namespace engine

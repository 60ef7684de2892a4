/*
 * Plays animation assets on a board of two symbols and checks what becomes of their views:
 * position, size, turn, colour and picture. The fixture saves a run with the two symbols, starts a
 * player on it and looks the entities up by index. Play runs a named asset from the first entity
 * to the second, and PlayLeaves first writes such an asset from YAML text. Tests then let the
 * player wait up to a chosen moment and look.
 */
#include "client/integration/mirrors/spin_context.h"
#include "client/run/animation/animation_asset.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/items/slot_item.h"
#include "client/run/playback/symbol_events.h"
#include "client/utils/time/game_time.h"
#include "engine/logic/systems/root/on_destroy.h"
#include "engine/logic/systems/unique/dice.h"
#include "engine/model/events/game_events.h"
#include "engine/model/primitives/direction.h"
#include "platform/scene/assets.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"

namespace client {

using namespace platform;

namespace {

// In these tests an owl acts on a frog.
struct SymbolAnimation : testing::Test {
  // The views must exist before Entity asks for them, as its value() throws when the stage finds
  // none.
  SymbolAnimation() { Player.Wait(0.1f); }

  AnimatedEntity Entity(int index) const { return Player.Get<AnimationStage>().Find(Start.Ids.at(index)).value(); }

  Task<> Play(const std::string& name, Ref<const engine::IGameEvent> event = nullptr) {
    return AnimationAsset::Load(name)->Play(
        {Entity(0), {Entity(1)}, Make<AnimationContext>(Player.Get<AnimationStage>(), event)});
  }

  Task<> PlayLeaves(const std::string& leaves) {
    TheAssets().Add("animations/tested.yaml", "parts: [{AnimationPart: " + leaves + "}]");
    return Play("tested");
  }

  template <class T>
  static Ref<const engine::IGameEvent> ActivationWith(T data) {
    // Wraps data as the outcome that the engine drew, which animations such as roll or wheel must
    // end on.
    return Make<engine::ComplexComponentActivatedEvent<T>>(engine::EntityEventSourceContext(),
                                                           engine::OnDestroyComponent(), std::monostate(), data);
  }

  // Stands before Player, which is built from it. Ids follows the order of the Own calls, so index
  // 0 is the owl and 1 the frog; the base is given no symbols, and the 2 by 1 board has a cell for
  // each of the two.
  struct TwoSymbols : BoardSave {
    TwoSymbols() : BoardSave({}, {2, 1}) {}
    std::vector<engine::InstanceId> Ids{Own("Owl"), Own("Frog")};
  } Start;
  GamePlayer Player{Start};
};

}  // namespace

TEST_F(SymbolAnimation, ALeafThatFailsOrIsMutedDoesNotStopTheNext) {
  Player.ExpectError("GenericCrashlyticsException: An exception occurred (Unable to play nothing");
  // The empty leaf is logged as an error, the muted one must leave the scale at 1, and the third
  // must still turn the icon.
  const Task<> play =
      PlayLeaves("[~, {ScaleAnimation: {muted: true, to: 5 5}}, {RotateAnimation: {degrees: 90, params: 0.1}}]");
  Player.Wait(0.2f);
  EXPECT_NO_THROW(play.Result());
  EXPECT_EQ(Entity(0).Transform().LocalScale().X, 1);
  EXPECT_NEAR(Entity(0).Item()->Icon().GetNode().LocalRotation().Z, 90, 0.01f);
}

TEST_F(SymbolAnimation, AMoveStopsShortByTheItemsOwnSize) {
  const AnimatedEntity owl = Entity(0), frog = Entity(1);
  PlayLeaves("[{MoveToAnimation: {moveBack: false, relativeDistanceFromTarget: 0.5}}]").Forget();
  Player.Wait(0.4f);
  const Vector2 gap = frog.Transform().Position() - owl.Transform().Position();
  EXPECT_NEAR(std::abs(gap.X), owl.Transform().WorldRect().Width / 2, 0.5f);
  EXPECT_NEAR(gap.Y, 0, 0.5f);
}

TEST_F(SymbolAnimation, TakesGameTime) {
  GameTime::SetTimeScale(4);
  // Two seconds of game time at fourfold speed take half a second: unfinished after 0.4, finished
  // after 0.6.
  const Task<> play = PlayLeaves("[{WaitAnimation: 1}, {RotateAnimation: {params: 1}}]");
  Player.Wait(0.4f);
  EXPECT_FALSE(play.IsCompleted());
  Player.Wait(0.2f);
  EXPECT_TRUE(play.IsCompleted());
}

TEST_F(SymbolAnimation, ShortWaitsDoNotTakeAFrameEach) {
  GameTime::SetTimeScale(1);
  // The waits add up to 4 x 0.025 + 2 x 0.005 = 0.11 seconds, between the checks at 0.08 and 0.12.
  // Time left over in a frame has to pass on to the next leaf, or the sum would overrun.
  const Task<> play = PlayLeaves(
      "[{WaitAnimation: 0.025}, {WaitAnimation: 0.025}, {WaitAnimation: 0.025}, {WaitAnimation: 0.025}, "
      "{DontWaitAnimation: {alternativeWaitTime: 0.005, animation: swell}}, "
      "{DontWaitAnimation: {alternativeWaitTime: 0.005, animation: swell}}]");
  Player.Wait(0.08f);
  EXPECT_FALSE(play.IsCompleted());
  Player.Wait(0.04f);
  EXPECT_TRUE(play.IsCompleted());
}

TEST_F(SymbolAnimation, LeavesAViewAloneThatHasBeenPutToAnotherUse) {
  const SlotItem* const view = Entity(0).SlotItem().Get();
  PlayLeaves("[{ScaleAnimation: {to: 3 3, params: 1}}, {RotateAnimation: {degrees: 90}}]").Forget();
  Player.Wait(0.3f);
  SlotItemsController& items = Player.Get<SlotItemsController>();
  // The animation is 0.3 seconds into a scale to 3 when the views are given back. Create hands the
  // same view out again, and the rest of the old animation must then leave its scale and turn
  // untouched.
  items.DespawnAll();
  const SlotItem& first = items.Create(Player.Get<SpinContext>().GetSymbol(Start.Ids[0]));
  const SlotItem& second = items.Create(Player.Get<SpinContext>().GetSymbol(Start.Ids[1]));
  ASSERT_THAT(view, testing::AnyOf(&first, &second));
  Player.Wait(2);
  EXPECT_EQ(view->GetNode().LocalScale().X, 1);
  EXPECT_EQ(view->Icon().GetNode().LocalRotation().Z, 0);
}

TEST_F(SymbolAnimation, DieSpinnerAndWheelEndOnWhatTheEngineDrew) {
  const Image& icon = Entity(0).Item()->Icon();
  Play("roll", ActivationWith<std::int32_t>(4)).Forget();
  Player.Wait(2);
  EXPECT_EQ(icon.PictureName(), "die_face.n4");

  Play("point", ActivationWith(engine::DirectionType::Right)).Forget();
  Player.Wait(2);
  // The remainder folds whole turns away, so -810 counts as -90.
  EXPECT_NEAR(std::remainder(icon.GetNode().LocalRotation().Z, 360), -90, 0.01f);

  // The wheel has no 2.2. The nearest number is the 2 on its third slice, and on its seventh.
  Play("wheel", ActivationWith(2.2f)).Forget();
  Player.Wait(2);
  const Weak<Node> wheel = Entity(0).Transform().Find("wheel");
  const float end = wheel->GetAllInChildren<Image>().front()->GetNode().LocalRotation().Z;
  // With slices 45 degrees apart, two steps are 90 and six are 270, which folds to -90, so either
  // sign will do.
  EXPECT_NEAR(std::abs(std::remainder(end, 360)), 90, 0.01f);
  Player.Tap("spin");
  Player.Wait(0.3f);
  EXPECT_FALSE(wheel);
}

TEST(Die, ShowsAllOfItsFacesAndNoOthersWhileItRolls) {
  BoardSave save({}, {2, 1});
  const engine::InstanceId bone = save.Own("Knucklebone"), die = save.Own("Tavern Die");
  GamePlayer player(save);
  player.Wait(0.1f);
  const auto facesOf = [&player](engine::InstanceId id) {
    const AnimationStage& stage = player.Get<AnimationStage>();
    // The drawn number is 1 each time, so another face can only come from the rolling itself. A
    // look every 0.02 seconds over twenty rolls gives all of them a chance to be seen.
    const auto rollsOne = Make<engine::ComplexComponentActivatedEvent<std::int32_t>>(
        engine::EntityEventSourceContext(), engine::DiceComponent(), std::monostate(), 1);
    std::set<std::string> faces;
    for (int roll = 0; roll < 20; ++roll) {
      const Task<> play =
          AnimationAsset::Load("roll")->Play({*stage.Find(id), {}, Make<AnimationContext>(stage, rollsOne)});
      while (!play.IsCompleted()) {
        player.Wait(0.02f);
        faces.insert(stage.Find(id)->Item()->Icon().PictureName());
      }
    }
    return faces;
  };
  EXPECT_THAT(facesOf(bone), testing::UnorderedElementsAre("die_face.n1.bone", "die_face.n2.bone", "die_face.n3.bone"));
  EXPECT_THAT(facesOf(die), testing::SizeIs(6));
}

TEST_F(SymbolAnimation, ASymbolThatComesIsSmallBeforeItIsDrawn) {
  for (const char* const arrival : {"spawn", "goblin_leaps_in"}) {
    Play(arrival).Forget();
    // Checked before any wait: the small size has to be set within Play itself, or the symbol
    // could be drawn at full size first.
    EXPECT_LT(Entity(0).Transform().LocalScale().X, 0.5f) << arrival;
    Player.Wait(3);
    EXPECT_NEAR(Entity(0).Transform().LocalScale().X, 1, 0.01f) << arrival;
  }
}

TEST_F(SymbolAnimation, ASymbolThatIsLiftedWhileItSwellsKeepsItsSize) {
  const Vector3 size = Entity(0).Transform().WorldScale();
  Play("act").Forget();
  Player.Wait(0.1f);
  // Strike begins 0.1 seconds into act, while the size is still changing. World scale is compared,
  // so a change of parent cannot hide a wrong size.
  Play("strike").Forget();
  Player.Wait(2);
  EXPECT_NEAR(Entity(0).Transform().WorldScale().X, size.X, 0.01f);
}

TEST_F(SymbolAnimation, NobodyGrowsAgainWhileTheyLeave) {
  const Node& owl = Entity(0).Transform();
  PlayLeaves("[{ScaleAnimation: {uniform: true, isRelative: false, fromUniform: 1.2, toUniform: 1, params: 1}}]")
      .Forget();
  SymbolPlayback playback({Player.Get<AnimationStage>()});
  playback.TakeLeave(Start.Ids.front());
  // The leaf from 1.2 to 1 is still running here; it must not write its size over the shrinking,
  // which ends at 0.
  playback.PlayDestruction(Start.Ids.front(), nullptr).Forget();
  Player.Wait(2);
  EXPECT_NEAR(owl.LocalScale().X, 0, 0.01f);
}

TEST_F(SymbolAnimation, AHitIsSeenAlsoOnASymbolThatIsNeverStill) {
  const SlotItem& frog = *Entity(1).SlotItem();
  Play("strike").Forget();
  float tilt = 0;
  for (int frame = 0; frame < 30; ++frame) {
    Player.Wait(0.02f);
    tilt = std::max(tilt, std::abs(frog.IdleContainer()->LocalRotation().Z));
  }
  EXPECT_GT(tilt, 5);
}

TEST_F(SymbolAnimation, LeavesActOnTheItemAndPutItBack) {
  const AnimatedEntity owl = Entity(0), frog = Entity(1);
  PlayLeaves(
      "[{MoveToAnimation: {moveBack: false}}, {WaitAnimation: 0.5}, {MoveBackAnimation: 0.2}, {ChangeColorAnimation: "
      "{to: \"#FF0000\"}},"
      " {SetCounterColorAnimation: {to: \"#00FF00\"}}, {SetIdleTemplateAnimation: false},"
      " {PlayWithDifferentSourceAnimation: {sourceOptions: [frog], animations: [{RotateAnimation: {degrees: 90}}]}}]")
      .Forget();
  Player.Wait(0.5f);
  // Half a second in, the owl has arrived and is still held there by the WaitAnimation; the way
  // back comes after it.
  EXPECT_NEAR(owl.Transform().Position().X, frog.Transform().Position().X, 0.5f);
  Player.Wait(2);
  EXPECT_NEAR(owl.Transform().Position().X, owl.OriginalPosition.X, 0.5f);
  EXPECT_EQ(owl.Item()->Icon().Color(), (Color{1, 0, 0, 1}));
  EXPECT_EQ(owl.Item()->CounterTextForAnimations().Color(), (Color{0, 1, 0, 1}));
  // The last leaf names the frog as its source, so the turn lands there and the owl stays upright.
  EXPECT_EQ(owl.Item()->Icon().GetNode().LocalRotation().Z, 0);
  EXPECT_NEAR(frog.Item()->Icon().GetNode().LocalRotation().Z, 90, 0.01f);
}

}  // namespace client

/*
 * Drives a RunSession without the request API and checks that it takes only the call that its
 * current input state asks for. Proceed leaves the state before the first spin, Spin leads to a
 * pick, and Pick leads back to the next spin. Content that a test adds goes in before Load, and
 * the session is made after it. The tests reach the game through the session's context to put
 * their own states and relics into it.
 */
#include "engine/api/run_session.h"

#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/spin/non_deal_game_logic.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/run/input_states.h"
#include "platform/core/json.h"
#include "tests/support/game_bench.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

TEST(RunSession, LeadsANewPlayerIntoTheTutorialAndRefusesWhatIsNotAsked) {
  GameBench bench;
  RunSession run(bench.Services, platform::Make<Player>(), HeroType::StartingHero, 1);
  EXPECT_EQ(run.Game().WorldId, bench.Content.GameConfig->TutorialConfig->TutorialWorldId);
  // The whole game is written out before and after the call, so one that throws halfway through a
  // change fails too.
  const auto expectRefused = [&](auto answer) {
    const std::string before = platform::WriteJson(run.Game());
    EXPECT_THROW(answer(), platform::Exception);
    EXPECT_EQ(platform::WriteJson(run.Game()), before);
  };

  expectRefused([&] { run.Spin(1); });
  run.Proceed();  // a new player has no relics to pick from
  // The session now waits for a spin, so there is nothing to pick and nothing to pass. Stakes of 0
  // and 99 are refused as well.
  expectRefused([&] { run.Pick(0); });
  expectRefused([&] { run.Proceed(); });
  expectRefused([&] { run.Spin(0); });
  expectRefused([&] { run.Spin(99); });

  const std::int32_t spins = run.Game().StageData.RemainingStageSpins;
  const SpinOutcome spin = run.Spin(1);
  EXPECT_GT(spin.Gain, 0);
  EXPECT_EQ(run.Game().StageData.Balance, spin.Gain);
  EXPECT_EQ(run.Game().StageData.RemainingStageSpins, spins - 1);
  // A refused index leaves the pick open, so index 0 can still be taken.
  expectRefused([&] { run.Pick(3); });
  run.Pick(0);
  EXPECT_TRUE(platform::Is<PreSpinInputState>(run.Game().InputQueue.CurrentState()));
  // The refusals above are thrown and leave no other kind of message in the log.
  EXPECT_THAT(bench.Debug.Messages, testing::Each(testing::StartsWith("Log:")));
}

TEST(RunSession, GivesTheContextsOfASpinBack) {
  GameBench bench;
  RunSession run(bench.Services, platform::Make<Player>(), HeroType::StartingHero, 1);
  const auto nextContext = [&] {
    return &bench.Get<GameSpinContextProvider>().CreateFromGameContext(run.Context(), nullptr);
  };
  // Noted before the spin. The pool gives the same address again only if the spin has returned its
  // contexts.
  const GameSpinContext* const first = nextContext();
  run.Proceed();
  run.Spin(1);
  EXPECT_EQ(nextContext(), first);
}

TEST(RunSession, GetsPastQuestionsThatHaveNoAnswer) {
  // An option that does nothing when chosen, and that the test can make ineligible while the
  // question is waiting.
  struct Option final : IQuestionMarkOptionMetadata {
    void PerformChoice(const IGameContext&) const override {}
    bool IsChoiceEligible(const IGameContext&) const override { return IsEligible; }
    void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const Object>) const override {}

    bool IsEligible = true;
  };
  GameBench bench;
  const auto option = Make<Option>();
  const auto event = Make<QuestionMarkMetadata>();
  event->Id = platform::Guid::New();
  event->Options = {option};
  bench.Content.QuestionMarkEvents.push_back(event);
  bench.Load();
  RunSession run(bench.Services, Make<Player>(), HeroType::StartingHero, 1);
  PlayerInputState& queue = run.Context().Game()->InputQueue;

  const auto question = Make<QuestionMarkInputState>();
  question->QuestionMarkMetadataId = event->Id;
  // Put first, the question stands before the relic pick with which the session began.
  queue.AddNewInputState(question, /*isFirst=*/true);
  // One option can still be chosen, so the question may not be passed over. Once none is eligible,
  // Proceed gets past it.
  EXPECT_THROW(run.Proceed(), platform::Exception);
  option->IsEligible = false;
  run.Proceed();

  EntityPickMetadataEditorProxy compulsory;
  compulsory.IsSkippable = false;
  const auto picker = Make<EntityPickInputState>();
  picker->PickMetadata =
      EntityPickEventMetadataBuilderFactory::FromProxy(compulsory, run.Context()).Build(run.Context());
  // With something on offer, a pick that is not skippable has to be made. The queue shares this
  // picker, so clearing its list below lets Skip through.
  picker->EntityMetadataReferencesList = {Make<SymbolMetadataReferences>(platform::Guid::New())};
  queue.AddNewInputState(picker, /*isFirst=*/true);
  EXPECT_THROW(run.Skip(), platform::Exception);
  picker->EntityMetadataReferencesList.clear();
  run.Skip();
  // Both added states are gone, and the state they were put in front of is current again.
  EXPECT_TRUE(platform::Is<PreRelicPickInputState>(queue.CurrentState()));
}

TEST(RunSession, ShowsTheBoardAsLargeAsTheSpinHasMadeIt) {
  SpinBench bench({1, 1});
  const auto& lever = bench.DefineRelic({In(ComponentLifecycleType::Self, [&](IGameSpinContext& context) {
    bench.Get<GameBoardController>().ChangeBoardSize(CreateScratchContext(context), {9, 9}, /*forceChange=*/true);
  })});
  bench.Load();
  RunSession run(bench.Services, Make<Player>(), HeroType::StartingHero, 1);
  // The relic joins the run after the session is made but before the spin, whose 9 by 9 board then
  // has 81 cells.
  run.Context().Game()->Inventory.Relics().push_back(Make<Relic>(RelicMetadataReferences(lever.Id)));
  run.Proceed();
  EXPECT_EQ(run.Spin(1).PostSpinBoard.Cells.size(), 81);
}

}  // namespace

}  // namespace engine

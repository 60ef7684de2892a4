#include "engine/api/run_session.h"

#include "engine/config/tutorial/tutorial_config.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/run/input_states.h"
#include "platform/json.h"
#include "tests/support/game_bench.h"

namespace engine {

namespace {

TEST(RunSession, LeadsANewPlayerIntoTheTutorialAndRefusesWhatIsNotAsked) {
  GameBench bench;
  RunSession run(bench.Services, platform::Make<Player>(), HeroType::StartingHero, 1);
  EXPECT_EQ(run.Game().WorldId, bench.Content.GameConfig->TutorialConfig->TutorialWorldId);
  const auto expectRefused = [&](auto answer) {
    const std::string before = platform::WriteJson(run.Game());
    EXPECT_THROW(answer(), platform::Exception);
    EXPECT_EQ(platform::WriteJson(run.Game()), before);
  };

  expectRefused([&] { run.Spin(1); });
  run.Proceed();  // a new player has no relics to pick from
  expectRefused([&] { run.Pick(0); });
  expectRefused([&] { run.Proceed(); });
  expectRefused([&] { run.Spin(0); });
  expectRefused([&] { run.Spin(99); });

  const std::int32_t spins = run.Game().StageData.RemainingStageSpins;
  const SpinOutcome spin = run.Spin(1);
  EXPECT_GT(spin.Gain, 0);
  EXPECT_EQ(run.Game().StageData.Balance, spin.Gain);
  EXPECT_EQ(run.Game().StageData.RemainingStageSpins, spins - 1);
  expectRefused([&] { run.Pick(3); });
  run.Pick(0);
  EXPECT_TRUE(platform::Is<PreSpinInputState>(run.Game().InputQueue.CurrentState()));
  EXPECT_THAT(bench.Debug.Messages, testing::Each(testing::StartsWith("Log:")));
}

TEST(RunSession, GivesTheContextsOfASpinBack) {
  GameBench bench;
  RunSession run(bench.Services, platform::Make<Player>(), HeroType::StartingHero, 1);
  const auto nextContext = [&] {
    return &bench.Get<GameSpinContextProvider>().CreateFromGameContext(run.Context(), nullptr);
  };
  const GameSpinContext* const first = nextContext();
  run.Proceed();
  run.Spin(1);
  EXPECT_EQ(nextContext(), first);
}

}  // namespace

}  // namespace engine

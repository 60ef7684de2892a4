/*
 * Prepares a player and a run for tests that talk to the engine by requests, and keeps account of
 * what the engine logs. StartRun relies on the login for a stored player, and then edits the run
 * directly to bring it to its first spin.
 */
#include "tests/support/api_bench.h"

#include "engine/config/run/dynamic_difficulty_config.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/model/context/context_providers.h"
#include "platform/core/json.h"

namespace engine {

ApiBench::ApiBench() {
  Services.Container().RegisterInstance<IIdentifiersCollectionProvider>(*this);
  // Few simulations keep the tests quick, but errors in the simulations still show.
  Configure(&GameConfigMetadata::DynamicDifficultyConfig).AmountOfSpinSimulations = 4;
}

ApiBench::~ApiBench() { EXPECT_THAT(TakeProblems(), testing::IsEmpty()); }

platform::Ref<LoginResponse> ApiBench::LogIn() { return (*this)(Api.Login(Ids)); }

void ApiBench::StartRun(HeroType hero) {
  if (!Get<IGameDataAccess>().GetPlayerState()) LogIn();
  auto& gamesPlayed = Player().Progress.StatisticsTracker.GamesPlayed;
  // Raises the count to the number of tutorial games but never lowers it. It must happen before
  // the request below, which creates the run.
  gamesPlayed = std::max<std::uint32_t>(gamesPlayed, Content.GameConfig->TutorialConfig->TutorialGames.size());
  ASSERT_EQ((*this)(Api.SetActiveGameToHeroGame({hero}))->Result, ResponseResultType::Ok);
  // Whatever the new run waits for is dropped first, so that the state before a spin becomes the
  // current one.
  Game().InputQueue = {};
  Game().SymbolPickData.QueuedPickers.clear();
  Get<GameStateController>().TryAddPreSpinInputState(Context());
}

GameContext ApiBench::Context() { return Get<GameContextProvider>().GetGameContext(nullptr, nullptr); }

std::vector<std::string> ApiBench::TakeProblems() {
  // The exchange empties the log, so plain "Log:" messages are dropped here for good.
  std::vector<std::string> problems = std::exchange(Debug.Messages, {});
  std::erase_if(problems, [](const std::string& message) { return message.starts_with("Log:"); });
  return problems;
}

std::string ApiBench::Saved() {
  auto& store = Get<IGameDataAccess>();
  return platform::WriteJson(store.GetPlayerState()) + platform::WriteJson(store.GetAllGames());
}

void ApiBench::LetTimeCatchUp() { (*this)(Api.RefreshPlayerData({})); }

}  // namespace engine

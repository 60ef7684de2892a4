#include "simulation/trial_engine.h"

#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/spin/deal_game_logic.h"
#include "engine/logic/spin/generation/board_generator.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/events/event_container.h"
#include "engine/module.h"
#include "platform/core/deep_copy.h"

namespace engine {

using platform::Ref;

TrialEngine::TrialEngine(const GameMetadataInitData& content) {
  RegisterEngine(Services, Loop);
  Services.Container().RegisterInstance<IDebug>(Debug);
  Services.Container().RegisterInstance<ITimeUtils>(Clock);
  Services.Container().RegisterInstance<IRandomProvider>(Random);
  Random.SetSeed(1);
  Get<GameMetadataController>().LoadData(content);
  Api = std::make_unique<GameApi>(Services);
  _copies = std::make_unique<LightWeightSpinContainer>(LightWeightSpinContainer::SharedServices{
      Debug, Clock, Get<GameMetadataController>(), Get<EntityUnlockedController>()});
}

Player& TrialEngine::Player() { return *Get<IGameDataAccess>().GetPlayerState(); }
Game& TrialEngine::Game() { return *Get<IGameDataAccess>().GetCurrentlyActiveGame(); }
GameContext TrialEngine::Context() { return Get<GameContextProvider>().GetGameContext(nullptr, nullptr); }

void TrialEngine::LogIn() {
  LoginRequest request;
  request.DeviceId = "trial";
  (*this)(Api->Login(request));
}

void TrialEngine::ForgetPlayer() {
  Get<IGameDataAccess>().ClearAllGames();
  Get<IGameDataAccess>().SetPlayerState({});
}

TrialEngine::Moment TrialEngine::Remember() {
  auto& store = Get<IGameDataAccess>();
  return {platform::DeepCopy(store.GetPlayerState()), platform::DeepCopy(store.GetCurrentlyActiveGame())};
}

void TrialEngine::ReturnTo(const Moment& moment, std::int32_t seed) {
  auto& store = Get<IGameDataAccess>();
  store.ClearAllGames();
  store.SetPlayerState(platform::DeepCopy(moment.Player));
  store.SetGameState(platform::DeepCopy(moment.Game));
  Random.SetSeed(seed);
}

double TrialEngine::ChanceToPayStage(std::int32_t seed) {
  constexpr int tries = 100;
  const std::int64_t lacking = GetStageMetadata(Context())->GetModifiedCost(Context()) - Game().StageData.Balance;
  int paid = 0;
  for (int i = 0; i < tries; ++i) paid += GainOnCopy([](const GameContext&) {}, 1, seed + 104729 * i) >= lacking;
  return static_cast<double>(paid) / tries;
}

double TrialEngine::GainAfter(platform::FunctionRef<void(const GameContext&)> change, int spins, int tries,
                              std::int32_t seed) {
  std::int64_t total = 0;
  for (int i = 0; i < tries; ++i) total += GainOnCopy(change, spins, seed + 104729 * i);
  return static_cast<double>(total) / tries;
}

std::int64_t TrialEngine::GainOnCopy(platform::FunctionRef<void(const GameContext&)> change, int spins,
                                     std::int32_t seed) {
  LightWeightSpinContainer& box = *_copies;
  auto& store = box.GetInstance<IGameDataAccess>();
  auto& random = box.GetInstance<IRandomProvider>();
  box.GetInstance<GameSpinContextProvider>().ReclaimAllContexts();
  const auto player = platform::Make<engine::Player>(Player().Progress.HeroCatalog, Player().RelicData);
  // Some items are unlocked by these.
  player->Progress.XpData = Player().Progress.XpData;
  player->Progress.StatisticsTracker.GamesPlayed = Player().Progress.StatisticsTracker.GamesPlayed;
  const Ref<engine::Game> game = Game().CloneForSimulation();
  game->ActiveModifiers = Game().ActiveModifiers;
  game->Parameters = Game().Parameters;
  // Some items are worth more in later stages.
  game->GameSessionData.StagesCompleted = Game().GameSessionData.StagesCompleted;
  game->GameSessionData.TotalAmountOfSpins = Game().GameSessionData.TotalAmountOfSpins;
  store.ClearAllGames();
  store.SetPlayerState(player);
  store.SetGameState(game);
  EventContainer events;
  const GameContext context(box, game, player, events);

  random.SetSeed(seed);
  const std::int64_t before = game->StageData.Balance;
  change(context);
  std::int64_t gain = game->StageData.Balance - before;
  for (int spin = 0; spin < spins; ++spin) {
    random.SetSeed(seed += 7919);
    const std::unique_ptr<Board> board = box.GetInstance<BaseBoardGenerator>().GenerateBoard(context, 1);
    DealGameLogicController(context, *board, /*writeEvents=*/false).Execute(events);
    gain += board->CalculateTotalGain();
  }
  box.GetInstance<GameSpinContextProvider>().ReclaimAllContexts();
  return gain;
}

}  // namespace engine

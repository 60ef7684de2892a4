#include "engine/logic/trials/spin_container.h"

#include <utility>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/foundations/module.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/signals.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/spin/deal_game_logic.h"
#include "engine/logic/spin/generation/board_generator.h"
#include "engine/logic/trials/simulation_stand_ins.h"
#include "engine/model/context/game_context.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/data_access/memory_data_access.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/module.h"

namespace engine {

using platform::Ref;

LightWeightSpinContainer::LightWeightSpinContainer(const SharedServices& shared) {
  RegisterGameLogic(*this, ContainerRole::Simulation);
  RegisterUtilServices(*this);
  RegisterInMemoryDataAccess(*this);
  RegisterSignalDispatcher(*this);
  RegisterSimulationStandIns(Container());
  RegisterEmptyAnalyticsEventProvider(Container());
  Container().RegisterInstance(shared.Debug);
  Container().RegisterInstance(shared.Time);
  Container().RegisterInstance(shared.Content);
  Container().RegisterInstance<IGameMetadataController>(shared.Content);
  Container().RegisterInstance(shared.Unlocks);
  Container().Verify();
}

std::int64_t LightWeightSpinContainer::ExecuteSpin(std::int32_t seed, const Player& player, const Game& game) {
  ForgetSpin();  // in case other code has used the container
  // Cleans up even after an exception. If the next spin did it, another core would free the memory, which is slower.
  struct Forgetting {
    LightWeightSpinContainer& Container;
    ~Forgetting() { Container.ForgetSpin(); }
  } const forgetting{*this};

  Ref<Player> playerCopy = platform::Make<Player>(player.Progress.HeroCatalog, player.RelicData);
  Ref<Game> gameCopy = game.CloneForSimulation(_stock);
  EventContainer eventsDump;
  const GameContext context(*this, gameCopy, playerCopy, eventsDump);
  IGameDataAccess& store = GetInstance<IGameDataAccess>();
  store.SetPlayerState(std::move(playerCopy));
  store.SetGameState(std::move(gameCopy));

  GetInstance<IRandomProvider>().SetSeed(seed);
  const std::unique_ptr<Board> board = GetInstance<BaseBoardGenerator>().GenerateBoard(context, 1);
  DealGameLogicController(context, *board, /*writeEvents=*/false).Execute(eventsDump);
  return board->CalculateTotalGain();
}

void LightWeightSpinContainer::ForgetSpin() {
  GetInstance<GameSpinContextProvider>().ReclaimAllContexts();
  IGameDataAccess& store = GetInstance<IGameDataAccess>();
  store.ClearAllGames();
  store.SetPlayerState(nullptr);
}

}  // namespace engine

/*
 * Builds a player and a run without any request and does by hand what a request would do around
 * the services: it opens the scope for notifications, moves the run on and collects the results.
 */
#include "tests/support/game_bench.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/run/game_factory.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/meta/notification_service.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

GameBench::GameBench() {
  Get<EntityUnlockedController>().BeginWith(Player);
  Get<NotificationService>().StartNotificationScope(Player);

  const auto& content = Get<GameMetadataController>();
  const WorldMetadata& world = *content.GetWorldById(content.GetHeroByType(HeroType::StartingHero)->WorldIds.front());
  Game = platform::Make<engine::Game>(world.Id, Clock.Now, HeroType::StartingHero, 0);
  Game->BoardSize = world.MaxOrDefaultBoardSize;
}

void GameBench::Load() {
  // The base constructor calls its own Load, before Player exists. That is why the constructor
  // above calls BeginWith itself.
  EngineBench::Load();
  Get<EntityUnlockedController>().BeginWith(Player);
}

void GameBench::StartRun(std::optional<platform::Guid> worldId) {
  const GameContext run =
      Get<GameFactory>().GetOrCreate(Context(), HeroType::StartingHero, worldId.value_or(Game->WorldId));
  Game = platform::Ref<engine::Game>(run.Game().Get());
}

void GameBench::FinishRequest() {
  // The answered state has to go first, or the run would still be waiting for it.
  Game->InputQueue.TryProgressToNextState();
  Get<GameStateController>().MoveOn(Context());
}

Symbol& GameBench::OwnNewSymbol(platform::FunctionRef<void(SymbolEntityMetadata&)> setUp) {
  const auto metadata = platform::Make<SymbolEntityMetadata>();
  metadata->Id = platform::Guid::New();
  metadata->Value = Constant(1);
  // Runs after the defaults, so it may replace them, and before Load, so the engine sees the final
  // record.
  setUp(*metadata);
  Content.Symbols.push_back(metadata);
  Load();

  const auto symbol = platform::Make<Symbol>(SymbolMetadataReferences(metadata->Id));
  symbol->InstanceId = Game->Inventory.GenerateNextInstanceId();
  Game->Inventory.Symbols().push_back(symbol);
  return *symbol;
}

void GameBench::CollectNotifications() {
  auto& notifications = Get<NotificationService>();
  // Closing the scope moves its notifications into the list that grows over the whole test. A new
  // scope must open at once for those still to come.
  notifications.SaveAndCloseScope(Player, _notifications);
  notifications.StartNotificationScope(Player);
}

}  // namespace engine

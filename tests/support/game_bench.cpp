#include "tests/support/game_bench.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/loading/content_folder.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/run/game_factory.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/meta/notification_service.h"
#include "engine/model/primitives/constant_providers.h"
#include "engine/module.h"
#include "platform/core/files.h"

namespace engine {

const GameMetadataInitData& OwnContent() {
  static const GameMetadataInitData content = ContentFolder::Read(platform::SourcePath("content")).Data;
  return content;
}

GameBench::GameBench() : _config(platform::Make<GameConfigMetadata>(*Content.GameConfig)) {
  RegisterEngine(Services);
  Services.Container().RegisterInstance<IDebug>(Debug);
  Services.Container().RegisterInstance<ITimeUtils>(Clock);
  Random.SetSeed(1);
  Services.Container().RegisterInstance<IRandomProvider>(Random);
  Content.GameConfig = _config;
  Load();
  Get<NotificationService>().StartNotificationScope();

  const auto& content = Get<GameMetadataController>();
  const WorldMetadata& world = *content.GetWorldById(content.GetHeroByType(HeroType::StartingHero)->WorldIds.front());
  Game = platform::Make<engine::Game>(world.Id, Clock.Now, HeroType::StartingHero, 0);
  Game->BoardSize = world.MaxOrDefaultBoardSize;
}

void GameBench::Load() {
  Get<GameMetadataController>().LoadData(Content);
  Get<EntityUnlockedController>().BeginWith(Player);
}

void GameBench::StartRun(std::optional<platform::Guid> worldId) {
  const GameContext run =
      Get<GameFactory>().GetOrCreate(Context(), HeroType::StartingHero, worldId.value_or(Game->WorldId));
  Game = platform::Ref<engine::Game>(run.Game().Get());
}

void GameBench::FinishRequest() {
  Game->InputQueue.TryProgressToNextState();
  Get<GameStateController>().TryProgressToNextStage(Context());
  Get<GameStateController>().TryAddPreSpinInputState(Context());
}

platform::Guid GameBench::IdOf(std::string_view name) {
  for (const auto& [id, entity] : Get<GameMetadataController>().AllEntities()) {
    if (entity->Name == name) return id;
  }
  throw platform::Exception("Content has no " + std::string(name));
}

Symbol& GameBench::OwnNewSymbol(platform::FunctionRef<void(SymbolEntityMetadata&)> setUp) {
  const auto metadata = platform::Make<SymbolEntityMetadata>();
  metadata->Id = platform::Guid::New();
  metadata->Value = Constant(1);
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
  notifications.SaveAndCloseScope(Player, _notifications);
  notifications.StartNotificationScope();
}

}  // namespace engine

/*
 * Gives the player a run to play, either the stored one or a freshly built one. GetOrCreate tries
 * TryResumeGame first, and a null result sends it to CreateGame. Both work through contexts from
 * ContextOf, which joins the run to the caller's player and events. CreateGame depends on its
 * order: modules, symbols and modifiers are in place before the signal for a new run, the first
 * stage follows, and the run is stored last.
 */
#include "engine/logic/run/game_factory.h"

#include <fmt/format.h>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/online/tournament_config.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/tournament.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/modifiers/exclude_from_entity_pick_pool.h"
#include "engine/logic/nodes/values/groups.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::Guid;
using platform::Make;
using platform::Ref;

GameContext GameFactory::GetOrCreate(const IGameContext& context, HeroType selectedHero, const Guid& worldId,
                                     Modules gameModules) {
  const auto world = _content.GetWorldById(worldId);
  if (!world) throw platform::ArgumentException("There is no world with the id " + worldId.ToString(), "worldId");

  Ref<Game> game = TryResumeGame(context, selectedHero, *world);
  if (!game) game = CreateGame(context, selectedHero, *world, gameModules);

  // The caller's context may have no run or another one, so the signal carries a context built for
  // this run.
  const GameContext active = ContextOf(*game, context);
  active.Player()->LastActiveGameId = game->RunId;
  _signals.SendSignal(ActiveGameChangedSignal{active, *game});
  return ContextOf(*game, context);
}

// Looks up the run by hero and mode, so a run in a different world is logged as an error but still
// continued. Only a run whose world is missing from content is deleted, and null then makes
// GetOrCreate build a new one.
Ref<Game> GameFactory::TryResumeGame(const IGameContext& caller, HeroType hero, const WorldMetadata& world) {
  const Ref<Game> game = _dataAccess.GetGame(hero, world.GameModeType());
  if (!game) return nullptr;
  const auto itsWorld = _content.GetWorldById(game->WorldId);
  // The stored world is first mapped through the hero, so comparing the two world ids directly
  // would not be enough.
  if (!itsWorld || _content.GetHeroByType(hero)->GetWorldIdForRunsIn(*itsWorld) != world.Id) {
    _debug.Log(
        "Tried to start a new game with a different world than the current game, game over should be called first",
        DebugMessageType::Error);
  }
  if (!itsWorld) {
    _debug.Log("Tried to start a new game with a game that has a world that doesn't exist", DebugMessageType::Error);
    _dataAccess.DeleteGameState(game);
    return nullptr;
  }

  // A stored run may have nothing left to answer, so it is moved on before it is returned.
  _stateController.MoveOn(ContextOf(*game, caller));
  return game;
}

Ref<Game> GameFactory::CreateGame(const IGameContext& caller, HeroType hero, const WorldMetadata& world,
                                  Modules gameModules) {
  const Ref<Game> game = CreateGameForHero(world, hero, *caller.Player());
  const GameContext context = ContextOf(*game, caller);
  game->GameSessionData.SessionStartDateUtc = game->StartingTimeUtc.Date();
  game->BoardSize = _boardController.GetCurrentStageBoardSize(context);
  game->MaxBoardSize = world.MaxOrDefaultBoardSize;
  game->PickerGameData.MetaResourceEntitiesPicksLeft =
      _content.GameConfig().EntityPick->MetaResourceEntitiesSpawnLimit->Get(context);
  // Must come before ApplyWorldGameModifiers, which throws for a tournament's world if its module
  // is not there yet.
  game->GameModuleProvider.Add(gameModules, _debug);

  CreateHeroStartingSymbols(context);
  CreateWorldStartingSymbols(context, world);
  ApplyWorldGameModifiers(context, world);
  _boardController.EnsureMinimumSymbolCount(context);
  // Receivers set the run's feature switches here, before StartNewStage sends its own signal and
  // fills the spins.
  _signals.SendSignal(NewGameStartedSignal{context});
  _stateController.StartNewStage(context);

  const auto firstRelic = Make<PreRelicPickInputState>();
  const auto firstSlot = _content.GameConfig().RelicPickerConfig->GetStartOfGameRelicsPickerConfig();
  if (firstSlot && firstSlot->IsHeroSpecific) firstRelic->RelicPickHeroType = hero;
  game->InputQueue.AddNewInputState(firstRelic, /*isFirst=*/false);
  // If a step above throws, this line is not reached and the half-built run is not stored here.
  _dataAccess.SetGameState(game);
  return game;
}

Ref<Game> GameFactory::CreateGameForHero(const WorldMetadata& world, HeroType hero, Player& player) const {
  PlayerHeroData& heroData = player.Progress.HeroCatalog.GetOrCreateHeroDataByType(hero);
  std::int64_t earlierRuns = 0;
  // Summed over all modes before this run is counted. With 3 runs in one mode and 2 in another,
  // the new run is given 5, and then only the count of its own mode goes up.
  for (const auto& mode : platform::NamedValues<GameModeType>()) earlierRuns += heroData.GetAmountOfRuns(mode.Value);
  heroData.IncrementAmountOfRuns(world.GameModeType());
  return Make<Game>(world.Id, _timeUtils.GetCurrentUtcDateTime(), hero, earlierRuns);
}

void GameFactory::CreateHeroStartingSymbols(const IGameContext& context) {
  for (const Guid& id : _content.GetHeroByType(context.Game()->InGameHeroType)->StartingEntities) {
    _entityFactory.Create(context, SymbolMetadataReferences(id));
  }
}

void GameFactory::CreateWorldStartingSymbols(const IGameContext& context, const WorldMetadata& world) {
  for (const Guid& id : world.StartingEntityIds) {
    // An id may belong to a symbol or a relic, so both are looked up. An unknown id is logged and
    // skipped, and the run still starts.
    if (_content.GetSymbolById(id)) {
      _entityFactory.Create(context, SymbolMetadataReferences(id));
    } else if (_content.GetRelicById(id)) {
      _entityFactory.Create(context, RelicMetadataReferences(id));
    } else {
      _debug.Log(fmt::format("Start new game failed for world with id: {0}, failed to find entity with ID: {1}",
                             world.Id.ToString(), id.ToString()),
                 DebugMessageType::Error);
    }
  }
}

void GameFactory::ApplyWorldGameModifiers(const IGameContext& context, const WorldMetadata& world) const {
  if (IsTournamentWorld(world)) AddModifiersToTournamentWorld(context);
  for (const auto& modifier : world.ConditionalModifiers) {
    context.Game()->ActiveConditionalModifiers.TryRegisterConditionalModifiers(context, modifier);
  }
}

void GameFactory::AddModifiersToTournamentWorld(const IGameContext& context) const {
  Game& game = *context.Game();
  const auto tournament = game.GameModuleProvider.TryGet<TournamentGameModule>();
  if (!tournament) throw platform::Exception("Tried to add modifiers to tournament world without tournament data");

  // The tournament's start time is the key, not the run's, so runs begun at different times in one
  // tournament ask for the same modifiers.
  for (const Guid& id : _modifierProvider.GetTournamentModifiers(tournament->StartTimeUtc).ModifiersIds) {
    game.ActiveModifiers.RegisterModifier(context, Ref<const IGameModifier>(&*_content.GetModifierById(id)));
  }
  const auto exclusion = Make<ExcludeFromEntityPickPoolModifier>();
  // This modifier is built here and not taken from content, so it needs an id of its own.
  exclusion->Id = Guid::New();
  exclusion->ExcludedEntities =
      Make<InlineEntityGroupProvider>(_content.TournamentConfig().TournamentGlobalMetadata.ExcludedEntityIds);
  game.ActiveModifiers.RegisterModifier(context, exclusion);
}

GameContext GameFactory::ContextOf(Game& game, const IGameContext& caller) const {
  return _contextProvider.GetGameContext(game, caller.Player(), caller.EventsContainer());
}

}  // namespace engine

// Creates runs and finds stored ones. A hero has one stored run for each mode, and continues it until it is over.
#pragma once

#include <span>

#include "engine/model/context/game_context.h"

namespace engine {

class EntityFactory;
class GameBoardController;
class GameContextProvider;
class GameMetadataController;
class GameSignalController;
class GameStateController;
class IDebug;
class IGameDataAccess;
class ITimeUtils;
class ITournamentModifierProvider;
class IGameModule;
class WorldMetadata;
enum class HeroType : std::int32_t;

class GameFactory {
 public:
  using Modules = std::span<const platform::Ref<IGameModule>>;

  GameFactory(GameBoardController& boardController, EntityFactory& entityFactory, IDebug& debug,
              const GameMetadataController& content, GameStateController& stateController, const ITimeUtils& timeUtils,
              const GameContextProvider& contextProvider, GameSignalController& signals, IGameDataAccess& dataAccess,
              const ITournamentModifierProvider& modifierProvider)
      : _boardController(boardController),
        _entityFactory(entityFactory),
        _debug(debug),
        _content(content),
        _stateController(stateController),
        _timeUtils(timeUtils),
        _contextProvider(contextProvider),
        _signals(signals),
        _dataAccess(dataAccess),
        _modifierProvider(modifierProvider) {}

  // Returns the hero's stored run in the world's mode, even if it is in another world. If there is none, creates and
  // stores a new run with the given modules. The run becomes the player's active one. Only the player and the events of
  // `context` are used. Throws for a world or a hero that is missing in content, and for a tournament's world without
  // its module.
  GameContext GetOrCreate(const IGameContext& context, HeroType selectedHero, const platform::Guid& worldId,
                          Modules gameModules = {});

 private:
  platform::Ref<Game> TryResumeGame(const IGameContext& caller, HeroType hero, const WorldMetadata& world);
  platform::Ref<Game> CreateGame(const IGameContext& caller, HeroType hero, const WorldMetadata& world,
                                 Modules gameModules);
  platform::Ref<Game> CreateGameForHero(const WorldMetadata& world, HeroType hero, Player& player) const;
  void CreateHeroStartingSymbols(const IGameContext& context);
  void CreateWorldStartingSymbols(const IGameContext& context, const WorldMetadata& world);
  void ApplyWorldGameModifiers(const IGameContext& context, const WorldMetadata& world) const;
  void AddModifiersToTournamentWorld(const IGameContext& context) const;
  GameContext ContextOf(Game& game, const IGameContext& caller) const;

  GameBoardController& _boardController;
  EntityFactory& _entityFactory;
  IDebug& _debug;
  const GameMetadataController& _content;
  GameStateController& _stateController;
  const ITimeUtils& _timeUtils;
  const GameContextProvider& _contextProvider;
  GameSignalController& _signals;
  IGameDataAccess& _dataAccess;
  const ITournamentModifierProvider& _modifierProvider;
};

}  // namespace engine

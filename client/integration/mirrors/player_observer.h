// Interfaces for the application's state that depends on the engine's answers. client/startup decides the order in
// which observers are called:
//
//   scope.Append<IPlayerObserver, GachaLevelContext>();
#pragma once

namespace engine {
struct GameDTO;
struct PlayerDTO;
}  // namespace engine

namespace client {

class GameDataController;

class IPlayerObserver {
 public:
  // The mirror has the answer's progress, quests, shop, hero and level already, but not yet its currencies, ActiveGame
  // and LastPlayerDto. Observers that need those must subscribe to LastPlayerDto instead. To use the answer after the
  // call, keep a Ref to it. If this throws, the update ends.
  virtual void OnNewPlayer(const engine::PlayerDTO& player) = 0;
  // Called after the answer has been shown. All shown values should now equal the true ones.
  virtual void ValidateVisuals() {}

 protected:
  virtual ~IPlayerObserver() = default;
};

class IRunObserver {
 public:
  // The mirror has the whole answer already.
  virtual void OnNewRun(GameDataController& gameData, const engine::GameDTO& game) = 0;

 protected:
  virtual ~IRunObserver() = default;
};

}  // namespace client

// How state that outlives screens hears of the engine's answers. Both are ordered collections, whose order stands in
// client/startup:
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
  // The mirror has the answer's progress, quests, shop, hero and level by now; its currencies, ActiveGame and
  // LastPlayerDto follow. Whoever needs those subscribes to LastPlayerDto instead. To keep the answer beyond the call,
  // take a Ref of it. What this throws ends the update.
  virtual void OnNewPlayer(const engine::PlayerDTO& player) = 0;
  // The answer has been shown: every shown value should have reached its data.
  virtual void ValidateVisuals() {}

 protected:
  virtual ~IPlayerObserver() = default;
};

class IRunObserver {
 public:
  // The mirror has the whole answer by now.
  virtual void OnNewRun(GameDataController& gameData, const engine::GameDTO& game) = 0;

 protected:
  virtual ~IRunObserver() = default;
};

}  // namespace client

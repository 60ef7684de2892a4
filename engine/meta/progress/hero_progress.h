// Updates each hero's progress, and gives what comes with a new hero. Runs of events don't count.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class GameMetadataController;
class PlayerHeroData;

// Records the furthest world, stage and spin, sends a signal for every advance, and counts the runs.
class GameProgressController final : public Receives<GameOverSignal, StageCompletedSignal, SpinEndedSignal> {
 public:
  GameProgressController(GameSignalController& signals, const GameMetadataController& content)
      : _signals(signals), _content(content) {}

  void OnSignalReceived(const GameOverSignal& signal) override;
  void OnSignalReceived(const StageCompletedSignal& signal) override;
  void OnSignalReceived(const SpinEndedSignal& signal) override;

 private:
  // Returns nothing in the run of an event.
  platform::Ptr<PlayerHeroData> HeroOfRun(const IGameContext& context) const;
  void Advance(const IGameContext& context, PlayerHeroData& hero, std::int32_t stage, std::int32_t spin);

  GameSignalController& _signals;
  const GameMetadataController& _content;
};

// Gives a hero's chest when a level-up unlocks the hero.
class HeroService final : public Receives<PlayerLeveledUpSignal> {
 public:
  explicit HeroService(const GameMetadataController& content) : _content(content) {}

  void OnSignalReceived(const PlayerLeveledUpSignal& signal) override;

 private:
  const GameMetadataController& _content;
};

}  // namespace engine

// How far each hero has come, and what a new one brings along. Runs of events count for none of it.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class GameMetadataController;
class PlayerHeroData;

// Keeps the furthest world, stage and spin, announces every advance, and counts the runs played.
class GameProgressController final : public Receives<GameOverSignal, StageCompletedSignal, SpinEndedSignal> {
 public:
  GameProgressController(GameSignalController& signals, const GameMetadataController& content)
      : _signals(signals), _content(content) {}

  void OnSignalReceived(const GameOverSignal& signal) override;
  void OnSignalReceived(const StageCompletedSignal& signal) override;
  void OnSignalReceived(const SpinEndedSignal& signal) override;

 private:
  // Absent in the run of an event.
  platform::Ptr<PlayerHeroData> HeroOfRun(const IGameContext& context) const;
  void Advance(const IGameContext& context, PlayerHeroData& hero, std::int32_t stage, std::int32_t spin);

  GameSignalController& _signals;
  const GameMetadataController& _content;
};

// Gives the chest of every hero whom a level-up unlocks.
class HeroService final : public Receives<PlayerLeveledUpSignal> {
 public:
  explicit HeroService(const GameMetadataController& content) : _content(content) {}

  void OnSignalReceived(const PlayerLeveledUpSignal& signal) override;

 private:
  const GameMetadataController& _content;
};

}  // namespace engine

// Steers how hard a run is by choosing the seed of each spin. It simulates the spin with many seeds, compares the
// player's recent income with what the run should be earning, and draws a seed whose gain suits that.
//
// The choice depends only on the run, the player and the random provider, not on the number of threads. The service
// never fails: errors are logged, and the spin keeps the seed that the provider has.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/contracts/difficulty.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class DynamicDifficultyConfig;
class GameMetadataController;
class IRandomProvider;
class LightWeightSpinContainerPool;
class WorldMetadata;

class DynamicDifficultyServiceV2 final : public IDynamicDifficultyService,
                                         public Receives<GameOverSignal, SpinEndedSignal, NewGameStartedSignal> {
 public:
  DynamicDifficultyServiceV2(IRandomProvider& randomProvider, GameMetadataController& gameMetadataController,
                             IDebug& debug, LightWeightSpinContainerPool& trials)
      : _randomProvider(randomProvider),
        _gameMetadataController(gameMetadataController),
        _debug(debug),
        _trials(trials) {}

  // Returns the seed for the coming spin of a standard world. Until the run's income is known, that is the provider's
  // own seed. Returns when all simulations are over.
  std::int32_t DynamicDifficultySeedSelector(const IGameContext& context);

  float CalculateModifiedLuckModifierByDifficulty(float luckModifier, std::optional<float> difficulty01) const override;

  void OnSignalReceived(const NewGameStartedSignal& signal) override;
  void OnSignalReceived(const SpinEndedSignal& signal) override;
  void OnSignalReceived(const GameOverSignal& signal) override;

 private:
  std::int32_t SelectSeed(const IGameContext& context);
  void SetMetaDifficulty(const IGameContext& context);
  std::int64_t GetTargetCoinsPerSpin(const IGameContext& context) const;

  const DynamicDifficultyConfig& Config() const;
  const WorldMetadata& WorldOf(const IGameContext& context) const;

  IRandomProvider& _randomProvider;
  GameMetadataController& _gameMetadataController;
  IDebug& _debug;
  LightWeightSpinContainerPool& _trials;
};

}  // namespace engine

// Steers a run by choosing the seed of each spin. It tries the spin out under many seeds, compares the player's recent
// income with what the run should be earning, and draws a seed whose gain suits that.
//
// The choice follows from the run, the player and the random provider, however many threads take part. It never fails:
// whatever goes wrong is logged, and the spin keeps the seed that the provider has.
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

  // The seed for the coming spin of a standard world; the provider's own until the run's income is known. Returns when
  // all simulations are over.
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

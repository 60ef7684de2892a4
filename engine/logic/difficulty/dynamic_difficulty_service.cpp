/*
 * Ties the difficulty of a spin to the player's history and current income. When a run starts, a
 * target share of the world's stages is stored with the player; before a spin, the income needed
 * for that target is compared with the run's average, and the resulting difficulty weighs the
 * simulated gains. Spin signals count the spins of the run, and the end of the run moves that
 * count into the history from which the next target is calculated. The state lives in the player
 * and the game, not in the service.
 */
#include "engine/logic/difficulty/dynamic_difficulty_service.h"

#include <cmath>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/dynamic_difficulty_config.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/math_utils.h"
#include "engine/foundations/weighted_chance.h"
#include "engine/logic/difficulty/meta_difficulty.h"
#include "engine/logic/difficulty/score_selector.h"
#include "engine/logic/trials/spin_container_pool.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

namespace {

// Copies only the parts of the player that a simulated spin reads.
Player GetMinimalDuplicatedPlayerForSimulation(const Player& player) {
  return {player.Progress.HeroCatalog, player.RelicData};
}

// Candidates lie 10 apart. The sum is formed in 64 bits, so it can't overflow before it is
// wrapped: after 2147483640 comes 2147483650, which becomes 3.
std::vector<std::int32_t> GenerateSeeds(std::int64_t first, std::int32_t amount) {
  constexpr std::int64_t largest = std::numeric_limits<std::int32_t>::max();
  std::vector<std::int32_t> seeds;
  for (std::int64_t i = 0; i < amount; ++i) {
    const std::int64_t seed = first + 10 * i;
    seeds.push_back(static_cast<std::int32_t>(seed > largest ? seed % largest : seed));
  }
  return seeds;
}

// The result is 0 without income, 0.5 on target, and 1 from about 1.41 times the target.
float CalculateNewDifficulty(std::int64_t coinsPerSpin, std::int64_t targetCoinsPerSpin) {
  // The division relies on GetTargetCoinsPerSpin returning at least 1. An income of 30 with a
  // target of 60 gives a ratio of 0.5 and a difficulty of 0.125.
  const float ratio = 2 * Clamp01(static_cast<float>(coinsPerSpin) / static_cast<float>(targetCoinsPerSpin) * 0.5f);
  return Clamp01(ratio * ratio * 0.5f);
}

// Options are positions in the list of seeds, so the scores must have the same order as the seeds.
// Weights below LowestChance are raised to it when the option is copied, so even a very unsuitable
// seed can still be drawn.
WeightedChanceGenerator<std::size_t> GetSeedIndexSelector(float difficulty,
                                                          std::span<const std::int64_t> potentialScores,
                                                          std::int64_t missingCoins, IRandomProvider& random) {
  WeightedChanceGenerator<std::size_t> selector(random);
  for (std::size_t index = 0;
       const float weight : CalculateOptionWeights(missingCoins, difficulty, potentialScores, 1)) {
    const WeightedChance chance(weight, index++);
    selector.AddChance(chance);
  }
  return selector;
}

}  // namespace

std::int32_t DynamicDifficultyServiceV2::DynamicDifficultySeedSelector(const IGameContext& context) {
  try {
    return SelectSeed(context);
  } catch (const std::exception& failure) {
    _debug.Log(failure);
    return _randomProvider.GetSeed();
  }
}

std::int32_t DynamicDifficultyServiceV2::SelectSeed(const IGameContext& context) {
  // The start signal normally sets the target. This covers a run that has none, because
  // GetTargetCoinsPerSpin can't work without it.
  if (!context.Player()->MetaDynamicDifficultyData.LastGameMddaTarget) SetMetaDifficulty(context);
  Game& game = *context.Game();
  // Cleared first, so that a spin without simulations, or one that fails below, doesn't keep the
  // difficulty of the spin before.
  game.DynamicDifficultyData.LastSpinDdaModifier.reset();
  const std::optional<std::int64_t> income = game.DynamicDifficultyData.AverageCoinsPerSpinSlidingWindow.GetAverage();
  if (!Config().AmountOfSpinSimulations || !income) return _randomProvider.GetSeed();

  // The provider's own seed is the first candidate. At least two are needed, because
  // CalculateOptionWeights throws for fewer.
  const std::vector<std::int32_t> seeds = GenerateSeeds(_randomProvider.GetSeed(), *Config().AmountOfSpinSimulations);
  const Player player = GetMinimalDuplicatedPlayerForSimulation(*context.Player());
  // The simulations share one player copy and the game itself by reference, so neither may change
  // until Try returns.
  const std::vector<std::int64_t> gains =
      _trials.Try(seeds, [&](LightWeightSpinContainer& container, std::int32_t seed) {
        return container.ExecuteSpin(seed, player, game);
      });
  const float difficulty = CalculateNewDifficulty(*income, GetTargetCoinsPerSpin(context));
  // Stored only now, because the simulations read the same game and must not see it change.
  game.DynamicDifficultyData.LastSpinDdaModifier = difficulty;

  // The difference is negative if the balance already covers the cost; the weighing then treats
  // the missing amount as 0.
  const std::int64_t cost = WorldOf(context).GetStage(game.StageData.StageMetaDataIndex)->GetModifiedCost(context);
  return seeds[GetSeedIndexSelector(difficulty, gains, cost - game.StageData.Balance, _randomProvider)
                   .GenerateWeightedResult()];
}

// The coins per spin that it takes to clear the stage at which the run should end, or the nearest stage that is in
// reach.
std::int64_t DynamicDifficultyServiceV2::GetTargetCoinsPerSpin(const IGameContext& context) const {
  const auto& stages = WorldOf(context).Stages();
  const float share = context.Player()->MetaDynamicDifficultyData.LastGameMddaTarget.value();
  // A share of 0.5 in a world of 10 stages gives 5, the number of stages to clear.
  const std::int64_t last = CutToWhole<std::int32_t>(std::floor(share * static_cast<float>(stages.size())));
  const std::int64_t current = context.Game()->StageData.StageMetaDataIndex;
  const std::int64_t reach = Config().MaxStageDifficultyModifer;
  // The 1 turns that number into the index of the last stage to clear. From stage index 1 with a
  // reach of 2, a goal of index 4 is cut to 3. The outer limits keep the index inside the world,
  // also when the share is above 1.
  const std::int64_t index = Clamp(current + Clamp(last - current - 1, -reach, reach), 0, std::ssize(stages) - 1);

  const StageMetadata& stage = *stages[static_cast<std::size_t>(index)];
  const std::int64_t spins = stage.GetModifiedSpinAmount(context);
  if (spins == 0) throw platform::Exception("The stage whose income is aimed at has no spins");
  // The division drops fractions, so 100 coins in 7 spins give 14. The lower limit of 1 protects
  // the division in CalculateNewDifficulty.
  return std::max<std::int64_t>(stage.GetModifiedCost(context) / spins, 1);
}

float DynamicDifficultyServiceV2::CalculateModifiedLuckModifierByDifficulty(float luckModifier,
                                                                            std::optional<float> difficulty01) const {
  if (!difficulty01) return luckModifier;
  return luckModifier * Lerp(1, Config().LowestLuckModifierDifficultyMultiplier, *difficulty01);
}

// A world's own target time takes precedence over the default. This may take a random draw, so
// calling it more often changes the draws that follow.
void DynamicDifficultyServiceV2::SetMetaDifficulty(const IGameContext& context) {
  MetaDynamicDifficultyData& data = context.Player()->MetaDynamicDifficultyData;
  const platform::TimeSpan time = WorldOf(context).TargetTimeToCompleteForDda.value_or(Config().DefaultWorldTargetTime);
  data.LastGameMddaTarget = CalculateMetaDifficulty(Config(), time, data.GameResultHistory, _randomProvider);
}

void DynamicDifficultyServiceV2::OnSignalReceived(const NewGameStartedSignal& signal) {
  SetMetaDifficulty(signal.Context);
  signal.Context.Game()->DynamicDifficultyData.AverageCoinsPerSpinSlidingWindow.SetWindowSize(
      Config().AmountOfSpinsToAverage);
}

// CalculateMetaDifficulty later turns this count into an estimate of the time played.
void DynamicDifficultyServiceV2::OnSignalReceived(const SpinEndedSignal& signal) {
  ++signal.Context.Player()->MetaDynamicDifficultyData.CurrentGameSpinCounter;
}

void DynamicDifficultyServiceV2::OnSignalReceived(const GameOverSignal& signal) {
  MetaDynamicDifficultyData& data = signal.Context.Player()->MetaDynamicDifficultyData;
  if (signal.DidWin) {
    // An empty history makes the next target start again from the configured minimum.
    data.GameResultHistory.clear();
  } else {
    const GameStageData& stage = signal.Context.Game()->StageData;
    // Counts as at least 1, because the reached index is divided by it: losing at index 3 of 12
    // stages is stored as 0.25.
    const std::size_t stages = std::max<std::size_t>(WorldOf(signal.Context).Stages().size(), 1);
    data.GameResultHistory.push_back({.TargetToFail = static_cast<float>(stage.Balance),
                                      .Fail = static_cast<float>(stage.StageMetaDataIndex) / static_cast<float>(stages),
                                      .SpinAmount = data.CurrentGameSpinCounter});
  }
  // Must come after the history entry, which needs the count. Both values are reset after a win as
  // well as a loss, so the next run starts with its own count and target.
  data.CurrentGameSpinCounter = 0;
  data.LastGameMddaTarget.reset();
}

const DynamicDifficultyConfig& DynamicDifficultyServiceV2::Config() const {
  return *_gameMetadataController.GameConfig().DynamicDifficultyConfig;
}

const WorldMetadata& DynamicDifficultyServiceV2::WorldOf(const IGameContext& context) const {
  return *_gameMetadataController.GetWorldById(context.Game()->WorldId);
}

}  // namespace engine

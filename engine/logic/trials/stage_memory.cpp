/*
 * Keeps the spins of one stage, each with a copy of the run as it was before the spin, and plays
 * them again in borrowed containers to compare the coins. Remember fills the list that all other
 * methods work on. PlayAgainWithout uses the recorded seeds, while the other two replays use fixed
 * ranges of seeds, so that repeated calls get the same dice. PlayAnew and PlayLastSpinAnew need at
 * least one remembered spin.
 */
#include "engine/logic/trials/stage_memory.h"

#include <algorithm>
#include <functional>
#include <numeric>

#include "engine/logic/trials/spin_container_pool.h"

namespace engine {

void StageMemory::Remember(const Game& run, std::int32_t seed, std::int32_t stake) {
  const auto isOfThisStage = [&run](const Game& spin) {
    return spin.RunId == run.RunId && spin.StageData.StageMetaDataIndex == run.StageData.StageMetaDataIndex &&
           spin.StageData.CurrentStageSpinNumber < run.StageData.CurrentStageSpinNumber;
  };
  // Another run, another stage or a spin number that isn't higher starts the list afresh. After
  // spins 1, 2 and 3, a second spin 3 clears all three and is then kept alone.
  if (!_spins.empty() && !isOfThisStage(*_spins.back().Run)) _spins.clear();
  _spins.push_back({run.CloneWithItsPast(), seed, stake});
}

std::int64_t StageMemory::TakenBy(const platform::Guid& robber) const {
  std::int64_t sum = 0;
  for (const Spin& spin : _spins) {
    if (const std::int64_t* const coins = spin.Taken.Find(robber)) sum += *coins;
  }
  return sum;
}

std::int64_t StageMemory::PlayAgainWithout(const platform::Guid& symbol, const Player& player) const {
  const auto container = _trials.GetContainerScope();
  std::int64_t sum = 0;
  for (const Spin& spin : _spins) {
    sum += container->PlaySpinWithout(symbol, spin.Seed, player, *spin.Run, spin.Stake);
  }
  return sum;
}

std::vector<std::int64_t> StageMemory::PlayAnew(const Player& player, const std::function<void(Game&)>& change) const {
  constexpr std::int32_t Times = 60;
  std::vector<std::int32_t> seeds(Times);
  std::iota(seeds.begin(), seeds.end(), 1);
  std::vector<std::int64_t> stages(Times, CoinsOfForgottenSpins());
  for (const Spin& spin : _spins) {
    // The change is made to a copy, so that the remembered run stays as it was for later replays.
    const platform::Ref<Game> changed = spin.Run->CloneWithItsPast();
    change(*changed);
    const auto play = [&](LightWeightSpinContainer& container, std::int32_t seed) {
      return container.PlaySpin(seed, player, *changed, spin.Stake);
    };
    // Element i adds up the gains of seed i + 1 over all spins, so each element is one try of the
    // whole stage.
    std::ranges::transform(stages, _trials.Try(seeds, play), stages.begin(), std::plus());
  }
  return stages;
}

std::vector<std::int64_t> StageMemory::PlayLastSpinAnew(const Player& player) const {
  constexpr std::int32_t Times = 100;
  std::vector<std::int32_t> seeds(Times);
  std::iota(seeds.begin(), seeds.end(), 0);
  const Spin& last = _spins.back();
  return _trials.Try(seeds, [&](LightWeightSpinContainer& container, std::int32_t seed) {
    return container.PlaySpin(seed, player, *last.Run, last.Stake);
  });
}

std::int64_t StageMemory::CoinsOfForgottenSpins() const {
  const Spin& first = _spins.front();
  const GameStageData& stage = first.Run->StageData;
  return stage.CurrentStageSpinNumber > first.Stake ? stage.Balance : 0;
}

}  // namespace engine

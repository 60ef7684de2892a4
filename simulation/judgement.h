// How a simulated player rates its choices: by their looks, or by trying them on copies of the run.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <random>
#include <vector>

#include "simulation/trial_engine.h"

namespace engine {

enum class PlayerKind {
  Random,  // chooses at random
  Greedy,  // chooses the rarest, and among those the one that pays most at first sight
  Ahead,   // tries each choice on copies of the run, for eight spins or as many as the run has left
};

struct Habits {
  PlayerKind Kind = PlayerKind::Greedy;
  // For the run's record; it takes longer than everything else that a greedy player does.
  bool DoesJudgeLastSpins = false;
};

struct Choice {
  double Looks = 0;
  std::function<void(const GameContext&)> Change;  // the effect of the choice on the run
  std::function<void()> Do;
};

class Judgement {
 public:
  Judgement(TrialEngine& engine, const Habits& habits, std::uint32_t seed)
      : _engine(engine), _habits(habits), _dice(seed) {}

  std::size_t Choose(const std::vector<Choice>& choices);
  double Looks(const IEntityMetadataReferences& thing);
  // Returns the entities with the best looks, or those with the worst.
  std::vector<InstanceId> Select(std::vector<InstanceId> ids, bool isForGood, std::int32_t amount);

  // All random choices of the player are drawn here, so that they depend only on one seed.
  std::size_t Draw(std::size_t count) { return _dice() % count; }
  std::int32_t DrawSeed() { return static_cast<std::int32_t>(Draw(1'000'000'000)); }

 private:
  int SpinsOfStage() const;  // 0 if the stage is already paid
  int SpinsAhead() const;

  TrialEngine& _engine;
  Habits _habits;
  std::mt19937 _dice;
  // Cached, because some values are random and must be the same in all comparisons.
  std::map<std::pair<platform::Guid, bool>, double> _looks;
};

}  // namespace engine

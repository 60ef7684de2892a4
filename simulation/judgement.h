// How a simulated player weighs what could be done: by its looks, or by trying it out on copies of the run.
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
  Random,  // draws
  Greedy,  // takes the rarest, then what pays best at first sight
  Ahead,   // tries each possibility out on copies of the run, eight spins forward, or as many as the run has left
};

struct Habits {
  PlayerKind Kind = PlayerKind::Greedy;
  bool DoesJudgeLastSpins = false;  // for the record, which takes longer than all else that the greedy do
};

struct Choice {
  double Looks = 0;
  std::function<void(const GameContext&)> Change;  // that it makes in the run
  std::function<void()> Do;
};

class Judgement {
 public:
  Judgement(TrialEngine& engine, const Habits& habits, std::uint32_t seed)
      : _engine(engine), _habits(habits), _dice(seed) {}

  std::size_t Choose(const std::vector<Choice>& choices);
  double Looks(const IEntityMetadataReferences& thing);
  // The best looking first, or the worst.
  std::vector<InstanceId> Select(std::vector<InstanceId> ids, bool isForGood, std::int32_t amount);

  // All that the player leaves to chance is drawn here, so that one seed decides it.
  std::size_t Draw(std::size_t count) { return _dice() % count; }
  std::int32_t DrawSeed() { return static_cast<std::int32_t>(Draw(1'000'000'000)); }

 private:
  int SpinsOfStage() const;  // none once it is paid
  int SpinsAhead() const;

  TrialEngine& _engine;
  Habits _habits;
  std::mt19937 _dice;
  std::map<std::pair<platform::Guid, bool>, double> _looks;  // some values are drawn, so once for all comparisons
};

}  // namespace engine

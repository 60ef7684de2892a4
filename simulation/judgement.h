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
  // Looks twice as far, but pays the stage first, weighs also the answers to questions, and gives back what brings
  // little. People who read their cards do as well.
  Thorough,
};

enum class Stakes {
  None,
  LastSpins,  // the last two or three of a stage at once
  Highest,    // each time
};

struct Habits {
  PlayerKind Kind = PlayerKind::Greedy;
  engine::Stakes Stakes = engine::Stakes::None;
  double Earns = 1;           // times what such a player earns, in relation to tolls
  bool DoesUseRelics = true;  // by hand, whenever they are ready
  int StagesBeyondTheLast = 0;
  bool DoesBet = false;                       // on what looks safest
  bool DoesReroll = false;                    // pickers that offer nothing but Common symbols
  int Patience = 0;                           // so many of those are skipped in a row, for the luck that it brings
  std::optional<int> StageWithoutPicks = {};  // in which all symbols are skipped, counted from 0
  bool DoesJudgeLastSpins = false;  // and the ones before, which takes longer than all else that the greedy do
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
  // What each is worth, in no unit.
  std::vector<double> Judge(const std::vector<Choice>& choices);
  double Looks(const IEntityMetadataReferences& thing);
  // The best looking first, or the worst.
  std::vector<InstanceId> Select(std::vector<InstanceId> ids, bool isForGood, std::int32_t amount);

  // None once it is paid.
  int SpinsOfStage() const;
  double ChanceToPayIn(
      int spins, std::int32_t seed,
      platform::FunctionRef<void(const GameContext&)> change = [](const GameContext&) {}) const;

  // All that the player leaves to chance is drawn here, so that one seed decides it.
  std::size_t Draw(std::size_t count) { return _dice() % count; }
  std::int32_t DrawSeed() { return static_cast<std::int32_t>(Draw(1'000'000'000)); }

 private:
  int SpinsAhead() const;

  TrialEngine& _engine;
  Habits _habits;
  std::mt19937 _dice;
  std::map<std::pair<platform::Guid, bool>, double> _looks;  // some values are drawn, so once for all comparisons
};

}  // namespace engine

// Simulated players who answer all questions of a run, each in a different way. They never revive, pay gems or watch
// adverts. At question marks they decline if they can, and otherwise answer at random.
#pragma once

#include <vector>

#include "simulation/judgement.h"
#include "simulation/run_answers.h"
#include "simulation/trial_engine.h"

namespace engine {

class IGameInputState;
struct EntityPickInputState;

struct RunRecord {
  int StagesCompleted = 0;
  bool IsWon = false;

  // The last spin of a stage that was not paid before it.
  struct LastSpin {
    double Chance = 0;  // the share of random seeds with which the spin pays for the stage
    bool IsPaid = false;
  };
  std::vector<LastSpin> LastSpins;
};

class RunPlayer {
 public:
  RunPlayer(TrialEngine& engine, const Habits& habits, std::uint32_t seed)
      : _engine(engine), _habits(habits), _judgement(engine, habits, seed) {}

  // Plays the current run to its end.
  RunRecord Play();
  // Plays until the run is lost, or until this many stages are completed.
  void PlayStages(int stages);
  // The same, but also stops at an input state for which `isWanted` returns true. Returns whether this has happened.
  bool PlayUntil(platform::FunctionRef<bool(const IGameInputState&)> isWanted, int stages);

 private:
  using Answers = std::vector<RunAnswer>;

  void Answer(const IGameInputState& state);
  void AnswerPreSpin(const Answers& answers);
  void AnswerPicker(const EntityPickInputState& state, Answers answers);

  bool TryToRemove(const Answers& answers);
  bool TryToUseRelic(const Answers& answers);

  // One of those whose worth can be judged.
  void GiveTheBest(const Answers& answers);
  void AddChoices(const RunAnswer& answer, std::vector<Choice>& choices);

  std::vector<InstanceId> SymbolsFor(const RunAnswer& answer, std::int32_t amount);
  void Give(const RunAnswer& answer) { Give(answer, SymbolsFor(answer, answer.Symbols.Amount)); }
  void Give(const RunAnswer& answer, const std::vector<InstanceId>& symbols);

  TrialEngine& _engine;
  Habits _habits;
  Judgement _judgement;
  RunRecord _record;
  std::int32_t _removedBeforeSpin = -1;
  std::int32_t _usedBeforeSpin = -1;
};

}  // namespace engine

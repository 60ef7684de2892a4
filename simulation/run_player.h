// Simulated players who answer all questions of a run, each in a different way. They never revive, pay gems or watch
// adverts. At question marks they decline if they can, and otherwise answer at random.
#pragma once

#include <vector>

#include "simulation/judgement.h"
#include "simulation/trial_engine.h"

namespace engine {

struct BoostSymbolInstancesInputState;
struct DuplicateSymbolInstanceInputState;
struct EntityPickInputState;
class IGameInputState;
struct InGameShopInputState;
struct QuestionMarkInputState;
struct ReplaceSymbolsInputState;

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
      : _engine(engine), _api(*engine.Api), _habits(habits), _judgement(engine, habits, seed) {}

  // Plays the current run to its end.
  RunRecord Play();
  // Plays until the run is lost, or until this many stages are completed.
  void PlayStages(int stages);
  // The same, but also stops at an input state for which `isWanted` returns true. Returns whether this has happened.
  bool PlayUntil(platform::FunctionRef<bool(const IGameInputState&)> isWanted, int stages);

 private:
  void Answer(const IGameInputState& state);
  void AnswerPreSpin();
  void AnswerPicker(const EntityPickInputState& state);
  void AnswerShop(const InGameShopInputState& state);
  void AnswerReplacement(const ReplaceSymbolsInputState& state);
  void AnswerQuestionMark(const QuestionMarkInputState& state);

  std::int64_t CountOwnSymbols();
  bool TryToRemove();
  bool TryToUseRelic();
  void AddUpgrade(const InGameShopInputState& state, std::vector<Choice>& choices);
  void AddPacks(const InGameShopInputState& state, std::vector<Choice>& choices);

  template <class Response>
  void Send(Reply<Response> request);

  TrialEngine& _engine;
  GameApi& _api;
  Habits _habits;
  Judgement _judgement;
  RunRecord _record;
  std::int32_t _removedBeforeSpin = -1;
  std::int32_t _usedBeforeSpin = -1;
};

}  // namespace engine

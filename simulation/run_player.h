// Players who answer whatever a run asks, each in a way of its own. None of them revives, pays gems or watches an
// advert. They decline what strangers offer if they can, and else answer them at random.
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

  // One that decided a stage.
  struct LastSpin {
    double Chance = 0;  // of fair deals that pay the stage
    bool IsPaid = false;
  };
  std::vector<LastSpin> LastSpins;
};

class RunPlayer {
 public:
  RunPlayer(TrialEngine& engine, const Habits& habits, std::uint32_t seed)
      : _engine(engine), _api(*engine.Api), _habits(habits), _judgement(engine, habits, seed) {}

  // The run that the player is in, to its end.
  RunRecord Play();
  // Until it is lost, or so many stages are completed.
  void PlayStages(int stages);
  // The same, but answers whether it has stopped before a state that is wanted.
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

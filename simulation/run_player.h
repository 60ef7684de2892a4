// Players who answer whatever a run asks, each in a way of its own. None of them bets, revives, pays gems or
// watches an advert, and most answer questions at random.
#pragma once

#include <map>

#include "simulation/judgement.h"
#include "simulation/trial_engine.h"

namespace engine {

class BoosterPackMetadata;
struct BoostSymbolInstancesInputState;
struct DuplicateSymbolInstanceInputState;
struct EntityPickInputState;
class IGameInputState;
struct InGameShopInputState;
struct PreSpinInputState;
struct QuestionMarkInputState;
struct ReplaceSymbolsInputState;

// How close a stage was.
struct StageRecord {
  int SpinsToSpare = 0;
  double Tolls = 0;  // that all of its spins would have gathered, had they gone on like those that were needed
  double CoinsASpin = 0;
  double FirstSpin = 0;     // tolls that it has paid
  double BestSpin = 0;      // the same
  double LastLeap = 0;      // how many times the best spin before it the stage's last possible one has brought
  double LeastHope = 1;     // the lowest chance to pay it that its last two spins had, if they were needed
  double HopeWithTwo = 1;   // what is left of it before the last spin but one
  int PagesAfter = 0;       // of cards to pick from, between its last spin and the next stage's first
  int PagesAfterASpin = 0;  // that was not its last: the most of them
  int Surplus = 0;          // symbols for which its board had no room then
  double MostByOne = 0;     // of its coins, the share that one symbol or relic has paid
};

struct RunRecord {
  HeroType Hero = HeroType::StartingHero;
  platform::Guid World;
  int StagesCompleted = 0;
  bool IsWon = false;
  int StagesBeyondTheLast = 0;
  std::vector<StageRecord> Stages;  // the last may be lost

  // Last spins that would pay the stage in 60 to 90% of fair deals: how many would have and how many did.
  double FairlyPaid = 0;
  int ActuallyPaid = 0;

  struct Offer {
    std::string Symbol;
    bool IsBest = false;
  };
  std::vector<Offer> Offers;  // as a player who looks ahead has judged them

  int LatePicks = 0;
  int PoorLatePicks = 0;  // that offer nothing but Common symbols as they come

  // What the best card of each page of symbols adds to the next spin, in shares of it, for who tries them all out.
  std::map<int, std::vector<double>> BestCards;  // by the stages behind

  // Of who reads the cards: each symbol that is picked, and each visit to the stall.
  struct Gain {
    int StagesBehind = 0;
    double Growth = 1;  // times what a spin brought before
    double Purchases = 0;
    double Marks = 0;  // that were there to spend
  };
  std::vector<Gain> Picks;
  std::vector<Gain> StallVisits;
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
  void AnswerPreSpin(const PreSpinInputState& state);
  void AnswerPicker(const EntityPickInputState& state);
  void AnswerShop(const InGameShopInputState& state);
  void AnswerReplacement(const ReplaceSymbolsInputState& state);
  double GainOfASpin(platform::FunctionRef<void(const GameContext&)> change = [](const GameContext&) {});
  void NotePage(const EntityPickInputState& symbols);
  void NotePagesBeforeSpin();
  bool IsPoor(const EntityPickInputState& picker);
  double GrowthByBestCard(const EntityPickInputState& picker);
  bool WantsToSkip(const EntityPickInputState& picker);
  bool CanReroll(const EntityPickInputState& picker);
  void AnswerQuestionMark(const QuestionMarkInputState& state);
  double WorthOfAnswer(std::int32_t answer, const TrialEngine::Moment& here, std::int32_t seed);

  std::int32_t StakeOf(const PreSpinInputState& state);
  void NoteHowCloseTheStageIs(std::int32_t stage, double hope, std::int64_t balanceBefore);
  std::int64_t CountOwnSymbols();
  bool TryToRemove();
  bool TryToUseRelic();
  void AddUpgrade(const InGameShopInputState& state, std::vector<Choice>& choices);
  void AddPacks(const InGameShopInputState& state, std::vector<Choice>& choices);
  std::vector<InstanceId> BestToBoost(const BoosterPackMetadata& pack);

  template <class Response>
  void Send(Reply<Response> request);

  TrialEngine& _engine;
  GameApi& _api;
  Habits _habits;
  Judgement _judgement;
  RunRecord _record;
  std::int32_t _removedBeforeSpin = -1;
  std::int32_t _usedBeforeSpin = -1;
  int _pagesSinceSpin = 0;
  std::optional<RunRecord::Gain> _stallVisit;  // its growth is still what a spin has brought before
};

}  // namespace engine

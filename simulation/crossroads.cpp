#include "simulation/crossroads.h"

#include <algorithm>

#include "engine/api/forecast.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "platform/core/visit_records.h"

namespace engine {

using platform::As;

namespace {

class Crossroads {
 public:
  Crossroads(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed)
      : _engine(engine), _habits(setUp.Habits), _dice(seed), _player(engine, setUp.Habits, seed) {
    BeginSingleRun(engine, setUp, seed);
    _stages = engine.Content().GetWorldById(engine.Game().WorldId)->TargetStagesToComplete;
  }

  bool Reach(platform::FunctionRef<bool(const IGameInputState&)> isWanted) {
    if (!_player.PlayUntil(isWanted, _stages)) return false;
    _here = _engine.Remember();
    _luck = _dice();
    return true;
  }

  // How many stages the run completes on average, if it goes on so.
  double StagesAfter(platform::FunctionRef<void()> step) {
    constexpr std::uint32_t tries = 8;
    double stages = 0;
    for (std::uint32_t i = 0; i < tries; ++i) {
      _engine.ReturnTo(_here, static_cast<std::int32_t>((_luck + 7919 * i) % 1'000'000'000));
      step();
      RunPlayer(_engine, _habits, _luck + i).PlayStages(_stages);
      stages += _engine.Game().GameSessionData.StagesCompleted;
    }
    return stages / tries;
  }

  // How often the next stage is paid, if the run goes on so.
  double ChanceToPayAfter(platform::FunctionRef<void()> step) {
    constexpr std::uint32_t tries = 8;
    double paid = 0;
    for (std::uint32_t i = 0; i < tries; ++i) {
      _engine.ReturnTo(_here, static_cast<std::int32_t>((_luck + 7919 * i) % 1'000'000'000));
      const int next = _engine.Game().GameSessionData.StagesCompleted + 1;
      step();
      RunPlayer(_engine, _habits, _luck + i).PlayStages(next);
      paid += _engine.Game().GameSessionData.StagesCompleted == next;
    }
    return paid / tries;
  }

  void GoOn(platform::FunctionRef<void()> step) {
    _engine.ReturnTo(_here, static_cast<std::int32_t>(_dice() % 1'000'000'000));
    step();
  }

  std::size_t Draw(std::size_t count) { return _dice() % count; }

 private:
  TrialEngine& _engine;
  Habits _habits;
  std::mt19937 _dice;
  RunPlayer _player;
  int _stages = 0;
  TrialEngine::Moment _here;
  std::uint32_t _luck = 0;
};

}  // namespace

std::vector<AnswerTrial> TryAllAnswers(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed) {
  Crossroads crossroads(engine, setUp, seed);
  std::vector<AnswerTrial> trials;
  std::vector<std::int32_t> answers;
  const auto hasChoice = [&](const IGameInputState& state) {
    const auto question = As<const QuestionMarkInputState>(state);
    if (question) answers = engine.AnswersTo(*question);
    if (!question || answers.size() < 2) return false;
    trials.push_back({question->QuestionMarkMetadataId, {}});
    return true;
  };
  while (crossroads.Reach(hasChoice)) {
    const auto give = [&](std::int32_t answer) { engine(engine.Api->PerformQuestionMarkChoice({answer})); };
    for (const std::int32_t answer : answers) {
      trials.back().StagesByAnswer[answer] = crossroads.StagesAfter([&] { give(answer); });
    }
    crossroads.GoOn([&] { give(answers[crossroads.Draw(answers.size())]); });
  }
  return trials;
}

std::vector<BetTrial> TryBets(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed,
                              const std::vector<platform::Guid>& bets) {
  Crossroads crossroads(engine, setUp, seed);
  std::vector<BetTrial> trials;
  std::vector<std::int32_t> answers;
  platform::Guid bet;
  const auto isBet = [&](const IGameInputState& state) {
    const auto question = As<const QuestionMarkInputState>(state);
    if (!question) return false;
    bet = question->QuestionMarkMetadataId;
    answers = engine.AnswersTo(*question);
    return answers.size() > 1 && std::ranges::count(bets, bet) > 0;
  };
  const auto give = [&](std::int32_t answer) { engine(engine.Api->PerformQuestionMarkChoice({answer})); };
  const auto nextToll = [&] {
    return static_cast<double>(GetToll(engine.Context(), engine.Game().GameSessionData.StagesCompleted).Coins);
  };
  while (crossroads.Reach(isBet)) {
    const int stagesBehind = engine.Game().GameSessionData.StagesCompleted;
    const double usual = nextToll(), sure = crossroads.ChanceToPayAfter([&] { give(answers.back()); }),
                 surely = crossroads.StagesAfter([&] { give(answers.back()); });
    for (std::size_t i = 0; i + 1 < answers.size(); ++i) {
      BetTrial& trial = trials.emplace_back(bet, answers[i], stagesBehind);
      trial.ChanceToPay = sure;
      const auto accept = [&] {
        give(answers[i]);
        trial.Toll = nextToll() / usual;
      };
      trial.ChanceToWin = crossroads.ChanceToPayAfter(accept);
      trial.StagesBrought = crossroads.StagesAfter(accept) - surely;
    }
    crossroads.GoOn([&] { give(answers.back()); });
  }
  return trials;
}

std::vector<StakeTrial> TryStakes(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed) {
  Crossroads crossroads(engine, setUp, seed);
  std::vector<StakeTrial> trials;
  const auto isNearTheEnd = [&](const IGameInputState& state) {
    const auto spin = As<const PreSpinInputState>(state);
    const std::int32_t left = engine.Game().StageData.RemainingStageSpins;
    return spin && left > 1 && std::ranges::count(spin->SpinInvestmentOptions, left) > 0;
  };
  while (crossroads.Reach(isNearTheEnd)) {
    const std::int32_t left = engine.Game().StageData.RemainingStageSpins;
    const auto stake = [&](std::int32_t spins) { engine(engine.Api->Spin({spins})); };
    StakeTrial& trial = trials.emplace_back();
    trial.ChanceToPay = engine.ChanceToPayStage(std::vector<std::int32_t>(static_cast<std::size_t>(left), 1),
                                                /*tries=*/50, static_cast<std::int32_t>(seed));
    trial.StagesBrought = crossroads.StagesAfter([&] { stake(left); }) - crossroads.StagesAfter([&] { stake(1); });
    crossroads.GoOn([&] { stake(1); });
  }
  return trials;
}

std::vector<RelicTrial> TryRelics(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed) {
  Crossroads crossroads(engine, setUp, seed);
  std::vector<RelicTrial> trials;
  const auto isRelicPicker = [](const IGameInputState& state) {
    const auto picker = As<const EntityPickInputState>(state);
    return picker && picker->PickMetadata->EntityType() == EntityType::Relic;
  };
  const auto take = [&](std::optional<platform::Guid> relic) {
    auto& picker = *As<EntityPickInputState>(engine.Game().InputQueue.CurrentState());
    const auto rules = platform::Make<RelicPickEventMetadata>(*As<const RelicPickEventMetadata>(picker.PickMetadata));
    rules->IsSkippable = true;
    picker.PickMetadata = rules;
    if (relic) picker.EntityMetadataReferencesList = {platform::Make<RelicMetadataReferences>(*relic)};
    engine(engine.Api->PickEntity({relic ? PickActionType::Pick : PickActionType::Skip, 0}));
  };
  while (crossroads.Reach(isRelicPicker)) {
    const auto offers =
        As<const EntityPickInputState>(engine.Game().InputQueue.CurrentState())->EntityMetadataReferencesList;
    const int stagesBehind = engine.Game().GameSessionData.StagesCompleted;
    const double without = crossroads.StagesAfter([&] { take({}); });
    for (const auto& offer : offers) {
      const platform::Guid relic = offer->EntityId();
      trials.push_back({relic, stagesBehind, crossroads.StagesAfter([&] { take(relic); }) - without});
    }
    const platform::Guid relic = offers.at(crossroads.Draw(offers.size()))->EntityId();
    crossroads.GoOn([&] { take(relic); });
  }
  return trials;
}

std::map<int, std::vector<RarityType>> TryLuck(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed) {
  std::map<int, std::vector<RarityType>> offers;
  BeginSingleRun(engine, setUp, seed);
  const auto isLate = [&](const IGameInputState& state) {
    return platform::Is<PreSpinInputState>(state) && engine.Game().GameSessionData.StagesCompleted == 7;
  };
  if (!RunPlayer(engine, setUp.Habits, seed).PlayUntil(isLate, /*stages=*/8)) return offers;
  for (const int luck : {1, 2, 3, 5}) {
    engine.Game().PickerLuckData = {.BaseLuckBonus = static_cast<float>(luck - 1)};
    for (int i = 0; i < 10; ++i) {
      const auto picker = EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(3).Build(engine.Context());
      for (const auto& offer : engine.Get<EntityPickerService>().GeneratePicks(engine.Context(), *picker)) {
        offers[luck].push_back(engine.Content().GetAnyEntityById(offer->EntityId())->Rarity);
      }
    }
  }
  return offers;
}

}  // namespace engine

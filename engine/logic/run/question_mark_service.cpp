#include "engine/logic/run/question_mark_service.h"

#include <fmt/format.h>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/context.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/logic/nodes/actions/payments.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/logic/nodes/values/run_numbers.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/core/visit_records.h"

namespace engine {

using platform::Exception;
using platform::Ptr;

namespace {

void HandleRegularOption(const IGameContext& context, const QuestionMarkMetadata& event, std::int32_t index) {
  if (index < 0 || index >= std::ssize(event.Options)) {
    throw Exception(fmt::format("Selected option is invalid {0} Question Mark ID: {1}", index, event.Id.ToString()));
  }
  const IQuestionMarkOptionMetadata& option = *event.Options[static_cast<std::size_t>(index)];
  if (!option.IsChoiceEligible(context)) {
    throw Exception(
        fmt::format("Selected option is not eligible {0} Question Mark ID: {1}", index, event.Id.ToString()));
  }
  option.PerformChoice(context);
}

int RepetitionsOfRvOption(const QuestionMarkMetadata& event) {
  if (event.RvOptionType == QuestionMarkRvOptionType::RvClaimAll) return 1;
  if (event.RvOptionType == QuestionMarkRvOptionType::RvClaimDouble) return 2;
  throw Exception(fmt::format("Unhandled RV option of type {0} for Question Mark ID: {1}",
                              platform::ToString(event.RvOptionType), event.Id.ToString()));
}

// What has been agreed for the rest of the run can't be agreed again: its gift would come without its price.
bool IsInForce(const IGameContext& context, const QuestionMarkMetadata& event) {
  return platform::Holds<ActivateGameModifierAction>(event, [&](const ActivateGameModifierAction& agreement) {
    return !agreement.Modifier->Id.IsEmpty() && context.Game()->ActiveModifiers.IsActive(*agreement.Modifier);
  });
}

template <class Gift>
bool OffersInVain(const IGameContext& context, const QuestionMarkMetadata& event) {
  return platform::Holds<Gift>(event, [&](const Gift& gift) { return !gift.IsActionEligible(context); });
}

bool TakesSpins(const platform::Object& agreement) {
  return platform::Holds<NumericValueGameModifier>(agreement, [](const NumericValueGameModifier& change) {
    return change.Type == NumericParameterType::StageSpinAmount && change.ToAdd < 0;
  });
}

// Two who take spins of the same stage could leave it none.
bool WouldTakeTheLastSpin(const IGameContext& context, const QuestionMarkMetadata& event) {
  return TakesSpins(event) &&
         std::ranges::any_of(context.Game()->ActiveModifiers.GetAll<TemporalStageGameModifier>(), TakesSpins);
}

// One without spins to give can't pay with them, and one that has no more than it would be left with would pay nothing.
// Of a single spin, none is ever to spare.
bool IsNextStageTooShort(const IGameContext& context, const QuestionMarkMetadata& event) {
  const auto next = GetStageMetadata(context, 1);
  if (!next) return false;
  const auto spins = static_cast<float>(next->GetModifiedSpinAmount(context));
  const auto isAny = [](const SpinsLeftValueProvider&) { return true; };
  if (spins <= 1 && platform::Holds<SpinsLeftValueProvider>(event, isAny)) return true;
  return platform::Holds<NumericValueGameModifier>(event, [&](const NumericValueGameModifier& change) {
    if (change.Type == NumericParameterType::StageSpinAmount) return change.ToAdd < 0 && spins + change.ToAdd < 1;
    return change.Type == NumericParameterType::CurrentStageAbsoluteSpinAmount && change.ToAdd >= spins;
  });
}

// Whoever would give what the run has forsworn could give nothing that comes with it either.
bool HasNoBusinessHere(const IGameContext& context, const QuestionMarkMetadata& event) {
  return IsInForce(context, event) || WouldTakeTheLastSpin(context, event) || IsNextStageTooShort(context, event) ||
         OffersInVain<AddRerollTokens>(context, event) || OffersInVain<AddRemoveTokensAction>(context, event);
}

// How much of the next toll the run would gather at the pace of the stage that it has just paid. Nobody has a lead on
// the tolls beyond a world's last stage.
float TollsInReach(const IGameContext& context) {
  const auto next = GetStageMetadata(context, 1);
  const GameStageData& paid = context.Game()->StageData;
  if (!next || paid.CurrentStageSpinNumber == 0 || context.Game()->WorldData.IsEndlessMode) return 0;
  const float perSpin = static_cast<float>(paid.Balance) / static_cast<float>(paid.CurrentStageSpinNumber);
  const auto spins = static_cast<float>(next->GetModifiedSpinAmount(context));
  return spins * perSpin / static_cast<float>(next->GetModifiedCost(context));
}

}  // namespace

bool QuestionMarkEventService::IsBet(const QuestionMarkMetadata& event) const {
  return std::ranges::count(_content.GameConfig().QuestionMarkConfig->Bets, event.Id) > 0;
}

bool QuestionMarkEventService::IsPledge(const QuestionMarkMetadata& event) const {
  return std::ranges::count(_content.GameConfig().QuestionMarkConfig->Pledges, event.Id) > 0;
}

bool QuestionMarkEventService::CanBeDrawn(const IGameContext& context, const QuestionMarkMetadata& event) const {
  return !event.IsOnCooldown(context) && event.IsEligible(context) && !HasNoBusinessHere(context, event);
}

bool QuestionMarkEventService::HasBetFor(const IGameContext& context) const {
  const QuestionMarkConfig& config = *_content.GameConfig().QuestionMarkConfig;
  const Game& run = *context.Game();
  const bool isLastStageNext =
      run.GameSessionData.StagesCompleted + 1 == _content.GetWorldById(run.WorldId)->TargetStagesToComplete;
  const float least = isLastStageNext ? config.AheadFrom : config.FarAheadFrom;
  return TollsInReach(context) >= least && std::ranges::any_of(config.Bets, [&](const auto& id) {
           return CanBeDrawn(context, *_content.GetQuestionMarkEventById(id));
         });
}

std::vector<Ptr<const QuestionMarkMetadata>> QuestionMarkEventService::PledgesFor(const IGameContext& context) const {
  std::vector<Ptr<const QuestionMarkMetadata>> pledges;
  for (const auto& [id, event] : _content.QuestionMarkEvents()) {
    if (IsPledge(*event) && CanBeDrawn(context, *event)) pledges.push_back(event);
  }
  return pledges;
}

bool QuestionMarkEventService::HasPledgeFor(const IGameContext& context) const {
  const Game& run = *context.Game();
  const bool isBehind = TollsInReach(context) < _content.GameConfig().QuestionMarkConfig->BehindBelow;
  // In a race nobody is helped.
  const bool canBeHelped = run.IsStandardGame(_content) && !run.WorldData.IsEndlessMode;
  return isBehind && canBeHelped && !PledgesFor(context).empty();
}

void QuestionMarkEventService::OfferPledge(const IGameContext& context) {
  Queue(context, *_random.PickOne(PledgesFor(context)));
}

void QuestionMarkEventService::StartNewQuestionMarkEvent(const IGameContext& context) {
  Queue(context, *DrawEvent(context));
}

void QuestionMarkEventService::Queue(const IGameContext& context, const QuestionMarkMetadata& event) {
  Game& game = *context.Game();
  const auto state = platform::Make<QuestionMarkInputState>();
  state->QuestionMarkMetadataId = event.Id;
  state->HasRvOption = event.RvOptionType != QuestionMarkRvOptionType::None &&
                       !game.InGameRvData.QuestionMarkRvCooldown.IsInCooldown(_timeUtils.GetCurrentUtcDateTime());
  game.InputQueue.AddNewInputState(state, /*isFirst=*/false);
}

void QuestionMarkEventService::HandleQuestionMarkEventSelection(const IGameContext& context,
                                                                const QuestionMarkInputState& state,
                                                                std::int32_t optionIndex) {
  const QuestionMarkMetadata& event = *_content.GetQuestionMarkEventById(state.QuestionMarkMetadataId);
  if (optionIndex == RvWatchedIndex) {
    HandleRvOption(context, event, state.HasRvOption);
  } else {
    HandleRegularOption(context, event, optionIndex);
    if (IsBet(event)) {
      const bool isDeclined =
          platform::Is<QuestionMarkSkipOptionMetadata>(*event.Options[static_cast<std::size_t>(optionIndex)]);
      // Whoever bets stakes the pick for spare spins.
      if (!isDeclined) context.Game()->SymbolPickData.PicksForSpareSpins.clear();
      context.Game()->StageData.IsBetDue = false;
    }
  }
  if (event.Cooldown) context.Player()->Cooldown.SetCooldown(context, event.Id, *event.Cooldown);
}

Ptr<const QuestionMarkMetadata> QuestionMarkEventService::DrawEvent(const IGameContext& context) {
  const QuestionMarkConfig& config = *_content.GameConfig().QuestionMarkConfig;
  const bool meetsBets = !config.Bets.empty() && TollsInReach(context) >= config.AheadFrom;
  std::vector<Ptr<const QuestionMarkMetadata>> pool, others;
  for (const auto& [id, event] : _content.QuestionMarkEvents()) {
    if (!IsPledge(*event) && CanBeDrawn(context, *event)) (IsBet(*event) == meetsBets ? pool : others).push_back(event);
  }
  if (pool.empty()) pool = std::move(others);
  if (!pool.empty()) return _random.PickRandom(pool, 1).front();

  // Each of the fallbacks draws a lot, and the lowest wins.
  Ptr<const QuestionMarkMetadata> winner;
  float lowest = std::numeric_limits<float>::infinity();
  for (const platform::Guid& id : config.FallbackPool) {
    const auto event = _content.GetQuestionMarkEventById(id);
    constexpr float BehindAllOthers = 2;
    if (const float lot = _random.Next() + (HasNoBusinessHere(context, *event) ? BehindAllOthers : 0); lot < lowest) {
      lowest = lot;
      winner = event;
    }
  }
  return winner;
}

void QuestionMarkEventService::HandleRvOption(const IGameContext& context, const QuestionMarkMetadata& event,
                                              bool isOffered) {
  if (event.RvOptionType == QuestionMarkRvOptionType::None) {
    throw Exception("RV option is not eligible for Question Mark ID: " + event.Id.ToString());
  }
  if (!isOffered) {
    throw Exception("RV input state flagged as not eligible for Question Mark ID: " + event.Id.ToString());
  }

  const int repetitions = RepetitionsOfRvOption(event);
  for (const auto& option : event.Options) {
    if (!option->IsChoiceEligible(context)) continue;
    for (int i = 0; i < repetitions; ++i) option->PerformChoice(context);
  }
  context.Game()->InGameRvData.QuestionMarkRvCooldown.TriggerCooldown(
      _timeUtils.GetCurrentUtcDateTime(), _content.GameConfig().QuestionMarkConfig->RvOfferCooldownTime);
}

}  // namespace engine

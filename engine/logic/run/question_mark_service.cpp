/*
 * Asks the question mark of a stage and applies the answer. StartNewQuestionMarkEvent draws an
 * event and queues a question that holds only the event's ID and whether the advert is offered.
 * HandleQuestionMarkEventSelection later finds the event again by that ID and performs either the
 * chosen option or, for the advert, all eligible options. Two cooldowns are kept apart: one for
 * each event on the player, and one for the advert offer on the game.
 */
#include "engine/logic/run/question_mark_service.h"

#include <fmt/format.h>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/contracts/context.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::Exception;
using platform::Ptr;

namespace {

void HandleRegularOption(const IGameContext& context, const QuestionMarkMetadata& event, std::int32_t index) {
  // The range is checked before the cast below, because a negative index would turn into a huge
  // unsigned one.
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

// How often each eligible option is performed when the advert was watched. An unknown type throws,
// and the caller asks before it performs anything.
int RepetitionsOfRvOption(const QuestionMarkMetadata& event) {
  if (event.RvOptionType == QuestionMarkRvOptionType::RvClaimAll) return 1;
  if (event.RvOptionType == QuestionMarkRvOptionType::RvClaimDouble) return 2;
  throw Exception(fmt::format("Unhandled RV option of type {0} for Question Mark ID: {1}",
                              platform::ToString(event.RvOptionType), event.Id.ToString()));
}

}  // namespace

void QuestionMarkEventService::StartNewQuestionMarkEvent(const IGameContext& context) {
  Game& game = *context.Game();
  const QuestionMarkMetadata& event = *DrawEvent(context);
  const auto state = platform::Make<QuestionMarkInputState>();
  state->QuestionMarkMetadataId = event.Id;
  // Whether the advert is offered is settled now and stored. The answer is judged by this flag, so
  // it does not matter if the cooldown changes while the question waits.
  state->HasRvOption = event.RvOptionType != QuestionMarkRvOptionType::None &&
                       !game.InGameRvData.QuestionMarkRvCooldown.IsInCooldown(_timeUtils.GetCurrentUtcDateTime());
  game.InputQueue.AddNewInputState(state, /*isFirst=*/false);
}

void QuestionMarkEventService::HandleQuestionMarkEventSelection(const IGameContext& context,
                                                                const QuestionMarkInputState& state,
                                                                std::int32_t optionIndex) {
  const QuestionMarkMetadata& event = *_content.GetQuestionMarkEventById(state.QuestionMarkMetadataId);
  // The advert's index must be tested first, because HandleRegularOption would reject it as out of
  // range.
  if (optionIndex == RvWatchedIndex) {
    HandleRvOption(context, event, state.HasRvOption);
  } else {
    HandleRegularOption(context, event, optionIndex);
  }
  // Comes after the answer has been carried out, so an answer that throws does not put the event
  // on cooldown.
  if (event.Cooldown) context.Player()->Cooldown.SetCooldown(context, event.Id, *event.Cooldown);
}

Ptr<const QuestionMarkMetadata> QuestionMarkEventService::DrawEvent(const IGameContext& context) {
  std::vector<Ptr<const QuestionMarkMetadata>> pool;
  for (const auto& [id, event] : _content.QuestionMarkEvents()) {
    if (!event->IsOnCooldown(context) && event->IsEligible(context)) pool.push_back(event);
  }
  if (!pool.empty()) return _random.PickRandom(pool, 1).front();

  // Draws a number for each fallback, and the lowest number wins.
  Ptr<const QuestionMarkMetadata> winner;
  // Starting at infinity lets the first lot win for the time being. With lots of 0.7, 0.2 and 0.5,
  // the second fallback wins; on a tie the earlier one stays. Fallbacks are not tested for
  // cooldown or eligibility.
  float lowest = std::numeric_limits<float>::infinity();
  for (const platform::Guid& id : _content.GameConfig().QuestionMarkConfig->FallbackPool) {
    if (const float lot = _random.Next(); lot < lowest) {
      lowest = lot;
      winner = _content.GetQuestionMarkEventById(id);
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
    // Eligibility is tested just before an option is performed, so the effects of earlier options
    // count. It is not tested again between the two repetitions of a doubled option.
    if (!option->IsChoiceEligible(context)) continue;
    for (int i = 0; i < repetitions; ++i) option->PerformChoice(context);
  }
  // Only a watched advert starts this cooldown, which StartNewQuestionMarkEvent consults for the
  // next question.
  context.Game()->InGameRvData.QuestionMarkRvCooldown.TriggerCooldown(
      _timeUtils.GetCurrentUtcDateTime(), _content.GameConfig().QuestionMarkConfig->RvOfferCooldownTime);
}

}  // namespace engine

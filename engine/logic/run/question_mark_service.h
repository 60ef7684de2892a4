// Draws the question mark at the end of a stage and carries out the player's answer to it.
#pragma once

#include <cstdint>

#include "platform/core/ref.h"

namespace engine {

class GameMetadataController;
class IGameContext;
class IRandomProvider;
class ITimeUtils;
class QuestionMarkMetadata;
struct QuestionMarkInputState;

class QuestionMarkEventService {
 public:
  // This answer means that the player has watched the advert instead of choosing.
  static constexpr std::int32_t RvWatchedIndex = 999;

  QuestionMarkEventService(const GameMetadataController& content, IRandomProvider& random, const ITimeUtils& timeUtils)
      : _content(content), _random(random), _timeUtils(timeUtils) {}

  // Queues an event that is eligible and not on cooldown, or else one from the fallback pool.
  void StartNewQuestionMarkEvent(const IGameContext& context);

  // Throws if the answer is not on offer, and then changes nothing.
  void HandleQuestionMarkEventSelection(const IGameContext& context, const QuestionMarkInputState& state,
                                        std::int32_t optionIndex);

 private:
  platform::Ptr<const QuestionMarkMetadata> DrawEvent(const IGameContext& context);
  void HandleRvOption(const IGameContext& context, const QuestionMarkMetadata& event, bool isOffered);

  const GameMetadataController& _content;
  IRandomProvider& _random;
  const ITimeUtils& _timeUtils;
};

}  // namespace engine

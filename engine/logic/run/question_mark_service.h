// Draws the question mark at the end of a stage and carries out the player's answer to it.
#pragma once

#include <cstdint>

#include "platform/core/ref.h"

namespace engine {

class GameMetadataController;
class IDebug;
class IGameContext;
class IRandomProvider;
class ITimeUtils;
class QuestionMarkMetadata;
struct QuestionMarkInputState;

class QuestionMarkEventService {
 public:
  // The answer of a player who has watched the advert instead of choosing.
  static constexpr std::int32_t RvWatchedIndex = 999;

  QuestionMarkEventService(const GameMetadataController& content, IRandomProvider& random, const ITimeUtils& timeUtils,
                           IDebug& debug)
      : _content(content), _random(random), _timeUtils(timeUtils), _debug(debug) {}

  // Queues one that is eligible and not on cooldown, or else one of the fallback pool.
  void StartNewQuestionMarkEvent(const IGameContext& context);

  // Throws, and changes nothing, for an answer that is not on offer. A question mark that content no longer has is
  // logged and takes any answer, so that the run can go on.
  void HandleQuestionMarkEventSelection(const IGameContext& context, const QuestionMarkInputState& state,
                                        std::int32_t optionIndex);

  // For a stored run: drops what it waits for while that is a question mark that nobody could show any more.
  bool TryDropUnknownEvents(const IGameContext& context);

 private:
  platform::Ptr<const QuestionMarkMetadata> DrawEvent(const IGameContext& context);
  platform::Ptr<const QuestionMarkMetadata> FindEvent(const QuestionMarkInputState& state);
  void HandleRvOption(const IGameContext& context, const QuestionMarkMetadata& event, bool isOffered);

  const GameMetadataController& _content;
  IRandomProvider& _random;
  const ITimeUtils& _timeUtils;
  IDebug& _debug;
};

}  // namespace engine

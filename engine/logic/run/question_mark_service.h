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
  // The answer of a player who has watched the advert instead of choosing.
  static constexpr std::int32_t RvWatchedIndex = 999;

  QuestionMarkEventService(const GameMetadataController& content, IRandomProvider& random, const ITimeUtils& timeUtils)
      : _content(content), _random(random), _timeUtils(timeUtils) {}

  // Whether the run is far enough ahead, and a bet is left.
  bool HasBetFor(const IGameContext& context) const;

  // Whether the run has fallen behind, and somebody is left who would help it out at a price.
  bool HasPledgeFor(const IGameContext& context) const;
  void OfferPledge(const IGameContext& context);

  // Queues one that is eligible, not on cooldown and meant for such a run, or else one of the fallback pool.
  void StartNewQuestionMarkEvent(const IGameContext& context);

  // Throws, and changes nothing, for an answer that is not on offer.
  void HandleQuestionMarkEventSelection(const IGameContext& context, const QuestionMarkInputState& state,
                                        std::int32_t optionIndex);

 private:
  bool IsBet(const QuestionMarkMetadata& event) const;
  bool IsPledge(const QuestionMarkMetadata& event) const;
  std::vector<platform::Ptr<const QuestionMarkMetadata>> PledgesFor(const IGameContext& context) const;
  bool CanBeDrawn(const IGameContext& context, const QuestionMarkMetadata& event) const;
  platform::Ptr<const QuestionMarkMetadata> DrawEvent(const IGameContext& context);
  void Queue(const IGameContext& context, const QuestionMarkMetadata& event);
  void HandleRvOption(const IGameContext& context, const QuestionMarkMetadata& event, bool isOffered);

  const GameMetadataController& _content;
  IRandomProvider& _random;
  const ITimeUtils& _timeUtils;
};

}  // namespace engine

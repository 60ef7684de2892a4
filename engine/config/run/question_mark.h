// A question mark is a little story at the end of a stage, which the player answers with one of its options.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/foundations/identifiable.h"
#include "engine/model/player/cooldowns.h"
#include "platform/core/enumeration.h"

namespace engine {

class IGameConditional;
class IQuestionMarkOptionMetadata;

// What watching an advert gives instead of a choice: every eligible option, once or twice.
enum class QuestionMarkRvOptionType : std::int32_t {
  None,
  RvClaimAll,
  RvClaimDouble,
};
constexpr auto ValuesOf(QuestionMarkRvOptionType) {
  using enum QuestionMarkRvOptionType;
  return platform::Enumeration<None, RvClaimAll, RvClaimDouble>;
}

class QuestionMarkMetadata final : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  platform::Ref<const IGameConditional> PoolEligibility;
  std::optional<CooldownMetadata> Cooldown;  // begins when the player has chosen
  std::vector<platform::Ref<const IQuestionMarkOptionMetadata>> Options;
  QuestionMarkRvOptionType RvOptionType = QuestionMarkRvOptionType::None;

  // Whether it may be drawn: its condition is met, and there is something to choose.
  bool IsEligible(const IGameContext& context) const;
  bool HasEligibleOption(const IGameContext& context) const;
  bool IsOnCooldown(const IGameContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<QuestionMarkMetadata>& type);
};

class QuestionMarkConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // After an advert, no question mark of the run offers one for so long.
  platform::TimeSpan RvOfferCooldownTime = platform::TimeSpan::FromMinutes(10);
  // Drawn from, without any condition, when no question mark is eligible.
  std::vector<platform::Guid> FallbackPool;
  // Whoever is ahead has no use for gifts, but something to lose: such a run meets these as long as there are new ones,
  // and the others meet all else.
  std::vector<platform::Guid> Bets;
  // So much of the next toll is within its reach at the pace of the stage that it has just paid.
  float AheadFrom = 1;
  // Who could pay it so many times meets a bet after each stage, in place of the pick for spare spins. Before a world's
  // last stage all do who are ahead.
  float FarAheadFrom = 2;
  // Somebody takes other things than coins. Whoever is behind meets one right before the next stage, as long as there
  // are new ones, and nobody else does.
  std::vector<platform::Guid> Pledges;
  // Less than so much of the next toll is within the reach of such a run.
  float BehindBelow = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<QuestionMarkConfig>& type);
};

}  // namespace engine

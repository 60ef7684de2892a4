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

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<QuestionMarkConfig>& type);
};

}  // namespace engine

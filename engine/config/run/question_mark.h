// A question mark is a short story at the end of a stage. The player answers it by choosing an option.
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

// What the player gets for watching an advert instead of choosing: all eligible options, once or twice.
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
  std::optional<CooldownMetadata> Cooldown;  // starts when the player has chosen
  std::vector<platform::Ref<const IQuestionMarkOptionMetadata>> Options;
  QuestionMarkRvOptionType RvOptionType = QuestionMarkRvOptionType::None;

  // Whether the event may be drawn: its condition is met, and it has an eligible option.
  bool IsEligible(const IGameContext& context) const;
  bool HasEligibleOption(const IGameContext& context) const;
  bool IsOnCooldown(const IGameContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<QuestionMarkMetadata>& type);
};

class QuestionMarkConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // For this time after an advert, the question marks of the run offer no other advert.
  platform::TimeSpan RvOfferCooldownTime = platform::TimeSpan::FromMinutes(10);
  // If no question mark is eligible, one is drawn from these, without checking any conditions.
  std::vector<platform::Guid> FallbackPool;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<QuestionMarkConfig>& type);
};

}  // namespace engine

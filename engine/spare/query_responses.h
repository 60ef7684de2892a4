// Answers to queries, which change nothing.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/dto/responses/response.h"
#include "platform/core/date_time.h"

namespace engine {

// Names are enough here, because the answers hold only references. Code that uses the objects
// needs their definitions.
class IContentLocker;
class IGameModifier;

struct GetPickSuggestionResponse final : BaseNonGameResponse {
  // Optional, so that having no suggestion differs from suggesting index 0.
  std::optional<std::int32_t> SuggestedPickIndex;
};

struct GetDailyChallengeDataResponse final : BaseNonGameResponse {
  std::vector<platform::Ref<const IGameModifier>> Modifiers;
  platform::DateTime NextRefresh;
  platform::Ref<const IContentLocker> ContentLocker;
  std::optional<std::int32_t> HighScore;
};

}  // namespace engine

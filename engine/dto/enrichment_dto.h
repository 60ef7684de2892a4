// What features outside of the run's rules tell the client about a run. They answer CollectEnrichmentDtosRequest.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/core/date_time.h"
#include "platform/core/ref.h"

namespace engine {

struct BaseGameDtoEnrichment : platform::Object {
 protected:
  BaseGameDtoEnrichment() = default;
};

using GameDtoEnrichments = std::vector<platform::Ref<BaseGameDtoEnrichment>>;

struct TournamentDataEnrichmentDto final : BaseGameDtoEnrichment {
  platform::DateTime StartTimeUtc;
  platform::DateTime EndTimeUtc;
  std::int64_t TournamentCurrentScore = 0;  // in this run
  std::int64_t MaxScore = 0;                // in all of the player's runs in the tournament
};

}  // namespace engine

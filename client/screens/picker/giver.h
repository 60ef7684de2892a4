// Who brings an extra pick, or rarer cards to the usual one: an item of the run's, a stranger, or a stage's end.
// Without a name over the cards, an extra pick and the usual one after it would look like the same question, asked
// twice.
#pragma once

#include <optional>
#include <string>

#include "platform/core/guid.h"

namespace engine {
class EntityPickEventMetadata;
}

namespace client {

class VarnholdResourceProvider;

// As the road ahead calls such a pick of symbols.
std::string NameOfStageEnd(const engine::EntityPickEventMetadata& rules);

// Of an item or a question mark. Absent for what content no longer has.
std::optional<std::string> NameGiver(const platform::Guid& giver, const VarnholdResourceProvider& resources);

// Absent for a pick that comes by itself. One that comes later than its promise is told by what content promises.
std::optional<std::string> NameGiverOf(const engine::EntityPickEventMetadata& rules,
                                       const VarnholdResourceProvider& resources, bool isRunsFirst);

}  // namespace client

// Who brings an extra pick, or rarer cards to the usual one: an item of the run's, a stranger, or a stage's end.
// Without a name over the cards, an extra pick and the usual one after it would look like the same question, asked
// twice.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/model/enumerations/entity_types.h"
#include "platform/core/ref.h"

namespace engine {
class EntityPickEventMetadata;
}

namespace client {

class SpinContext;
class VarnholdResourceProvider;
struct SlotSpinResult;

// As the road ahead calls such a pick of symbols.
std::string NameOfStageEnd(const engine::EntityPickEventMetadata& rules);

// Who of the run's makes cards of usual picks as rare as these. The same cards can be mere luck, also for the owner of
// a Scroll: whoever didn't act in the last spin is asked only where that isn't given. Empty where it may be several.
std::optional<std::string> FindHelper(const std::vector<engine::RarityType>& cards, const SpinContext& run,
                                      platform::Ptr<const SlotSpinResult> lastSpin = nullptr);

// Empty for a pick that comes by itself. The engine doesn't keep who gave a pick, but content knows who promises one
// like it; where several do, the pick is only called an extra one, or one for the road if no spin came before it.
std::optional<std::string> FindGiver(const engine::EntityPickEventMetadata& rules,
                                     const VarnholdResourceProvider& resources, const SpinContext& run,
                                     platform::Ptr<const SlotSpinResult> lastSpin, bool isRunsFirst);

}  // namespace client

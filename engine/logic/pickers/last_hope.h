// Cards that pay at once, and at a price, for who is about to lose a stage.
#pragma once

#include <vector>

#include "engine/contracts/context.h"
#include "platform/core/guid.h"

namespace engine {

// One of them belongs into the pick before the next spin; none of them, most of the time. Whoever falls short may meet
// one with luck. Before a last spin that can't pay the toll, the least comes for certain that could, if there is any:
// nobody is to sit a lost spin out.
std::vector<platform::Guid> LastHopesOf(const IGameContext& context);

}  // namespace engine

#pragma once

namespace platform {
class Container;
}

namespace engine {

// Registers services that do nothing, in place of all those with effects beyond the simulated spin.
void RegisterSimulationStandIns(platform::Container& container);

}  // namespace engine

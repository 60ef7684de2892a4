#pragma once

namespace platform {
class Container;
}

namespace engine {

// Services that do nothing, in place of all those through which a spin reaches beyond its run or its own end.
void RegisterSimulationStandIns(platform::Container& container);

}  // namespace engine

// The services that everything else in the engine stands on. An application registers its own over them.
#pragma once

#include "engine/foundations/game_container.h"

namespace engine {

class IAnalyticsEventProvider;

void RegisterUtilServices(IGameContainer& container);
void RegisterSignalDispatcher(IGameContainer& container);
void RegisterEmptyAnalyticsEventProvider(platform::Container& container);
// The provider stays the caller's and outlives the container.
void RegisterAnalyticsEventProvider(platform::Container& container, IAnalyticsEventProvider& analyticsEventProvider);

}  // namespace engine

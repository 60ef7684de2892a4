// The basic services that the rest of the engine uses. An application can replace them by registering its own.
#pragma once

#include "engine/foundations/game_container.h"

namespace engine {

class IAnalyticsEventProvider;

void RegisterUtilServices(IGameContainer& container);
void RegisterSignalDispatcher(IGameContainer& container);
void RegisterEmptyAnalyticsEventProvider(platform::Container& container);
// The caller keeps the provider, which must outlive the container.
void RegisterAnalyticsEventProvider(platform::Container& container, IAnalyticsEventProvider& analyticsEventProvider);

}  // namespace engine

// The API's controllers that keep something or hear signals; its other operations are plain functions.
#include "engine/module.h"

#include "engine/api/online/tournaments.h"
#include "platform/container/container.h"

namespace engine {

void RegisterMetaApis(platform::Container& container) { AppendReceivers<TournamentController>(container); }

}  // namespace engine

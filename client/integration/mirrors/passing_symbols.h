// Symbols that leave or join a run at a stage's end, independently of the player's choice.
#pragma once

#include <cstdint>
#include <set>

#include "engine/model/entity/instance_id.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {
class GameContextProvider;
}

namespace client {

class SpinContext;

struct PassingSymbols {
  std::set<engine::InstanceId> Gone;  // the engine has removed them, but the screens still show them
  platform::OrderedMap<platform::Guid, std::int32_t> Coming;
};

PassingSymbols FindPassingSymbols(const engine::GameContextProvider& contexts, const SpinContext& shown);

}  // namespace client

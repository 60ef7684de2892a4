#pragma once

#include "engine/model/primitives/append_only_list.h"
#include "platform/core/ref.h"

namespace engine {

struct IGameEvent;

// What happened during a request and is shown to the player, in this order.
struct EventContainer {
  AppendOnlyList<platform::Ref<const IGameEvent>> Events;
};

}  // namespace engine

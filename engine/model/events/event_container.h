#pragma once

#include "engine/model/primitives/append_only_list.h"
#include "platform/core/ref.h"

namespace engine {

struct IGameEvent;

// What a request let the player see, in the order in which it happened.
struct EventContainer {
  AppendOnlyList<platform::Ref<const IGameEvent>> Events;
};

}  // namespace engine

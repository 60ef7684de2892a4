#pragma once

#include "engine/contracts/rewards.h"
#include "engine/model/primitives/append_only_list.h"

namespace engine {

struct IGameEvent;

// What a request let the player see, in the order in which it happened.
struct EventContainer {
  AppendOnlyList<platform::Ref<const IGameEvent>> Events;
  ConcreteRewards Rewards;  // that content has given on the way; the end of a stage tells of its own
};

}  // namespace engine

// The activations that tell more, as animations ask for them.
#pragma once

#include "client/run/animation/animation_context.h"
#include "engine/logic/systems/board_patterns/board_pattern.h"
#include "engine/model/events/game_events.h"

namespace client {

// One of the cells that an item acts on, one after the other.
using CellPatternData = engine::BaseActionWrapperComponent::ComplexEventData;

// Absent unless it is an activation with such data.
template <class T>
platform::Ptr<const T> ExtraDataOf(platform::Ptr<const engine::IGameEvent> event) {
  const auto complex = platform::As<const engine::ComplexComponentActivatedEvent<T>>(event);
  return complex ? &complex->ExtraData : nullptr;
}

inline std::string EventNameOf(const AnimationContext& context) {
  return context.CurrentHandlingEvent ? context.CurrentHandlingEvent->ToString() : "no event";
}

}  // namespace client

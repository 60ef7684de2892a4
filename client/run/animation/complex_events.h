// Reads the additional data that some activation events carry, for their animations.
#pragma once

#include "client/run/animation/animation_context.h"
#include "engine/logic/systems/board_patterns/board_pattern.h"
#include "engine/model/events/game_events.h"

namespace client {

// For an item that acts on one cell after the other: the present cell.
using CellPatternData = engine::BaseActionWrapperComponent::ComplexEventData;

// Absent if the event isn't an activation with such data.
template <class T>
platform::Ptr<const T> ExtraDataOf(platform::Ptr<const engine::IGameEvent> event) {
  const auto complex = platform::As<const engine::ComplexComponentActivatedEvent<T>>(event);
  return complex ? &complex->ExtraData : nullptr;
}

inline std::string EventNameOf(const AnimationContext& context) {
  return context.CurrentHandlingEvent ? context.CurrentHandlingEvent->ToString() : "no event";
}

}  // namespace client

#pragma once

#include "client/integration/mirrors/visual_resource.h"

namespace client {

// The screen goes on showing what it shows of these. When the hold ends they catch up, in this order and without
// complaint.
template <class... Values>
platform::Hold HoldShownValues(VisualResource<Values>&... resources) {
  platform::DisposalList steps;
  steps.Add(platform::Hold([&resources...] { (resources.SyncVisualToData(), ...); }));
  (steps.Add(resources.BlockVisualUpdate().Acquire()), ...);
  return std::move(steps).AsSubscription();
}

}  // namespace client

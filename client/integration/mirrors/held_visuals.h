#pragma once

#include <map>

#include "client/integration/mirrors/visual_resource.h"
#include "platform/core/per_application.h"

namespace client {

// How many hold each shown value at a time.
struct HoldersOfShownValues {
  std::map<const void*, int> Counts;
};

// The screen goes on showing what it shows of these. When the last hold on one ends, that catches up, in this order and
// without complaint.
template <class... Values>
platform::Hold HoldShownValues(VisualResource<Values>&... resources) {
  const auto hold = [](const auto& resource) { ++platform::PerApplication<HoldersOfShownValues>().Counts[&resource]; };
  const auto letGo = [](auto& resource) {
    auto& counts = platform::PerApplication<HoldersOfShownValues>().Counts;
    if (--counts[&resource] > 0) return;
    counts.erase(&resource);
    resource.SyncVisualToData();
  };
  (hold(resources), ...);
  platform::DisposalList steps;
  steps.Add(platform::Hold([letGo, &resources...] { (letGo(resources), ...); }));
  (steps.Add(resources.BlockVisualUpdate().Acquire()), ...);
  return std::move(steps).AsSubscription();
}

}  // namespace client

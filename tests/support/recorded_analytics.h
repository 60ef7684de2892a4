#pragma once

#include <vector>

#include "engine/foundations/analytics.h"

namespace client {

// Keeps the events that it is sent.
struct RecordedAnalytics final : engine::IAnalyticsEventProvider {
  void Deliver(MakeEvent makeEvent) override { Events.push_back(makeEvent()); }

  std::vector<platform::Ref<const engine::IAnalyticsEventV2>> Events;
};

}  // namespace client

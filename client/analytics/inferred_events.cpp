/*
 * Recognises milestones in events that were already sent, and sends an extra event for each.
 * OnEventSent picks the branch for the event's type, and sendOnce then checks a stored key, tests
 * the condition, stores the key and sends. The keys in the device preferences are the only state,
 * so changing a key's text makes existing installations send that milestone again.
 */
#include "client/analytics/inferred_events.h"

#include <fmt/format.h>

#include "client/analytics/events/player.h"
#include "client/analytics/events/run.h"
#include "client/analytics/events/sessions.h"
#include "platform/core/exception.h"
#include "platform/core/per_application.h"
#include "platform/device/preferences.h"

namespace client {
namespace {

struct StageEvent {
  std::int64_t StageNumber = 0;

  std::string Name() const { return fmt::format("stage_{0}th", StageNumber); }
  AnalyticsParameters Parameters() const { return {{"StageNumber", StageNumber}}; }
};

struct RetentionDayEvent {
  std::int64_t RetentionDay = 0;

  std::string Name() const { return fmt::format("retention_d{0}", RetentionDay); }
  AnalyticsParameters Parameters() const { return {{"RetentionDay", RetentionDay}}; }
};

struct ReviveWithGemsEvent {
  static std::string Name() { return "revive_gems"; }
};

struct Hero1Level12Event {
  static std::string Name() { return "herolvl_12"; }
};

// Throws if the stage has another type. SafeSendAnalytics catches that in OnEventSent, and the
// stages left in the loop are then skipped.
std::int64_t StageIn(const AnalyticsParameters& enrichments) {
  const auto* const stage = enrichments.At(GameAnalyticsCompositeEvent::StageKey).As<std::int64_t>();
  if (!stage) throw platform::Exception("The stage is not a whole number");
  return *stage;
}

}  // namespace

void InferredEventsManager::OnEventSent(const IAnalyticsEventV2& eventToInfer,
                                        const AnalyticsParameters& eventEnrichments) {
  const auto sendOnce = [this](const std::string& key, auto isReached, auto milestone) {
    auto& preferences = platform::PerApplication<platform::Preferences>();
    // The key is checked first, so a milestone that was already sent doesn't evaluate its
    // condition.
    if (preferences.HasKey(key) || !isReached()) return;
    preferences.SetInt(platform::OfDevice(key), 1);
    SendAnalytics(_needs.Analytics, milestone);
  };

  SafeSendAnalytics([&] {
    if (EventAs<StageClearedAnalyticsEvent>(eventToInfer)) {
      // Clearing stage 10 stores the key "Stage10Event" and sends "stage_10th". Stage 11 matches
      // no entry and sends nothing.
      for (const int stage : {5, 10, 12, 16, 19, 21}) {
        sendOnce(
            fmt::format("Stage{}Event", stage), [&] { return StageIn(eventEnrichments) == stage; }, StageEvent{stage});
      }
    } else if (const auto revive = EventAs<ReviveAnalyticsEvent>(eventToInfer)) {
      // Despite its name, this event is sent for the first revive that cost no gems, because reports expect that.
      sendOnce("ReviveWithGemsEvent", [&] { return revive->GemCost == 0; }, ReviveWithGemsEvent());
    } else if (const auto levelUp = EventAs<PlayerLevelUpAnalyticsEvent>(eventToInfer)) {
      sendOnce("Hero1Level12Event", [&] { return levelUp->PlayerLevel == 12; }, Hero1Level12Event());
    } else if (const auto session = EventAs<NewSessionStart>(eventToInfer)) {
      // The day must match exactly: a session on day 2 sends neither event.
      for (const int day : {1, 3}) {
        sendOnce(
            fmt::format("RetentionD{}Event", day), [&] { return session->RetentionDay == day; },
            RetentionDayEvent{day});
      }
    }
  });
}

}  // namespace client

/*
 * Passes analytics events on to three services, each in the form that its interface takes: texts
 * for attribution, and typed values for the other two. The game analytics adapter can make two
 * calls for one event, a dedicated one for kinds that it knows and then a custom event with a
 * limited number of keys. It reports runs as progressions, which a new game starts and a cleared
 * or failed stage finishes. The general analytics adapter copies what it needs from the event and
 * then waits for crash reporting.
 */
#include "client/analytics/providers/providers.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "client/analytics/events/milestones.h"
#include "client/analytics/events/offers.h"
#include "client/analytics/events/player.h"
#include "client/analytics/events/purchases.h"
#include "client/analytics/events/run.h"
#include "client/analytics/providers/typed_parameters.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/log.h"
#include "platform/device/application_events.h"
#include "platform/services/attribution.h"
#include "platform/services/game_analytics.h"
#include "platform/services/general_analytics.h"

namespace client {

using platform::Log;
using platform::Task;

namespace {

// The keys that are dropped first if an event has too many.
constexpr const char* OrderedKeysToIgnore[] = {"AppOpenId",
                                               "PlayerId",
                                               "AdditionalInfoGuid",
                                               "LastRequestId",
                                               "SessionDurationInSeconds",
                                               "RetentionDay",
                                               "ABTestId",
                                               "SessionNumber",
                                               "DeviceId",
                                               "HasInternet",
                                               "PlatformId",
                                               "AppVersion",
                                               "Hero"};

// Stages count from 0 and the ids from 1, so stage 0 is "Level_1".
std::string LevelId(std::int64_t stage) { return fmt::format("Level_{}", stage + 1); }

// If the event has no context, logs that and returns nothing.
std::optional<AnalyticsValue> StageOf(const IAnalyticsEventV2& event, std::string_view kind) {
  // The stage is read from the composite event's parameters. The value can still have any type, so
  // callers check that it is a whole number.
  if (const auto* const composite = dynamic_cast<const AnalyticsCompositeEvent*>(&event))
    return composite->GetParam(GameAnalyticsCompositeEvent::StageKey);
  Log::Error(fmt::format("Unable to send non composite event as {}", kind));
  return std::nullopt;
}

}  // namespace

// The task is complete at once and its result is always true. It doesn't tell whether the service
// got the event.
Task<bool> AppsflyerAnalyticsProvider::SendEvent(const IAnalyticsEventV2& analyticsEvent) {
  const auto send = [&] {
    if (const auto purchase = EventAs<InAppPurchaseAnalyticsEvent>(analyticsEvent)) {
      // This leaves only the lambda. A purchase with another status is not sent under its own name
      // either.
      if (purchase->StatusName != IapStatus::Completed) return;
      return _needs.Service.SendEvent("af_purchase", {{"af_currency", purchase->Currency},
                                                      {"af_revenue", fmt::to_string(purchase->Value)},
                                                      {"af_content_id", purchase->Package},
                                                      {"af_order_id", purchase->OrderId},
                                                      {"af_quantity", "1"}});
    }
    platform::IAttribution::Values texts;
    for (const auto& [name, value] : analyticsEvent.ToDictionary()) texts.Set(name, value.ToString());
    _needs.Service.SendEvent(analyticsEvent.Name(), texts);
  };
  SafeSendAnalytics(send, /*reportCrashlyticsOnError=*/false);
  return Task<bool>::FromResult(true);
}

// Works on its own copy, so the event keeps all its parameters. The count is checked again before
// each key: with 22 parameters that include AppOpenId and PlayerId, those two go, 20 are left, and
// the other keys stay.
AnalyticsParameters DevToDevAnalyticsProvider::WithFewerKeys(AnalyticsParameters parameters) {
  for (const char* const key : OrderedKeysToIgnore) {
    if (parameters.Count() > MaxKeysToSend) parameters.Remove(key);
  }
  // The list has 13 keys, so more than 33 parameters can't be brought down to 20. The event is
  // then logged but still goes out with what is left.
  if (parameters.Count() > MaxKeysToSend) {
    std::vector<std::string> names;
    for (const auto& entry : parameters) names.push_back(entry.first);
    Log::Error(fmt::format("Too many params in Dev2Dev event, {}", fmt::join(names, ", ")));
  }
  return parameters;
}

// Buffered events are sent when a pause begins, because the system may end a paused application
// without further notice. Resuming sends nothing.
void DevToDevAnalyticsProvider::Init() {
  platform::TheApplicationEvents()
      .PauseChanged
      .Add([this](bool isPausing) {
        if (isPausing) _needs.Service.SendBufferedEvents();
      })
      .AddTo(Disposables);
  SetInitialized();
}

void DevToDevAnalyticsProvider::SetAnalyticProperties(UserCardInfoType type, const std::string& data) {
  _needs.Service.SetUserProperty(platform::NameOf(type), data);
}

Task<bool> DevToDevAnalyticsProvider::SendEvent(const IAnalyticsEventV2& analyticsEvent) {
  SendDedicatedCall(analyticsEvent);
  try {
    // Keys are dropped before the conversion, so absent values and GUIDs, which ForGameAnalytics
    // leaves out, still count towards the limit.
    _needs.Service.CustomEvent(analyticsEvent.Name(), ForGameAnalytics(WithFewerKeys(analyticsEvent.ToDictionary())));
    return Task<bool>::FromResult(true);
  } catch (const std::exception& error) {
    Log::Exception(error);
    Log::Error("Unable to send " + analyticsEvent.Name());
    return Task<bool>::FromResult(false);
  }
}

// At most one branch runs for an event. Kinds without a branch, and purchases or adverts that were
// not completed, go out only as custom events.
void DevToDevAnalyticsProvider::SendDedicatedCall(const IAnalyticsEventV2& event) {
  if (const auto levelUp = EventAs<PlayerLevelUpAnalyticsEvent>(event)) {
    _needs.Service.LevelUp(levelUp->PlayerLevel);
  } else if (const auto chest = EventAs<ChestPurchasedAnalyticsEvent>(event)) {
    _needs.Service.VirtualCurrencyPayment(chest->ChestType, "Chest", 1, chest->GemCost, "Gems");
  } else if (EventAs<WorldFailedAnalyticsEvent>(event)) {
    SendWorldFailed(event);
  } else if (EventAs<NewGameStartedEventV2>(event)) {
    _needs.Service.IncrementUserProperty("Game_Count", 1);
    // Opens "Level_1", which SendStageCleared finishes when the first stage is cleared.
    _needs.Service.StartProgression(LevelId(0));
  } else if (EventAs<StageClearedAnalyticsEvent>(event)) {
    SendStageCleared(event);
  } else if (const auto purchase = EventAs<InAppPurchaseAnalyticsEvent>(event)) {
    if (purchase->StatusName == IapStatus::Completed)
      _needs.Service.RealCurrencyPayment(purchase->OrderId, purchase->Value, purchase->Package, purchase->Currency);
  } else if (const auto advert = EventAs<AdShownAnalyticsEvent>(event)) {
    if (advert->ShowResult == AdShowResult::Completed) _needs.Service.IncrementUserProperty("FinishedAds", 1);
  } else if (const auto tutorial = EventAs<TutorialStateSetAnalyticsEvent>(event)) {
    // The start state sends -1 before its own index, and the end state sends -2 after it. States
    // in between send only their index.
    if (tutorial->TutorialStateTypeName == TutorialStateType::TutorialStateStart) _needs.Service.Tutorial(-1);
    _needs.Service.Tutorial(tutorial->StateTutorialIndex());
    if (tutorial->TutorialStateTypeName == TutorialStateType::NewTutorialEnded) _needs.Service.Tutorial(-2);
    Log::Info(fmt::format("Tutorial event sent to DevToDev: {0}", tutorial->StateTutorialIndex()));
  }
}

// Finishes the progression that is open at the time. A failure with stage 1 finishes "Level_2",
// which clearing the first stage had started.
void DevToDevAnalyticsProvider::SendWorldFailed(const IAnalyticsEventV2& event) {
  const auto stage = StageOf(event, "WorldFailedAnalyticsEvent");
  if (!stage) return;
  const auto* const number = stage->As<std::int64_t>();
  // A stage that is not a whole number becomes -1, which gives "Level_0", so the failure is still
  // reported.
  _needs.Service.FinishProgression(LevelId(number ? *number : -1), /*isSuccessful=*/false);
}

void DevToDevAnalyticsProvider::SendStageCleared(const IAnalyticsEventV2& event) {
  const auto stage = StageOf(event, "StageClearedAnalyticsEvent");
  if (!stage) return;
  const auto* const number = stage->As<std::int64_t>();
  if (!number) return Log::Error("StageClearedAnalyticsEvent did not have a stage key.");
  // The event carries the number of stages cleared so far, so the finished one is a step back.
  // With 5, this finishes "Level_5" and then starts "Level_6".
  _needs.Service.FinishProgression(LevelId(*number - 1), /*isSuccessful=*/true);
  _needs.Service.StartProgression(LevelId(*number));
}

// Only marks the provider as initialized. SendWhenReady waits for itself and doesn't rely on this
// having run.
Task<> FirebaseAnalyticsProvider::InitWhenReady() {
  co_await CrashlyticsBridge::AwaitReady();
  SetInitialized();
}

void FirebaseAnalyticsProvider::SetAnalyticProperties(UserCardInfoType type, const std::string& data) {
  _needs.Service.SetUserProperty(platform::NameOf(type), data);
}

// The name and parameters are taken from the event before anything waits, because the caller's
// event may be gone when sending resumes.
Task<bool> FirebaseAnalyticsProvider::SendEvent(const IAnalyticsEventV2& analyticsEvent) {
  return SendWhenReady(analyticsEvent.Name(), analyticsEvent.ToDictionary());
}

// Both parameters are taken by value, so the coroutine keeps its own copies while it is suspended.
// With references they could dangle after the wait.
Task<bool> FirebaseAnalyticsProvider::SendWhenReady(std::string name, AnalyticsParameters parameters) {
  try {
    // The conversion is inside the try block, so if it throws, the result is false as well.
    const platform::TypedParameters typed = ForGeneralAnalytics(parameters);
    co_await CrashlyticsBridge::AwaitReady();
    _needs.Service.LogEvent(name, typed);
    co_return true;
  } catch (const std::exception& error) {
    Log::Exception(error);
    co_return false;
  }
}

}  // namespace client

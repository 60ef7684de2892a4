// Analytics events about tournaments, the tutorial, reminders and the player's level.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/analytics/events/analytics_event.h"
#include "client/contracts/screen_answers.h"
#include "client/contracts/tutorial_types.h"
#include "engine/model/enumerations/run_types.h"

namespace client {

// "yyyy-MM-dd"
std::string DateText(platform::DateTime time);

// The start is reported in two parts, a day as text and the hours of the time of day. Both are
// read from the same StartingTime and no time zone is converted here, so the caller has to choose
// one zone for all tournament events.
struct TournamentStartRunAnalyticsEvent {
  engine::HeroType Hero{};
  std::vector<std::string> Modifiers;
  platform::DateTime StartingTime;

  static std::string Name() { return "tournament_run_start"; }
  AnalyticsParameters Parameters() const {
    // The hero goes out as its number, so changing the numeric values of HeroType would change the
    // meaning of reports already collected.
    return {{"HeroId", static_cast<std::int32_t>(Hero)},
            {"Modifiers", Modifiers},
            {"StartingDate", DateText(StartingTime)},
            {"StartingHour", StartingTime.TimeOfDay().Hours()}};
  }
};

enum class RunEndReasonType : std::int32_t { ReachedEnd, ByExit };
// The values are listed by hand, so a new reason has to be added both to the enum and to this
// list.
constexpr auto ValuesOf(RunEndReasonType) {
  using enum RunEndReasonType;
  return platform::Enumeration<ReachedEnd, ByExit>;
}

// Carries the same hero and start parameters as the event for the run's start, under the same
// keys, so that the two can be matched in reports. Keep the keys equal in both.
struct TournamentRunEndedAnalyticsEvent {
  engine::HeroType Hero{};
  platform::DateTime StartingTime;
  // The default of 0 lies outside the valid ranks, so a 0 in a report means that no rank was
  // filled in.
  std::int32_t Rank = 0;  // counted from 1
  std::int32_t Score = 0;
  std::int32_t BestScore = 0;
  // Left unset, this is ReachedEnd, the enumerator with the value 0. A run that the player left
  // must therefore set ByExit explicitly.
  RunEndReasonType RunEndReasonName{};

  static std::string Name() { return "tournament_run_ends"; }
  AnalyticsParameters Parameters() const {
    return {{"HeroId", static_cast<std::int32_t>(Hero)},
            {"StartingDate", DateText(StartingTime)},
            {"StartingHour", StartingTime.TimeOfDay().Hours()},
            {"Rank", Rank},
            {"Score", Score},
            {"BestScore", BestScore},
            {"RunEndReasonName", RunEndReasonName}};
  }
};

// Has no best score and no end reason, unlike the event for a single run that ended. Rank and
// Score are sent as given, without any check against each other.
struct TournamentEndedAnalyticEvent {
  engine::HeroType Hero{};
  std::int32_t Rank = 0;  // counted from 1
  std::int32_t Score = 0;
  platform::DateTime StartingTime;

  static std::string Name() { return "tournament_ended"; }
  AnalyticsParameters Parameters() const {
    return {{"HeroId", static_cast<std::int32_t>(Hero)},
            {"Rank", Rank},
            {"Score", Score},
            {"StartingDate", DateText(StartingTime)},
            {"StartingHour", StartingTime.TimeOfDay().Hours()}};
  }
};

// Reports one state in three forms: its number, the enum value itself and its place in the order.
// The number and the place are separate parameters, so a reader of the reports need not assume
// that the enum's numbers follow the order of the tutorial.
struct TutorialStateSetAnalyticsEvent {
  TutorialStateType TutorialStateTypeName{};
  // Starts as false, so whoever creates the event has to confirm the correct order. Nothing here
  // works it out from the state.
  bool HasTutorialStateAlwaysBeenInCorrectOrder = false;

  static std::string Name() { return "tutorial_state_set"; }
  AnalyticsParameters Parameters() const {
    return {{"StateValue", static_cast<std::int32_t>(TutorialStateTypeName)},
            {"TutorialStateTypeName", TutorialStateTypeName},
            {"StateTutorialIndex", StateTutorialIndex()},
            {"HasTutorialStateAlwaysBeenInCorrectOrder", HasTutorialStateAlwaysBeenInCorrectOrder}};
  }
  // The state's place in the order of all states.
  std::int32_t StateTutorialIndex() const;
};

// Here the index is supplied by the caller, while the event above derives its index from the
// state.
struct TutorialFeatureStateSetAnalyticsEvent {
  TutorialFeatureType TutorialFeatureTypeName{};
  std::int32_t Index = 0;

  static std::string Name() { return "tutorial_feature_state_set"; }
  AnalyticsParameters Parameters() const {
    return {{"TutorialFeatureTypeName", TutorialFeatureTypeName}, {"Index", Index}};
  }
};

// Events about the permission for reminders. Their names depend on the step and on the moment of asking.
struct NotificationPermissionEvent {
  // Must be set before Name is called, because the name depends on it too. That is why Name is an
  // ordinary method in the derived events, not a static one.
  CustomLocalNotificationTriggerType TriggerType{};

  AnalyticsParameters Parameters() const { return {{"TriggerType", platform::ToString(TriggerType)}}; }

 protected:
  // The derived events pass prefixes that already end in an underscore. The base has no Name of
  // its own, so it just serves the events below.
  std::string NameAfter(std::string prefix) const;
};

// Adds no data to the base. The parameters of all five permission events are alike, so the step
// that was reached can be told from the event's name alone.
struct GetClientCustomLocalNotificationPermissionAnalyticEvent : NotificationPermissionEvent {
  std::string Name() const { return NameAfter("player_get_custom_permission_popup_"); }
};

struct DeclineClientCustomLocalNotificationPermissionAnalyticEvent : NotificationPermissionEvent {
  std::string Name() const { return NameAfter("player_decline_custom_permission_popup_"); }
};

struct AcceptClientCustomLocalNotificationPermissionAnalyticEvent : NotificationPermissionEvent {
  std::string Name() const { return NameAfter("player_accept_custom_permission_popup_"); }
};

// The native popup has its own prefix, so an acceptance there is counted apart from one in the
// custom popup.
struct AcceptNativeLocalNotificationPermissionAnalyticEvent : NotificationPermissionEvent {
  std::string Name() const { return NameAfter("player_accept_native_permission_popup_"); }
};

struct DeclineNativeLocalNotificationPermissionAnalyticEvent : NotificationPermissionEvent {
  std::string Name() const { return NameAfter("player_decline_native_permission_popup_"); }
};

// The index is sent without adding 1: a player who reaches the fifth level is reported with
// PlayerLevel 4.
struct PlayerLevelUpAnalyticsEvent {
  std::int32_t PlayerLevel = 0;  // the level's index, counted from 0
  bool DidTakeDoubleReward = false;

  static std::string Name() { return "player_level_up"; }
  AnalyticsParameters Parameters() const {
    return {{"PlayerLevel", PlayerLevel}, {"DidTakeDoubleReward", DidTakeDoubleReward}};
  }
};

}  // namespace client

// Events whose parameters aren't simply their fields.
#include <fmt/format.h>

#include <algorithm>
#include <sstream>

#include "client/analytics/events/milestones.h"
#include "client/analytics/events/offers.h"
#include "client/analytics/events/player.h"
#include "client/analytics/events/run.h"
#include "client/analytics/events/sessions.h"
#include "platform/core/exception.h"
#include "platform/core/log.h"
#include "platform/text/characters.h"

namespace client {
namespace {

// "../client/ui/window.cpp:12" becomes "client/ui/window.cpp". Empty if the word isn't one of our own source files.
std::string OwnSourceFile(const std::string& word) {
  // The added slash lets a path match that starts with the folder itself: "client/a.cpp:7" becomes
  // "/client/a.cpp". A word without a colon is kept whole.
  const std::string path = "/" + word.substr(0, word.find(':'));
  if (!path.ends_with(".cpp") && !path.ends_with(".h")) return {};
  std::size_t begin = std::string::npos;
  // The rightmost folder wins, so folders above the source tree are cut off:
  // "/home/app/client/ui/a.cpp" contains "/app/" and "/client/", and gives "client/ui/a.cpp".
  for (const char* folder : {"/client/", "/engine/", "/platform/", "/sandbox/", "/app/"}) {
    const std::size_t found = path.rfind(folder);
    if (found != std::string::npos && (begin == std::string::npos || found > begin)) begin = found;
  }
  return begin == std::string::npos ? std::string() : path.substr(begin + 1);
}

}  // namespace

// Lists the first three of our own source files in the order of the trace, each followed by a
// comma, as in "client/a.cpp,engine/b.h,". A file that occurs twice takes two places. A trace
// without such files gives an empty text.
std::string SummariseStackTrace(std::string_view stackTrace) {
  std::istringstream words{std::string(stackTrace)};
  std::string summary;
  int files = 0;
  for (std::string word; files < 3 && words >> word;) {
    const std::string file = OwnSourceFile(word);
    if (file.empty()) continue;
    summary += file + ',';
    ++files;
  }
  return summary;
}

AnalyticsParameters LoadingTimeLogAnalyticEvent::Parameters() const {
  AnalyticsParameters parameters;
  // Goes through the phases of the enum and not through the measurements, so the event has the
  // same parameters each time. A phase that wasn't timed is sent as 0.0.
  for (const auto& [phase, name] : platform::NamedValues<ExecutionTimeLogType>()) {
    const double* const seconds = Seconds.Find(phase);
    parameters.Set(std::string(name), seconds ? *seconds : 0.0);
  }
  return parameters;
}

void LoadingTimeLogAnalyticEvent::SendAnalytics(engine::IAnalyticsEventProvider& analyticsEventProvider) {
  try {
    const auto& measured = ExecutionTimeLogger::ExecutionTimeLogs();
    // The catch below takes this exception, so an empty log leads to an error message and no
    // event.
    if (measured.IsEmpty()) throw platform::Exception("Nothing has been timed");
    // The namespace is needed, because the member of the same name hides the free function here.
    client::SendAnalytics(analyticsEventProvider, LoadingTimeLogAnalyticEvent{measured});
  } catch (const std::exception& error) {
    platform::Log::Error(fmt::format("Error sending analytics: {0}", platform::DescribeException(error)));
  }
}

AnalyticsParameters FirstPickEventV2::Parameters() const {
  // AnalyticsEvent calls this in its constructor, so with fewer options the event is never made.
  // Past this check, Options[0] and Options[1] exist.
  if (Options.size() < 2) throw platform::Exception("A first pick needs two options to be reported");
  return {{"RarityTypeName", RarityTypeName},
          {"Chosen", Chosen.ToString()},
          {"Option1", Options[0].ToString()},
          {"Option2", Options[1].ToString()},
          {"Option3", Options.size() == 3 ? Options[2].ToString() : std::string()},
          {"EntityBoosterId", TextOrEmpty(EntityBoosterId)}};
}

AnalyticsParameters AdShownAnalyticsEvent::Parameters() const {
  // Without an impression, the values below come from a default AdImpression, so their keys are
  // still sent.
  const AdImpression impression = Impression.value_or(AdImpression());
  return {{"ShowResult", platform::ToString(ShowResult)},
          {"Message", Message},
          {"AdID", impression.AdUnit},
          {"Revenue", impression.Revenue},
          {"Network", impression.Network},
          {"Country", impression.Country},
          {"Precision", impression.Precision},
          {"AB", impression.AB},
          {"SegmentName", impression.SegmentName},
          {"InstanceName", impression.InstanceName},
          {"PlacementKey", Impression ? AnalyticsValue(PlacementKey) : AnalyticsValue()},
          {"Name", Name()}};
}

// The label is followed by the number of the entity type, so types that share the label "Slot" can
// still be told apart.
AnalyticsValue PickerKind(engine::EntityType type) {
  return AnalyticsValue::Enumerator{type == engine::EntityType::Relic ? "Equipment" : "Slot",
                                    static_cast<std::int64_t>(type)};
}

AnalyticsParameters QuestionMarkAnalyticsEvent::Parameters() const {
  if (Options.empty()) throw platform::Exception("A question mark needs an option to be reported");
  // Gives an empty value past the end. Two options leave Option3 and Option4 empty, and a fifth
  // option isn't reported.
  const auto option = [this](std::size_t i) {
    return i < Options.size() ? AnalyticsValue(Options[i]) : AnalyticsValue();
  };
  return {{"QuestionMarkId", QuestionMarkId.ToString()},
          {"Option1", option(0)},
          {"Option2", option(1)},
          {"Option3", option(2)},
          {"Option4", option(3)},
          {"PickedOption", PickedOption}};
}

// Padding makes 7 March 2024 "2024-03-07", so sorting these texts sorts them by date. The time of
// day is dropped.
std::string DateText(platform::DateTime time) {
  return fmt::format("{:04}-{:02}-{:02}", time.Year(), time.Month(), time.Day());
}

// Counts the declared states below the current one, so gaps between their numbers don't matter:
// among the values 0, 10 and 25, the state 25 has the index 2.
std::int32_t TutorialStateSetAnalyticsEvent::StateTutorialIndex() const {
  return static_cast<std::int32_t>(
      std::ranges::count_if(platform::NamedValues<TutorialStateType>(),
                            [this](const auto& state) { return state.Value < TutorialStateTypeName; }));
}

// Only the name of the trigger is put in lower case; the prefix stays as the caller wrote it.
std::string NotificationPermissionEvent::NameAfter(std::string prefix) const {
  return prefix + platform::Lowered(platform::ToString(TriggerType));
}

}  // namespace client

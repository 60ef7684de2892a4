/*
 * Keeps the ids, counters and flags that analytics events report. The stored part is changed in
 * place through Value, and reaches the preferences only when SaveChanges follows. The ids are
 * plain members that are filled in as they become known. Init counts the start and leaves the
 * lookup of the test's name running in the background.
 */
#include "client/analytics/analytics_data.h"

#include "client/analytics/ab_testing.h"
#include "client/utils/extensions/value_extensions.h"
#include "platform/core/description.h"
#include "platform/core/log.h"

namespace client {

void AnalyticsSavedDataV2::Describe(platform::Description<AnalyticsSavedDataV2>& type) {
  // The strings name the stored values, so renaming one would cut it off from what devices have
  // already saved.
  type.Member<&AnalyticsSavedDataV2::SessionNumber>("SessionNumber")
      .Member<&AnalyticsSavedDataV2::GameNumber>("GameNumber")
      .Member<&AnalyticsSavedDataV2::SentFirstOpen>("SentFirstOpen")
      .Member<&AnalyticsSavedDataV2::SentFirstPreloader>("SentFirstPreloader")
      .Member<&AnalyticsSavedDataV2::SentFirstGameStarted>("SentFirstGameStarted")
      .Member<&AnalyticsSavedDataV2::SentFirstSpin>("SentFirstSpin")
      .Member<&AnalyticsSavedDataV2::SentFirstSymbolPick>("SentFirstSymbolPick")
      .Member<&AnalyticsSavedDataV2::SentFirstPurchase>("SentFirstPurchase")
      .Member<&AnalyticsSavedDataV2::SentFirstWorld2Cleared>("SentFirstWorld2Cleared")
      .Member<&AnalyticsSavedDataV2::SentFirstWorld3Cleared>("SentFirstWorld3Cleared")
      .Member<&AnalyticsSavedDataV2::SentFirstWorld4Cleared>("SentFirstWorld4Cleared");
}

AnalyticsDataManagerV2::AnalyticsDataManagerV2()
    : _analyticsSavedDataV2(OfDevice("AnalyticsDataManagerV2::_analyticsSavedDataV2"),
                            [] { return platform::Make<AnalyticsSavedDataV2>(); }) {}

void AnalyticsDataManagerV2::Init(std::string appOpenId) {
  _appOpenId = std::move(appOpenId);
  ++_analyticsSavedDataV2.Value()->SessionNumber;
  _analyticsSavedDataV2.SaveChanges();
  // Init doesn't wait for this, so events sent early may still see an empty test id.
  LookUpAbTest().Forget();
}

// Waits first for the controller to exist and then for its fetch to end, because an earlier
// question would be answered with the default.
platform::Task<> AnalyticsDataManagerV2::LookUpAbTest() {
  co_await AbTestingController::WaitForInstance();
  co_await AbTestingController::unsafeInstance()->AwaitReady();
  _abTestId = AbTestingController::unsafeInstance()->GetValueString(AbTestType::TestName);
}

void AnalyticsDataManagerV2::OnNewGameStarted(std::int64_t runNumber) {
  _analyticsSavedDataV2.Value()->GameNumber = static_cast<std::int32_t>(runNumber);
  _analyticsSavedDataV2.SaveChanges();
}

void AnalyticsDataManagerV2::OnEngineIdChanged(std::string engineId) {
  // The hash must be taken first, because the next line moves the text away.
  _playerIdAsLong = ToGuidAsLongHashCode(engineId);
  _playerId = std::move(engineId);
}

std::int64_t AnalyticsDataManagerV2::SetLastRequestId(std::string requestId) {
  // The text is stored before it is checked, so it is kept even if it is no GUID.
  _lastRequestId = requestId;
  if (const auto id = platform::Guid::Parse(requestId)) return _lastRequestIdAsLong = GetLongHashCode(*id);
  platform::Log::Error("The request id is no GUID: " + requestId);
  return 0;
}

bool AnalyticsDataManagerV2::IsFirstTime(bool AnalyticsSavedDataV2::* sentFlag) {
  // Sets the flag and reads its old value in one step. The first call finds false, saves and
  // returns true. Later calls find true and return false without writing.
  if (std::exchange(*_analyticsSavedDataV2.Value().*sentFlag, true)) return false;
  _analyticsSavedDataV2.SaveChanges();
  return true;
}

}  // namespace client

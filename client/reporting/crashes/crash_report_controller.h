// Creates reports with which a crash can be reproduced. Before each request to the engine it remembers the seed and the
// stored data. If an exception is logged, it sends these. It sends at most one report for each request, and at most one
// in a minute, unless the player asks for it.
#pragma once

#include <optional>

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/container/container.h"
#include "platform/core/date_time.h"
#include "platform/core/log.h"

namespace client {

class AnalyticsDataManagerV2;
class AnalyticsHandlers;
class ClientTimeProvider;
class CrashReportDataSendController;
class EngineHost;
class PlayerIdentity;
struct UserReportExtraData;

class CrashReportController final : public ICrashReportController,
                                    public platform::IInitializable,
                                    public platform::IDisposable {
 public:
  struct Needs {
    CrashReportDataSendController& Sender;
    PlayerIdentity& Identity;
    AnalyticsDataManagerV2& AnalyticsData;
    AnalyticsHandlers& Analytics;
    const ClientTimeProvider& Clock;
    EngineHost& Engine;
  };
  explicit CrashReportController(const Needs& needs);
  void Initialize() override;
  void Dispose() override { _logWatch.reset(); }

  platform::Task<> SetNewRequestReportScopeAsync(std::string stateChangingMethodName) override;
  platform::Task<std::optional<CrashReportResponse>> ReportCrashStateAsync(std::string message, std::string stackTrace,
                                                                           bool forceSend) override;
  std::int32_t GetLastReportSeed() const override { return _lastSavedSeed; }

 private:
  platform::Task<bool> IsCrashlyticsUp();
  platform::Task<bool> AwaitCrashlytics();
  void HandleException(const platform::LogEntry& entry);
  bool AllowToSendCrashReport() const;
  std::int64_t PlayerIdAsLong();
  std::string GetCrashEncodedData();

  const Needs _needs;

  std::string _lastRequest;
  std::string _lastRequestId;
  std::int32_t _lastSavedSeed = 0;
  platform::Ref<const UserReportExtraData> _lastUserReportExtraData;
  std::optional<std::string> _lastSentRequestId;
  platform::DateTime _lastReportTime;
  std::optional<platform::Task<bool>> _isCrashlyticsUp;  // started only once
  std::optional<platform::LogListener> _logWatch;
};

}  // namespace client

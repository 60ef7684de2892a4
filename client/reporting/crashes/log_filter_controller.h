// Changes crash reporting without a new build. It downloads two files at each start: the versions for which reports are
// wanted, and the errors that are known already. It tries this until it succeeds. Until then everything is reported,
// except what the filters of an earlier start exclude.
#pragma once

#include "client/reporting/crashes/notation_nodes.h"
#include "client/utils/data/player_pref_field.h"
#include "platform/async/task.h"

namespace platform {
class IWebClient;
}

namespace client {

class ClientTimeProvider;
struct ServiceSettings;

class LogFilterController final : public ILogFilterController<RemoteFilters>, public platform::IInitializable {
 public:
  struct Needs {
    platform::IWebClient& Web;
    const ServiceSettings& Settings;
    const ClientTimeProvider& Clock;
  };

  static constexpr const char* CompatibilityFile = "crash-report/version_compatibility.txt";
  static constexpr const char* FilterFile = "crash-report/FilterTest.txt";

  explicit LogFilterController(const Needs& needs);
  void Initialize() override;

  bool IsVersionsFilterInitialized() const override { return _isVersionInitialized; }
  bool IsVersionTracked() const override;
  bool IsFiltersListReady() const override { return _filterLogList.has_value(); }
  const RemoteFilters& GetFilters() const override { return _filterLogList.value(); }

 private:
  platform::Task<std::string> Download(std::string path);
  platform::Task<> PullCompatibilityData();
  platform::Task<> PullFilters();
  std::optional<RemoteFilters> ReadFilters(const std::string& body) const;

  const Needs _needs;
  const std::string _version;
  bool _isVersionInitialized = false;
  std::optional<platform::DateTime> _trackedUntil;
  std::optional<RemoteFilters> _filterLogList;
  StringPlayerPrefField _filterLogListField{OfDevice("FilterLogListKey")};
};

}  // namespace client

// The external service that collects crashes and errors. Each call may throw. Tasks may end on any thread.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/async/task.h"
#include "platform/core/enumeration.h"

namespace platform {

enum class DependencyStatus : std::int32_t { Available, Disabled, Missing, UpdateRequired };
constexpr auto ValuesOf(DependencyStatus) {
  using enum DependencyStatus;
  return Enumeration<Available, Disabled, Missing, UpdateRequired>;
}

class ICrashReporting {
 public:
  virtual ~ICrashReporting() = default;

  // Must return Available before anything else is called.
  virtual Task<DependencyStatus> CheckAndFixDependencies() = 0;
  virtual void SetCollectionEnabled(bool isEnabled) = 0;
  // The token identifies this installation to the service. It must be kept secret.
  virtual Task<std::string> GetInstallationToken(bool forceRefresh) = 0;

  // These lines and keys are added to later reports.
  virtual void Log(std::string_view line) = 0;
  virtual void SetCustomKey(std::string_view key, std::string_view value) = 0;
  virtual void RecordNonFatal(std::string_view error, std::string_view stackTrace) = 0;
};

}  // namespace platform

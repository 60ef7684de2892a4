// The outside service that collects crashes and errors. Any call may throw; tasks may end on any thread.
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

  // Nothing else may be called until this has said Available.
  virtual Task<DependencyStatus> CheckAndFixDependencies() = 0;
  virtual void SetCollectionEnabled(bool isEnabled) = 0;
  // Identifies this installation to the service: a secret.
  virtual Task<std::string> GetInstallationToken(bool forceRefresh) = 0;

  // Lines and keys go along with later reports.
  virtual void Log(std::string_view line) = 0;
  virtual void SetCustomKey(std::string_view key, std::string_view value) = 0;
  virtual void RecordNonFatal(std::string_view error, std::string_view stackTrace) = 0;
};

}  // namespace platform

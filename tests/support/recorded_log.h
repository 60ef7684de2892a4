#pragma once

#include <string>
#include <vector>

#include "platform/core/log.h"

namespace platform {

// Keeps the errors that are logged while the object exists.
struct RecordedLog {
  std::vector<std::string> Errors;
  std::vector<std::string> Others;
  LogListener Listener{[this](const LogEntry& entry) { (entry.IsError() ? Errors : Others).push_back(entry.Text); }};
};

}  // namespace platform

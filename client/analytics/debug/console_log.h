// Writes the log to the console: errors and exceptions, and in debug mode every line.
#pragma once

#include <iosfwd>

#include "platform/core/log.h"

namespace client {

class ConsoleLog {
 public:
  // Writes lines of all threads until it is destroyed.
  explicit ConsoleLog(std::ostream& console);

  static void SetLoggerFromIsDebugMode(bool isDebugMode);

 private:
  platform::LogListener _listener;
};

}  // namespace client

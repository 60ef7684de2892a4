// The log as whoever started the program sees it: errors and exceptions, and in debug mode every line.
#pragma once

#include <iosfwd>

#include "platform/core/log.h"

namespace client {

class ConsoleLog {
 public:
  // Writes for as long as it lives, whichever thread logs.
  explicit ConsoleLog(std::ostream& console);

  static void SetLoggerFromIsDebugMode(bool isDebugMode);

 private:
  platform::LogListener _listener;
};

}  // namespace client

/*
 * Filters log entries on their way to the console, with one switch shared by all instances.
 */
#include "client/analytics/debug/console_log.h"

#include <atomic>
#include <ostream>

namespace client {
namespace {

// Atomic, because any logging thread may read it during a change.
std::atomic<bool> passesEveryLine = false;

}  // namespace

ConsoleLog::ConsoleLog(std::ostream& console)
    : _listener([&console](const platform::LogEntry& entry) {
        if (entry.IsError() || passesEveryLine) console << entry.ToString() << std::endl;
      }) {}

void ConsoleLog::SetLoggerFromIsDebugMode(bool isDebugMode) { passesEveryLine = isDebugMode; }

}  // namespace client

/*
 * Keeps recent log entries in memory and prepares reports as base64url. Register connects a
 * listener that passes each log entry to a store that exists once per application, and LogHistory
 * copies that store under its lock. SendReport doesn't read the store: its mail contains only the
 * extra data from the caller.
 */
#include "client/utils/logs/debug_log_history.h"

#include <fmt/format.h>

#include <algorithm>
#include <mutex>
#include <optional>

#include "client/utils/logs/compression_utils.h"
#include "platform/core/log.h"
#include "platform/core/per_application.h"
#include "platform/services/link_opener.h"

namespace client {
namespace {

struct RecentLog {
  void Hear(const platform::LogEntry& heard) {
    if (heard.Type == platform::LogType::Log) return;
    // The type and the stack trace are part of the entry, so the same message from two places
    // counts as two entries.
    std::string entry =
        fmt::format("[{0}]: {1}\n\r{2}\n\r", platform::NameOf(heard.Type), heard.Text, heard.StackTrace);
    const std::scoped_lock lock(Mutex);
    if (Entries.size() == DebugLogHistory::MaxLogLines) Entries.erase(Entries.begin());
    if (std::ranges::count(Entries, entry) == 0) Entries.push_back(std::move(entry));
  }

  std::mutex Mutex;  // the log may be written by any thread
  std::vector<std::string> Entries;
  // Declared last, so it is destroyed first, and its callback can't reach a destroyed mutex or
  // list.
  std::optional<platform::LogListener> Listener;
};

}  // namespace

void DebugLogHistory::Register() {
  RecentLog& recent = platform::PerApplication<RecentLog>();
  // A second call replaces the listener, so entries aren't heard twice.
  recent.Listener.emplace([&recent](const platform::LogEntry& entry) { recent.Hear(entry); });
}

void DebugLogHistory::Clear() {
  RecentLog& recent = platform::PerApplication<RecentLog>();
  recent.Listener.reset();
  recent.Entries.clear();
}

std::vector<std::string> DebugLogHistory::LogHistory() {
  RecentLog& recent = platform::PerApplication<RecentLog>();
  const std::scoped_lock lock(recent.Mutex);
  return recent.Entries;
}

std::string DebugLogHistory::GetLogHistory() {
  // Needs no separator, because each entry ends with its own line break.
  return CompressionUtils::Base64UrlEncode(fmt::format("{}", fmt::join(LogHistory(), "")));
}

std::string DebugLogHistory::GetReportString(std::string_view extraData) {
  return CompressionUtils::Base64UrlEncode(std::string(extraData) + "\n");
}

void DebugLogHistory::SendReport(platform::ILinkOpener& opener, std::string_view version, std::string_view supportEmail,
                                 std::string_view extraData) {
  const std::string report = GetReportString(extraData);
  std::string rule;
  for (int i = 0; i < 40; ++i) rule += "%3D";
  // The report needs no escaping, because base64url has only characters that links allow. The
  // other arguments are inserted unchanged, so they must already fit into a link. The rule shows
  // as 40 equals signs.
  opener.Open(fmt::format(
      "mailto:{0}?subject=Varnhold%20Bug%20Report&body=Please%20describe%20your%20issue%20here%3A%0D%0A%0D%0A%0D%0A%0D%"
      "0A"
      "!DO%20NOT%20MODIFY%20ANYTHING%20UNDER%20THIS%20LINE!%0D%0A{1}!%0D%0A{2}%0D%0A{1}!%0D%0AVersion:%20{3}",
      supportEmail, rule, report, version));
  platform::Log::Info(report);
}

}  // namespace client

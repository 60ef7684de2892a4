/*
 * Reads and writes values through their type descriptions, so the templates in the header only
 * pass on a type and an address. Populate throws if the whole text is unreadable and otherwise
 * collects the problems of parts. Read reports both and turns them into a Legible value.
 */
#include "client/utils/serialization/json_util.h"

#include <fmt/core.h>

#include <boost/json/parse.hpp>

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/log.h"

namespace client {

std::string JsonUtil::Populate(std::string_view data, const platform::Type& type, void* value) {
  std::string problems;
  for (const auto& [path, message] : platform::ReadJson(data, type, value)) {
    // A problem without a path concerns the whole text. The others are joined, one on each line,
    // and an empty result means that there were none.
    if (path.empty()) throw platform::Exception(message);
    problems += fmt::format("{}{}: {}", problems.empty() ? "" : "\n", path, message);
  }
  return problems;
}

JsonUtil::Legible JsonUtil::Read(std::string_view data, const platform::Type& type, void* value) {
  // Stays at Parts if Populate returns problems. Only an exception lowers it to Nothing.
  Legible legible = Legible::Parts;
  std::string account;
  try {
    account = Populate(data, type, value);
    if (account.empty()) return Legible::All;
  } catch (const std::exception& error) {
    account = platform::DescribeException(error);
    legible = Legible::Nothing;
  }
  CrashlyticsBridge::Log(fmt::format("{0}\n\r\n\r{1}", account, data));
  platform::Log::Error(account);
  platform::Log::Error(data);
  return legible;
}

std::optional<std::string> JsonUtil::Write(const platform::Type& type, const void* value, platform::JsonLayout layout) {
  try {
    return platform::WriteJson(type, value, layout);
  } catch (const std::exception& error) {
    platform::Log::Error(fmt::format("{0}\n\n{1}\n{2}", "A value cannot be written as JSON", error.what(),
                                     platform::StackTraceOf(error)));
    return std::nullopt;
  }
}

bool JsonUtil::IsValidJson(std::string_view strInput) {
  boost::json::error_code error;
  // After a parse error the value is null and so not structured. A bare 5 is valid JSON but also
  // gives false.
  return boost::json::parse(strInput, error).is_structured();
}

}  // namespace client

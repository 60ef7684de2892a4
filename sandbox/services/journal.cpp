#include "sandbox/services/journal.h"

#include <boost/json/object.hpp>
#include <boost/json/serialize.hpp>
#include <boost/json/value.hpp>
#include <filesystem>

#include "platform/core/exception.h"
#include "platform/core/log.h"

namespace sandbox {
namespace {

// A home is played on for years, and an hour's play writes some megabytes.
constexpr std::uintmax_t LargestJournalToGoOnWith = 16 << 20;

}  // namespace

Journal::Journal(const std::string& path) {
  if (path.empty()) return;
  std::error_code error;  // then opening fails too, or there is no file yet
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
  if (std::filesystem::file_size(path, error) > LargestJournalToGoOnWith && !error)
    std::filesystem::rename(path, path + ".old", error);
  _file.open(path, std::ios::app);
  if (!_file) platform::Log::Warning("Cannot write the journal " + path);
}

void Journal::Write(std::string_view call, std::initializer_list<Argument> arguments) {
  if (FailingCalls.contains(call)) throw platform::Exception("The simulated service has failed");
  boost::json::object line;
  line["call"] = call;
  for (const auto& [name, value] : arguments) line[name] = value;
  _lines.push_back(boost::json::serialize(line));
  if (_file.is_open()) _file << _lines.back() << std::endl;
}

}  // namespace sandbox

#include "sandbox/services/journal.h"

#include <boost/json/object.hpp>
#include <boost/json/serialize.hpp>
#include <boost/json/value.hpp>
#include <filesystem>

#include "platform/core/exception.h"
#include "platform/core/log.h"

namespace sandbox {
namespace {

// If the journal is larger, a new one is started, because one hour of playing writes several megabytes.
constexpr std::uintmax_t LargestJournalToGoOnWith = 16 << 20;

}  // namespace

Journal::Journal(const std::string& path) : _path(path) {
  if (path.empty()) return;
  std::error_code error;  // ignored, because opening the file then fails too, or there is no file yet
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
  if (std::filesystem::file_size(path, error) > LargestJournalToGoOnWith && !error)
    std::filesystem::rename(path, path + ".old", error);
  _file.open(path, std::ios::app | std::ios::ate);
  // Only the user may read the journal. It contains the device's id, which is enough to fetch the save.
  std::filesystem::permissions(path, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write, error);
  _start = _file.tellp();
  if (!_file) platform::Log::Warning("Cannot write the journal " + path);
}

void Journal::Write(std::string_view call, std::initializer_list<Argument> arguments) {
  if (FailingCalls.contains(call)) throw platform::Exception("The simulated service has failed");
  boost::json::object line;
  line["call"] = call;
  for (const auto& [name, value] : arguments) line[name] = value;
  if (!_file.is_open()) return _lines.push_back(boost::json::serialize(line));
  _file << boost::json::serialize(line) << std::endl;
}

std::vector<std::string> Journal::Lines() const {
  if (!_file.is_open()) return _lines;
  std::vector<std::string> lines;
  std::ifstream file(_path);
  file.seekg(_start);
  for (std::string line; std::getline(file, line);) lines.push_back(line);
  return lines;
}

}  // namespace sandbox

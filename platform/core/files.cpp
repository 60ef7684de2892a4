#include "platform/core/files.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "platform/core/exception.h"

namespace platform {

extern const char* const SourceFolder;  // written by the build

std::string SourcePath(std::string_view relative) { return std::filesystem::path(SourceFolder) / relative; }

std::string ReadFile(const std::string& path) {
  std::error_code error;
  const std::uintmax_t size = std::filesystem::file_size(path, error);
  if (error) throw Exception("Cannot read " + path + ": " + error.message());
  std::string text(size, '\0');
  if (!std::ifstream(path, std::ios::binary).read(text.data(), std::ssize(text))) {
    throw Exception("Cannot read " + path);
  }
  return text;
}

std::vector<std::string> ListFiles(const std::string& folder, std::string_view extension) {
  std::vector<std::string> names;
  std::error_code error;
  for (const std::filesystem::directory_entry& entry : std::filesystem::directory_iterator(folder, error)) {
    if (entry.path().extension() == extension) names.push_back(entry.path().filename());
  }
  std::ranges::sort(names);
  return names;
}

}  // namespace platform

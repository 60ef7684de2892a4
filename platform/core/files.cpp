/*
 * Builds paths below the source folder, reads and replaces whole files, and lists a folder. The
 * functions share no state. Reading and writing turn a failure into an Exception, while a folder
 * that cannot be opened gives an empty list.
 */
#include "platform/core/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <fstream>

#include "platform/core/exception.h"

namespace platform {

extern const char* const SourceFolder;  // defined in a file that the build writes

std::string SourcePath(std::string_view relative) { return std::filesystem::path(SourceFolder) / relative; }

std::string ReadFile(const std::string& path) {
  std::error_code error;
  const std::uintmax_t size = std::filesystem::file_size(path, error);
  if (error) throw Exception("Cannot read " + path + ": " + error.message());
  std::string text(size, '\0');
  // The read also fails if the file has become shorter since its size was taken, so a partial text
  // is not returned.
  if (!std::ifstream(path, std::ios::binary).read(text.data(), std::ssize(text))) {
    throw Exception("Cannot read " + path);
  }
  return text;
}

void ReplaceFile(const std::string& path, std::string_view text) {
  std::error_code ignored;  // ignored, because opening the file then fails too, with an explanation
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
  const std::string draft = path + ".new";
  const int file = open(draft.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  int error = file < 0 ? errno : 0;
  while (error == 0 && !text.empty()) {
    const ssize_t written = write(file, text.data(), text.size());
    // A write may take only a part of the text. The rest stays for the next round, and after EINTR
    // the same bytes are tried again.
    if (written >= 0) text.remove_prefix(written);
    if (written < 0 && errno != EINTR) error = errno;
  }
  // The content must reach the disk before the rename, or a power cut could leave an incomplete
  // file under the final name.
  if (error == 0 && fdatasync(file) != 0) error = errno;
  if (file >= 0) close(file);
  if (error == 0 && rename(draft.c_str(), path.c_str()) != 0) error = errno;
  if (error == 0) return;
  unlink(draft.c_str());
  throw Exception("Cannot write " + path + ": " + std::generic_category().message(error));
}

std::vector<std::string> ListFiles(const std::string& folder, std::string_view extension) {
  std::vector<std::string> names;
  std::error_code error;
  for (const std::filesystem::directory_entry& entry : std::filesystem::directory_iterator(folder, error)) {
    // The extension includes its dot, as in ".json".
    if (entry.path().extension() == extension) names.push_back(entry.path().filename());
  }
  std::ranges::sort(names);
  return names;
}

}  // namespace platform

#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Returns the path of a file or folder in the repository, such as "content". The game uses the source folder from which
// it was built.
std::string SourcePath(std::string_view relative);

// Returns the whole file. Throws an Exception if it cannot be read.
std::string ReadFile(const std::string& path);

// Writes the file in one step, and creates its folder if necessary. After a crash or a power cut, the file is either
// the old or the new one, and always complete. Only the user can read it. Throws an Exception if it cannot be written.
void ReplaceFile(const std::string& path, std::string_view text);

// Returns the sorted names of the files with this extension. Empty if there is no such folder.
std::vector<std::string> ListFiles(const std::string& folder, std::string_view extension);

}  // namespace platform

#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Where a file or folder of the repository is, such as "content": the game runs from the tree that it was built in.
std::string SourcePath(std::string_view relative);

// The whole file. Throws Exception when it cannot be read.
std::string ReadFile(const std::string& path);

// Writes the file, and its folder if that is missing, in one step: after a crash or a power cut it is whole, old or
// new. Only its owner can read it. Throws Exception when it cannot be written.
void ReplaceFile(const std::string& path, std::string_view text);

// The names of a folder's files that have the extension, sorted; none where there is no such folder.
std::vector<std::string> ListFiles(const std::string& folder, std::string_view extension);

}  // namespace platform

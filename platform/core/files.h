#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Where a file or folder of the repository is, such as "content": the game runs from the tree that it was built in.
std::string SourcePath(std::string_view relative);

// The whole file. Throws Exception when it cannot be read.
std::string ReadFile(const std::string& path);

// The names of a folder's files that have the extension, sorted; none where there is no such folder.
std::vector<std::string> ListFiles(const std::string& folder, std::string_view extension);

}  // namespace platform

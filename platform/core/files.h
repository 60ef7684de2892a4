#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {

// The whole file. Throws Exception when it cannot be read.
std::string ReadFile(const std::string& path);

// The names of a folder's files that have the extension, sorted; none where there is no such folder.
std::vector<std::string> ListFiles(const std::string& folder, std::string_view extension);

}  // namespace platform

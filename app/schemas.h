#pragma once

#include <string>

namespace app {

// Writes content.json and scenes.json, the JSON schemas with which editors complete and check content and scenes.
void WriteSchemas(const std::string& folder);

}  // namespace app

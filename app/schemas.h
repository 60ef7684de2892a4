#pragma once

#include <string>

namespace app {

// JSON schemas of content and of scenes, by which editors complete and check them: content.json and scenes.json.
void WriteSchemas(const std::string& folder);

}  // namespace app

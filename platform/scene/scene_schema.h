// The JSON schema of scenes and templates, by which editors complete and check them: all components and fields that are
// known when it is asked for.
#pragma once

#include <string>

namespace platform {

std::string SceneSchema();

}  // namespace platform

// Creates the JSON schema for scenes and templates, with which editors complete and check them. It contains all
// components and fields that are registered at the time of the call.
#pragma once

#include <string>

namespace platform {

std::string SceneSchema();

}  // namespace platform

// Reads every scene, template and asset, wakes nothing, and lists what is wrong by file and line. Components add their
// own checks by overriding Check, folders with files of another kind by AddAssetCheck.
#pragma once

#include "platform/scene/problems.h"

namespace platform {

Problems ValidateAssets();

// For a module's registration; adding one twice changes nothing. It may also throw its findings as an AssetError.
void AddAssetCheck(void (*check)(Problems&));

}  // namespace platform

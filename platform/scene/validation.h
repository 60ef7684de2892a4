// Reads all scenes, templates and assets without activating anything, and lists the errors with file and line.
// Components add checks by overriding Check. Folders with other kinds of files use AddAssetCheck.
#pragma once

#include "platform/scene/problems.h"

namespace platform {

Problems ValidateAssets();

// Call it when a module registers its types. Adding the same check twice has no effect. The check may also throw an
// AssetError.
void AddAssetCheck(void (*check)(Problems&));

}  // namespace platform

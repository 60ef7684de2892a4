#pragma once

namespace client {

void RegisterSceneUtilities();

}  // namespace client

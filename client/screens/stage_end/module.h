#pragma once

namespace client {

void RegisterStageEndScreens();

}  // namespace client

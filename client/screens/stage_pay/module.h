#pragma once

namespace client {

void RegisterStagePayScreens();

}  // namespace client

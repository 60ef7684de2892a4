#pragma once

namespace platform {

void RegisterMotionComponents();

}  // namespace platform

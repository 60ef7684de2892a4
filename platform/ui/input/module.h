#pragma once

namespace platform {

void RegisterInputComponents();

}  // namespace platform

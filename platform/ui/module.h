#pragma once

namespace platform {

void RegisterUiComponents();

}  // namespace platform

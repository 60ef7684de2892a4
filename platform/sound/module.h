#pragma once

namespace platform {

void RegisterSoundComponents();

}  // namespace platform

#pragma once

namespace client {

void RegisterModifierScreens();

}  // namespace client

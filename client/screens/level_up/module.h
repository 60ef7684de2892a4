#pragma once

namespace client {

void RegisterLevelUpScreen();

}  // namespace client

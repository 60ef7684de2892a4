#pragma once

namespace client {

void RegisterHeroUnlocked();

}  // namespace client

#pragma once

namespace client {

void RegisterSpecialStages();

}  // namespace client

#pragma once

#include <cstdint>

namespace client {

class PlayerDataController;

// Whether no hero has reached that stage, counted from 1, in an earlier run. This one is counted when it ends.
bool IsNewBestStage(const PlayerDataController& player, std::int64_t stageNumber);

}  // namespace client

#pragma once

#include "app/balance/laboratory.h"
#include "app/balance/share.h"

namespace app {

Share Won(const std::vector<engine::RunRecord>& runs);
// Of the runs that come to a stage, which is counted from 0, those that are lost there.
Share LostIn(const std::vector<engine::RunRecord>& runs, int stage);

// Prints runs won and stages cleared by world and kind of player, and how often last spins are won, beside what we aim
// at, and a line that sums up. Returns whether all aims are met.
bool MeasureWorlds(const Laboratory& lab, bool isQuick);

}  // namespace app

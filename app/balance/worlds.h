#pragma once

#include "app/balance/laboratory.h"
#include "app/balance/share.h"

namespace app {

Share Won(const std::vector<engine::RunRecord>& runs);
// Of the runs that reach this stage, the share that is lost in it. Stages are counted from 0.
Share LostIn(const std::vector<engine::RunRecord>& runs, int stage);

// Prints, for each world and kind of player, how many runs are won, how many stages are cleared and how often the last
// spin is won, beside our aims, and a summary. Returns whether all aims are met.
bool MeasureWorlds(const Laboratory& lab, bool isQuick);

}  // namespace app

// Texts about the player's progress between runs.
#pragma once

#include "client/ui/text/terms/term.h"

namespace client::ScriptLocalization {

namespace Code_Item_Statistics_Row {
// Takes count.
inline constexpr Term TotalPicksTemplate{"Code/Item Statistics Row/TotalPicksTemplate"};
}  // namespace Code_Item_Statistics_Row

namespace Code_WorldUnlockedUi {
// Takes number.
inline constexpr Term TitleFormat{"Code/WorldUnlockedUi/TitleFormat"};
}  // namespace Code_WorldUnlockedUi

}  // namespace client::ScriptLocalization

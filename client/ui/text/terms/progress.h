// What is said of the player's progress between runs.
#pragma once

#include "client/ui/text/terms/term.h"

namespace client::ScriptLocalization {

namespace Code {
// Takes the quest's title.
inline constexpr Term Quest_Completed_title_template{"Code/Quest Completed title template"};
}  // namespace Code

namespace Code_Item_Statistics_Row {
// Takes count.
inline constexpr Term TotalPicksTemplate{"Code/Item Statistics Row/TotalPicksTemplate"};
}  // namespace Code_Item_Statistics_Row

namespace Code_WorldUnlockedUi {
// Takes number.
inline constexpr Term TitleFormat{"Code/WorldUnlockedUi/TitleFormat"};
}  // namespace Code_WorldUnlockedUi

}  // namespace client::ScriptLocalization

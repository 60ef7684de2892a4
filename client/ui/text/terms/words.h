// Single words and short captions that many screens use.
#pragma once

#include "client/ui/text/terms/term.h"

namespace client::ScriptLocalization {

namespace Code {
// Calling a term, as in Hard(), returns a string in the language of that moment. Code that keeps
// the string has to call again after the language changes.
inline constexpr Term Hard{"Code/Hard"};
inline constexpr Term Very_Hard{"Code/Very_Hard"};
inline constexpr Term Boost{"Code/Boost"};
// Not to be confused with DUPLICATIONS below, which has its own key and translation.
inline constexpr Term Duplicate{"Code/Duplicate"};
inline constexpr Term Transform{"Code/Transform"};
inline constexpr Term Remove{"Code/Remove"};
inline constexpr Term Achievements{"Code/Achievements"};
inline constexpr Term Equipments{"Code/Equipments"};
inline constexpr Term Evolve{"Code/Evolve"};
inline constexpr Term Hero_Center{"Code/Hero_Center"};
inline constexpr Term Season_Pass{"Code/Season_Pass"};
inline constexpr Term Shop{"Code/Shop"};
inline constexpr Term Back{"Code/Back"};
inline constexpr Term Chest{"Code/Chest"};
inline constexpr Term Close{"Code/Close"};
inline constexpr Term Continue{"Code/Continue"};
// This key has a space, unlike Season_Pass above, whose key keeps the underscore.
inline constexpr Term DAILY_CHALLENGE{"Code/DAILY CHALLENGE"};
inline constexpr Term DUPLICATIONS{"Code/DUPLICATIONS"};
inline constexpr Term Free{"Code/Free"};
inline constexpr Term Generic{"Code/Generic"};
inline constexpr Term Items{"Code/Items"};
inline constexpr Term Join{"Code/Join"};
inline constexpr Term Level{"Code/Level"};
// The key has a small g, while "Next Level" has a capital L. Keys are passed on unchanged, so such
// differences matter.
inline constexpr Term New_game{"Code/New game"};
inline constexpr Term Next_Level{"Code/Next Level"};
inline constexpr Term Play{"Code/Play"};
inline constexpr Term REFRESH_NOW{"Code/REFRESH NOW"};
inline constexpr Term Restart{"Code/Restart"};
inline constexpr Term Start{"Code/Start"};
inline constexpr Term Symbols{"Code/Symbols"};
inline constexpr Term Upgrade{"Code/Upgrade"};
// A separate caption, not Upgrade with an argument.
inline constexpr Term UpgradeMax{"Code/UpgradeMax"};
inline constexpr Term Tournament{"Code/Tournament"};
inline constexpr Term Collect{"Code/Collect"};
}  // namespace Code

namespace Toasts {
// The namespace follows the first part of the key, which is Toasts here instead of Code.
inline constexpr Term Delivered{"Toasts/Delivered"};
}

}  // namespace client::ScriptLocalization

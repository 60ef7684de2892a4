// The names of rarities and packs.
#pragma once

#include "client/ui/text/terms/term.h"

namespace client::ScriptLocalization {

namespace Enum_Rarity {
// EnumLocalization::GetText picks one of these four by rarity, so a new rarity needs both a term
// here and a case there.
inline constexpr Term Common{"Enum/Rarity/Common"};
inline constexpr Term Epic{"Enum/Rarity/Epic"};
inline constexpr Term Legendary{"Enum/Rarity/Legendary"};
inline constexpr Term Rare{"Enum/Rarity/Rare"};
}  // namespace Enum_Rarity

namespace Enum_reward_pack_type {
// The last part of these keys starts in lower case, as the constants do.
inline constexpr Term bigBronze{"Enum/reward_pack_type/bigBronze"};
inline constexpr Term bigGold{"Enum/reward_pack_type/bigGold"};
inline constexpr Term bigSilver{"Enum/reward_pack_type/bigSilver"};
// A key of its own, not a fallback for the three metals above.
inline constexpr Term big{"Enum/reward_pack_type/big"};
inline constexpr Term medium{"Enum/reward_pack_type/medium"};
inline constexpr Term small{"Enum/reward_pack_type/small"};
}  // namespace Enum_reward_pack_type

}  // namespace client::ScriptLocalization

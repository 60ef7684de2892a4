// Texts about relics, their slots and chests.
#pragma once

#include "client/ui/text/terms/term.h"

namespace client::ScriptLocalization {

namespace Code {
// Takes how many, or a range.
inline constexpr Term Relic_Amount{"Code/Relic_Amount"};
// Takes a line for each rarity.
inline constexpr Term Relic_Type_Guaranteed_Amount{"Code/Relic_Type_Guaranteed_Amount"};
// Takes how many, or a range.
inline constexpr Term Hero_Relic_Amount{"Code/Hero_Relic_Amount"};
// Takes a line for each rarity.
inline constexpr Term Hero_Relic_Type_Guaranteed_Amount{"Code/Hero_Relic_Type_Guaranteed_Amount"};
inline constexpr Term Guaranteed{"Code/Guaranteed"};
// Takes count, kind, rarity.
inline constexpr Term Relic_Luck_Content_Locker_Reason{"Code/Relic_Luck_Content_Locker_Reason"};
inline constexpr Term HeroRelics{"Code/HeroRelics"};
inline constexpr Term Relics_Of_Hero{"Code/Relics_Of_Hero"};
inline constexpr Term GenericRelics{"Code/GenericRelics"};
inline constexpr Term PermaItems{"Code/Perma_Items"};
// Takes stage, kind.
inline constexpr Term Reach_stage_to_pick_a_new_relic{"Code/Complete_stage_to_pick_a_relic"};
// Takes colour and bold tags, count, kind.
inline constexpr Term Get_Relics_ToUnlockText{"Code/Get_Relics_ToUnlockText"};
}  // namespace Code

}  // namespace client::ScriptLocalization

// Products of the store that aren't in the content.
#pragma once

namespace client {

inline constexpr const char* ProductID_StarterPackage = "com.tarnzel.quillmere.starter_package";
inline constexpr const char* ProductID_SeasonPassPremium = "com.tarnzel.quillmere.season_pass_premium";
inline constexpr const char* ProductID_BreakPiggyBank = "com.tarnzel.quillmere.break_piggy_bank";
// Products of old versions. Each removes both kinds of adverts.
inline constexpr const char* ProductID_RemoveAds = "com.tarnzel.quillmere.remove_ads";
inline constexpr const char* ProductID_RemoveAds2 = "com.tarnzel.quillmere.remove_ads2";

}  // namespace client

// Messages about things that have failed.
#pragma once

#include "client/ui/text/terms/term.h"

namespace client::ScriptLocalization {

namespace Code {
// The relics, run and words headers open the namespace Code as well. A name defined here must not
// be defined there, or a file that includes both won't compile.
inline constexpr Term ADS_NOT_AVAILABLE{"Code/ADS_NOT_AVAILABLE"};
inline constexpr Term Currently_Unavailable{"Code/Currently_Unavailable"};
inline constexpr Term Error{"Code/Error"};
// The key has spaces where the constant has underscores. It is looked up exactly as written, so it
// can't be derived from the name.
inline constexpr Term Failed_To_Open_Chest{"Code/Failed To Open Chest"};
inline constexpr Term Failed_To_Start_Tournament{"Code/Failed To Start Tournament"};
inline constexpr Term Internet_Connection_Error{"Code/Internet Connection Error"};
inline constexpr Term NOT_ENOUGH_GEMS{"Code/NOT ENOUGH GEMS"};
inline constexpr Term No_Free_Chest_Available{"Code/No Free Chest Available"};
inline constexpr Term No_Internet_Connection{"Code/No Internet Connection"};
// The shorter of two messages about tokens; the one for upgrading an item is below.
inline constexpr Term Not_Enough_Tokens{"Code/Not Enough Tokens"};
inline constexpr Term Not_Available{"Code/Not_Available"};
inline constexpr Term Starting_a_Normal_Game_Instead{"Code/Starting a Normal Game Instead"};
inline constexpr Term Try_Again_Later{"Code/Try Again Later"};
inline constexpr Term You_Dont_Have_Enough_Tokens_To_Upgrade_This_Item{
    "Code/You Dont Have Enough Tokens To Upgrade This Item"};
}  // namespace Code

}  // namespace client::ScriptLocalization

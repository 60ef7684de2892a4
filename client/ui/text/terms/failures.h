// What the player is told when something can't be done.
#pragma once

#include "client/ui/text/terms/term.h"

namespace client::ScriptLocalization {

namespace Code {
inline constexpr Term ADS_NOT_AVAILABLE{"Code/ADS_NOT_AVAILABLE"};
inline constexpr Term Ad_Display_Failed{"Code/Ad Display Failed"};
inline constexpr Term Currently_Unavailable{"Code/Currently_Unavailable"};
inline constexpr Term Error{"Code/Error"};
inline constexpr Term Error_By_Ad_Provider{"Code/Error By Ad Provider"};
inline constexpr Term Failed_To_Open_Chest{"Code/Failed To Open Chest"};
inline constexpr Term Failed_To_Show_Ad{"Code/Failed To Show Ad"};
inline constexpr Term Failed_To_Start_Tournament{"Code/Failed To Start Tournament"};
inline constexpr Term Internet_Connection_Error{"Code/Internet Connection Error"};
inline constexpr Term NOT_ENOUGH_GEMS{"Code/NOT ENOUGH GEMS"};
inline constexpr Term No_Ad_Available{"Code/No Ad Available"};
inline constexpr Term No_Free_Chest_Available{"Code/No Free Chest Available"};
inline constexpr Term No_Internet{"Code/No Internet"};
inline constexpr Term No_Internet_Connection{"Code/No Internet Connection"};
inline constexpr Term Not_Enough_Gems{"Code/Not Enough Gems"};
inline constexpr Term Not_Enough_Tokens{"Code/Not Enough Tokens"};
inline constexpr Term Not_Available{"Code/Not_Available"};
inline constexpr Term Sorry_There_Are_No_Available_Ads{"Code/Sorry There Are No Available Ads"};
inline constexpr Term Starting_a_Normal_Game_Instead{"Code/Starting a Normal Game Instead"};
inline constexpr Term There_was_a_problem_with_the_3rd_party_company{
    "Code/There was a problem with the 3rd party company"};
inline constexpr Term Try_Again_Later{"Code/Try Again Later"};
inline constexpr Term Unable_To_Purchase_Gems{"Code/Unable To Purchase Gems"};
inline constexpr Term You_Dont_Have_Enough_Tokens_To_Upgrade_This_Item{
    "Code/You Dont Have Enough Tokens To Upgrade This Item"};
}  // namespace Code

}  // namespace client::ScriptLocalization

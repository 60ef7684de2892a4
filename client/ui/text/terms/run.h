// Texts that are shown during a run.
#pragma once

#include "client/ui/text/terms/term.h"

namespace client::ScriptLocalization {

namespace Code {
inline constexpr Term Upgrade_Symbol_Description{"Code/Upgrade_Symbol_Description"};
// Takes the window's title.
inline constexpr Term Selection_Description_Template{"Code/Selection_Description_Template"};
inline constexpr Term Upgrade_Selection_Title{"Code/Upgrade_Selection_Title"};
inline constexpr Term Upgrade_A_Symbol{"Code/Upgrade_A_Symbol"};
inline constexpr Term No_Symbols_To_Boost{"Code/No_Symbols_To_Boost"};
inline constexpr Term QuestionMarkCollectAllTheRewards{"Code/QuestionMarkCollectAllTheRewards"};
inline constexpr Term QuestionMarkDoubleTheReward{"Code/QuestionMarkDoubleTheReward"};
}  // namespace Code

namespace Code_InventoryUI {
// Takes RRGGBBAA, count.
inline constexpr Term SymbolCountFormat{"Code/InventoryUI/SymbolCountFormat"};
}  // namespace Code_InventoryUI

namespace Code_NextStagePaymentViewUi {
// Takes rarity in lower case, stages.
inline constexpr Term GetRarityItemInFormat{"Code/NextStagePaymentViewUi/GetRarityItemInFormat"};
// Takes rarity in lower case.
inline constexpr Term GetRarityItemNowFormat{"Code/NextStagePaymentViewUi/GetRarityItemNowFormat"};
inline constexpr Term MaxSlotSizeText{"Code/NextStagePaymentViewUi/MaxSlotSizeText"};
// Takes cost, spins.
inline constexpr Term NextSpinTemplate{"Code/NextStagePaymentViewUi/NextSpinTemplate"};
// Takes stages.
inline constexpr Term SlotIncreaseSizeInFormat{"Code/NextStagePaymentViewUi/SlotIncreaseSizeInFormat"};
// Takes size.
inline constexpr Term SlotSizeIncreasedFormat{"Code/NextStagePaymentViewUi/SlotSizeIncreasedFormat"};
}  // namespace Code_NextStagePaymentViewUi

namespace Code_OutOfSpinsView {
// Takes coins.
inline constexpr Term NotEnoughCoinsTemplate{"Code/OutOfSpinsView/NotEnoughCoinsTemplate"};
inline constexpr Term You_Reached_Stage{"Code/OutOfSpinsView/You_Reached_Stage"};
}  // namespace Code_OutOfSpinsView

namespace Code_Picker {
inline constexpr Term ActiveEffectTitle{"Code/Picker/ActiveEffectTitle"};
// Takes tokens.
inline constexpr Term RerollTokenCostFormat{"Code/Picker/RerollTokenCostFormat"};
}  // namespace Code_Picker

namespace Code_StageCompletedPayWindowView {
// Takes stage.
inline constexpr Term FinishedLevelFormat{"Code/StageCompletedPayWindowView/FinishedLevelFormat"};
}  // namespace Code_StageCompletedPayWindowView

namespace Code_StageDataDisplay {
// Takes spins.
inline constexpr Term Spins_Amount_Template{"Code/StageDataDisplay/Spins Amount Template"};
// Takes number.
inline constexpr Term World_Template{"Code/StageDataDisplay/World Template"};
}  // namespace Code_StageDataDisplay

namespace Code_SymbolCountWarningView {
inline constexpr Term Alot_Over_Symbol_Count_Warning{"Code/SymbolCountWarningView/Alot_Over_Symbol_Count_Warning"};
inline constexpr Term Exacly_Symbol_Count_Warning{"Code/SymbolCountWarningView/Exacly_Symbol_Count_Warning"};
inline constexpr Term Low_Symbols_Warning{"Code/SymbolCountWarningView/Low_Symbols_Warning"};
inline constexpr Term Over_Symbol_Count_Warning{"Code/SymbolCountWarningView/Over_Symbol_Count_Warning"};
// Takes RRGGBBAA, count, warning.
inline constexpr Term Symbol_Count_Text_Format{"Code/SymbolCountWarningView/Symbol_Count_Text_Format"};
inline constexpr Term Very_Low_Symbol_Count_Warning{"Code/SymbolCountWarningView/Very_Low_Symbol_Count_Warning"};
}  // namespace Code_SymbolCountWarningView

}  // namespace client::ScriptLocalization

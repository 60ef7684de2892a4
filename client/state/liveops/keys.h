// The names that the game shares with the live-operations service: its templates, and the keys of their buttons,
// pictures and texts. They must be spelt as on the service, including its mistakes.
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "platform/core/enumeration.h"
#include "platform/core/ref.h"

namespace client {

// Where a message is deleted after the player has used it.
enum class KinoaMessageRemovalActionType : std::int32_t { None, RemoveLocallyOnly, RemoveLocallyAndRemotely };

// The order fixes the numeric values, from Message = 0 to FacebookLogin = 16, so inserting an
// enumerator in the middle renumbers those after it. A new one must also be added to ValuesOf, and
// to the table in ObjectiveBannerTypeOf if a key is to select it.
enum class ObjectiveBannerType : std::int32_t {
  Message,
  SeasonPass,
  // ObjectiveBannerTypeOf never returns this one, nor BoostPack, ObjectiveToPopUpOffer,
  // RollingOffer, RetentionMilestoneReward, ConsecutiveLoginBonus or FacebookLogin, because its
  // table has no key for them.
  UpgradePermaItems,
  Quests,
  BoostPack,
  ClaimableChestsInShop,
  Evolve,
  DailyGift,
  HourlyGift,
  SpecialOffer,
  RewardVideoGift,
  ObjectiveToPopUpOffer,
  RollingOffer,
  ProgressionsTemplate,
  RetentionMilestoneReward,
  ConsecutiveLoginBonus,
  FacebookLogin,
};
// The parameter has no name because its value is ignored: its type alone picks this overload.
constexpr auto ValuesOf(ObjectiveBannerType) {
  using enum ObjectiveBannerType;
  // Kept by hand, with the 17 enumerators in the order of their declaration. Nothing in this
  // function notices if a new one is forgotten.
  return platform::Enumeration<Message, SeasonPass, UpgradePermaItems, Quests, BoostPack, ClaimableChestsInShop, Evolve,
                               DailyGift, HourlyGift, SpecialOffer, RewardVideoGift, ObjectiveToPopUpOffer,
                               RollingOffer, ProgressionsTemplate, RetentionMilestoneReward, ConsecutiveLoginBonus,
                               FacebookLogin>;
}

// The popup that shows a template.
enum class KinoaPopup : std::int32_t { None, OneButtonOneImage, RollingOffer, Progression, Localization };

// One row of the table in FindKinoaTemplate. It ties a template to the rule for deleting its
// messages and to the popup that shows them.
struct KinoaTemplate {
  // Only a view, so the text must outlive the row. The rows use string literals, which last as
  // long as the program.
  std::string_view Key;
  KinoaMessageRemovalActionType RemovalAction;
  // The default is for templates that name no popup: the row of ReviveOfferKey leaves it out and
  // gets None, while that of RollingOfferKey gives KinoaPopup::RollingOffer.
  KinoaPopup Popup = KinoaPopup::None;
};

// Both return nothing if the key is unknown.
platform::Ptr<const KinoaTemplate> FindKinoaTemplate(std::string_view templateKey);
std::optional<ObjectiveBannerType> ObjectiveBannerTypeOf(std::string_view objectiveItemKey);

namespace KinoaExternalConst {

// Templates
inline constexpr const char* KinoaSpecialOfferKey = "SpecialOffer_2";
// The number at the end is part of the key. A message with "ObjectiveItem_2" would match no row in
// FindKinoaTemplate, so its removal action would stay None.
inline constexpr const char* KinoaObjectiveItemTemplateKey = "ObjectiveItem_3";
inline constexpr const char* RemoteLootGoblinConfigKey = "RemoteLootGoblinConfigKey";
inline constexpr const char* KinoaOneButtonOneImageKey = "OneButtonOneImage_2";
inline constexpr const char* ReviveSpecialOfferKey = "ReviveSpecialOfferKey";
inline constexpr const char* ReviveOfferKey = "ReviveOfferKey";
inline constexpr const char* ObjectiveToPopupKey = "ObjectiveToPopupKey";
inline constexpr const char* RollingOfferKey = "RollingOfferKey_3";
// The text has "SetKey_2", but the next two have "Set_4" and "Set_5". The text can't be derived
// from the constant's name.
inline constexpr const char* OldKinoaInterstitialAdsSetKey = "KinoaInterstitialAdsSetKey_2";
inline constexpr const char* KinoaInterstitialAdsSetKey_4 = "KinoaInterstitialAdsSet_4";
inline constexpr const char* KinoaInterstitialAdsSetKey_5 = "KinoaInterstitialAdsSet_5";
// Starts with the whole of KinoaOneButtonOneImageKey, but the lookup compares entire keys, so the
// two stay separate: the shorter one has the popup OneButtonOneImage, this one has None.
inline constexpr const char* KinoaOneButtonOneImageWithBoosterKey = "OneButtonOneImage_2_booster";
inline constexpr const char* KinoaOneButtonOneImageWithMRSTKey = "OneButtonOneImage_2_mrst";
inline constexpr const char* KinoaProgressionTemplateKey = "progression_inapp_v2";
inline constexpr const char* KinoaLocalizationGenericTemplateKey = "localization_generic_inapp_v2";
// Has a capital L, unlike the generic key above. The comparison depends on case, so evening them
// out would stop this template from being found.
inline constexpr const char* KinoaLocalizationInappTemplateKey = "Localization_purchase_inapp_v2";
inline constexpr const char* LocalizationSpecialOfferKey = "LocalizationSpecialOfferKey";
inline constexpr const char* RecordIfNotAlreadyRecordingKey = "RecordIfNotAlreadyRecordingKey";

// Offers and objectives
inline constexpr const char* MrstAmountKey = "mrstamount";
inline constexpr const char* BoosterIdKey = "boosterid";
inline constexpr const char* ReviveOfferButtonKey = "ReviveOfferButtonKey";
inline constexpr const char* ReviveSpecialOfferButtonKey = "ReviveSpecialOfferButtonKey";
inline constexpr const char* ReviveSpecialOfferBackGroundKey = "ReviveSpecialOfferBackGroundKey";
// This text doesn't end in "Key", while the next one does.
inline constexpr const char* KinoaObjectiveItemPrizeKey = "ObjectiveItemPrize";
inline constexpr const char* KinoaObjectiveItemKey = "ObjectiveItemKey";
inline constexpr const char* ObjectiveItemTextKey = "ObjectiveItemText";
inline constexpr const char* SpecialOffer_ObjectiveItem_TextKey = "SpecialOffer_ObjectiveItem_TextKey";
inline constexpr const char* SpecialOffer_ObjectiveItem_ImageKey = "SpecialOffer_ObjectiveItem_ImageKey";
// Here "Objective", "Sticker" and "Item" are separated by underscores, whereas the keys above have
// "ObjectiveItem" in one piece.
inline constexpr const char* SpecialOffer_Objective_Sticker_Item_ImageKey =
    "SpecialOffer_Objective_Sticker_Item_ImageKey";
inline constexpr const char* SpecialOffer_Objective_Sticker_Item_TextKey =
    "SpecialOffer_Objective_Sticker_Item_TextKey";
inline constexpr const char* SpecialOffer_OneButtonOneImage_MainButtonKey =
    "SpecialOffer_OneButtonOneImage_MainButtonKey";
inline constexpr const char* SpecialOffer_OneButtonOneImage_BackgroundKey =
    "SpecialOffer_OneButtonOneImage_BackgroundKey";
inline constexpr const char* SpecialOffer_OneButtonOneImage_ButtonImageKey =
    "SpecialOffer_OneButtonOneImage_ButtonImageKey";
inline constexpr const char* SpecialOffer_OneButtonOneImage_CloseButtonKey =
    "SpecialOffer_OneButtonOneImage_CloseButtonKey";
inline constexpr const char* SpecialOffer_ObjectiveItem_NameKey = "SpecialOffer_ObjectiveItem_NameKey";
inline constexpr const char* SpecialOffer_OfferArea_BackgroundKey = "SpecialOffer_OfferArea_BackgroundKey";
inline constexpr const char* LootGoblinConfigURLKey = "LootGoblinConfigURLKey";

// An objective that opens a popup
inline constexpr const char* ObjectiveToPopup_OneButtonOneImage_MainImageKey =
    "ObjectiveToPopup_OneButtonOneImage_MainImageKey";
inline constexpr const char* ObjectiveToPopup_OneButtonOneImage_ButtonImageKey =
    "ObjectiveToPopup_OneButtonOneImage_ButtonImageKey";
inline constexpr const char* ObjectiveToPopup_OneButtonOneImage_MainButtonKey =
    "ObjectiveToPopup_OneButtonOneImage_MainButtonKey";
inline constexpr const char* ObjectiveToPopup_ObjectiveItem_ImageKey = "ObjectiveToPopup_ObjectiveItem_ImageKey";
inline constexpr const char* ObjectiveToPopup_ObjectiveItem_TextKey = "ObjectiveToPopup_ObjectiveItem_TextKey";
inline constexpr const char* ObjectiveToPopup_ObjectiveItem_TitleKey = "ObjectiveToPopup_ObjectiveItem_TitleKey";
inline constexpr const char* ObjectiveToPopup_OneButtonOneImage_CloseButtonKey =
    "ObjectiveToPopup_OneButtonOneImage_CloseButtonKey";

// The rolling offer
inline constexpr const char* RollingOffer_BackgroundImageKey = "RollingOffer_BackgroundImageKey";
inline constexpr const char* RollingOffer_ScreenTitleImageKey = "RollingOffer_ScreenTitleImageKey";
inline constexpr const char* RollingOffer_Shop_BackgroundImageKey = "RollingOffer_Shop_BackgroundImageKey";
inline constexpr const char* RollingOffer_Shop_ButtonImageKey = "RollingOffer_Shop_ButtonImageKey";
inline constexpr const char* RollingOffer_ObjectiveItem_BackgroundImageKey =
    "RollingOffer_ObjectiveItem_BackgroundImageKey";
// Keeps the picture's key and the button's key of one offer together, so that a single index gives
// both.
struct RollingOfferItemKey {
  const char* Image;
  const char* Button;
};
// Index 0 is the first offer and index 4 the fifth. The size is deduced from the rows, so loops
// should take it from the array instead of repeating the number 5.
inline constexpr RollingOfferItemKey RollingOfferItemKeys[] = {
    {"RollingOffer_FirstOfferImageKey", "RollingOffer_FirstOfferButtonKey"},
    {"RollingOffer_SecondOfferImageKey", "RollingOffer_SecondOfferButtonKey"},
    {"RollingOffer_ThirdOfferImageKey", "RollingOffer_ThirdOfferButtonKey"},
    {"RollingOffer_FourthOfferImageKey", "RollingOffer_FourthOfferButtonKey"},
    {"RollingOffer_FifthOfferImageKey", "RollingOffer_FifthOfferButtonKey"},
};

// A progression; {0} is the number of a task or a stage
inline constexpr const char* ProgressionTemplate_MainTitleKey = "main_title";
inline constexpr const char* ProgressionTemplate_MainTextKey = "main_text";
// The repeated "grand_prize" belongs to the key. KinoaMessageWrapper joins a text's key and its
// custom field with "_", so a field "grand_prize_title" of a text "grand_prize" is stored under
// exactly this key.
inline constexpr const char* ProgressionTemplate_GrandPrizeKey = "grand_prize_grand_prize_title";
inline constexpr const char* ProgressionTemplate_TextBottomKey = "text_bottom";
inline constexpr const char* ProgressionTemplate_DisclaimerKey = "disclaimer";
inline constexpr const char* ProgressionTemplate_ScoreImageKey = "score_img";
inline constexpr const char* ProgressionTemplate_BgImageKey = "background_img";
// A pattern, not a finished key: the number has to be put in before the lookup. With 2 it becomes
// "progression_task_2".
inline constexpr const char* ProgressionTemplate_ProgressionTaskKeyTemplate = "progression_task_{0}";
// Has the form that KinoaMessageWrapper gives to custom fields: the field "task_info" of the text
// "progression_task_2" is stored as "progression_task_2_task_info".
inline constexpr const char* ProgressionTemplate_ProgressionTaskInfoKeyTemplate = "progression_task_{0}_task_info";
inline constexpr const char* ProgressionTemplate_ProgressionTaskScoreKeyTemplate = "progression_task_{0}_task_score";
// Pictures don't share the prefix of the task's texts: for task 2 the key is "task_2_img", without
// "progression_".
inline constexpr const char* ProgressionTemplate_ProgressionTaskImageKeyTemplate = "task_{0}_img";
// The number's place differs between a stage's two keys: stage 2 has its score under
// "stage_2_score" and its reward under "rewards_stage_2".
inline constexpr const char* ProgressionTemplate_StageScoreKeyTemplate = "stage_{0}_score";
inline constexpr const char* ProgressionTemplate_StageRewardKeyTemplate = "rewards_stage_{0}";

// Popups with translated texts
inline constexpr const char* LocalizationTemplate_MainTitle = "main_title";
// Just "text" here, but "text_bottom" in a progression, so the two groups of keys can't be
// exchanged.
inline constexpr const char* LocalizationTemplate_BottomText = "text";
inline constexpr const char* LocalizationTemplate_MainCTA = "main_cta";
inline constexpr const char* LocalizationTemplate_CTAText = "cta_text";
inline constexpr const char* LocalizationTemplate_Disclaimer = "disclaimer";
inline constexpr const char* LocalizationTemplate_StickerText = "sticker_text";
inline constexpr const char* LocalizationTemplate_StickerImg = "sticker_img";
// A second key for the sticker's picture, beside "sticker_img". ImageOrNone returns null for an
// absent key, so a caller can try one after the other.
inline constexpr const char* LocalizationTemplate_StickerImg_Option_2 = "sticker_image";
inline constexpr const char* LocalizationTemplate_SecondaryText = "speech_bubble";
// The misspelling is part of the key, and a progression uses the correct "background_img".
// Correcting it only here would make the lookup miss the picture.
inline constexpr const char* LocalizationTemplate_BackgroundImage = "backgorund_img";
inline constexpr const char* LocalizationTemplate_ButtonImage = "button_image";
// Another key for the button's picture, beside "button_image"; a message that uses this one has
// nothing under the other.
inline constexpr const char* LocalizationTemplate_ButtonImageOpt2 = "main_button_img";

}  // namespace KinoaExternalConst

}  // namespace client

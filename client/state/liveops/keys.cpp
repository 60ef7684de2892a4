/*
 * Holds two constant tables that translate keys from the service into the client's own types. One
 * gives a template's removal rule and popup, the other the kind of an objective's banner. Both are
 * searched from the top for an exact match, case included, and an unknown key gives an empty
 * result instead of an error.
 */
#include "client/state/liveops/keys.h"

#include <algorithm>

namespace client {

platform::Ptr<const KinoaTemplate> FindKinoaTemplate(std::string_view templateKey) {
  using namespace KinoaExternalConst;
  using enum KinoaMessageRemovalActionType;
  // Static, because the function returns a pointer into this array. A row without a third value
  // gets KinoaPopup::None. A template that has no row here is reported by KinoaMessageWrapper and
  // keeps the removal action None.
  static constexpr KinoaTemplate Templates[] = {
      {KinoaSpecialOfferKey, RemoveLocallyOnly, KinoaPopup::OneButtonOneImage},
      {KinoaObjectiveItemTemplateKey, RemoveLocallyAndRemotely},
      {RemoteLootGoblinConfigKey, RemoveLocallyAndRemotely},
      {KinoaOneButtonOneImageKey, RemoveLocallyAndRemotely, KinoaPopup::OneButtonOneImage},
      {ReviveSpecialOfferKey, RemoveLocallyAndRemotely},
      {ReviveOfferKey, RemoveLocallyAndRemotely},
      {ObjectiveToPopupKey, RemoveLocallyAndRemotely},
      {RollingOfferKey, RemoveLocallyOnly, KinoaPopup::RollingOffer},
      {OldKinoaInterstitialAdsSetKey, RemoveLocallyAndRemotely},
      {KinoaInterstitialAdsSetKey_4, RemoveLocallyAndRemotely},
      {KinoaInterstitialAdsSetKey_5, RemoveLocallyAndRemotely},
      {KinoaOneButtonOneImageWithBoosterKey, RemoveLocallyAndRemotely},
      {KinoaOneButtonOneImageWithMRSTKey, RemoveLocallyAndRemotely},
      {KinoaProgressionTemplateKey, RemoveLocallyAndRemotely, KinoaPopup::Progression},
      {KinoaLocalizationGenericTemplateKey, RemoveLocallyAndRemotely, KinoaPopup::Localization},
      {KinoaLocalizationInappTemplateKey, RemoveLocallyAndRemotely, KinoaPopup::Localization},
      {LocalizationSpecialOfferKey, RemoveLocallyAndRemotely, KinoaPopup::Localization},
      {RecordIfNotAlreadyRecordingKey, RemoveLocallyAndRemotely},
  };
  const auto found = std::ranges::find(Templates, templateKey, &KinoaTemplate::Key);
  return found == std::end(Templates) ? nullptr : found;
}

std::optional<ObjectiveBannerType> ObjectiveBannerTypeOf(std::string_view objectiveItemKey) {
  using enum ObjectiveBannerType;
  // Some keys are shorter than the enumerator: "Chest" gives ClaimableChestsInShop and "Hourly"
  // gives HourlyGift, while "HourlyGift" itself matches nothing.
  static constexpr std::pair<std::string_view, ObjectiveBannerType> Kinds[] = {
      {"Message", Message},
      {"SeasonPass", SeasonPass},
      {"Evolve", Evolve},
      {"Chest", ClaimableChestsInShop},
      {"Quests", Quests},
      {"DailyGift", DailyGift},
      {"Hourly", HourlyGift},
      {"SpecialOffer", SpecialOffer},
      {"RewardVideoGift", RewardVideoGift},
      {"Progression", ProgressionsTemplate},
  };
  for (const auto& [key, kind] : Kinds) {
    if (key == objectiveItemKey) return kind;
  }
  return std::nullopt;
}

}  // namespace client

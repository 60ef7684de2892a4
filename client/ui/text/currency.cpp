/*
 * Builds the rich-text pieces that show rewards and amounts. A currency or token is mapped to its
 * visual type and then to a style tag, while an equipment chest gets its tag by rarity. The
 * functions keep no state, and the icon functions throw for a type they don't know instead of
 * returning an empty text.
 */
#include "client/ui/text/currency.h"

#include <cstdlib>

#include "client/contracts/client_reward_data.h"
#include "platform/text/format.h"

namespace client {

std::optional<VisualResourceType> VisualResourceTypeOf(ClientRewardType type) {
  switch (type) {
    case ClientRewardType::HardCurrency:
      return VisualResourceType::HardCurrency;
    case ClientRewardType::SoftCurrency:
      return VisualResourceType::SoftCurrency;
    case ClientRewardType::SeasonPassCurrency:
      return VisualResourceType::SeasonPassCurrency;
    case ClientRewardType::MidRunShopCurrency:
      return VisualResourceType::MidRunShopCurrency;
    case ClientRewardType::Experience:
      return VisualResourceType::Experience;
    case ClientRewardType::RemoveToken:
      return VisualResourceType::RemoveToken;
    case ClientRewardType::RerollToken:
      return VisualResourceType::RerollToken;
    // The two enumerations spell this one differently, SpinToken and SpinsToken.
    case ClientRewardType::SpinToken:
      return VisualResourceType::SpinsToken;
    default:
      return std::nullopt;
  }
}

// Covers each type that VisualResourceTypeOf can return, and also Energy and the equipment
// materials, which no reward type maps to. A currency added to that mapping needs a case here too.
std::string GetCurrencyIcon(VisualResourceType type) {
  using enum VisualResourceType;
  switch (type) {
    case HardCurrency:
      return "<style=gemIcon>";
    case SoftCurrency:
      return "<style=token>";
    case EquipmentMaterialHeroSpecial:
      return "<style=ECHero>";
    case EquipmentMaterialWeapon:
      return "<style=ECWeapon>";
    case EquipmentMaterialHat:
      return "<style=ECHat>";
    case EquipmentMaterialShield:
      return "<style=ECShield>";
    case EquipmentMaterialRing:
      return "<style=ECRing>";
    case SeasonPassCurrency:
      return "<style=SPMedals>";
    case Energy:
      return "<style=Energy>";
    case MidRunShopCurrency:
      return "<style=MRST>";
    case RerollToken:
      return "<style=Reroll>";
    case Experience:
      return "<style=ExperienceIcon>";
    case RemoveToken:
      return "<style=RemoveToken>";
    case SpinsToken:
      return "<style=SpinsToken>";
    default:
      throw platform::ArgumentException(platform::ToString(type) + " is no currency", "type");
  }
}

std::string GetChestIcon(VisualResourceType type) {
  using enum VisualResourceType;
  switch (type) {
    case CommonChest:
      return "<style=CommonChest>";
    case RareChest:
      return "<style=RareChest>";
    case EpicChest:
      return "<style=EpicChest>";
    case LegendaryChest:
      return "<style=LegendaryChest>";
    default:
      throw platform::ArgumentException(platform::ToString(type) + " is no chest", "type");
  }
}

std::string GetRewardIcon(const ClientRewardData& reward) {
  using enum VisualResourceType;
  // The rarity's number is the index, so the order must be that of the rarity enumeration: number
  // 2 gives EpicChest.
  constexpr VisualResourceType ChestsByRarity[] = {CommonChest, RareChest, EpicChest, LegendaryChest};
  if (reward.ClientRewardType == ClientRewardType::EquipmentChest)
    return GetChestIcon(ChestsByRarity[static_cast<std::size_t>(reward.Rarity.value())]);
  // For a reward that has no visual type the optional is empty, and value() throws
  // std::bad_optional_access.
  return GetCurrencyIcon(VisualResourceTypeOf(reward.ClientRewardType).value());
}

std::string GetCurrencyFormatted(std::int64_t value, VisualResourceType type, bool hasEnoughCurrency,
                                 std::string_view templateValueIcon) {
  // The style is closed right after the number, so the warning colour doesn't reach the icon. 1200
  // that can't be paid becomes "1,200" inside the MissingCurrency style.
  const std::string amount =
      platform::Format(hasEnoughCurrency ? "{0:N0}" : "<style=MissingCurrency>{0:N0}</style>", value);
  // The amount is already text here, so a template needs only {0} for it and {1} for the icon, in
  // whichever order it likes.
  return platform::Format(templateValueIcon, amount, GetCurrencyIcon(type));
}

std::string TellCoins(std::int64_t coins) {
  // The sign is written by hand to get a real minus instead of a hyphen, hence the absolute value:
  // -1200 gives "−1,200", and 0 has no sign.
  return (coins < 0 ? "−" : "") + platform::FormatNumber(std::abs(coins), "N0");
}

}  // namespace client

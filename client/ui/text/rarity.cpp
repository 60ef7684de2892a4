/*
 * Turns rarities into translated names, and into the colour names from which styles are built.
 * GetTextWithStyle joins both: it translates the name and wraps it in a vxstyle tag, which
 * VxTagManager replaces when a VxText shows it.
 */
#include "client/ui/text/rarity.h"

#include <fmt/format.h>

#include "client/infra/content/assets/entity_assets.h"
#include "client/ui/text/terms/enumerations.h"
#include "platform/text/characters.h"

namespace client {

std::string EnumLocalization::GetText(engine::RarityType rarity) {
  namespace Terms = ScriptLocalization::Enum_Rarity;
  switch (rarity) {
    case engine::RarityType::Common:
      return Terms::Common();
    case engine::RarityType::Rare:
      return Terms::Rare();
    case engine::RarityType::Epic:
      return Terms::Epic();
    case engine::RarityType::Legendary:
      return Terms::Legendary();
  }
  // Reached only by a number outside the enumeration, such as one cast from data.
  throw platform::ArgumentException("There is no such rarity", "rarityType");
}

std::string EnumLocalization::GetTextWithStyle(engine::RarityType rarity, bool lightBg) {
  return GetTextWithRarityStyle(GetText(rarity), rarity, lightBg);
}

std::string EnumLocalization::GetTextWithRarityStyle(std::string_view text, engine::RarityType rarity, bool lightBg) {
  // Epic on a light background gives the style "rarity-text-epic-light-bg", which is looked up as
  // the term "vxstyle/rarity-text-epic-light-bg".
  return fmt::format(R"(<vxstyle="rarity-text-{}{}">{}</vxstyle>)", ColourOf(rarity), lightBg ? "-light-bg" : "", text);
}

std::string ColourOf(engine::RarityType rarity) { return platform::Lowered(platform::ToString(rarity)); }

std::string ColourOf(const IBaseEntityAsset& asset) {
  const auto symbol = platform::As<const SymbolAsset>(asset);
  // The cast gives null for an asset that isn't a symbol, which then takes the colour of its
  // rarity.
  return symbol && symbol->IsCurse() ? "wax" : ColourOf(asset.Rarity());
}

}  // namespace client

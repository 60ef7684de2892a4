// The names and colours of rarities. `lightBg` is for text on a light background.
#pragma once

#include <string>

#include "engine/model/enumerations/entity_types.h"

namespace client {

class IBaseEntityAsset;

struct EnumLocalization {
  static std::string GetText(engine::RarityType rarity);
  static std::string GetTextWithStyle(engine::RarityType rarity, bool lightBg = false);
  static std::string GetTextWithRarityStyle(std::string_view text, engine::RarityType rarity, bool lightBg = false);
};

// The name that the kit's pictures and styles use: "rarity.epic", "on-epic".
std::string ColourOf(engine::RarityType rarity);
// Villains have the colour of sealing wax, whatever their rarity is.
std::string ColourOf(const IBaseEntityAsset& asset);

}  // namespace client

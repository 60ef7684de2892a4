// Rarities in words and colours. `lightBg` is for a text on vellum.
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

// As the kit's pictures and styles name it: "rarity.epic", "on-epic".
std::string ColourOf(engine::RarityType rarity);
// A foe's is that of sealing wax, whatever its rarity.
std::string ColourOf(const IBaseEntityAsset& asset);

}  // namespace client

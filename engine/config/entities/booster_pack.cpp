/*
 * Decides whether an inventory has enough room for a booster pack, and checks and describes the
 * pack's own settings.
 */
#include "engine/config/entities/booster_pack.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/model/run/inventory.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

// Counts symbols that have no booster yet and whose metadata exists and allows boosting. With
// BoostAmount 3 and two such symbols, the pack is not applicable. An unknown symbol id simply
// doesn't count.
bool BoosterPackMetadata::IsApplicable(const Inventory& inventory, const GameMetadataController& content) const {
  std::int32_t boostable = 0;
  for (const Symbol& symbol : inventory.GetSymbols()) {
    const auto metadata = content.GetSymbolById(symbol.TypeId());
    if (!symbol.References.BoosterId() && metadata && metadata->IsBoostable) ++boostable;
  }
  return boostable >= BoostAmount;
}

void BoosterPackMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsNotNull(BoosterIdProvider, "BoosterIdProvider", source);
  assert.AssertIntegrity(BoosterIdProvider, source, true);
  // With an amount of 0, IsApplicable would be true even for an empty inventory, since 0 >= 0.
  assert.IsTrue(BoostAmount > 0, "BoostAmount", source);
}

void BoosterPackMetadata::Describe(Description<BoosterPackMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.BoosterPackMetadata", "Varnhold.Core.Data")
      .Member<&BoosterPackMetadata::Id>("Id")
      .Member<&BoosterPackMetadata::Type>("Type")
      .Member<&BoosterPackMetadata::Rarity>("Rarity")
      .Member<&BoosterPackMetadata::BoosterIdProvider>("BoosterIdProvider")
      .Member<&BoosterPackMetadata::BoostAmount>("BoostAmount");
}

}  // namespace engine

#include "client/run/relics/relic_game_context.h"

#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/state/equipment/relic_slots.h"

namespace client {

RelicGameContext::Relics RelicGameContext::RelicSlotEquipped(bool isHeroSpecific) const {
  Relics relics;
  for (const auto& [id, relic] : _needs.Spin.Equipments()) {
    if (relic->BelongToHero().has_value() == isHeroSpecific) relics.push_back(relic);
  }
  return relics;
}

bool RelicGameContext::HasSlot(std::int32_t position) const {
  const std::vector<RelicSlotMetaData>& slots = _needs.Slots.RelicSlotsMetaData();
  if (position < 0 || position >= std::ssize(slots)) return false;
  const std::int32_t stage = slots[static_cast<std::size_t>(position)].StageIndex;
  return !_needs.GameData.IsInTournament() || stage + 1 < _needs.GameData.WorldStagesCount();
}

}  // namespace client

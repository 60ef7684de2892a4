#include "client/run/relics/relic_game_context.h"

#include "client/integration/mirrors/spin_context.h"

namespace client {

RelicGameContext::Relics RelicGameContext::RelicSlotEquipped(bool isHeroSpecific) const {
  Relics relics;
  for (const auto& [id, relic] : _needs.Spin.Equipments()) {
    if (relic->BelongToHero().has_value() == isHeroSpecific) relics.push_back(relic);
  }
  return relics;
}

}  // namespace client

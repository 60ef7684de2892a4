/*
 * Refills the shop's list of single relics when the first command of a new UTC day has been
 * handled, or at once on a direct call. A refresh sorts the relics that may be offered into those
 * of unlocked heroes and generic ones, then draws a rarity for each place and lets SelectRelic
 * find a relic for it. The player's list of offers is both the result and the record of what is
 * already taken, so each choice depends on those before it.
 */
#include "engine/meta/equipment/individual_equipment_shop_service.h"

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/time_utils.h"
#include "engine/foundations/weighted_chance.h"
#include "engine/model/notifications/equipment.h"
#include "engine/model/player/player.h"

namespace engine {

void IndividualEquipmentShopService::OnSignalReceived(const CommandHandledSignal& signal) {
  Player& player = *signal.Context.Player();
  const platform::DateTime today = _time.GetCurrentUtcDateTime().Date();
  // Only a later day counts. If the clock has gone back, the date is earlier than the stored one
  // and the offers stay.
  if (today <= player.PremiumShopData.LastIndividualEquipmentsRefreshDate.Date()) return;

  player.PremiumShopData.DidForceIndividualEquipmentsRefresh = false;
  player.PremiumShopData.LastIndividualEquipmentsRefreshDate = today;
  ForceRefreshEquipmentsInShop(player);
}

void IndividualEquipmentShopService::ForceRefreshEquipmentsInShop(Player& player) {
  // SelectRelic skips whatever is in this list, so the previous offers would be left out of the
  // new draw if they were still there.
  player.PremiumShopData.IndividualEquipments.Clear();
  player.PremiumShopData.BoughtIndividualEquipments.Clear();

  Relics ofHeroes;
  Relics generic;
  for (const auto& [id, relic] : _content.Relics()) {
    if (!_lockers.IsUnlocked(*relic, player) || IsEquipmentMaxedOut(player, *relic)) continue;
    if (!relic->HeroType) {
      generic.push_back(relic);
    } else if (_content.GetHeroByType(*relic->HeroType)->IsUnlocked(player)) {
      ofHeroes.push_back(relic);
    }
  }

  const auto offer = [&](const Relics& candidates, std::int32_t count, const WeightedRarities& chances) {
    WeightedChanceGenerator<RarityType> rarities(_random, chances);
    for (std::int32_t i = 0; i < count; ++i) {
      if (const auto relic = SelectRelic(player, candidates, rarities.GenerateWeightedResult())) {
        player.PremiumShopData.IndividualEquipments.Add(relic->Id);
      } else {
        _debug.Log("No equipment found for rarity: Common", DebugMessageType::Warning);
      }
    }
  };
  const RelicShopConfig& config = *_content.GameConfig().PremiumShopConfig->RelicShopConfig;
  offer(ofHeroes, config.AmountOfHeroRelics, config.HeroRelicRarityChances);
  offer(generic, config.AmountOfGenericRelics, config.GenericRelicRarityChances);
  _notifications.Add(platform::Make<NewIndividualEquipmentsAvailableInShopNotification>());
}

platform::Ptr<const RelicEntityMetadata> IndividualEquipmentShopService::SelectRelic(const Player& player,
                                                                                     const Relics& candidates,
                                                                                     RarityType rarity) {
  platform::Ptr<const RelicEntityMetadata> choice;
  std::pair<bool, float> rankOfChoice;
  for (const auto relic : candidates) {
    if (relic->Rarity != rarity || player.PremiumShopData.IndividualEquipments.Contains(relic->Id)) continue;
    // Pairs compare the flag first, and false is less than true. An unowned relic with 0.9 thus
    // beats an owned one with 0.1, and between two unowned ones the lower random number wins.
    const std::pair rank(player.RelicData.Relics.Contains(relic->Id), _random.Next());
    if (choice && rank >= rankOfChoice) continue;
    choice = relic;
    rankOfChoice = rank;
  }
  if (choice || rarity <= RarityType::Common) return choice;
  const auto lower = static_cast<RarityType>(static_cast<std::int32_t>(rarity) - 1);
  // The search goes down one rarity at a time and ends at Common, but from any rarity above
  // Legendary it goes on at Legendary or lower.
  return SelectRelic(player, candidates, std::min(lower, RarityType::Legendary));
}

bool IndividualEquipmentShopService::IsEquipmentMaxedOut(const Player& player, const RelicEntityMetadata& relic) const {
  // A relic that the player doesn't own has no level yet, so it never counts as maxed out.
  const PlayerRelicData* const owned = player.RelicData.Relics.Find(relic.Id);
  return owned && owned->Level >= _content.GameConfig().RelicsUpgradeConfig->GetMaxLevelForRarity(relic.Rarity);
}

}  // namespace engine

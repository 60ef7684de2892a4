/*
 * Gathers the registry's content into one object that can be described as a document. The
 * constructor turns each index of the registry into a plain list, refers to two of its configs and
 * takes the tournament config from the caller. Describe then ties each field to its name in the
 * document.
 */
#include "engine/spare/metadata_container.h"

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/online/server_communication_config.h"
#include "engine/config/online/tournament_config.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/run/modifiers.h"
#include "platform/core/description.h"

namespace engine {

namespace {

// Drops the keys and keeps the records in the order in which the map yields them. An empty index
// gives an empty list.
template <class Key, class Record>
std::vector<Record> RecordsOf(const platform::OrderedMap<Key, Record>& index) {
  std::vector<Record> records;
  for (const auto& [key, record] : index) records.push_back(record);
  return records;
}

}  // namespace

// The lists are snapshots, so a record that is registered later doesn't appear in them. The two
// configs taken by address are the registry's own objects and not copies.
MetadataContainer::MetadataContainer(const GameMetadataController& registry,
                                     platform::Ref<const engine::TournamentConfig> tournamentConfig)
    : Symbols(RecordsOf(registry.Symbols())),
      Relics(RecordsOf(registry.Relics())),
      Heros(RecordsOf(registry.Heroes())),
      EntityGroups(RecordsOf(registry.EntityGroups())),
      DailyQuests(RecordsOf(registry.Quests())),
      ShopBundles(RecordsOf(registry.ShopBundles())),
      Worlds(RecordsOf(registry.Worlds())),
      SeasonPasses(RecordsOf(registry.SeasonPasses())),
      Modifiers(RecordsOf(registry.Modifiers())),
      GameConfig(&registry.GameConfig()),
      SeasonPassConfig(&registry.SeasonPassConfig()),
      TournamentConfig(std::move(tournamentConfig)) {}

// The quoted names belong to the document format, so a C++ member can be renamed only if its
// string stays the same. A new field needs an entry here to become part of the description.
void MetadataContainer::Describe(platform::Description<MetadataContainer>& type) {
  type.Named("Varnhold.GameLogic.MetadataContainer", "Varnhold.GameLogic")
      .Member<&MetadataContainer::Symbols>("Symbols")
      .Member<&MetadataContainer::Relics>("Relics")
      .Member<&MetadataContainer::Heros>("Heros")
      .Member<&MetadataContainer::EntityGroups>("EntityGroups")
      .Member<&MetadataContainer::DailyQuests>("DailyQuests")
      .Member<&MetadataContainer::ShopBundles>("ShopBundles")
      .Member<&MetadataContainer::Worlds>("Worlds")
      .Member<&MetadataContainer::SeasonPasses>("SeasonPasses")
      .Member<&MetadataContainer::Modifiers>("Modifiers")
      .Member<&MetadataContainer::GameConfig>("GameConfig")
      .Member<&MetadataContainer::SeasonPassConfig>("SeasonPassConfig")
      .Member<&MetadataContainer::TournamentConfig>("TournamentConfig")
      .Member<&MetadataContainer::ServerCommunicationConfig>("ServerCommunicationConfig");
}

}  // namespace engine

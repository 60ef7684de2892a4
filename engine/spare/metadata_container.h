#pragma once

#include <vector>

#include "engine/config/game_metadata_controller.h"
#include "platform/core/described.h"

namespace engine {

// A copy of the content lists that can be written as one document. The records are shared with the registry.
struct MetadataContainer {
  explicit MetadataContainer(platform::Ref<const engine::TournamentConfig> tournamentConfig = {})
      : TournamentConfig(std::move(tournamentConfig)) {}
  // Contains everything except the settings for the server.
  MetadataContainer(const GameMetadataController& registry,
                    platform::Ref<const engine::TournamentConfig> tournamentConfig);

  std::vector<platform::Ref<const SymbolEntityMetadata>> Symbols;
  std::vector<platform::Ref<const RelicEntityMetadata>> Relics;
  std::vector<platform::Ref<const HeroMetadata>> Heros;  // the misspelled name is the one in documents
  std::vector<platform::Ref<const EntityGroup>> EntityGroups;
  std::vector<platform::Ref<const BaseQuestMetadata>> DailyQuests;
  std::vector<platform::Ref<const IPremiumShopBundle>> ShopBundles;
  std::vector<platform::Ref<const WorldMetadata>> Worlds;
  std::vector<platform::Ref<const SeasonPassMetadata>> SeasonPasses;
  std::vector<platform::Ref<const IGameModifier>> Modifiers;
  platform::Ref<const GameConfigMetadata> GameConfig;
  platform::Ref<const engine::SeasonPassConfig> SeasonPassConfig;
  platform::Ref<const engine::TournamentConfig> TournamentConfig;
  platform::Ref<const engine::ServerCommunicationConfig> ServerCommunicationConfig;

  static void Describe(platform::Description<MetadataContainer>& type);
};

}  // namespace engine

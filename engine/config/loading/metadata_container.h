#pragma once

#include <vector>

#include "engine/config/game_metadata_controller.h"
#include "platform/core/described.h"

namespace engine {

// A snapshot of the registry that can be written as one document. It shares the registry's records.
struct MetadataContainer {
  explicit MetadataContainer(platform::Ref<const engine::TournamentConfig> tournamentConfig = {})
      : TournamentConfig(std::move(tournamentConfig)) {}
  // Takes everything but the way to the server.
  MetadataContainer(const GameMetadataController& registry,
                    platform::Ref<const engine::TournamentConfig> tournamentConfig);

  std::vector<platform::Ref<const SymbolEntityMetadata>> Symbols;
  std::vector<platform::Ref<const RelicEntityMetadata>> Relics;
  std::vector<platform::Ref<const HeroMetadata>> Heros;  // spelled as documents spell it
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

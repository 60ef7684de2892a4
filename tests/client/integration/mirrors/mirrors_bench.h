/*
 * Provides a bench for mirror tests in which content and player outlast the runs. A test builds an
 * answer with PlayerWith or RunIn, gives a game to Open, and works with the controller that comes
 * back. Each Open makes a new scope around the same content, equipment and player, so what the
 * player has taken in carries over from run to run.
 */
#pragma once

#include "client/contracts/active_game_status.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/player_observer.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/utils/module.h"
#include "engine/dto/player_dto.h"
#include "platform/container/scope.h"
#include "tests/support/loaded_content.h"
#include "tests/support/small_scene.h"

namespace client {

// The mirrors with the game's content, but without an engine. The tests write the engine's answers.
struct MirrorsBench : platform::SmallScene {
  struct OwnedRelics final : IEquipmentContext {
    const OwnedEquipment& Owned() const override { return Relics; }
    const platform::ReadOnlyReactiveProperty<std::int32_t>& TotalUpgradeableEquipmentAmount() const override {
      return Upgradeable;
    }
    const platform::ReadOnlyReactiveProperty<bool>& IsFeatureUnlocked() const override { return IsUnlocked; }

    OwnedEquipment Relics;
    platform::ReactiveProperty<std::int32_t> Upgradeable;
    platform::ReactiveProperty<bool> IsUnlocked;
  };

  ~MirrorsBench() override {
    // Closes the run while the members registered in its scope still exist; they are destroyed
    // after this body.
    if (Run) Run->Close();
  }

  static platform::Ref<engine::PlayerDTO> PlayerWith(std::int64_t coins, std::int64_t gems = 0) {
    const auto player = platform::Make<engine::PlayerDTO>();
    player->Resources.Resources = {{engine::MetaGameResourceType::SoftCurrency, coins},
                                   {engine::MetaGameResourceType::HardCurrency, gems}};
    // The access alone creates the entry, so the player has this hero with default values.
    player->HeroesData[engine::HeroType::StartingHero];
    return player;
  }

  platform::Ref<engine::GameDTO> RunIn(std::string_view world) const {
    const auto game = platform::Make<engine::GameDTO>();
    game->WorldId = AssetOfFile(Content.GetAllWorlds(), world).Id();
    return game;
  }

  GameDataController& Open(platform::Ref<const engine::GameDTO> game) {
    const platform::Ref<platform::Scope> previous = std::exchange(Run, platform::Make<platform::Scope>());
    Run->RegisterInstance<VarnholdResourceProvider>(Content);
    Run->RegisterInstance<IEquipmentContext>(Equipment);
    Run->RegisterInstance(Player);
    Run->RegisterValue(ActiveGameStatus{game, {}, {}});
    IntegrationMirrorsModule.InstallRun(*Run);
    Run->Start();
    // The old scope closes after the new one has started, so for a while both runs exist side by
    // side.
    if (previous) previous->Close();
    return Run->Get<GameDataController>();
  }

  platform::Guid IdOf(std::string_view item) const { return AssetOfFile(Content.GetAllEntities(), item).Id(); }

  LoadedContent Content;
  OwnedRelics Equipment;
  // Declared after Content, which it is built from, and before Run, which goes first on
  // destruction.
  PlayerDataController Player{Content};
  platform::Ref<platform::Scope> Run;
};

}  // namespace client

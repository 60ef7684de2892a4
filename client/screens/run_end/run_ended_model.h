// The result of a run, for the screen after it.
#pragma once

#include <cstdint>
#include <string>

#include "client/contracts/doubling.h"
#include "client/integration/rewards/client_rewards.h"

namespace engine {
class GameContextProvider;
class WorldMetadata;
}  // namespace engine

namespace client {

class HeroesData;
class IEquipmentContext;
class ShopContext;

enum class RunEndedScreenType : std::int32_t { Victory, Defeat };
constexpr auto ValuesOf(RunEndedScreenType) {
  return platform::Enumeration<RunEndedScreenType::Victory, RunEndedScreenType::Defeat>;
}

// Worlds and stages are counted from 0.
struct RunEndedModel {
  client::RunEndedScreenType RunEndedScreenType{};
  std::string HeroImage;
  std::int32_t WorldIndex = 0;
  std::int32_t BestStage = 0;  // in this world
  std::int32_t CurrentStage = 0;
  std::int32_t StagesToClear = 0;
  std::int64_t InGameCurrency = 0;
  std::int64_t CurrentStageCost = 0;
  bool RelicsToUpgrade = false;
  bool HasChestsToOpen = false;
  bool IsInTutorial = false;
  ClientRewards Rewards;  // of the world's last stage; after a victory the player has them already
  std::optional<client::Doubling> Doubling = {};  // absent if the player has used it already

  bool IsVictory() const { return RunEndedScreenType == client::RunEndedScreenType::Victory; }
};

class RunEndedModelFactory {
 public:
  RunEndedModelFactory(const HeroesData& heroesData, const VarnholdResourceProvider& resourceProvider,
                       const PlayerDataController& playerData, const ShopContext& shopContext,
                       const IEquipmentContext& equipmentContext, GameDataController& gameData,
                       IMetaEngineBridge& metaEngineBridge, IGrantBook& grants,
                       const engine::GameContextProvider& contexts)
      : _heroesData(heroesData),
        _resourceProvider(resourceProvider),
        _playerData(playerData),
        _shopContext(shopContext),
        _equipmentContext(equipmentContext),
        _gameData(gameData),
        _metaEngineBridge(metaEngineBridge),
        _grants(grants),
        _contexts(contexts) {}

  RunEndedModel Create() const;

 private:
  bool HasRelicsToUpgrade() const;
  bool HasChestsToOpen() const;
  std::int64_t NextToll() const;
  ClientRewards FinalRewardsOf(const engine::WorldMetadata& world) const;

  const HeroesData& _heroesData;
  const VarnholdResourceProvider& _resourceProvider;
  const PlayerDataController& _playerData;
  const ShopContext& _shopContext;
  const IEquipmentContext& _equipmentContext;
  GameDataController& _gameData;
  IMetaEngineBridge& _metaEngineBridge;
  IGrantBook& _grants;
  const engine::GameContextProvider& _contexts;
};

}  // namespace client

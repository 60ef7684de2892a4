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
  // Of the world's last stage; after a victory the player has them already. Empty if an earlier run has brought them.
  ClientRewards Rewards;
  std::optional<client::Doubling> Doubling = {};  // absent if the player has used it already

  bool IsVictory() const { return RunEndedScreenType == client::RunEndedScreenType::Victory; }
};

class RunEndedModelFactory {
 public:
  struct Needs {
    const HeroesData& Heroes;
    const VarnholdResourceProvider& Resources;
    const PlayerDataController& PlayerData;
    const ShopContext& Shop;
    const IEquipmentContext& Equipment;
    GameDataController& GameData;
    IMetaEngineBridge& MetaBridge;
    IGrantBook& Grants;
    const engine::GameContextProvider& Contexts;
  };
  explicit RunEndedModelFactory(const Needs& needs) : _needs(needs) {}

  RunEndedModel Create() const;

 private:
  bool HasRelicsToUpgrade() const;
  bool HasChestsToOpen() const;
  std::int64_t NextToll() const;
  ClientRewards FinalRewardsOf(const engine::WorldMetadata& world) const;

  const Needs _needs;
};

}  // namespace client

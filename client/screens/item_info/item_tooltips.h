// What a booster in a description does, and what a pack of rewards holds. They stand in the common scene, over all
// screens, and the next tap anywhere closes them.
#pragma once

#include <span>

#include "client/utils/scene/singleton.h"

namespace client {

class BoosterUiController;
class EntityBoosterAsset;
class AlreadyLocalizedVxText;
class RewardItemDisplayPrefabsProvider;
class ToolTipPlacement;
struct ClientRewardData;

class ItemToolTips final : public VxSingleton<ItemToolTips> {
 public:
  void Inject(const RewardItemDisplayPrefabsProvider& rewardTiles) { _rewardTiles = rewardTiles; }

  // Ends when it has closed.
  platform::Task<> ShowBooster(const EntityBoosterAsset& booster, platform::Vector2 screenPosition);
  void ShowRewardPack(std::span<const ClientRewardData> rewards, platform::Vector2 screenPosition);

  static void Describe(platform::Description<ItemToolTips>& type);

 private:
  void Open(ToolTipPlacement& tip, platform::Vector2 screenPosition);
  void Close();

  platform::Weak<platform::Node> _clickArea;
  platform::Weak<ToolTipPlacement> _boosterTip;
  platform::Weak<BoosterUiController> _booster;
  platform::Weak<AlreadyLocalizedVxText> _rarityDescription;
  platform::Weak<ToolTipPlacement> _packTip;
  platform::Weak<platform::Node> _rewards;
  platform::Ptr<const RewardItemDisplayPrefabsProvider> _rewardTiles;
  platform::Answer<> _closed;
};

}  // namespace client

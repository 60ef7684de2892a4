// Tooltips for a booster in a description, for the contents of a pack of rewards, and for replacing a quest. They are
// in the common scene, above all screens. The next tap anywhere closes them.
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
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Ends when the tooltip has closed.
  platform::Task<> ShowBooster(const EntityBoosterAsset& booster, platform::Vector2 screenPosition);
  void ShowRewardPack(std::span<const ClientRewardData> rewards, platform::Vector2 screenPosition);
  // Returns true if the player taps its button, and false for a tap anywhere else.
  platform::Task<bool> ShowRerollQuest(platform::Vector2 screenPosition);

  static void Describe(platform::Description<ItemToolTips>& type);

 private:
  void Open(ToolTipPlacement& tip, platform::Vector2 screenPosition);
  void Close();
  void TryRerollQuest();

  platform::Weak<platform::Node> _clickArea;
  platform::Weak<ToolTipPlacement> _boosterTip;
  platform::Weak<BoosterUiController> _booster;
  platform::Weak<AlreadyLocalizedVxText> _rarityDescription;
  platform::Weak<ToolTipPlacement> _packTip;
  platform::Weak<platform::Node> _rewards;
  platform::Weak<ToolTipPlacement> _rerollQuestTip;
  platform::Late<Needs> _needs;
  platform::Answer<> _closed;
  bool _wantsReroll = false;
};

}  // namespace client

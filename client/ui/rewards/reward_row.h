// The tiles of several rewards in one or two rows: `use: rewards/row`. FlyRewards lets them fly to their counters.
// Before that, their currencies can be doubled for an advert.
#pragma once

#include <vector>

#include "client/ui/rewards/reward_item_display.h"
#include "platform/ui/groups.h"

namespace client {

class Deliveries;
struct Doubling;

class RewardRow final : public platform::Component {
 public:
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
    client::Deliveries& Deliveries;
  };

  using Tiles = std::vector<platform::Weak<RewardItemDisplay>>;

  void Inject(const Needs& needs) { _needs = needs; }

  // Adds the tile after the others. An empty row has the same height as a full one. Set `isEarned` to false if the
  // player doesn't have the reward yet.
  platform::Weak<RewardItemDisplay> Add(ClientRewardData reward, bool isEarned = true);
  void Add(std::span<const ClientRewardData> rewards, bool isEarned = true);
  ClientRewards Rewards() const;

  // All tiles fly at the same time. Ends when they have arrived and are destroyed.
  platform::Task<> FlyRewards(bool flyOnlyNotDoubleAble = false);

  // Gives the currencies in the row a second time, and shows the sums. If the engine refuses, they come later, and the
  // tiles don't change.
  platform::Task<> MultiplyRewards(std::vector<Doubling> doublings);

  static void Describe(platform::Description<RewardRow>& type);

 private:
  void Loosen(RewardItemDisplay& tile) const;
  void Adopt(platform::Weak<RewardItemDisplay> tile);

  platform::Weak<platform::Grid> _rewardArea;
  platform::Weak<platform::Node> _doubleEffect;
  bool _tellsPurposes = true;      // below the tiles
  bool _tellsAmounts = true;       // as a currency takes off; false where its counter has risen before
  std::int32_t _tilesThatFit = 3;  // in one row; if two rows aren't enough, all tiles become smaller
  float _rowHeight = 328;
  float _delayBeforeDoublingEffect = 1.5f;
  float _delayDoubleEffectDuration = 2;
  float _delayBetweenItems = 0.1f;
  float _delayBeforeFly = 0.4f;

  platform::Late<Needs> _needs;
  Tiles _rewardItems;
};

}  // namespace client

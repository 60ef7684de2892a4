// The tiles of rewards in a row or two, which fly to their places when they are told to: `use: rewards/row`. Before
// that, an advert may double the currencies among them.
#pragma once

#include <vector>

#include "client/ui/rewards/reward_item_display.h"
#include "platform/ui/groups.h"

namespace client {

class Deliveries;
struct Doubling;

class RewardRow final : public platform::Component {
 public:
  using Tiles = std::vector<platform::Weak<RewardItemDisplay>>;

  void Inject(const RewardItemDisplayPrefabsProvider& tileProvider, Deliveries& deliveries);

  // After those that it has. An empty row is as high as a full one. The player may have yet to earn them.
  platform::Weak<RewardItemDisplay> Add(ClientRewardData reward, bool isEarned = true);
  void Add(std::span<const ClientRewardData> rewards, bool isEarned = true);
  ClientRewards Rewards() const;

  // All together. Ends when they have arrived and are gone.
  platform::Task<> FlyRewards(bool flyOnlyNotDoubleAble = false);

  // Gives the row's currencies once more, and shows the sums. What is refused comes later, and the tiles stay as they
  // were.
  platform::Task<> MultiplyRewards(std::vector<Doubling> doublings);

  static void Describe(platform::Description<RewardRow>& type);

 private:
  void Loosen(RewardItemDisplay& tile) const;
  void Adopt(platform::Weak<RewardItemDisplay> tile);

  platform::Weak<platform::Grid> _rewardArea;
  platform::Weak<platform::Node> _doubleEffect;
  bool _isOnVellum = true;
  std::int32_t _tilesThatFit = 3;  // in a row; what is too much for two makes all smaller
  float _rowHeight = 328;
  float _delayBeforeDoublingEffect = 1.5f;
  float _delayDoubleEffectDuration = 2;
  float _delayBetweenItems = 0.1f;
  float _delayBeforeFly = 0.4f;

  platform::Ptr<const RewardItemDisplayPrefabsProvider> _tileProvider;
  platform::Ptr<Deliveries> _deliveries;
  Tiles _rewardItems;
};

}  // namespace client

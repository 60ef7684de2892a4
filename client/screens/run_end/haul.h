// What a run has brought in all: some of its relics as large tiles, the new ones first, and all else in a line.
#pragma once

#include "client/integration/rewards/client_rewards.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace client {

class AlreadyLocalizedVxText;
class CurrencyUses;
class IEquipmentContext;
class RewardIconResourceProvider;
class RewardItemDisplayPrefabsProvider;

class Haul final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& content, const RewardIconResourceProvider& icons,
              const RewardItemDisplayPrefabsProvider& tiles, const CurrencyUses& currencyUses,
              const IEquipmentContext& relics) {
    _content = content;
    _icons = icons;
    _tiles = tiles;
    _currencyUses = currencyUses;
    _relics = relics;
  }

  // To what it shows already. Its node is shown once there is anything.
  void Add(std::span<const ClientRewardData> rewards);

  static void Describe(platform::Description<Haul>& type);

 private:
  void Start() override;
  void Show() const;

  platform::Weak<platform::Node> _best;  // of the relics
  platform::Weak<platform::Node> _currencies;
  platform::Template<AlreadyLocalizedVxText> _currency;

  platform::Ptr<const VarnholdResourceProvider> _content;
  platform::Ptr<const RewardIconResourceProvider> _icons;
  platform::Ptr<const RewardItemDisplayPrefabsProvider> _tiles;
  platform::Ptr<const CurrencyUses> _currencyUses;
  platform::Ptr<const IEquipmentContext> _relics;
  ClientRewards _rewards;
};

}  // namespace client

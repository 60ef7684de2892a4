// Whether what a currency pays for is open to the player. Until then its counter, its prices and the news of it stay
// away, and the player finds what has gathered when it opens. Gems come with achievements. From then on they buy what
// the shop has, and a lost run's second chance. But for two weeks nothing else in a run asks for them, and nothing
// costs money.
#pragma once

#include "platform/container/container.h"
#include "platform/reactive/property.h"

namespace client {

class AchievementContext;
class IEquipmentContext;
class ShopContext;
enum class ClientRewardType : std::int32_t;

class CurrencyUses final : public platform::IInitializable, public platform::IDisposable {
 public:
  CurrencyUses(const IEquipmentContext& relics, const ShopContext& shop, const AchievementContext& achievements)
      : _relics(relics), _shop(shop), _achievements(achievements) {}
  void Initialize() override;
  void Dispose() override { _openings.Dispose(); }

  platform::ReadOnlyReactiveProperty<bool> IsOpen(ClientRewardType currency) const;
  // Whatever costs money or an advert, and what a run offers for gems before it is lost.
  platform::ReadOnlyReactiveProperty<bool> AreOffersOpen() const;

 private:
  const IEquipmentContext& _relics;
  const ShopContext& _shop;
  const AchievementContext& _achievements;
  platform::ReactiveProperty<bool> _areGemsOfUse;
  platform::Subscription _openings;
};

}  // namespace client

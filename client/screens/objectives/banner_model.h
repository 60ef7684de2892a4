// One banner for something that needs the player's attention: a message of live operations, or a feature of the game.
#pragma once

#include <string>

#include "client/state/liveops/keys.h"
#include "platform/reactive/property.h"

namespace platform {
class Picture;
struct MessageButton;
}  // namespace platform

namespace client {

class AdsManager;
class DailyBonusClientModel;
class IEquipmentContext;
class KinoaMessageWrapper;
class QuestsContentController;
class SeasonPassContext;
class ShopContext;
struct KinoaRewardsModel;

// Its observables give their present values at once, and follow the services behind them.
struct ObjectiveBannerModel final : platform::Object {
  explicit ObjectiveBannerModel(ObjectiveBannerType type) : ObjectiveType(type) {}

  // The currencies and chests of the message, each with its icon and a space.
  std::string GetRewardTextFromKinoa() const;

  ObjectiveBannerType ObjectiveType;
  // If false, the banner is neither shown nor counted.
  platform::Observable<bool> IsClientVerified = platform::ReactiveProperty(true);
  platform::Observable<std::string> AmountText = platform::ReactiveProperty<std::string>();
  platform::Observable<std::string> TimerText = platform::ReactiveProperty<std::string>();

  // Each of these may be absent.
  platform::Ref<client::KinoaMessageWrapper> KinoaMessageWrapper;
  platform::Ref<const client::KinoaRewardsModel> KinoaRewardsModel;
  std::string DescriptionText;
  platform::Ref<const platform::Picture> BannerImage;
  platform::Ref<const platform::Picture> StickerImage;
  std::string StickerText;
};

class ObjectiveBannerModelFactory {
 public:
  struct Needs {
    const SeasonPassContext& SeasonPass;
    const DailyBonusClientModel& DailyBonus;
    const ShopContext& Shop;
    const IEquipmentContext& Equipment;
    const QuestsContentController& Quests;
    const AdsManager& Ads;
  };

  using Message = platform::Ref<KinoaMessageWrapper>;
  using Model = platform::Ref<ObjectiveBannerModel>;

  explicit ObjectiveBannerModelFactory(const Needs& needs) : _needs(needs) {}

  // Returns nothing if the message has no banner. Throws if its reward can't be given.
  Model Create(const Message& message) const;

 private:
  Model CreateOfObjectiveItem(const Message& message) const;
  Model Create(ObjectiveBannerType type, const Message& message, const char* descriptionKey = "") const;
  platform::Ref<const KinoaRewardsModel> PrizeOf(const KinoaMessageWrapper& message) const;

  const Needs _needs;
};

}  // namespace client

// A row of up to five offers, of which the player can take only the next one: for free, for an advert or for money. The
// progress is stored on the device with the message's id, so another message starts at the beginning. It is also stored
// in the message, so another device continues from there.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/state/liveops/contracts.h"
#include "client/ui/states/state_animator.h"
#include "client/ui/windows/choice_popup.h"
#include "client/utils/data/json_pref_fields.h"
#include "platform/async/answer.h"
#include "platform/scene/template.h"
#include "platform/services/live_ops_message.h"

namespace engine {
class IAnalyticsEventProvider;
}
namespace platform {
class ILiveOps;
class Image;
class Label;
class Picture;
}  // namespace platform

namespace client {

class IAPManager;
class OrderBook;
class PlayerDataController;
class RewardItemDisplayPrefabsProvider;
class RewardsSummaryWindow;
class ShopContext;
class VxTextTemplate;

enum class OfferStateType : std::int32_t { Locked, Unlocked, Claimed };
constexpr auto ValuesOf(OfferStateType) {
  using enum OfferStateType;
  return platform::Enumeration<Locked, Unlocked, Claimed>;
}

class OfferAnimatorState final : public StateAnimator<OfferStateType> {};

struct RollingOfferItemModel {
  platform::Ref<const platform::Picture> DealBackgroundImage;
  std::optional<platform::MessageButton::Click> ClickConfig;
  platform::Ref<const KinoaRewardsModel> Rewards;
  std::optional<platform::StoreProduct> StoreProduct;

  // True if the offer costs money and the store doesn't know the price.
  bool IsUnavailable() const;
  std::string Price() const;
};

class RollingOfferItemView final : public platform::Component {
 public:
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void SetData(const RollingOfferItemModel& model);
  void SetState(OfferStateType state) const;
  platform::Button& ClaimButton() const { return *_claimButton; }

  static void Describe(platform::Description<RollingOfferItemView>& type);

 private:
  platform::Weak<platform::Button> _claimButton;
  platform::Weak<platform::Image> _backgroundImage;
  platform::Weak<platform::Label> _buttonText;
  platform::Weak<platform::Node> _advertIcon;
  platform::Weak<platform::Node> _rewardsHolder;
  platform::Weak<OfferAnimatorState> _animatorState;

  platform::Late<Needs> _needs;
  bool _isUnavailable = false;
};

// Closes when its message leaves the inbox, but not while the player is taking an offer.
class RollingOfferWindowController final : public ChoicePopup {
 public:
  struct Needs {
    IKinoaController& Kinoa;
    IKinoaMessagesController& Messages;
    const ShopContext& Shop;
    IAPManager& Store;
    OrderBook& Orders;
    PlayerDataController& PlayerData;
    engine::IAnalyticsEventProvider& Analytics;
    platform::ILiveOps& LiveOps;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  // Returns whether all offers have been taken.
  platform::Task<bool> Converse();

  static void Describe(platform::Description<RollingOfferWindowController>& type);

 private:
  void BeginChainUnlessKnown();
  void SyncWindowView();
  platform::Task<> CreateOffers();
  void SyncStates();
  platform::Task<> OnOfferClicked(std::int32_t index, RollingOfferItemModel offer);
  platform::Task<bool> Take(RollingOfferItemModel offer);
  void UnlockNextIfTaken(std::int32_t index);
  // Skips offers that another device has taken without telling the service, because the engine gives each only once.
  // Returns whether there were any.
  bool SkipServedOffers();
  void MeetOtherDevices();

  platform::Template<RollingOfferItemView> _item;
  platform::Weak<platform::Node> _itemsArea;
  platform::Weak<platform::Image> _backgroundImage;
  platform::Weak<platform::Image> _offerImage;
  platform::Weak<VxTextTemplate> _timerText;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Late<Needs> _needs;

  StringPlayerPrefField _lastKnownOfferGuidPlayerPref{OfPlayer("RollingOfferGuidKey")};
  StructPlayerPrefField<std::int32_t> _offerIndexPlayerPref{OfPlayer("RollingOfferIndexKey")};
  platform::Ref<KinoaMessageWrapper> _message;
  platform::Ref<AnalyticsOffersExposurePrepare> _exposure;
  std::vector<RollingOfferItemModel> _offers;
  std::vector<platform::Weak<RollingOfferItemView>> _rollingOfferItems;
  platform::Task<> _taking = platform::Task<>::CompletedTask();
};

// The shop's tile that opens it. Visible while the inbox has such an offer.
class ShopRollingOfferController final : public platform::Component {
 public:
  struct Needs {
    const IKinoaMessagesController& Messages;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<ShopRollingOfferController>& type);

 private:
  void Awake() override;
  void TryShow() const;
  void GoToRollingOfferScene();

  platform::Weak<platform::Image> _tileImage;
  platform::Weak<platform::Image> _buttonImage;

  platform::Late<Needs> _needs;
};

class RollingOfferPopupSource final : public IKinoaPopupSource {
 public:
  KinoaPopup Popup() const override { return KinoaPopup::RollingOffer; }
  platform::Task<platform::Ref<IImmediateNotification>> CreateNotification(platform::Ref<KinoaMessageWrapper>) override;
};

}  // namespace client

// A chain of up to five offers of which only the next can be taken: for nothing, for an advert or for money. How far
// the player has come is stored with the message's id, so another message begins anew, and in the message, so another
// device doesn't.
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

  // It costs money, and the store tells no price.
  bool IsUnavailable() const;
  std::string Price() const;
};

class RollingOfferItemView final : public platform::Component {
 public:
  void Inject(const RewardItemDisplayPrefabsProvider& rewardTiles) { _rewardTiles = rewardTiles; }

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

  platform::Ptr<const RewardItemDisplayPrefabsProvider> _rewardTiles;
  bool _isUnavailable = false;
};

// It closes when its message leaves the inbox, but not while an offer is being taken.
class RollingOfferWindowController final : public ChoicePopup {
 public:
  void Inject(IKinoaController& kinoa, IKinoaMessagesController& messages, const ShopContext& shop, IAPManager& store,
              OrderBook& orders, PlayerDataController& playerData, engine::IAnalyticsEventProvider& analytics,
              platform::ILiveOps& service);
  // Whether the chain has come to its end.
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
  void MeetOtherDevices();

  platform::Template<RollingOfferItemView> _item;
  platform::Weak<platform::Node> _itemsArea;
  platform::Weak<platform::Image> _backgroundImage;
  platform::Weak<platform::Image> _offerImage;
  platform::Weak<VxTextTemplate> _timerText;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Ptr<IKinoaController> _kinoa;
  platform::Ptr<IKinoaMessagesController> _messages;
  platform::Ptr<const ShopContext> _shop;
  platform::Ptr<IAPManager> _store;
  platform::Ptr<OrderBook> _orders;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<engine::IAnalyticsEventProvider> _analytics;
  platform::Ptr<platform::ILiveOps> _service;

  StringPlayerPrefField _lastKnownOfferGuidPlayerPref{OfPlayer("RollingOfferGuidKey")};
  StructPlayerPrefField<std::int32_t> _offerIndexPlayerPref{OfPlayer("RollingOfferIndexKey")};
  platform::Ref<KinoaMessageWrapper> _message;
  platform::Ref<AnalyticsOffersExposurePrepare> _exposure;
  std::vector<platform::Weak<RollingOfferItemView>> _rollingOfferItems;
  platform::Task<> _taking = platform::Task<>::CompletedTask();
};

// The shop's way to it, for as long as the inbox has one.
class ShopRollingOfferController final : public platform::Component {
 public:
  void Inject(const IKinoaMessagesController& messages, ScenesController& scenes);

  static void Describe(platform::Description<ShopRollingOfferController>& type);

 private:
  void Awake() override;
  void TryShow() const;
  void GoToRollingOfferScene();

  platform::Weak<platform::Image> _tileImage;
  platform::Weak<platform::Image> _buttonImage;

  platform::Ptr<const IKinoaMessagesController> _messages;
  platform::Ptr<ScenesController> _scenes;
};

class RollingOfferPopupSource final : public IKinoaPopupSource {
 public:
  KinoaPopup Popup() const override { return KinoaPopup::RollingOffer; }
  platform::Task<platform::Ref<IImmediateNotification>> CreateNotification(platform::Ref<KinoaMessageWrapper>) override;
};

}  // namespace client

// The view of a special offer, either the game's own or one of live operations.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "client/contracts/client_reward_data.h"
#include "platform/reactive/property.h"
#include "platform/scene/component.h"
#include "platform/services/store.h"

namespace platform {
class Button;
class Image;
class Label;
class Picture;
}  // namespace platform

namespace client {

class IAPManager;
class KinoaMessageWrapper;
class PlayerDataController;
class PremiumBundleAsset;
class RewardItemDisplayPrefabsProvider;
class ShopContext;
class SpecialOfferData;
class VarnholdResourceProvider;
class VxTextTemplate;
struct KinoaRewardsModel;

// The texts are translated. Empty or absent values aren't shown.
struct SpecialOfferViewModel {
  enum class Placement : std::int32_t { LobbyFloatingItem, Popup, Shop };
  using Picture = platform::Ref<const platform::Picture>;

  std::string SaleName;
  Picture Image = {};
  Picture SaleLogo = {};
  std::string SaleValue = {};
  std::string Price = {};
  std::string OldPrice = {};
  bool ShowTimeLeft = true;
  platform::ReadOnlyReactiveProperty<std::optional<platform::TimeSpan>> TimeLeft;
  bool ShowPurchaseLimitAmount = false;
  std::int32_t AmountPurchased = 0;
  std::optional<std::int32_t> PurchaseLimit = {};
  std::vector<ClientRewardData> Rewards = {};
  bool ShowRewards = true;  // false if the picture shows them already
  std::string StickerLocalizedText = {};
  Picture StickerImage = {};

  platform::StoreProduct RegularPriceProduct = {};
  // Only offers of live operations have the following.
  std::optional<platform::StoreProduct> DiscountedPriceProduct = {};
  platform::Ref<client::KinoaMessageWrapper> KinoaMessageWrapper = {};
  platform::Ref<const client::KinoaRewardsModel> KinoaRewardsModel = {};

  bool IsKinoaOffer() const { return static_cast<bool>(KinoaMessageWrapper); }
};

class SpecialOfferViewModelFactory final : public platform::Scoped {
 public:
  struct Needs {
    const SpecialOfferData& SpecialOffer;
    const PlayerDataController& PlayerData;
    const VarnholdResourceProvider& Resources;
    const ShopContext& Shop;
    IAPManager& Store;
  };

  using Model = std::optional<SpecialOfferViewModel>;

  explicit SpecialOfferViewModelFactory(const Needs& needs) : _needs(needs) {}

  // For the game's present offer. Absent if there is none.
  Model Create(SpecialOfferViewModel::Placement placement, bool logErrorIfNoSpecialOfferFromEngine) const;
  // For a message with one of the two templates. If something is missing in it, reports that and returns nothing.
  platform::Task<Model> Create(platform::Ref<KinoaMessageWrapper> wrapper);

 private:
  std::string GetOldPrice(const PremiumBundleAsset& asset) const;
  std::vector<ClientRewardData> RewardsOf(const platform::Guid& bundleId) const;
  platform::Task<SpecialOfferViewModel> Read(platform::Ref<KinoaMessageWrapper> wrapper);

  const Needs _needs;
};

// If the number of rewards is odd, the lower row has one more.
class TwoLinesRewardView final : public platform::Component {
 public:
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void SetData(std::span<const ClientRewardData> rewards) const;
  // All rewards fly at the same time. The rows are empty afterwards.
  platform::Task<> FlyRewards(platform::Node& holder) const;

  static void Describe(platform::Description<TwoLinesRewardView>& type);

 private:
  void Fill(platform::Node& row, std::span<const ClientRewardData> rewards) const;

  platform::Weak<platform::Node> _topRow;
  platform::Weak<platform::Node> _bottomRow;

  platform::Late<Needs> _needs;
};

// `use: offers/special_offer`, for the popup and the shop's tile.
class SpecialOfferGenericView final : public platform::Component {
 public:
  void SetData(const SpecialOfferViewModel& model);
  platform::Button& PurchaseButton() const { return *_purchaseButton; }

  static void Describe(platform::Description<SpecialOfferGenericView>& type);

 private:
  void ShowPurchaseLimit(const SpecialOfferViewModel& model) const;

  platform::Weak<platform::Button> _purchaseButton;
  platform::Weak<platform::Label> _priceText;
  platform::Weak<platform::Label> _oldPrice;
  platform::Weak<platform::Image> _mainImage;
  platform::Weak<platform::Label> _name;
  platform::Weak<platform::Image> _saleLogo;
  platform::Weak<platform::Node> _valueContainer;
  platform::Weak<platform::Label> _valueText;
  platform::Weak<platform::Label> _timerText;
  platform::Weak<VxTextTemplate> _purchaseLimitText;
  platform::Weak<TwoLinesRewardView> _rewardsView;
  platform::Weak<platform::Image> _stickerImage;
  platform::Weak<platform::Label> _stickerText;

  platform::Subscription _timerDisposable;
};

// The label shows a countdown. It is hidden if there is no time limit.
platform::Subscription ShowTimeLeftOn(platform::Label& label, const SpecialOfferViewModel& model);

}  // namespace client

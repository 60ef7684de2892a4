// One ware on its piece of shelf: templates/market/ware.yaml. It only shows; its section sells.
#pragma once

#include <functional>
#include <optional>

#include "client/contracts/client_reward_data.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class RewardItemDisplayPrefabsProvider;
enum class EffectType : std::int32_t;

// Its texts are translated.
struct ShopItemLook {
  std::string Title;
  std::string Sprite;
  std::optional<engine::RarityType> Rarity = {};  // puts the picture into a frame
  std::string Amount = {};
  std::string Price = {};
  std::string HeroSprite = {};
  std::int64_t Owned = 0;
  bool IsNew = false;
  bool CostsAnAdvert = false;
  bool CanBeBought = true;
  bool IsSoldOut = false;
};

class ShopItemUi final : public platform::Component {
 public:
  using Action = std::function<platform::Task<>()>;

  void Inject(const RewardItemDisplayPrefabsProvider& rewardTiles) { _rewardTiles = rewardTiles; }

  // Without `onInfoClicked` it has no such button.
  void Bind(const ShopItemLook& look, Action onClicked, Action onInfoClicked = {});
  // The wait for the next one. Empty hides it.
  void ShowCountdown(std::optional<std::int32_t> seconds) const;
  // What has been bought leaves from here for its counter. Ends when that may show it.
  platform::Task<> FlyRewardA2B(ClientRewardData reward, EffectType blast);

  static void Describe(platform::Description<ShopItemUi>& type);

 private:
  void ShowPicture(const ShopItemLook& look) const;
  void OnClicked() { Run(_onClicked); }
  void OnInfoClicked() { Run(_onInfoClicked); }
  // By value: what it does may bind this anew.
  static void Run(Action action) { action().Forget(); }

  platform::Weak<platform::Label> _itemNameText;
  platform::Weak<platform::Image> _itemImage;
  platform::Weak<platform::Image> _frame;
  platform::Weak<platform::Image> _framedImage;
  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<platform::Label> _amountText;
  platform::Weak<platform::Label> _priceText;
  platform::Weak<platform::Label> _ownedText;
  platform::Weak<platform::Label> _countdownText;
  platform::Weak<platform::Node> _isNewIndicator;
  platform::Weak<platform::Node> _adsIcon;
  platform::Weak<platform::Node> _infoButton;
  platform::Weak<platform::Animator> _stockAnimator;
  std::vector<platform::Weak<platform::Button>> _buttons;

  platform::Ptr<const RewardItemDisplayPrefabsProvider> _rewardTiles;
  Action _onClicked;
  Action _onInfoClicked;
};

// Holds as many wares as it is asked for. Its node has a Grid.
class ShopShelf final : public platform::Component {
 public:
  // Those that it has keep their places.
  const std::vector<platform::Weak<ShopItemUi>>& Wares(std::size_t count);

  static void Describe(platform::Description<ShopShelf>& type);

 private:
  platform::Template<ShopItemUi> _ware;
  std::vector<platform::Weak<ShopItemUi>> _wares;
};

// "120" and a gem.
std::string GemPriceText(std::int64_t gems);

}  // namespace client

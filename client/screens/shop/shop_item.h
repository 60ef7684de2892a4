// One thing that the shop sells: templates/market/ware.yaml. It only shows it. The shop's section handles the purchase.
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

// All texts must be translated.
struct ShopItemLook {
  std::string Title;
  std::string Sprite;
  std::optional<engine::RarityType> Rarity = {};  // adds a frame for this rarity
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
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
  };

  using Action = std::function<platform::Task<>()>;

  void Inject(const Needs& needs) { _needs = needs; }

  // If `onInfoClicked` is empty, there is no information button.
  void Bind(const ShopItemLook& look, Action onClicked, Action onInfoClicked = {});
  // The time until the next one. An absent value hides it.
  void ShowCountdown(std::optional<std::int32_t> seconds) const;
  // Lets the purchase fly to its counter. Ends when the counter may rise.
  platform::Task<> FlyRewardA2B(ClientRewardData reward, EffectType blast);

  static void Describe(platform::Description<ShopItemUi>& type);

 private:
  void ShowPicture(const ShopItemLook& look) const;
  void OnClicked() { Run(_onClicked); }
  void OnInfoClicked() { Run(_onInfoClicked); }
  // Takes a copy, because the action may call Bind again.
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

  platform::Late<Needs> _needs;
  Action _onClicked;
  Action _onInfoClicked;
};

// Has as many places as needed. Its node must have a Grid.
class ShopShelf final : public platform::Component {
 public:
  // Existing places keep their positions.
  const std::vector<platform::Weak<ShopItemUi>>& Wares(std::size_t count);

  static void Describe(platform::Description<ShopShelf>& type);

 private:
  platform::Template<ShopItemUi> _ware;
  std::vector<platform::Weak<ShopItemUi>> _wares;
};

// For example "120" and the symbol of a gem.
std::string GemPriceText(std::int64_t gems);

}  // namespace client

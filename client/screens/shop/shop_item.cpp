/*
 * Draws the shop's tiles and keeps a shelf at the wanted number of them. Bind replaces the look
 * and both callbacks together, so a tile can be used again for other goods. The countdown is apart
 * from this and stays as it is until the next ShowCountdown. A new tile from Wares has no
 * callbacks, so it has to be bound before it can be tapped.
 */
#include "client/screens/shop/shop_item.h"

#include "client/run/animation/effects_controller.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/rarity.h"
#include "client/utils/time/time_texts.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using platform::Weak;

namespace {

// Also hides the label's parent, which is its badge.
void ShowUnlessEmpty(platform::Label& label, std::string text) {
  // The test has to come before the move, which leaves the text in an unspecified state.
  label.GetNode().Parent()->SetActive(!text.empty());
  label.SetText(std::move(text));
}

}  // namespace

std::string GemPriceText(std::int64_t gems) { return GetCurrencyFormatted(gems, VisualResourceType::HardCurrency); }

void ShopItemUi::Bind(const ShopItemLook& look, Action onClicked, Action onInfoClicked) {
  _onClicked = std::move(onClicked);
  _onInfoClicked = std::move(onInfoClicked);
  ShowPicture(look);
  _itemNameText->SetText(look.Title);
  _priceText->SetText(look.Price);
  ShowUnlessEmpty(*_amountText, look.Amount);
  // An amount of 0 becomes an empty text and hides the badge, while 3 shows "3".
  ShowUnlessEmpty(*_ownedText, look.Owned > 0 ? std::to_string(look.Owned) : "");
  _isNewIndicator->SetActive(look.IsNew);
  _adsIcon->SetActive(look.CostsAnAdvert);
  // Reads the member, because the parameter has already been moved from.
  _infoButton->SetActive(static_cast<bool>(_onInfoClicked));
  _stockAnimator->SetBool("IsSoldOut", look.IsSoldOut);
  // Goods that can't be bought but aren't sold out only lose their buttons. The animator doesn't
  // show them as sold out.
  for (const auto& button : _buttons) button->SetInteractable(look.CanBeBought && !look.IsSoldOut);
}

// With a rarity, the sprite goes into the framed image and the plain one is hidden. Without a
// rarity, the plain image gets it and the frame is hidden.
void ShopItemUi::ShowPicture(const ShopItemLook& look) const {
  _itemImage->GetNode().SetActive(!look.Rarity);
  _frame->GetNode().SetActive(look.Rarity.has_value());
  // The name is put together from the colour, so each colour that ColourOf can return needs a
  // picture under such a name.
  if (look.Rarity) _frame->SetPicture("rarity." + ColourOf(*look.Rarity));
  (look.Rarity ? _framedImage : _itemImage)->SetPicture(look.Sprite);
  _heroIcon->GetNode().SetActive(!look.HeroSprite.empty());
  if (!look.HeroSprite.empty()) _heroIcon->SetPicture(look.HeroSprite);
}

// Zero seconds doesn't count as absent: it is formatted like other values.
void ShopItemUi::ShowCountdown(std::optional<std::int32_t> seconds) const {
  ShowUnlessEmpty(*_countdownText, seconds ? TimeParseUtil::GetFormattedTime(*seconds) : "");
}

platform::Task<> ShopItemUi::FlyRewardA2B(ClientRewardData reward, EffectType blast) {
  // The blast is an extra that nobody waits for. Without a controller, or with EffectType::None,
  // it is left out, and the returned task covers just the flight.
  if (const auto effects = EffectsController::unsafeInstance(); effects && blast != EffectType::None)
    effects->PlayFx(blast, GetNode().WorldRect().Center(), /*ignoreTimescale=*/true, 1).Forget();
  return _needs->RewardTiles.CreateRewardItem(std::move(reward), GetNode())->FlyAndDestroy();
}

void ShopItemUi::Describe(platform::Description<ShopItemUi>& type) {
  type.Members<&ShopItemUi::_itemNameText, &ShopItemUi::_itemImage, &ShopItemUi::_frame, &ShopItemUi::_framedImage,
               &ShopItemUi::_heroIcon, &ShopItemUi::_amountText, &ShopItemUi::_priceText, &ShopItemUi::_ownedText,
               &ShopItemUi::_countdownText, &ShopItemUi::_isNewIndicator, &ShopItemUi::_adsIcon,
               &ShopItemUi::_infoButton, &ShopItemUi::_stockAnimator, &ShopItemUi::_buttons>()
      .Tagged(platform::Operation::Of<&ShopItemUi::OnClicked>())
      .Tagged(platform::Operation::Of<&ShopItemUi::OnInfoClicked>());
}

// Adds and removes at the end. Going from five tiles to three destroys the fifth, then the fourth,
// and the first three keep their look and callbacks. The result refers to the member itself, so a
// later call also changes what an earlier caller sees.
const std::vector<Weak<ShopItemUi>>& ShopShelf::Wares(std::size_t count) {
  while (_wares.size() < count) _wares.push_back(_ware.Instantiate(GetNode()));
  // The list holds weak references, so dropping one wouldn't remove the tile from the scene. Its
  // node must be destroyed first.
  for (; _wares.size() > count; _wares.pop_back()) _wares.back()->GetNode().Destroy();
  return _wares;
}

void ShopShelf::Describe(platform::Description<ShopShelf>& type) { type.Members<&ShopShelf::_ware>(); }

}  // namespace client

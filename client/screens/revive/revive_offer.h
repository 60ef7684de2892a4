// One way to continue: what it gives, and a button with its price. Hidden until it gets an offer.
#pragma once

#include "client/screens/revive/game_over_data.h"
#include "platform/reactive/event.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace client {

class RewardItemDisplayPrefabsProvider;

class ReviveOfferController final : public platform::Component {
 public:
  struct Needs {
    RewardItemDisplayPrefabsProvider& RewardTiles;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Show(const ReviveOfferViewModel& offer);
  void SetPrice(std::string price) const;
  void Hide() { GetNode().SetActive(false); }
  const platform::Event<>& BuyButtonClicked() const;

  static void Describe(platform::Description<ReviveOfferController>& type);

 private:
  platform::Weak<platform::Label> _priceText;
  platform::Weak<platform::Button> _buyButton;
  platform::Weak<platform::Node> _rewardsContainer;
  platform::Template<> _plusIcon;

  platform::Late<Needs> _needs;
};

}  // namespace client

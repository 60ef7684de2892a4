// A simpler way to open a chest than the chests' own scene, for screens that must stay open: `use: chests/card_window`.
// Each tap shows a card with one reward. Then the cards lie side by side, and the player can buy another chest.
#pragma once

#include "client/screens/chests/purchase_chest_handler.h"
#include "platform/scene/component.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace platform {
class Animator;
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class RewardItemDisplay;
class RewardsSummaryWindow;
class VxTextTemplate;

class ChestOpenWindow final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    PurchaseChestHandler& PurchaseChest;
    TutorialGlobalEvents& TutorialEvents;
    engine::IAnalyticsEventProvider& Analytics;
  };

  using Opening = PurchaseChestHandler::Opening;

  void Inject(const Needs& needs) { _needs = needs; }

  // Ends when the rewards of the last chest that the player has bought have flown away.
  platform::Task<> Show(Opening opening);

  static void Describe(platform::Description<ChestOpenWindow>& type);

 private:
  platform::Task<> ShowCards(Opening opening);
  platform::Task<> ShowCurrentCard(ClientRewardData reward);
  platform::Task<Opening> ShowSummary(Opening opening);
  platform::Task<Opening> TryShowDiscountChest(Opening opening);
  platform::Task<bool> AskForAnother(std::optional<std::int32_t> price, std::int32_t originalPrice);
  platform::Task<> WaitForTap() const;

  platform::Weak<platform::Button> _screenButton;
  platform::Weak<platform::Animator> _chestAnimator;
  platform::Weak<platform::Image> _chestImage;
  platform::Weak<platform::Label> _rewardAmountRemainingText;
  platform::Weak<platform::Animator> _itemAnimation;
  platform::Weak<RewardItemDisplay> _currentReward;
  platform::Weak<platform::Label> _nameText;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;
  platform::Weak<platform::Node> _moreChestArea;
  platform::Weak<VxTextTemplate> _moreChestNewPrice;
  platform::Weak<VxTextTemplate> _moreChestOldPrice;
  platform::Weak<platform::Button> _getMoreChestButton;
  platform::Weak<platform::Button> _continueButton;
  float _skipTimeMultiplier = 5;

  platform::Late<Needs> _needs;
};

}  // namespace client

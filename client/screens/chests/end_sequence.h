// The end of opening a chest. Shows all rewards side by side, the progress to the next relic slot and to the shop's
// next level, and the player's choices. The rewards fly away when the player has chosen.
#pragma once

#include <vector>

#include "client/screens/chests/gatcha_open_model.h"
#include "client/ui/progress/progress_bar_model.h"
#include "platform/async/answer.h"
#include "platform/scene/component.h"

namespace platform {
class Animator;
class Button;
class Label;
}  // namespace platform

namespace client {

class AudioLinkManager;
class GachaLevelContext;
class GachaProgressBarController;
class RelicSlotInfoBannerController;
class RewardsSummaryWindow;
class ScenesController;
class VxTextTemplate;

class GachaEndInputSequence final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const RelicMetaContext& Slots;
    GachaLevelContext& GachaLevel;
    AudioLinkManager& Audio;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Its node is visible until this ends.
  platform::Task<GatchaEndActionResult> ShowEndSequence(platform::Ref<GatchaOpenModel> opening);

  static void Describe(platform::Description<GachaEndInputSequence>& type);

 private:
  void Awake() override;
  void MakeRoomFor(const GatchaOpenModel& opening) const;
  static bool ShowsProgress(const GatchaOpenModel& opening);
  ProgressBarModel RelicSlotProgress(const GatchaOpenModel& opening) const;
  platform::Task<> PlayProgress(platform::Ref<GatchaOpenModel> opening);
  platform::Task<> SellOnceTapsHaveStopped();
  platform::Task<GatchaEndActionResult> ShowUserInputs(platform::Ref<GatchaOpenModel> opening);

  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;
  platform::Weak<platform::Node> _places;  // for the rewards
  platform::Weak<platform::Node> _progress;
  platform::Weak<platform::Node> _shopLevel;
  platform::Weak<platform::Node> _untilBetter;  // promises the shop's next level
  platform::Weak<RelicSlotInfoBannerController> _relicSlotInfoBannerController;
  platform::Weak<GachaProgressBarController> _gachaProgressBarController;
  platform::Weak<VxTextTemplate> _chestXPText;  // the experience that the chest adds
  platform::Weak<platform::Animator> _inputs;   // its state is the present offer
  platform::Weak<VxTextTemplate> _priceText;
  platform::Weak<platform::Label> _originalPriceText;  // shown if the next chest is cheaper
  platform::Weak<VxTextTemplate> _chestAmountText;
  std::vector<platform::Weak<platform::Button>> _closeButtons;
  platform::Weak<platform::Button> _tryBuyAnotherChestButton;
  platform::Weak<platform::Button> _openAnotherChestButton;
  platform::Weak<platform::Button> _tryWatchAdButton;
  platform::Weak<platform::Button> _playNewHeroButton;
  platform::Weak<platform::Animator> _fakeNavBarAnimator;  // relics fly to this one, because the real bar is covered

  platform::Late<Needs> _needs;
  platform::Answer<> _allShown;
};

}  // namespace client

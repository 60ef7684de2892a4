// Shows rewards that the player has just got, one after the other. Then they fly to their counters, beginning with the
// last. A tap makes this faster. Screens use it with `use: rewards/summary`.
#pragma once

#include <functional>
#include <vector>

#include "client/ui/rewards/reward_item_display.h"
#include "platform/async/answer.h"
#include "platform/drawing/color.h"
#include "platform/scene/template.h"
#include "platform/ui/input/pointer.h"

namespace platform {
class Label;
}

namespace client {

class DescriptionParser;
class RewardIconResourceProvider;
class ScenesController;
class TopBarRequestsQueueController;
class UiFader;

// The place of one reward in the window. The place stays when its body flies away, so that the others don't move.
class SummaryElement final : public platform::Component {
 public:
  struct Needs {
    DescriptionParser& Descriptions;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Ends when the animation of its appearance has ended.
  platform::Task<> Show(ClientRewardData reward, bool showInfoOnClick);
  platform::Task<Arrival> Fly(Flight flight);

  static void Describe(platform::Description<SummaryElement>& type);

 private:
  platform::Weak<platform::Node> _body;
  platform::Weak<RewardItemDisplay> _rewardItemDisplay;
  platform::Weak<platform::Label> _whatItDoes;               // names and describes a relic
  std::vector<platform::Weak<platform::Node>> _rarityGlows;  // beginning with Rare
  platform::Weak<platform::Image> _focusImage;
  std::vector<platform::Color> _rarityFocusColors;  // beginning with Common
  float _enterDuration = 0.15f;
  bool _tellsPurpose = false;  // shows it below the tile, on a light background
  platform::Late<Needs> _needs;
};

class RewardsSummaryWindow final : public platform::Component, public platform::IPointerHandler {
 public:
  struct Needs {
    const TargetableProviderHolder& Targets;
    TopBarRequestsQueueController& TopBar;
    const ScenesController& Scenes;
    const RewardIconResourceProvider& Icons;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Ends when all rewards have arrived. Never fails. `onShownBeforeFly` is always called: when all rewards are visible,
  // when the summary fails, or if it can't start because another one is open.
  platform::Task<> ShowSummary(ClientRewards rewards, bool showInfoOnClick = false,
                               std::function<void()> onShownBeforeFly = nullptr);
  // Skips all pauses, and doesn't wait for a tap.
  void SkipWait();
  // Shows the remaining rewards at once.
  void SkipSummaryPresentation() { _isAppearanceCutShort = true; }

  static void Describe(platform::Description<RewardsSummaryWindow>& type);

 private:
  struct SummaryObject {
    platform::Weak<SummaryElement> Element;
    bool StandsOut;
    platform::Weak<Targetable> Target;
    bool BeChildOfTarget;
    platform::Hold TargetShown;
  };

  void OnPointerClick(const platform::PointerEvent&) override;
  platform::Task<> WaitToBeRead();
  SummaryElement& AddElement(bool standsOut) const;
  platform::Task<> ShowElements(ClientRewards rewards, bool showInfoOnClick);
  platform::Task<Arrival> FlyElements();
  void Clear();

  platform::Template<SummaryElement> _summaryElementPrefab;
  platform::Weak<platform::Node> _summaryElementsContainer;
  // If these places exist, only new rewards are put there, with their descriptions.
  platform::Template<SummaryElement> _plainElementPrefab;
  platform::Weak<platform::Node> _plainElementsContainer;
  float _timeBetweenSummaryElements = 0.5f;
  float _timeBetweenFlyingSummaryElements = 0.2f;
  float _timeFlyingSummaryElements = 0.3f;
  float _timeFlyingScaleDownSummaryElements = 0.15f;
  bool _clickToContinueFlyToTarget = false;
  platform::Weak<platform::Node> _askForTap;    // new rewards stay here until the player has read about them
  bool _waitForClickOnScreenToContinue = true;  // if false, a tap only makes the rewards appear faster
  bool _fadeBackgroundWhenFlying = false;
  float _scaleOfOneAlone = 1;
  platform::Weak<UiFader> _fader;

  platform::Late<Needs> _needs;
  std::vector<SummaryObject> _summaryObjects;
  bool _isShowSummary = false;
  bool _isAppearanceCutShort = false;
  platform::CancellationSource _skipped;
  platform::Answer<> _clickedAfterSummary;
};

}  // namespace client

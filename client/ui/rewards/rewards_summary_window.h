// Shows a batch of rewards that the player has just received, one after another, and then flies each to its place, the
// last first. A tap hurries it. A screen gets one by `use: rewards/summary`.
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

// One reward's place in the window. The place stays when its body flies, so that the others don't move.
class SummaryElement final : public platform::Component {
 public:
  void Inject(DescriptionParser& descriptions) { _descriptions = descriptions; }

  // Ends when it has sprung to its size.
  platform::Task<> Show(ClientRewardData reward, bool showInfoOnClick);
  platform::Task<Arrival> Fly(Flight flight);

  static void Describe(platform::Description<SummaryElement>& type);

 private:
  platform::Weak<platform::Node> _body;
  platform::Weak<RewardItemDisplay> _rewardItemDisplay;
  platform::Weak<platform::Label> _whatItDoes;               // in a few words, on a note that only a relic has
  std::vector<platform::Weak<platform::Node>> _rarityGlows;  // from Rare on
  platform::Weak<platform::Image> _focusImage;
  std::vector<platform::Color> _rarityFocusColors;  // from Common on
  float _enterDuration = 0.15f;
  bool _tellsPurpose = false;  // below the tile, on vellum
  platform::Ptr<DescriptionParser> _descriptions;
};

class RewardsSummaryWindow final : public platform::Component, public platform::IPointerHandler {
 public:
  void Inject(const TargetableProviderHolder& targetableProvider, TopBarRequestsQueueController& topBar,
              const ScenesController& scenes, const RewardIconResourceProvider& icons);

  // Ends when all have arrived, and never fails. `onShownBeforeFly` is called in every case: when all have appeared,
  // or the summary has failed, or is refused because another is showing.
  platform::Task<> ShowSummary(ClientRewards rewards, bool showInfoOnClick = false,
                               std::function<void()> onShownBeforeFly = nullptr);
  // No more pauses, and no waiting for a tap.
  void SkipWait();
  // The others appear at once.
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
  // Where these are, only what stands out goes there: what there is to read.
  platform::Template<SummaryElement> _plainElementPrefab;
  platform::Weak<platform::Node> _plainElementsContainer;
  float _timeBetweenSummaryElements = 0.5f;
  float _timeBetweenFlyingSummaryElements = 0.2f;
  float _timeFlyingSummaryElements = 0.3f;
  float _timeFlyingScaleDownSummaryElements = 0.15f;
  bool _clickToContinueFlyToTarget = false;
  platform::Weak<platform::Node> _askForTap;    // where whatever is new stays until the player has read it
  bool _waitForClickOnScreenToContinue = true;  // else a tap only cuts the appearance short
  bool _fadeBackgroundWhenFlying = false;
  float _scaleOfOneAlone = 1;
  platform::Weak<UiFader> _fader;

  platform::Ptr<const TargetableProviderHolder> _targetableProvider;
  platform::Ptr<TopBarRequestsQueueController> _topBarRequestController;
  platform::Ptr<const ScenesController> _scenes;
  platform::Ptr<const RewardIconResourceProvider> _icons;
  std::vector<SummaryObject> _summaryObjects;
  bool _isShowSummary = false;
  bool _isAppearanceCutShort = false;
  platform::CancellationSource _skipped;
  platform::Answer<> _clickedAfterSummary;
};

}  // namespace client

// Shows a progression and claims its stages. If a stage can be claimed, that is the only way to close the popup. The
// claim is sent to the service before the reward is given. If it fails, nothing is lost, and the player can try again.
#pragma once

#include <cstdint>
#include <vector>

#include "client/screens/offers/progression_model.h"
#include "client/state/liveops/contracts.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/scene/template.h"

namespace platform {
class ILiveOps;
class Image;
class Label;
class Slider;
}  // namespace platform

namespace client {

class IGrantBook;
class ILoadingScreen;
class IToastProvider;
class RewardItemDisplayPrefabsProvider;
class RewardsSummaryWindow;
class VxTextTemplate;

class KinoaProgressionTemplateTaskView final : public platform::Component {
 public:
  void SetData(const KinoaProgressionTemplateTaskModel& task) const;

  static void Describe(platform::Description<KinoaProgressionTemplateTaskView>& type);

 private:
  platform::Weak<platform::Image> _icon;
  platform::Weak<platform::Label> _description;
  platform::Weak<platform::Image> _scoreImage;
  platform::Weak<platform::Label> _scoreText;
};

class KinoaProgressionTemplateView final : public platform::Component {
 public:
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void SetData(const KinoaProgressionTemplateModel& model);

  static void Describe(platform::Description<KinoaProgressionTemplateView>& type);

 private:
  void ShowMessage(const KinoaMessageWrapper& message);
  void ShowPrize(const KinoaProgressionStage& stage, platform::Node& holder) const;

  platform::OrderedMap<std::string, platform::Weak<platform::Label>> _texts;  // by the keys of the message
  platform::Weak<platform::Image> _background;
  platform::Weak<platform::Image> _stageScoreImage;
  platform::Weak<platform::Label> _timerText;
  platform::Weak<platform::Slider> _progressSlider;
  platform::Weak<VxTextTemplate> _progressText;
  platform::Weak<VxTextTemplate> _stageIndicator;
  platform::Weak<platform::Node> _claimableContainer;
  std::vector<platform::Weak<platform::Node>> _closeButtons;
  platform::Weak<platform::Node> _grandPrizeContainer;
  platform::Weak<platform::Node> _stagePrizeContainer;
  platform::Weak<platform::Node> _lastStagePrizeContainer;
  platform::Template<KinoaProgressionTemplateTaskView> _task;
  platform::Weak<platform::Node> _tasksHolder;

  platform::Late<Needs> _needs;
};

class KinoaProgressionTemplateController final : public ChoicePopup {
 public:
  struct Needs {
    IKinoaController& Kinoa;
    IKinoaMessagesController& Messages;
    platform::ILiveOps& LiveOps;
    IGrantBook& Grants;
    IToastProvider& Toasts;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  // Returns whether a stage has been claimed.
  platform::Task<bool> Converse(KinoaProgressionTemplateModel model);

  static void Describe(platform::Description<KinoaProgressionTemplateController>& type);

 private:
  static constexpr std::size_t ClaimChoice = 0;

  platform::Task<bool> TryClaim(platform::Ref<KinoaMessageWrapper> message, std::int32_t stageIndex);

  platform::Weak<KinoaProgressionTemplateView> _view;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Late<Needs> _needs;
};

// Opens the popup when a progression begins, and whenever a change of the score has completed a stage.
class ProgressionPopupSource final : public IKinoaPopupSource {
 public:
  struct Needs {
    const IKinoaMessagesController& Messages;
    const ShopContext& Shop;
    ILoadingScreen& LoadingScreen;
  };

  // Injected after construction, because the inbox needs its sources.
  void Inject(const Needs& needs) { _needs = needs; }

  KinoaPopup Popup() const override { return KinoaPopup::Progression; }
  platform::Task<platform::Ref<IImmediateNotification>> CreateNotification(
      platform::Ref<KinoaMessageWrapper> message) override;

 private:
  platform::Late<Needs> _needs;
};

}  // namespace client

#include "client/screens/offers/progression_popup.h"

#include "client/contracts/notices.h"
#include "client/contracts/screens/offers.h"
#include "client/screens/offers/claimed_stages.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/scenes/live_ops_templates.h"
#include "client/ui/states/optional_picture.h"
#include "client/ui/text/terms/failures.h"
#include "client/ui/text/text.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/time_texts.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using ProgressionPopup = KinoaProgressionTemplateController;
using ProgressionView = KinoaProgressionTemplateView;

Task<> ShowProgression(ScenesController& scenes, const IKinoaMessagesController& messages, const ShopContext& shop,
                       ILoadingScreen& loadingScreen, Ref<KinoaMessageWrapper> message) {
  static constexpr SceneName Scene = "KinoaProgressionTemplate";
  if (const Ref<KinoaMessageWrapper> latest = LatestOf(message, messages))
    co_await WithLoadingScreen(latest->LoadMissingImages(), "Progression", loadingScreen);
  co_await ShowLiveOpsTemplate(scenes, Scene, [&scenes, &messages, &shop, message] {
    const Ref<KinoaMessageWrapper> latest = LatestOf(message, messages);
    const auto model = latest ? KinoaProgressionTemplateModel::Create(shop, latest) : std::nullopt;
    return model ? ShowChoicePopup<ProgressionPopup>(scenes, Scene, *model) : Task<bool>::FromResult(false);
  });
}

Task<Ref<IImmediateNotification>> ProgressionPopupSource::CreateNotification(Ref<KinoaMessageWrapper> message) {
  const auto model = KinoaProgressionTemplateModel::Create(_needs->Shop, message);
  if (!model || (message->Message.IsScoreChange && !model->CanClaim())) co_return nullptr;
  co_return Make<KinoaOfferClientNotification>([this, message](ScenesController& scenes) {
    return ShowProgression(scenes, _needs->Messages, _needs->Shop, _needs->LoadingScreen, message);
  });
}

// ---- What is shown

void KinoaProgressionTemplateTaskView::SetData(const KinoaProgressionTemplateTaskModel& task) const {
  ShowPicture(*_icon, task.ResourceIcon);
  _description->SetText(task.ResourceText);
  ShowPicture(*_scoreImage, task.ScoreIcon);
  _scoreText->SetText(task.ScoreText);
}

void KinoaProgressionTemplateTaskView::Describe(Description<KinoaProgressionTemplateTaskView>& type) {
  using Self = KinoaProgressionTemplateTaskView;
  type.Members<&Self::_icon, &Self::_description, &Self::_scoreImage, &Self::_scoreText>();
}

void ProgressionView::SetData(const KinoaProgressionTemplateModel& model) {
  ShowMessage(*model.OriginalMessage);
  for (const auto& task : model.ProgressionTasks) _task.Instantiate(*_tasksHolder).SetData(task);

  const auto [progress, target, index] = model.Current;
  _progressSlider->SetValue(target > 0 ? static_cast<float>(progress) / static_cast<float>(target) : 1);
  _progressText->SetParams(progress, target);
  _stageIndicator->SetParams(index + 1, static_cast<std::int32_t>(model.Stages.size()));
  _claimableContainer->SetActive(model.CanClaim());
  for (const Weak<Node>& button : _closeButtons) button->SetActive(!model.CanClaim());

  ShowPrize(model.Stages.back(), *_grandPrizeContainer);
  _lastStagePrizeContainer->SetActive(model.IsLastStage());
  if (!model.IsLastStage()) ShowPrize(model.Stages[index], *_stagePrizeContainer);
}

void ProgressionView::ShowMessage(const KinoaMessageWrapper& message) {
  for (const auto& [key, label] : _texts) label->SetText(message.TextOrEmpty(key));
  ShowPicture(*_background, message.ImageOrNone(KinoaExternalConst::ProgressionTemplate_BgImageKey));
  ShowPicture(*_stageScoreImage, message.ImageOrNone(KinoaExternalConst::ProgressionTemplate_ScoreImageKey));
  message.ActiveTimer()
      .Subscribe([this](std::optional<TimeSpan> left) {
        _timerText->SetText(left ? TimeParseUtil::GetFormattedString(*left) : "");
      })
      .AddTo(UntilDestroyed());
}

void ProgressionView::ShowPrize(const KinoaProgressionStage& stage, Node& holder) const {
  _needs->RewardTiles.CreateRewardItems(stage.Rewards->GetRewards(), holder, {}, /*alreadySetInData=*/false);
}

void ProgressionView::Describe(Description<ProgressionView>& type) {
  using Self = ProgressionView;
  type.Members<&Self::_texts, &Self::_background, &Self::_stageScoreImage, &Self::_timerText, &Self::_progressSlider,
               &Self::_progressText, &Self::_stageIndicator, &Self::_claimableContainer, &Self::_closeButtons,
               &Self::_grandPrizeContainer, &Self::_stagePrizeContainer, &Self::_lastStagePrizeContainer, &Self::_task,
               &Self::_tasksHolder>();
}

// ---- The claim

Task<bool> ProgressionPopup::Converse(KinoaProgressionTemplateModel model) {
  _view->SetData(model);
  if (co_await NextChoice() != ClaimChoice) co_return false;

  const std::int32_t stageIndex = model.Current.StageIndex;
  const Ref<KinoaMessageWrapper> message = LatestOf(model.OriginalMessage, _needs->Messages);
  if (!message) co_return false;
  if (GetNextUnclaimedStageIndex(message->Message) != stageIndex) {
    CrashlyticsBridge::LogException("Tried to claim stage that was already claimed");
    co_return false;
  }
  const Ref<const KinoaRewardsModel> prize = model.Stages[stageIndex].Rewards;
  // If the grant has been served, the game was closed before the service got the claim, and the reward came at the next
  // start.
  const bool isNew = !_needs->Grants.IsServed(prize->Source.Grant);
  const auto claim = [this, message, stageIndex] { return TryClaim(message, stageIndex); };
  if (!co_await _needs->Kinoa.GiveRewardsOnceClaimed(prize, claim)) {
    using namespace ScriptLocalization;
    _needs->Toasts.RequestToShowGeneralError(Code::Internet_Connection_Error(), Code::Try_Again_Later());
    co_return false;
  }

  if (model.IsLastStage()) _needs->Messages.DeleteInboxMessage(message).Forget();
  if (isNew && !IsDestroyed()) co_await _rewardsSummaryWindow->ShowSummary(prize->GetRewards());
  co_return true;
}

Task<bool> ProgressionPopup::TryClaim(Ref<KinoaMessageWrapper> message, std::int32_t stageIndex) {
  const LiveOpsResponse response =
      co_await TellOfClaimedStages(_needs->LiveOps, _needs->Messages, message, stageIndex + 1);
  if (!response.IsSuccessful())
    CrashlyticsBridge::LogException("Failed to update Kinoa about claimed stage " + response.Error);
  co_return response.IsSuccessful();
}

void ProgressionPopup::Describe(Description<ProgressionPopup>& type) {
  using Self = ProgressionPopup;
  type.Base<ChoicePopup>().Members<&Self::_view, &Self::_rewardsSummaryWindow>();
}

}  // namespace client

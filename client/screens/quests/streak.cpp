/*
 * Shows the quest streak with its bonuses, counts down its time and settles it once the time is
 * over. Show stores the model that the other methods read, and a finished countdown or a streak
 * that arrives without time left leads to OnLapsed. That either ends a short streak directly or
 * opens the popup, and the popup's buttons and the short streak meet in Resolve. Resolve handles
 * one answer at a time and changes the player's data only through the server's response.
 */
#include "client/screens/quests/streak.h"

#include <algorithm>

#include "client/analytics/events/analytics_event.h"
#include "client/analytics/events/progression.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/adverts/ads_manager.h"
#include "client/utils/time/time_texts.h"
#include "engine/config/game_config.h"
#include "engine/dto/responses/claim_responses.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

// A choice beyond the end shows the last text: with two texts, 2 becomes index 1. The number goes
// to the hidden texts, too. An empty list is fine, because the loop that uses size() - 1 never
// runs.
void ShowOnly(std::span<const Weak<VxTextTemplate>> texts, std::size_t chosen, std::int64_t number) {
  for (std::size_t i = 0; i < texts.size(); ++i) {
    texts[i]->GetNode().SetActive(i == std::min(chosen, texts.size() - 1));
    texts[i]->SetParams(number);
  }
}

}  // namespace

void QuestStreakRewardItemView::Show(ClientRewardData reward, std::int32_t streakNumber, bool isInForce) {
  _rewardItemDisplay->Show({std::move(reward)}).Forget();
  _streakNumberText->SetParams(streakNumber);
  _inForce->SetActive(isInForce);
}

void QuestStreakRewardItemView::Describe(Description<QuestStreakRewardItemView>& type) {
  type.Members<&QuestStreakRewardItemView::_rewardItemDisplay, &QuestStreakRewardItemView::_streakNumberText,
               &QuestStreakRewardItemView::_inForce>();
}

void QuestStreakController::Awake() {
  // The handlers capture this, so their subscriptions are tied to the life of the component.
  _watchAdButton->Clicked.Add([this] { Resolve(/*watchAd=*/true).Forget(); }).AddTo(UntilDestroyed());
  for (const auto& noThanks : _noThanksButtons)
    noThanks->Clicked.Add([this] { Resolve(/*watchAd=*/false).Forget(); }).AddTo(UntilDestroyed());
}

void QuestStreakController::Show(QuestStreakModel model) {
  _model = std::move(model);
  _levelText->SetText(std::to_string(_model.StreakCount));
  ShowBonuses();

  // The former countdown has to end before the early returns below, or it would call OnLapsed for
  // a model that it doesn't belong to.
  _timer.Dispose();
  _timerArea->SetActive(_model.TimeLeft.has_value());
  // A streak without time left has already lapsed, so the popup is left to OnLapsed instead of
  // being hidden here.
  if (!_model.TimeLeft && _model.StreakCount > 0) return OnLapsed();
  _resetPopup->GetNode().SetActive(false);
  if (!_model.TimeLeft) return;
  // Rounds up, so that the timer never ends before the streak.
  _timer = Timer::StartNewTimer(
      static_cast<std::int32_t>(std::ceil(_model.TimeLeft->TotalSeconds())),
      [this](std::int32_t seconds) {
        _timerText->SetText(GetTimeSpanString(TimeSpan::FromSeconds(std::max(seconds, 0))));
      },
      /*ignoreTimescale=*/true, [this] { OnLapsed(); });
}

void QuestStreakController::ShowBonuses() const {
  // The index into the three texts: 0 without a streak, 1 for a running one, 2 for one at its
  // maximum.
  const std::size_t length = _model.StreakCount == 0 ? 0 : _model.IsAtMaximum() ? 2 : 1;
  ShowOnly(_bonusTexts, length, _model.Bonus().value_or(ClientRewardData{}).Amount);
  ShowOnly(_infoTexts, length, _model.ObjectivesLeft);

  const ClientRewards& rewards = _model.StreakRewards;
  // A streak longer than the list keeps the last reward in force: a count of 7 with 5 rewards
  // marks the fifth. A count of 0 marks none, since i + 1 starts at 1.
  const std::size_t inForce = std::min(static_cast<std::size_t>(_model.StreakCount), rewards.size());
  for (std::size_t i = 0; i < _rewardItems.size(); ++i) {
    _rewardItems[i]->GetNode().SetActive(i < rewards.size());
    if (i < rewards.size()) _rewardItems[i]->Show(rewards[i], static_cast<std::int32_t>(i + 1), i + 1 == inForce);
  }
}

void QuestStreakController::OnLapsed() {
  // A countdown can also run without a streak, and then its end has nothing to save or reset.
  if (_model.StreakCount == 0) return;
  if (_model.StreakCount < _needs->Resources.ClientFeatureConfig().MinimumStreakCountForPopup)
    return Resolve(/*watchAd=*/false).Forget();
  _resetPopup->GetNode().SetActive(true);
  _resetPopup->DisplayImmediate();
  const std::optional<ClientRewardData> bonus = _model.Bonus();
  _resetReward->GetNode().SetActive(bonus.has_value());
  if (bonus) _resetReward->Show({*bonus}).Forget();
  _resetReward->LetterForVellum();
}

// If anything fails, the popup stays open, and the player can try again.
Task<> QuestStreakController::Resolve(bool watchAd) {
  // The flag is set before the first wait, so a second click, or a lapse during the advert,
  // returns here. The hold clears it on every way out, failures included.
  if (std::exchange(_isResolving, true)) co_return;
  const Hold resolving([this] { _isResolving = false; });
  // Copied before the first wait, because Show may replace the model while this task is suspended.
  const KeepQuestsStreakAnalyticsEvent outcome{.StreakNumber = _model.StreakCount, .IsKept = watchAd};
  co_await Application::Loop().NextFrame();  // waits until the mirror has raised all its events
  // The advert comes before the request, so a streak isn't kept on the server unless the advert
  // was shown.
  if (watchAd && !co_await _needs->Ads.TryShowAd(AdsManager::QuestStreakSave))
    co_return Log::Error("QuestStreakController: failed to show ad");
  const auto response = co_await _needs->MetaBridge.ClientTrustSetQuestStreak(/*shouldReset=*/!watchAd);
  // A refused response ends the task here, so analytics report only outcomes that were applied.
  if (!ApplyPlayer(*response, _needs->PlayerData, OnRefusal::KeepQuiet)) co_return;
  SafeSendAnalytics([&] { SendAnalytics(_needs->Analytics, outcome); });
}

void QuestStreakController::Describe(Description<QuestStreakController>& type) {
  using Self = QuestStreakController;
  type.Members<&Self::_levelText, &Self::_bonusTexts, &Self::_infoTexts, &Self::_rewardItems, &Self::_timerArea,
               &Self::_timerText, &Self::_resetPopup, &Self::_resetReward, &Self::_watchAdButton,
               &Self::_noThanksButtons>();
}

}  // namespace client

/*
 * Turns progress assets into toast models and puts such models into their views. The factories set
 * what their toast needs and leave the other fields at their defaults, so a new element in a view
 * needs its field set here too. Each `SetupBeforeShow` runs from `ToastUI::Show`, before the
 * slide-in, and the two views that extend the quest view call its version first to get the title.
 */
#include "client/ui/toasts/progress_toasts.h"

#include <fmt/format.h>

#include "client/infra/content/assets/progress_assets.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/input/slider.h"

namespace client {

using namespace platform;

// The index counts from 0 and picks the title and the image of the same tier. A negative one
// becomes huge in the cast, so `at` rejects it.
ToastModel CreateAchievementCompletedToast(const AchievementAsset& asset, std::int32_t tierIndexToShow) {
  return {.ToastType = ToastType::AchievementCompleted,
          .Title = asset.GetTierTitle(tierIndexToShow),
          .Image = asset.Tiers().at(static_cast<std::size_t>(tierIndexToShow))};
}

ToastModel CreateQuestProgressToast(const DailyQuestAsset& quest, std::int64_t progress, std::int64_t target) {
  return {
      .ToastType = ToastType::QuestProgress, .Title = quest.Title(), .ProgressValue = progress, .TargetValue = target};
}

ToastModel CreateQuestCompletedToast(const DailyQuestAsset& quest, std::string_view format) {
  return {.ToastType = ToastType::QuestCompleted, .Title = Format(format, quest.Title())};
}

void QuestCompletedToastUi::Describe(Description<QuestCompletedToastUi>& type) {
  type.Base<ToastUI>().Members<&QuestCompletedToastUi::_title>();
}

void QuestProgressToastUi::Describe(Description<QuestProgressToastUi>& type) {
  type.Base<QuestCompletedToastUi>()
      .Members<&QuestProgressToastUi::_completionSlider, &QuestProgressToastUi::_completionParts>();
}

void QuestProgressToastUi::SetupBeforeShow(const ToastModel& model) {
  QuestCompletedToastUi::SetupBeforeShow(model);
  const float target = static_cast<float>(model.TargetValue);
  // 3 of 4 gives 0.75. A target of 0 shows a full bar and avoids the division.
  _completionSlider->SetValue(target > 0 ? static_cast<float>(model.ProgressValue) / target : 1);
  _completionParts->SetText(fmt::format("{0} / {1}", model.ProgressValue, model.TargetValue));
}

void AchievementCompletedToastUi::Describe(Description<AchievementCompletedToastUi>& type) {
  type.Base<QuestCompletedToastUi>().Members<&AchievementCompletedToastUi::_icon>();
}

void AchievementCompletedToastUi::SetupBeforeShow(const ToastModel& model) {
  QuestCompletedToastUi::SetupBeforeShow(model);
  _icon->SetPicture(model.Image);
}

void UnlockedToastUi::Describe(Description<UnlockedToastUi>& type) {
  type.Base<ToastUI>().Members<&UnlockedToastUi::_icon, &UnlockedToastUi::_description>();
}

void UnlockedToastUi::SetupBeforeShow(const ToastModel& model) {
  _icon->SetPicture(model.Image);
  // The template gets the message as its parameter; `Title` isn't shown by this view.
  _description->SetParams(model.Message);
}

}  // namespace client

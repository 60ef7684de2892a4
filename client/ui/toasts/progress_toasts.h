// Toasts about progress: a quest, an achievement or an item.
#pragma once

#include "client/ui/toasts/toast_scene.h"

namespace platform {
class Image;
class Slider;
}  // namespace platform

namespace client {

class AchievementAsset;
class DailyQuestAsset;

// `tierIndexToShow` must be a valid index into the asset's tiers.
ToastModel CreateAchievementCompletedToast(const AchievementAsset& asset, std::int32_t tierIndexToShow);
// `target` may be 0; the toast then shows a full bar.
ToastModel CreateQuestProgressToast(const DailyQuestAsset& quest, std::int64_t progress, std::int64_t target);
// {0} in `format` is the quest's title.
ToastModel CreateQuestCompletedToast(const DailyQuestAsset& quest, std::string_view format);

// Shows a title alone, and is the base of the toasts that add something to it.
class QuestCompletedToastUi : public ToastUI {
 public:
  static void Describe(platform::Description<QuestCompletedToastUi>& type);

 protected:
  // `_title` is private, so an override in a derived class has to call this one; otherwise the
  // toast keeps its former title.
  void SetupBeforeShow(const ToastModel& model) override { _title->SetText(model.Title); }

 private:
  platform::Weak<AlreadyLocalizedVxText> _title;
};

class QuestProgressToastUi final : public QuestCompletedToastUi {
 public:
  static void Describe(platform::Description<QuestProgressToastUi>& type);

 private:
  void SetupBeforeShow(const ToastModel& model) override;

  // The same progress twice: as a fraction for the slider and as text such as "3 / 4".
  platform::Weak<platform::Slider> _completionSlider;
  platform::Weak<AlreadyLocalizedVxText> _completionParts;
};

class AchievementCompletedToastUi final : public QuestCompletedToastUi {
 public:
  static void Describe(platform::Description<AchievementCompletedToastUi>& type);

 private:
  void SetupBeforeShow(const ToastModel& model) override;

  platform::Weak<platform::Image> _icon;
};

// Derives from `ToastUI` directly, since it has an icon and a description but no title.
class UnlockedToastUi final : public ToastUI {
 public:
  static void Describe(platform::Description<UnlockedToastUi>& type);

 private:
  void SetupBeforeShow(const ToastModel& model) override;

  platform::Weak<platform::Image> _icon;
  platform::Weak<VxTextTemplate> _description;
};

}  // namespace client

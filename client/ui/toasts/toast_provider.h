// Short messages at the top of the screen. They appear one after the other, in the order of their requests. Their scene
// is open only while there are any.
#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>

#include "client/contracts/notices.h"
#include "client/utils/data/single_execution_gate.h"
#include "platform/async/task.h"
#include "platform/core/enumeration.h"

namespace client {

class ScenesController;

enum class ToastType : std::int32_t {
  GeneralError,
  NewSymbolUnlocked,
  WeekendBonus,
  QuestProgress,
  QuestCompleted,
  AchievementCompleted,
  PurchaseSuccess,
  PurchaseFailed,
  RelicPickerMissed,
  Delivery,
};
constexpr auto ValuesOf(ToastType) {
  using enum ToastType;
  return platform::Enumeration<GeneralError, NewSymbolUnlocked, WeekendBonus, QuestProgress, QuestCompleted,
                               AchievementCompleted, PurchaseSuccess, PurchaseFailed, RelicPickerMissed, Delivery>;
}

struct ToastModel {
  // In seconds.
  static constexpr float WipeDelay = 0.5f;
  static constexpr float AnimationInDuration = 0.5f;
  static constexpr float AnimationOurDuration = 0.25f;
  static constexpr float ShowTime = 3;

  static ToastModel CreateGeneralErrorToast(std::string title, std::string message);
  static ToastModel CreateNotEnoughGemsToast();
  static ToastModel CreatePurchaseSuccessfully() { return {client::ToastType::PurchaseSuccess}; }
  static ToastModel CreatePurchaseFailed() { return {client::ToastType::PurchaseFailed}; }
  static ToastModel CreateRelicPickerMissed() { return {client::ToastType::RelicPickerMissed}; }

  client::ToastType ToastType{};
  // Must be translated already.
  std::string Title = {};
  std::string Message = {};
  std::string Image = {};
  std::int64_t ProgressValue = 0;  // only for a quest
  std::int64_t TargetValue = 0;
  std::function<void()> PreAction = nullptr;
  // The action that belongs to the toast. So far nothing calls it: a toast may appear during a spin, so a tap only
  // closes it.
  std::function<void()> OnClick = nullptr;
};

class ToastProvider final : public IToastProvider {
 public:
  struct Needs {
    ScenesController& Scenes;
  };
  explicit ToastProvider(const Needs& needs) : _needs(needs) {}

  void RequestToShowToast(ToastModel model);
  void RequestToShowGeneralError(std::string title, std::string message) override {
    RequestToShowToast(ToastModel::CreateGeneralErrorToast(std::move(title), std::move(message)));
  }
  void RequestToShowNotEnoughGems() override { RequestToShowToast(ToastModel::CreateNotEnoughGemsToast()); }
  void RequestToShowPurchaseSuccessfully() override { RequestToShowToast(ToastModel::CreatePurchaseSuccessfully()); }
  void RequestToShowPurchaseFailed() override { RequestToShowToast(ToastModel::CreatePurchaseFailed()); }
  void RequestToShowDelivery(std::string name, std::vector<ClientRewardData> rewards) override;
  void RequestToShowNoInternetConnection() override;
  void RequestToShowConnectionError() override;

  // For the toasts' scene.
  std::deque<ToastModel>& ToastQueue() { return _toastQueue; }

 private:
  platform::Task<> ShowAllToasts();

  const Needs _needs;
  std::deque<ToastModel> _toastQueue;
  SingleExecutionGate _gate;
};

}  // namespace client

#include "client/notifications/progress_news.h"

#include <algorithm>
#include <typeinfo>

#include "client/integration/mirrors/game_data.h"
#include "engine/model/run/input_states.h"

namespace client {

platform::Task<bool> ProgressNews::Handle(ScenesController& scenes, InputState next) {
  const platform::Ptr<GameDataController> run = GameDataController::Instance().Value();
  const bool isSpinNext = platform::Is<engine::PreSpinInputState>(next.Value());
  if (run && (!isSpinNext || run->SpinsAmountDoneInThisStage().Value() > 0)) co_return false;
  // The last of several speaks for the others: the page that it leads to shows all.
  if (!IsLastOfItsKind()) co_return true;
  if (std::optional<ToastModel> toast = Toast(scenes)) _toasts.RequestToShowToast(*std::move(toast));
  co_return true;
}

bool ProgressNews::IsLastOfItsKind() const {
  const auto isOfThese = [this](const platform::Ref<IImmediateNotification>& waiting) {
    const IImmediateNotification& other = *waiting;
    return typeid(other) == typeid(*this);
  };
  return std::ranges::count_if(_notifications.ImmediateNotifications(), isOfThese) <= 1;
}

}  // namespace client

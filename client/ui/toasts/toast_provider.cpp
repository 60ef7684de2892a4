/*
 * Turns requests into models in one queue and opens the toasts' scene to play them. The
 * convenience requests all end in `RequestToShowToast`, which starts `ShowAllToasts` only if it
 * isn't running. The scene takes models from the same queue, so a request made while it plays
 * needs no further start.
 */
#include "client/ui/toasts/toast_provider.h"

#include "client/contracts/client_reward_data.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/failures.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/toasts/toast_scene.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

ToastModel ToastModel::CreateGeneralErrorToast(std::string title, std::string message) {
  return {client::ToastType::GeneralError, std::move(title), std::move(message), "remove"};
}

ToastModel ToastModel::CreateNotEnoughGemsToast() {
  return CreateGeneralErrorToast(ScriptLocalization::Code::NOT_ENOUGH_GEMS(), "");
}

void ToastProvider::RequestToShowDelivery(std::string name, std::vector<ClientRewardData> rewards) {
  std::string amounts;
  // Amounts are joined by two spaces, with each icon directly behind its number.
  for (const ClientRewardData& reward : rewards)
    amounts += (amounts.empty() ? "" : "  ") + FormatNumber(reward.Amount, "N0") + GetRewardIcon(reward);
  if (name.empty()) name = ScriptLocalization::Toasts::Delivered();
  RequestToShowToast({ToastType::Delivery, std::move(name), std::move(amounts)});
}

void ToastProvider::RequestToShowNoInternetConnection() {
  RequestToShowGeneralError(ScriptLocalization::Code::Error(), ScriptLocalization::Code::No_Internet_Connection());
}

void ToastProvider::RequestToShowConnectionError() {
  RequestToShowGeneralError(ScriptLocalization::Code::Internet_Connection_Error(),
                            ScriptLocalization::Code::Try_Again_Later());
}

void ToastProvider::RequestToShowToast(ToastModel model) {
  _toastQueue.push_back(std::move(model));
  // The model is queued first: the running loop finds it, or the new one starts with a queue that
  // isn't empty.
  if (!_gate.IsAcquired()) ShowAllToasts().Forget();
}

Task<> ToastProvider::ShowAllToasts() {
  // Held to the end of the coroutine, so that only one loop opens and unloads the scene.
  const Hold turn = co_await _gate.Acquire();
  // Repeats this, because new toasts may be requested while the scene is being unloaded.
  while (!_toastQueue.empty()) {
    const auto root =
        co_await ShowSceneAs<ToastSceneController>(_needs.Scenes, SceneConsts::Toasts, {}, /*mayBeLoaded=*/true);
    co_await root->PlayToastsAppearance();
    co_await _needs.Scenes.UnloadScene(SceneConsts::Toasts, /*logError=*/false);
  }
}

}  // namespace client

// Lets services below the screens tell the player about failures, or let the player wait.
#pragma once

#include <string>
#include <vector>

#include "client/utils/data/shared_resource_access.h"
#include "platform/async/task.h"

namespace client {

struct ClientRewardData;

class IToastProvider {
 public:
  // The texts must be translated already.
  virtual void RequestToShowGeneralError(std::string title, std::string message) = 0;
  virtual void RequestToShowNotEnoughGems() = 0;
  virtual void RequestToShowPurchaseSuccessfully() = 0;
  virtual void RequestToShowPurchaseFailed() = 0;
  // Shows rewards that arrive late, when no screen waits for them any more. The name may be empty.
  virtual void RequestToShowDelivery(std::string name, std::vector<ClientRewardData> rewards) = 0;
  virtual void RequestToShowNoInternetConnection() = 0;
  // The device is online, but the server has failed.
  virtual void RequestToShowConnectionError() = 0;

  virtual ~IToastProvider() = default;
};

class ILoadingScreen {
 public:
  // The loading screen covers the game while at least one hold exists.
  virtual platform::Hold ShowLoadingScreen(SharedResourceAccess::Key holder) = 0;

  virtual ~ILoadingScreen() = default;
};

// Doesn't show the loading screen if the task has ended already.
template <class T>
platform::Task<T> WithLoadingScreen(platform::Task<T> task, SharedResourceAccess::Key key,
                                    ILoadingScreen& loadingScreen) {
  const platform::Hold hold = task.IsCompleted() ? platform::Hold() : loadingScreen.ShowLoadingScreen(std::move(key));
  co_return co_await task;
}

}  // namespace client

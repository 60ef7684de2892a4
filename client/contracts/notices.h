// How services that lie below the screens tell the player of a failure, or make them wait.
#pragma once

#include <string>
#include <vector>

#include "client/utils/data/shared_resource_access.h"
#include "platform/async/task.h"

namespace client {

struct ClientRewardData;

class IToastProvider {
 public:
  // Both texts are translated already.
  virtual void RequestToShowGeneralError(std::string title, std::string message) = 0;
  virtual void RequestToShowNotEnoughGems() = 0;
  virtual void RequestToShowPurchaseSuccessfully() = 0;
  virtual void RequestToShowPurchaseFailed() = 0;
  // Of what comes when nobody waits for it any more. The name may be empty.
  virtual void RequestToShowDelivery(std::string name, std::vector<ClientRewardData> rewards) = 0;
  virtual void RequestToShowNoInternetConnection() = 0;
  // There is an internet, but the server has failed.
  virtual void RequestToShowConnectionError() = 0;

  virtual ~IToastProvider() = default;
};

class ILoadingScreen {
 public:
  // It covers the game while anybody holds it.
  virtual platform::Hold ShowLoadingScreen(SharedResourceAccess::Key holder) = 0;

  virtual ~ILoadingScreen() = default;
};

// Shows nothing for a task that has ended already.
template <class T>
platform::Task<T> WithLoadingScreen(platform::Task<T> task, SharedResourceAccess::Key key,
                                    ILoadingScreen& loadingScreen) {
  const platform::Hold hold = task.IsCompleted() ? platform::Hold() : loadingScreen.ShowLoadingScreen(std::move(key));
  co_return co_await task;
}

}  // namespace client

// What a newcomer's first run brings, also if it is won. Only the tutorial's runs have it.
#pragma once

#include "platform/async/task.h"

namespace client {

class IWelcomeGift {
 public:
  // After the page that closes a won run.
  virtual platform::Task<> GiveToWinner() = 0;

 protected:
  ~IWelcomeGift() = default;
};

}  // namespace client

#pragma once

namespace platform {

// The store's own sheet for rating the game. Whether it appears is up to the store.
class IAppReview {
 public:
  virtual ~IAppReview() = default;
  virtual void RequestReview() = 0;
};

}  // namespace platform

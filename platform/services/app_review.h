#pragma once

namespace platform {

// The store's dialog for rating the game. The store decides whether it is shown.
class IAppReview {
 public:
  virtual ~IAppReview() = default;
  virtual void RequestReview() = 0;
};

}  // namespace platform

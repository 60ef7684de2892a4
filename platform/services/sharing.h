#pragma once

#include <string_view>

namespace platform {

// Passes texts to other applications.
class ISharing {
 public:
  virtual ~ISharing() = default;
  virtual void CopyToClipboard(std::string_view text) = 0;
  // Opens the device's dialog for choosing an application.
  virtual void Share(std::string_view text) = 0;
};

}  // namespace platform

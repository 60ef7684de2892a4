#pragma once

#include <string_view>

namespace platform {

// The ways in which a text leaves the game.
class ISharing {
 public:
  virtual ~ISharing() = default;
  virtual void CopyToClipboard(std::string_view text) = 0;
  // Opens the device's sheet of applications to send it with.
  virtual void Share(std::string_view text) = 0;
};

}  // namespace platform

#pragma once

#include <string_view>

namespace platform {

// Hands an address or a mail link to the device, never through a shell.
class ILinkOpener {
 public:
  virtual ~ILinkOpener() = default;
  virtual void Open(std::string_view link) = 0;
};

}  // namespace platform

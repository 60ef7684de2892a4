#pragma once

#include <string_view>

namespace platform {

// Opens a web address or a mail link on the device. Never uses a shell.
class ILinkOpener {
 public:
  virtual ~ILinkOpener() = default;
  virtual void Open(std::string_view link) = 0;
};

}  // namespace platform

// Plays a mixer on the sound device until it is destroyed. If there is no device, the game continues without sound.
#pragma once

#include <cstdint>

#include "platform/core/ref.h"

namespace platform {

class Mixer;

class Speaker {
 public:
  explicit Speaker(Mixer& mixer);
  Speaker(const Speaker&) = delete;
  Speaker& operator=(const Speaker&) = delete;
  ~Speaker();

  bool IsOpen() const { return _device != 0; }

 private:
  Ref<Mixer> _mixer;
  bool _hasDriver = false;
  std::uint32_t _device = 0;
};

}  // namespace platform

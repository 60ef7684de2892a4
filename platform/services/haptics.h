// The device's vibration. There are two ways to control it, and each phone supports one of them.
#pragma once

#include <cstdint>

namespace platform {

enum class HapticsKind : std::uint8_t { None, Impacts, Pulses };
enum class ImpactStrength : std::uint8_t { Light, Medium, Heavy };

class IHaptics {
 public:
  virtual ~IHaptics() = default;

  virtual HapticsKind Kind() const = 0;
  virtual void Impact(ImpactStrength strength) = 0;
  // The amplitude ranges from 1 to 255.
  virtual void Pulse(int milliseconds, int amplitude) = 0;
};

}  // namespace platform

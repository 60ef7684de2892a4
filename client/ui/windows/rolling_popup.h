// The view for the root of a `use: popup` that only has to be closed. It plays an animation before it disappears.
#pragma once

#include "client/ui/windows/static_info.h"

namespace client {

class UiFader;

// Closes the popup with its fader. Ends when nothing of it is visible. If the popup wasn't closed by a tap, ignores
// taps for a moment, because the player may be about to tap it and could buy something behind it.
platform::Task<> RollUp(UiFader& popup);

class RollingPopupView final : public DisplayStaticInfoView {
 public:
  platform::Task<> Activate() override;
  platform::Task<> Deactivate() override;
};

}  // namespace client

// The view for the root of a `use: popup` that only has to be closed. It rolls up before it goes.
#pragma once

#include "client/ui/windows/static_info.h"

namespace client {

class UiFader;

// For a popup's own fader. Ends when nothing of it is left to see. Where no tap has closed it, one may still be on its
// way to it, and would buy what lies behind: so those are refused for a moment.
platform::Task<> RollUp(UiFader& popup);

class RollingPopupView final : public DisplayStaticInfoView {
 public:
  platform::Task<> Activate() override;
  platform::Task<> Deactivate() override;
};

}  // namespace client

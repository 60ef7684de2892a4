// What the spin button does at present, and whether it can be pressed. A press fires a SpinButtonClickedSignal.
#pragma once

#include <cstdint>

#include "client/utils/data/shared_resource_access.h"

namespace client {

enum class ButtonStateType : std::int32_t { Spin, PreRelic };

class SpinButtonController {
 public:
  platform::ReadOnlyReactiveProperty<ButtonStateType> ButtonState() const { return _buttonState; }
  platform::ReadOnlyReactiveProperty<bool> SpinButtonInteractionEnabledState() const {
    return _spinButtonAccess.OnSharedResourceAccessStatusChange();
  }

  // These holds aren't counted: the first one that ends sets the state back to Spin.
  platform::Hold SetButtonState(ButtonStateType state) {
    _buttonState.Set(state);
    return platform::Hold([this] { _buttonState.Set(ButtonStateType::Spin); });
  }
  platform::Hold EnablePressingSpinButton() { return _spinButtonAccess.Acquire(); }

 private:
  platform::ReactiveProperty<ButtonStateType> _buttonState{ButtonStateType::Spin};
  SharedResourceAccess _spinButtonAccess;
};

}  // namespace client

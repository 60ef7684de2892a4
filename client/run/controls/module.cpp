#include "client/run/controls/module.h"

#include "client/run/controls/auto_spin.h"
#include "client/run/controls/multiple_spins_button.h"
#include "client/run/controls/spin_button_animator.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::RegisterComponents;
using platform::RegisterTypes;

void RegisterRunControls() {
  RegisterComponents<SpinSignalButton, SpinButtonAnimatorController, ShowOnDailyChallengeOnly>();

  RegisterComponents<MultipleSpinsButtonController, MultipleSpinsButtonView, MultipleSpinsMachineAnimation,
                     MultiSpinMachineScreenController>();
  RegisterTypes<MultiSpinAtomicImageAffector, MultiSpinAtomicDisabledColorAffector,
                GameButtonImageAtomicViewAffector>();

  RegisterComponents<AutoSpinController, AutoSpinPopUp>();
  RegisterTypes<AutoSpinConfiguration>();
}

void InstallRunControls(platform::Scope& run) { run.Register<MultipleSpinsContext>(); }

}  // namespace client

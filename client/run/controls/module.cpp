/*
 * Makes the components and plain types of the spin controls known to the platform, and puts a
 * MultipleSpinsContext into the scope of a run. That context is the state shared by the stake
 * button, its animations and the two stake affectors, which get it through their Needs.
 */
#include "client/utils/module.h"

#include "client/run/controls/auto_spin.h"
#include "client/run/controls/multiple_spins_button.h"
#include "client/run/controls/spin_button_animator.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::RegisterComponents;
using platform::RegisterTypes;

// The spin button and its two neighbours: the stake, and the auto spin.
extern const Module RunControlsModule = {
    .RegisterTypes{[] {
      RegisterComponents<SpinSignalButton, SpinButtonAnimatorController, ShowOnDailyChallengeOnly>();

      RegisterComponents<MultipleSpinsButtonController, MultipleSpinsButtonView, MultipleSpinsMachineAnimation,
                         MultiSpinMachineScreenController>();
      // These derive from view affectors and not from Component, hence the other registration
      // call.
      RegisterTypes<MultiSpinAtomicImageAffector, MultiSpinAtomicDisabledColorAffector,
                    GameButtonImageAtomicViewAffector>();

      RegisterComponents<AutoSpinController, AutoSpinPopUp>();
      RegisterTypes<AutoSpinConfiguration>();
    }},
    .InstallRun{[](platform::Scope& run) { run.Register<MultipleSpinsContext>(); }},
};

}  // namespace client

/*
 * Shows two highlights of a finished run, a spin with its payments and the symbol that earned
 * most, and hides the parts for which the model has nothing. A click on the button opens the list
 * of who paid for that spin.
 */
#include "client/screens/run_end/run_deeds.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/screens/item_info/who_paid.h"
#include "client/screens/run_end/run_ended_model.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

void RunDeeds::Describe(platform::Description<RunDeeds>& type) {
  type.Members<&RunDeeds::_spin, &RunDeeds::_spinWord, &RunDeeds::_spinText, &RunDeeds::_howItCameAbout,
               &RunDeeds::_bestEarner, &RunDeeds::_earnerName, &RunDeeds::_earnerPicture>();
}

void RunDeeds::Show(const RunEndedModel& run) {
  const PaidSpin& spin = run.Spin;
  _spin->SetActive(spin.Coins > 0 || !spin.Payments.empty());
  _spinWord->SetTerm(run.SpinWord);
  _spinText->SetParams(spin.Coins);
  _howItCameAbout->GetNode().SetActive(!spin.Payments.empty());
  // Copies the spin, because the click comes after Show has returned, when the model behind the
  // reference may be gone.
  const auto tell = [this, spin] { ShowWhoPaid(*_scenes, spin.Coins, spin.Payments).Forget(); };
  _howItCameAbout->Clicked.Add(tell).AddTo(UntilDestroyed());
  _bestEarner->SetActive(static_cast<bool>(run.BestEarner));
  // The earner's node has just been hidden, and the lines below would dereference an empty
  // pointer.
  if (!run.BestEarner) return;
  _earnerName->SetText(run.BestEarner->Name());
  _earnerPicture->SetPicture(run.BestEarner->Sprite());
}

}  // namespace client

/*
 * Decides in each frame, from the icon and the state of the adverts, whether the button shows its
 * words or the notice and whether the pane blocks taps.
 */
#include "client/ui/buttons/advert_button.h"

#include "client/state/adverts/ads_manager.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::Application;
using platform::Clock;

void AdvertButton::Describe(platform::Description<AdvertButton>& type) {
  type.Members<&AdvertButton::_placement, &AdvertButton::_icon, &AdvertButton::_words, &AdvertButton::_notice,
               &AdvertButton::_pane, &AdvertButton::_secondsDeaf>();
}

void AdvertButton::OnEnable() { _hearsFrom = Application::Loop().Seconds(Clock::Real) + _secondsDeaf; }

// The button's text is only covered and never changed, because other code may own it.
void AdvertButton::LateUpdate() {
  const bool costsAnAdvert = _icon->IsActiveSelf();
  const float now = Application::Loop().Seconds(Clock::Real);
  // While the icon is hidden, the deadline keeps moving ahead. So the full delay counts from the
  // icon's appearance: with 1.5 seconds, an icon shown at 10.0 lets taps through from about 11.5.
  if (!costsAnAdvert) _hearsFrom = now + _secondsDeaf;
  _pane->SetActive(costsAnAdvert && now < _hearsFrom);

  const bool isMissing = costsAnAdvert && !_needs->Ads.PlacementsReadyState().At(_placement);
  // Touches the nodes only on a change. The flag starts as false, so the template has to start
  // with the words shown and the notice hidden.
  if (std::exchange(_isMissing, isMissing) == isMissing) return;
  _words->SetActive(!isMissing);
  _notice->SetActive(isMissing);
}

}  // namespace client

#include "client/ui/buttons/no_advert_notice.h"

#include "client/state/adverts/ads_manager.h"
#include "platform/scene/component_type.h"

namespace client {

void NoAdvertNotice::Describe(platform::Description<NoAdvertNotice>& type) {
  type.Members<&NoAdvertNotice::_placement, &NoAdvertNotice::_icon, &NoAdvertNotice::_words,
               &NoAdvertNotice::_notice>();
}

// The words may be anybody's, so they are only covered up, never written.
void NoAdvertNotice::LateUpdate() {
  const bool isMissing = _icon->IsActiveSelf() && !_ads->PlacementsReadyState().At(_placement);
  if (std::exchange(_isShown, isMissing) == isMissing) return;
  _words->SetActive(!isMissing);
  _notice->SetActive(isMissing);
}

}  // namespace client

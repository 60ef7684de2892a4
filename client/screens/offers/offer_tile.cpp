#include "client/screens/offers/offer_tile.h"

#include "platform/scene/component_type.h"

namespace client {

void OfferTile::Show(AnalyticsOffersExposureEvent exposure) {
  ReportExposure();
  _exposure = platform::Make<AnalyticsOffersExposurePrepare>(_needs->Analytics, std::move(exposure));
  _body->SetActive(true);
}

void OfferTile::Hide() {
  ReportExposure();
  _body->SetActive(false);
}

void OfferTile::ReportExposure() {
  const auto exposure = std::exchange(_exposure, nullptr);
  if (exposure && _wasExposed) exposure->Dispose();
}

void OfferTile::Describe(platform::Description<OfferTile>& type) { type.Members<&OfferTile::_body>(); }

}  // namespace client

// Base class for tiles of the shop that have an offer only at certain times. When the offer is hidden after the player
// has seen it, that is reported to analytics, unless a purchase has reported it already.
#pragma once

#include "client/analytics/events/offers_exposure.h"
#include "platform/scene/component.h"

namespace client {

class OfferTile : public platform::Component, public IExposureable {
 public:
  struct Needs {
    engine::IAnalyticsEventProvider& Analytics;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void SetVisibility(bool isVisible) final { _wasExposed |= isVisible; }

  static void Describe(platform::Description<OfferTile>& type);

 protected:
  bool IsShown() const { return static_cast<bool>(_exposure); }
  void Show(AnalyticsOffersExposureEvent exposure);
  void Hide();
  const platform::Ref<AnalyticsOffersExposurePrepare>& Exposure() const { return _exposure; }

 private:
  void OnDestroy() final { ReportExposure(); }
  void ReportExposure();

  platform::Weak<platform::Node> _body;

  platform::Late<Needs> _needs;
  platform::Ref<AnalyticsOffersExposurePrepare> _exposure;
  bool _wasExposed = false;
};

}  // namespace client

// Keeps its node at a place on the screen, even when its parent moves:
//
//   StaysOver: SpinButton
#pragma once

#include "client/ui/flights/targetable.h"

namespace client {

class StaysOver final : public platform::Component {
 public:
  void Inject(const TargetableProviderHolder& places) { _places = places; }

  static void Describe(platform::Description<StaysOver>& type);

 private:
  void LateUpdate() override;

  TargetableType _place{};

  platform::Ptr<const TargetableProviderHolder> _places;
};

}  // namespace client

// Keeps its node at a place on the screen, even when its parent moves:
//
//   StaysOver: SpinButton
#pragma once

#include "client/ui/flights/targetable.h"

namespace client {

class StaysOver final : public platform::Component {
 public:
  struct Needs {
    const TargetableProviderHolder& Targets;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<StaysOver>& type);

 private:
  void LateUpdate() override;

  TargetableType _place{};

  platform::Late<Needs> _needs;
};

}  // namespace client

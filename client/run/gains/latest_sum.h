// The last spin's sum, which takes the summary's place on the board until the next spin or stage.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Label;
}

namespace client {

class GainSummaryDisplay;
class GameDataController;
class SpinContext;

class LatestSum final : public platform::Component {
 public:
  void Inject(GainSummaryDisplay& summary, const SpinContext& spins, GameDataController& run);

  static void Describe(platform::Description<LatestSum>& type);

 private:
  void Start() override;
  void Show() const;

  platform::Weak<platform::Node> _tag;
  platform::Weak<platform::Label> _sum;

  platform::Weak<GainSummaryDisplay> _summary;
  platform::Ptr<const SpinContext> _spins;
  platform::Ptr<GameDataController> _run;
};

}  // namespace client

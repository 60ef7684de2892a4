// Shows the next stage's toll on the pages between two stages. Hidden during a stage, and after a world's last one.
// templates/run/toll_ahead.yaml
#pragma once

#include "platform/scene/component.h"

namespace client {

class GameDataController;
class SpecialStageContext;
class VxTextTemplate;

class TollAhead final : public platform::Component {
 public:
  struct Needs {
    GameDataController& GameData;
    const SpecialStageContext& SpecialStages;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<TollAhead>& type);

 private:
  void Start() override;
  void Sync() const;

  platform::Weak<VxTextTemplate>
      _toll;  // takes the stage's number (in a tournament, among all stages), the coins and the spins

  platform::Late<Needs> _needs;
};

}  // namespace client

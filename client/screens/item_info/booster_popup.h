// The scene BoosterPopup. Shows the multiplier for the player's rewards, and how long it lasts.
#pragma once

#include "client/contracts/screens/booster_popup.h"
#include "platform/async/answer.h"
#include "platform/scene/component.h"

namespace client {

class BoosterClientData;
class VxTextTemplate;

class BoosterPopupController final : public platform::Component {
 public:
  struct Needs {
    const BoosterClientData& Booster;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Show();

  static void Describe(platform::Description<BoosterPopupController>& type);

 private:
  void Close() { _closeClicked.Give(); }

  platform::Late<Needs> _needs;
  platform::Weak<VxTextTemplate> _boostStrengthTemplate;
  platform::Weak<VxTextTemplate> _boostTimeTextTemplate;
  platform::Answer<> _closeClicked;
};

}  // namespace client

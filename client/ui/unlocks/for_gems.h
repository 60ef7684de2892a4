// On whatever sells for gems or money: it isn't there until gems are of use to the player. What stands in its place
// until then has it inverted.
#pragma once

#include "platform/scene/component.h"

namespace client {

class CurrencyUses;

class ForGems final : public platform::Component {
 public:
  void Inject(const CurrencyUses& currencies);

  static void Describe(platform::Description<ForGems>& type);

 private:
  bool _invert = false;
};

}  // namespace client

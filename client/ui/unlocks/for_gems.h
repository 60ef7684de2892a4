// On whatever sells for gems, or for money: it isn't there until that is open to the player.
#pragma once

#include "platform/scene/component.h"

namespace client {

class CurrencyUses;

class ForGems final : public platform::Component {
 public:
  void Inject(const CurrencyUses& currencies);

  static void Describe(platform::Description<ForGems>&) {}
};

// In their place until then.
class BeforeGems final : public platform::Component {
 public:
  void Inject(const CurrencyUses& currencies);

  static void Describe(platform::Description<BeforeGems>&) {}
};

// Also on what costs an advert.
class ForMoney final : public platform::Component {
 public:
  void Inject(const CurrencyUses& currencies);

  static void Describe(platform::Description<ForMoney>&) {}
};

}  // namespace client

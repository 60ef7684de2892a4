// Tells what the things are that a player collects: each one as it flies to its place for the first time since it can
// be used, and again whenever its counter is tapped. What the texts under "Currencies" don't name needs no telling.
#pragma once

#include "client/contracts/client_reward_data.h"
#include "client/utils/data/json_pref_fields.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/component.h"

namespace client {

class CurrencyUses;
class RewardIconResourceProvider;
class ToastProvider;

// The text with its name, if it has one. What it is for is under the same with " Use".
std::string TermOfCurrency(ClientRewardType type);

struct ToldCurrencies final : platform::Object {
  platform::OrderedSet<ClientRewardType> Types;
  static void Describe(platform::Description<ToldCurrencies>& type);
};

class CurrencyGuide {
 public:
  CurrencyGuide(ToastProvider& toasts, const RewardIconResourceProvider& icons, const CurrencyUses& uses)
      : _toasts(toasts), _icons(icons), _uses(uses) {}

  void Tell(ClientRewardType type);
  // Of several that come together one is told, and the others have their turn when they come again.
  void TellOnce(ClientRewardType type);

 private:
  ToastProvider& _toasts;
  const RewardIconResourceProvider& _icons;
  const CurrencyUses& _uses;
  ClassPlayerPrefField<ToldCurrencies> _told{OfPlayer("ToldCurrencies"),
                                             [] { return platform::Make<ToldCurrencies>(); }};
};

// Makes a button of a counter that tells what it counts.
class CurrencyCounter final : public platform::Component {
 public:
  void Inject(CurrencyGuide& guide) { _guide = guide; }
  void Explain() { _guide->Tell(_currency); }

  static void Describe(platform::Description<CurrencyCounter>& type);

 private:
  ClientRewardType _currency{};
  platform::Ptr<CurrencyGuide> _guide;
};

}  // namespace client

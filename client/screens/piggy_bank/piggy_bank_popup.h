// Shows how the piggy bank has filled since the player last saw it. It can be bought when it contains enough. The
// player has its gems as soon as they are paid. Breaking the bank only shows them.
#pragma once

#include "client/state/shop/piggy_bank.h"
#include "client/ui/states/state_animator.h"
#include "client/ui/windows/choice_popup.h"

namespace platform {
class Slider;
}

namespace client {

class AlreadyLocalizedVxText;
class ClientTimeProvider;
class HasInternetCached;
class IAPManager;
class PiggyBankClientData;
class PlayerDataController;
class RewardItemDisplay;
class VxTextTemplate;
struct ClientRewardData;

// Ends when the popup has closed.
platform::Task<> ShowPiggyBankPopup(ScenesController& scenes);

class PiggyBankAnimatorState final : public StateAnimator<PiggyBankAnimatorStateType> {};

class PiggyBankPopup final : public ChoicePopup {
 public:
  struct Needs {
    const PiggyBankClientData& PiggyBank;
    PlayerDataController& PlayerData;
    IAPManager& Store;
    const HasInternetCached& Internet;
    const ClientTimeProvider& Clock;
  };
  void Inject(const Needs& needs);
  platform::Task<> Converse();

  static void Describe(platform::Description<PiggyBankPopup>& type);

 private:
  // In the same order as in the scene.
  enum Choice : std::size_t { Close, Pay, Break };

  void ShowThresholds() const;
  void FillFromLastKnown();
  void ShowCollected(float amount);
  void SetState(PiggyBankAnimatorStateType state) const;
  bool IsPaidFor() const { return _animatorState->State() >= PiggyBankAnimatorStateType::Breakable; }
  void SyncTime() const;
  void RefreshPurchaseInfo(bool canPurchase);
  void SyncPiggyActionButtons() const;

  // Returns false if the player hasn't bought it.
  platform::Task<bool> BuyAndBreak();
  platform::Task<> OnPaidSuccessful(ClientRewardData gems, platform::Hold unshownGems);

  platform::Weak<platform::Button> _closeButton;
  platform::Weak<platform::Button> _payButton;
  platform::Weak<platform::Button> _breakButton;
  platform::Weak<AlreadyLocalizedVxText> _priceText;
  platform::Weak<VxTextTemplate> _timeTextTemplate;
  platform::Weak<VxTextTemplate> _piggyBankCollectedCurrency;
  platform::Weak<platform::Slider> _slider;
  platform::Weak<platform::Slider> _thresholdSlider;
  float _sliderTimeToTarget = 0.3f;
  platform::Weak<PiggyBankAnimatorState> _animatorState;
  platform::Weak<RewardItemDisplay> _rewardItemDisplay;
  platform::Weak<AlreadyLocalizedVxText> _piggyBankCanBuyPriceText;
  platform::Weak<AlreadyLocalizedVxText> _piggyBankMaxCollectableCurrencyText;
  platform::Weak<platform::Node> _noInternetArea;
  platform::Weak<platform::Node> _expiredArea;
  platform::Weak<platform::Node> _brokenArea;

  platform::Late<Needs> _needs;
  platform::Ref<const PiggyBankClientConfiguration> _configuration;
  bool _isInTheStore = false;
};

}  // namespace client

// Everything that opens the piggy bank's popup: a tile in the shop, a figure in the heroes' tab, and a step at the
// opening of a run.
#pragma once

#include "client/contracts/run/run_notifications.h"
#include "client/screens/piggy_bank/piggy_bank_popup.h"

namespace client {

// A small pig that gets fatter as the bank fills, with the remaining time.
class PiggyBankButton : public platform::Component {
 public:
  struct Needs {
    ScenesController& Scenes;
    const PiggyBankClientData& PiggyBank;
  };
  void Inject(const Needs& needs);

  static void Describe(platform::Description<PiggyBankButton>& type);

 protected:
  void Awake() override;
  const PiggyBankClientData& PiggyBank() const { return _needs->PiggyBank; }

 private:
  void ShowTimeLeft(std::optional<platform::TimeSpan> left) const;
  void ShowCollected(std::int32_t collected) const;

  platform::Weak<platform::Button> _button;
  platform::Weak<PiggyBankAnimatorState> _animatorState;
  platform::Weak<AlreadyLocalizedVxText> _timeLeftText;
  platform::Weak<platform::Node> _lastChangeArea;

  platform::Late<Needs> _needs;
  platform::Ref<const PiggyBankClientConfiguration> _configuration;
};

// Visible if there is a piggy bank when the shop opens. It then stays until the shop closes, because other tiles would
// otherwise move under the player's finger.
class PiggyBankShopItem final : public PiggyBankButton {
 public:
  static void Describe(platform::Description<PiggyBankShopItem>& type);

 private:
  void Awake() override;

  platform::Weak<VxTextTemplate> _collectedText;
};

// Visible while there is a piggy bank.
class PiggyBankLobbyFloatingItem final : public PiggyBankButton {
  void Awake() override;
};

class PiggyBankAutoPopupCoordinatorHandler final : public IPopupStep {
 public:
  struct Needs {
    ScenesController& Scenes;
    EngineNotificationsContainer& Notifications;
    const PiggyBankClientData& PiggyBank;
  };
  explicit PiggyBankAutoPopupCoordinatorHandler(const Needs& needs) : _needs(needs) {}

  PopupTurn Turn() const override { return PopupTurn::Entrance; }
  platform::Task<> TryShow(PopupMoment moment) override;

 private:
  const Needs _needs;
};

}  // namespace client

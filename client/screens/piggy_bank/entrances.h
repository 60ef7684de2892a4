// Everything that opens the piggy bank's popup: a tile in the shop, a figure in the lobby, and a step at the opening of
// a run.
#pragma once

#include "client/contracts/run/run_notifications.h"
#include "client/screens/piggy_bank/piggy_bank_popup.h"

namespace client {

// A small pig that gets fatter as the bank fills, with the remaining time.
class PiggyBankButton : public platform::Component {
 public:
  void Inject(ScenesController& scenes, const PiggyBankClientData& piggyBank);

  static void Describe(platform::Description<PiggyBankButton>& type);

 protected:
  void Awake() override;
  const PiggyBankClientData& PiggyBank() const { return *_piggyBank; }

 private:
  void ShowTimeLeft(std::optional<platform::TimeSpan> left) const;
  void ShowCollected(std::int32_t collected) const;

  platform::Weak<platform::Button> _button;
  platform::Weak<PiggyBankAnimatorState> _animatorState;
  platform::Weak<AlreadyLocalizedVxText> _timeLeftText;
  platform::Weak<platform::Node> _lastChangeArea;

  platform::Ptr<ScenesController> _scenes;
  platform::Ptr<const PiggyBankClientData> _piggyBank;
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
  PiggyBankAutoPopupCoordinatorHandler(ScenesController& scenes, EngineNotificationsContainer& notifications,
                                       const PiggyBankClientData& piggyBank)
      : _scenes(scenes), _notifications(notifications), _piggyBank(piggyBank) {}

  PopupTurn Turn() const override { return PopupTurn::Entrance; }
  platform::Task<> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
  EngineNotificationsContainer& _notifications;
  const PiggyBankClientData& _piggyBank;
};

}  // namespace client

// The ways to the piggy bank's popup: its tile in the shop, its figure in the lobby, and the popup at a run's
// entrance.
#pragma once

#include "client/contracts/run/run_notifications.h"
#include "client/screens/piggy_bank/piggy_bank_popup.h"

namespace client {

// A small pig that is as fat as the bank is full, with the time that is left.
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

// It is there if a piggy bank runs as the shop opens, and stays: the shelves don't shift under the player's finger.
class PiggyBankShopItem final : public PiggyBankButton {
 public:
  static void Describe(platform::Description<PiggyBankShopItem>& type);

 private:
  void Awake() override;

  platform::Weak<VxTextTemplate> _collectedText;
};

// It comes and goes with the piggy bank.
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

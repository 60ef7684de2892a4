// Buttons that lead to the daily gift, and to the booster that a gift may contain.
#pragma once

#include <cstdint>

#include "client/ui/buttons/feature_button.h"

namespace client {

class BoosterClientData;
class DailyBonusClientModel;
class IInGameNotificationCoordinator;
class ScenesController;

class DailyBonusButton final : public FeatureButton {
 public:
  struct Needs {
    const DailyBonusClientModel& DailyBonus;
    const IInGameNotificationCoordinator& RunNotifications;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<DailyBonusButton>& type);

 private:
  void Start() override;
  platform::Task<> Open() override;

  platform::Late<Needs> _needs;
};

// The tile in the shop. Visible when the daily gift is unlocked.
class DailyBonusShopController final : public platform::Component {
 public:
  struct Needs {
    const DailyBonusClientModel& DailyBonus;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<DailyBonusShopController>& type);

 private:
  void Awake() override;
  void SyncTimer(std::int32_t remainingSeconds) const;
  void OpenDailyReward();

  platform::Weak<platform::Node> _claimLabel;
  platform::Weak<platform::Node> _notificationArea;
  platform::Weak<VxTextTemplate> _countDownText;

  platform::Late<Needs> _needs;
};

// Visible while a booster is active.
class BoosterLobbyFloatingItem final : public platform::Component {
 public:
  struct Needs {
    const BoosterClientData& Booster;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<BoosterLobbyFloatingItem>& type);

 private:
  void Awake() override;
  void OnClickedButton();

  platform::Weak<VxTextTemplate> _boosterText;
  platform::Weak<platform::Label> _timeLeftText;

  platform::Late<Needs> _needs;
};

}  // namespace client

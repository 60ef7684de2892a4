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
  void Inject(const DailyBonusClientModel& model, const IInGameNotificationCoordinator& coordinator,
              ScenesController& scenes);

  static void Describe(platform::Description<DailyBonusButton>& type);

 private:
  void Start() override;
  platform::Task<> Open() override;

  platform::Ptr<const DailyBonusClientModel> _model;
  platform::Ptr<const IInGameNotificationCoordinator> _coordinator;
  platform::Ptr<ScenesController> _scenes;
};

// The tile in the shop. Visible when the daily gift is unlocked.
class DailyBonusShopController final : public platform::Component {
 public:
  void Inject(const DailyBonusClientModel& model, ScenesController& scenes);

  static void Describe(platform::Description<DailyBonusShopController>& type);

 private:
  void Awake() override;
  void SyncTimer(std::int32_t remainingSeconds) const;
  void OpenDailyReward();

  platform::Weak<platform::Node> _claimLabel;
  platform::Weak<platform::Node> _notificationArea;
  platform::Weak<VxTextTemplate> _countDownText;

  platform::Ptr<const DailyBonusClientModel> _model;
  platform::Ptr<ScenesController> _scenes;
};

// Visible while a booster is active.
class BoosterLobbyFloatingItem final : public platform::Component {
 public:
  void Inject(const BoosterClientData& booster, ScenesController& scenes);

  static void Describe(platform::Description<BoosterLobbyFloatingItem>& type);

 private:
  void Awake() override;
  void OnClickedButton();

  platform::Weak<VxTextTemplate> _boosterText;
  platform::Weak<platform::Label> _timeLeftText;

  platform::Ptr<const BoosterClientData> _booster;
  platform::Ptr<ScenesController> _scenes;
};

}  // namespace client

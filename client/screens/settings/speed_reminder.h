// A player who keeps tapping while slow animations play is offered faster ones: never in the tutorial, not too often,
// and only a few times on one device. Content sets the numbers.
#pragma once

#include <vector>

#include "platform/container/container.h"
#include "platform/core/date_time.h"
#include "platform/reactive/subscription.h"

namespace client {

class ClientTimeProvider;
class GameDataController;
class GameSettingsController;
class IMetaEngineBridge;
class PlayerDataController;
class ScenesController;
class VarnholdResourceProvider;
struct AnimationSpeedRageContext;
struct RageClickAnimationSpeedConfig;

class AnimationSpeedReminderContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  AnimationSpeedReminderContext(const AnimationSpeedRageContext& animations, IMetaEngineBridge& metaEngineBridge,
                                ScenesController& scenesController, const VarnholdResourceProvider& resourceProvider,
                                const PlayerDataController& playerData, const GameDataController& gameData,
                                const GameSettingsController& settings, const ClientTimeProvider& timeProvider);
  void Initialize() override;
  void Dispose() override { _listening.Dispose(); }

 private:
  void CheckFeatureUnlocked();
  bool IsRageClick() const;
  void OnRageClicked();
  void ShowPopUp();

  const AnimationSpeedRageContext& _animations;
  IMetaEngineBridge& _metaEngineBridge;
  ScenesController& _scenesController;
  const RageClickAnimationSpeedConfig& _config;
  const PlayerDataController& _playerData;
  const GameDataController& _gameData;
  const GameSettingsController& _settings;
  const ClientTimeProvider& _timeProvider;
  std::vector<platform::DateTime> _clickTimeStamp;
  platform::Subscription _listening;  // to the player until the feature is unlocked, then to taps
};

}  // namespace client

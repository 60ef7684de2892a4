// Offers faster animations to players who tap repeatedly while slow animations play. This never happens in the
// tutorial, and only a few times on each device, with pauses in between. The numbers are in the content.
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
  platform::Subscription _listening;  // waits for the feature to be unlocked, and then for taps
};

}  // namespace client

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
  struct Needs {
    const AnimationSpeedRageContext& AnimationSpeed;
    IMetaEngineBridge& MetaBridge;
    ScenesController& Scenes;
    const VarnholdResourceProvider& Resources;
    const PlayerDataController& PlayerData;
    const GameDataController& GameData;
    const GameSettingsController& Settings;
    const ClientTimeProvider& Clock;
  };
  explicit AnimationSpeedReminderContext(const Needs& needs);
  void Initialize() override;
  void Dispose() override { _listening.Dispose(); }

 private:
  void CheckFeatureUnlocked();
  bool IsRageClick() const;
  void OnRageClicked();
  void ShowPopUp();

  const Needs _needs;
  const RageClickAnimationSpeedConfig& _config;
  std::vector<platform::DateTime> _clickTimeStamp;
  platform::Subscription _listening;  // waits for the feature to be unlocked, and then for taps
};

}  // namespace client

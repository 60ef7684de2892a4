// The entrance of the loot goblin, in real time: the music stops, the board shakes, a cell of the lowest row is emptied
// and the goblin leaps into it. The music comes back when the goblin is explained, or when something fails.
#pragma once

#include "client/contracts/run/goblin_arrival.h"
#include "client/utils/audio/audio_clip_fx_pack.h"
#include "platform/scene/component.h"

namespace client {

struct AnimationStage;
class GameDataController;
class GameSettingsController;
class ScenesController;
class StageCompletedAnimationPlayer;

class LootGoblinAppearAnimationController final : public platform::Component, public IGoblinArrival {
 public:
  struct Needs {
    const AnimationStage& Stage;
    GameDataController& GameData;
    GameSettingsController& Settings;
    ScenesController& Scenes;
    StageCompletedAnimationPlayer& StageBar;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<> Play() override;

  static void Describe(platform::Description<LootGoblinAppearAnimationController>& type);

 private:
  platform::Task<> PlayOnTheBoard();
  platform::Task<> PlaySlotMachineGlitch();
  platform::Task<> Wait(float seconds);

  float _delayBetweenMachineAnimationAndSymbolFade = 0.5f;
  float _existingSymbolFadeTime = 0.5f;
  float _waitBeforeShowingGoblinAppearScreen = 3;
  AudioClipFxPack _glitchSound;

  platform::Late<Needs> _needs;
};

}  // namespace client

// The header above the board, except the stage's bar: the spins that are left, the hero and the world.
#pragma once

#include <cstdint>
#include <string>

#include "platform/scene/component.h"

namespace platform {
class Animator;
class Image;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class GameDataController;
class MultipleSpinsContext;
class VarnholdResourceProvider;

class SlotMachineUi final : public platform::Component {
 public:
  struct Needs {
    GameDataController& GameData;
    const MultipleSpinsContext& MultipleSpins;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<SlotMachineUi>& type);

 private:
  void OnEnable() override;
  void Sync();

  platform::Weak<AlreadyLocalizedVxText> _remainingSpinsText;
  platform::Weak<platform::Animator> _animator;
  std::int64_t _spinsOfShownStage = 0;

  platform::Late<Needs> _needs;
};

// The run's hero, world and number of spins. A tap opens information on the world, except in a tournament. Hidden in
// the tutorial.
class StageDataDisplay final : public platform::Component {
 public:
  struct Needs {
    GameDataController& GameData;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void OnWorldInfoButton();

  static void Describe(platform::Description<StageDataDisplay>& type);

 private:
  void Start() override;
  void Sync() const;
  std::string GetTitle() const;

  platform::Weak<AlreadyLocalizedVxText> _spinCounterText;
  platform::Weak<AlreadyLocalizedVxText> _worldText;
  platform::Weak<platform::Node> _worldInfoButton;
  platform::Weak<platform::Image> _heroIcon;

  platform::Late<Needs> _needs;
};

}  // namespace client

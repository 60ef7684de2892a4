// Makes code fail in the middle of a run, where a test wants it to:
//
//   GamePlayer player(WithTrapdoor(StartingFrom(save)));
//   player.Get<Trapdoor>().Opens = 1;
//
// The next states of the run, as many as `Opens` says, then end in an exception, with a popup open and the input
// locked.
#pragma once

#include "client/run/machine/game_state_handler.h"
#include "platform/host/host.h"
#include "platform/scene/scenes.h"

namespace client {

class ScenesController;

class Trapdoor final : public platform::Installer, public IGameStateHandler {
 public:
  static constexpr const char* Report = "GenericCrashlyticsException: An exception occurred (";

  void Inject(ScenesController& scenes) { _scenes = scenes; }
  void InstallBindings(platform::Scope& scope) override;

  bool Handles(const engine::IGameInputState&) const override { return Opens > 0; }
  platform::Task<InputState> Handle(InputState state) override;

  int Opens = 0;

 private:
  platform::Ptr<ScenesController> _scenes;
};

platform::Game WithTrapdoor(platform::Game game);

}  // namespace client

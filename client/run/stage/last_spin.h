// Adds tension to a stage's last spin while the toll isn't paid: a pulse replaces the music, and the bar shows how many
// coins are missing. That number falls as coins arrive, until the toll is paid or can't be paid any more.
#pragma once

#include "client/utils/audio/audio_link_data.h"
#include "platform/scene/component.h"

namespace platform {
class Label;
}

namespace client {

class AudioLinkManager;
class GameDataController;
class IMainGameStateController;

class LastSpin final : public platform::Component {
 public:
  struct Needs {
    GameDataController& GameData;
    IMainGameStateController& Loop;
    AudioLinkManager& Audio;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<LastSpin>& type);

 private:
  void OnEnable() override;
  void OnDisable() override { Rest(); }
  void Follow();
  void Rest();

  platform::Weak<platform::Node> _tag;
  platform::Weak<platform::Label> _lacking;

  platform::Late<Needs> _needs;
  platform::Hold _pulse;
};

}  // namespace client

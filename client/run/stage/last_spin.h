// What hangs on a stage's last spin while the toll is unpaid: the music gives way to a pulse, and the bar tells what is
// still lacking, and before the spin how likely that is to come. It shrinks as the coins land, until the toll is paid
// or nothing can pay it any more. Whoever isn't sure of the toll is told as much before the last spin but one, while a
// stake or a pick can still change it.
#pragma once

#include "client/utils/audio/audio_link_data.h"
#include "platform/async/task.h"
#include "platform/scene/component.h"

namespace platform {
class Label;
}

namespace client {

class Appraiser;
class AudioLinkManager;
class GameDataController;
class IMainGameStateController;
class MultipleSpinsContext;

class LastSpin final : public platform::Component {
 public:
  void Inject(GameDataController& gameData, IMainGameStateController& loop, AudioLinkManager& audioLink,
              Appraiser& appraiser, const MultipleSpinsContext& stake);

  static void Describe(platform::Description<LastSpin>& type);

 private:
  void OnEnable() override;
  void OnDisable() override { Rest(); }
  void Follow();
  platform::Task<> TellHowLikely(std::int64_t lacking, std::int32_t spins);
  void Rest();

  platform::Weak<platform::Node> _tag;
  platform::Weak<platform::Label> _lacking;

  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<IMainGameStateController> _loop;
  platform::Ptr<AudioLinkManager> _audioLink;
  platform::Ptr<Appraiser> _appraiser;
  platform::Ptr<const MultipleSpinsContext> _stake;
  platform::Hold _pulse;
};

}  // namespace client

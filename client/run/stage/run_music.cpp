#include "client/run/stage/run_music.h"

#include "client/integration/mirrors/game_data.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/scene/component_type.h"

namespace client {

void RunMusic::Inject(GameDataController& gameData, AudioLinkManager& audioLink) {
  _gameData = gameData;
  _audioLink = audioLink;
}

void RunMusic::OnEnable() {
  if (_gameData->IsInTournament()) {
    _music = _audioLink->PlayAndHold(AudioLinkType::RegattaMusicLoop);
    return;
  }
  _gameData->StageCompletedIndex()
      .Visual()
      .Subscribe([this](std::int64_t completed) { FollowStages(completed); })
      .AddTo(UntilDisabled());
}

void RunMusic::FollowStages(std::int64_t completed) {
  const bool isLate = completed >= _gameData->WorldStagesCount() - _lastStages;
  if (isLate == static_cast<bool>(_music)) return;
  _music = isLate ? _audioLink->PlayAndHold(AudioLinkType::LateStageMusicLoop) : platform::Hold();
}

void RunMusic::Describe(platform::Description<RunMusic>& type) { type.Members<&RunMusic::_lastStages>(); }

}  // namespace client

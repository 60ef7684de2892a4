/*
 * Holds a music loop as long as it applies: a tournament's until the component is disabled, the
 * late stages' while few stages remain. Earlier stages hold nothing.
 */
#include "client/run/stage/run_music.h"

#include "client/integration/mirrors/game_data.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/scene/component_type.h"

namespace client {

void RunMusic::OnEnable() {
  if (_needs->GameData.IsInTournament()) {
    _music = _needs->Audio.PlayAndHold(AudioLinkType::RegattaMusicLoop);
    return;
  }
  _needs->GameData.StageCompletedIndex()
      .Visual()
      .Subscribe([this](std::int64_t completed) { FollowStages(completed); })
      .AddTo(UntilDisabled());
}

void RunMusic::FollowStages(std::int64_t completed) {
  // Of 20 stages with _lastStages at 3, a value of 17 is the first late one.
  const bool isLate = completed >= _needs->GameData.WorldStagesCount() - _lastStages;
  // Without this, each further late stage would start the loop anew.
  if (isLate == static_cast<bool>(_music)) return;
  _music = isLate ? _needs->Audio.PlayAndHold(AudioLinkType::LateStageMusicLoop) : platform::Hold();
}

void RunMusic::Describe(platform::Description<RunMusic>& type) { type.Members<&RunMusic::_lastStages>(); }

}  // namespace client

/*
 * Works out from the game's counters whether a tutorial step is due, past or still ahead, and
 * offers small helpers for locking input and showing the finger.
 */
#include "client/tutorial/hooks/tutorial_helper.h"

#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/fader/game_event_system.h"
#include "platform/async/application.h"

namespace client::TutorialHelper {

TutorialShouldShowStateType CheckState(const PlayerDataController& playerData, GameDataController& gameData,
                                       TutorialStepKey key) {
  using enum TutorialShouldShowStateType;
  // Adds 1 because the counters hold what is finished: with no stage completed and two spins done,
  // the next spin is stage 1, spin 3. Run, stage and spin are compared in that order, so stage 2,
  // spin 1 of the same run is still NotYet.
  const TutorialStepKey now{playerData.RunNumber(), gameData.StagesCompleted() + 1,
                            gameData.SpinsAmountDoneInThisStage().Value() + 1};
  if (key == now) return OnTime;
  return key < now ? AlreadyPassed : NotYet;
}

platform::Hold BlockInputForAWhile() { return GameEventSystemSingleton::instance()->LockGameEventSystem(); }

platform::Task<> ShowFingerOnTutorialItemLink(platform::Weak<platform::Node> finger,
                                              platform::CancellationToken token) {
  finger->SetActive(false);
  co_await platform::Application::Loop().DelayFrames(2, platform::FramePhase::Update, std::move(token));
  finger->SetActive(true);
}

}  // namespace client::TutorialHelper

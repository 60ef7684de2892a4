// The script of a new player's two runs. Its steps are in new_player_steps.cpp. The first run is lost in its second
// stage. The second run is won there with a relic. The tutorial's world and its spins in content/game_config.json make
// sure of that.
//
// Each step has a key, and waits until the run reaches it. If the game is restarted, the script begins again, and skips
// all steps up to the one that fits the present state.
#pragma once

#include <typeindex>

#include "client/tutorial/hooks/tutorial_helper.h"
#include "client/tutorial/world_manager.h"
#include "platform/reactive/await.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace engine {
struct GameDTO;
}

namespace client {

class AudioLinkManager;
class DescriptionTextContext;
class IMainGameStateController;
class NavigationBarReturnBackHandler;
class TopBarRequestsQueueController;
class TutorialBubbleControllerFactory;
class TutorialGameEngineBridge;
class TutorialGlobalData;
class TutorialGlobalEvents;

struct TutorialConfig {
  float DelayBeforeStackingSynergiesShowUp = 1.8f;

  static void Describe(platform::Description<TutorialConfig>& type);
};

struct TutorialFingerOnSpinFactory {
  // The caller has to destroy the node.
  platform::Node& Create() const { return FingerPrefab.Instantiate(*GameHolder); }

  platform::Template<> FingerPrefab;
  platform::Weak<platform::Node> GameHolder;
};

class TutorialManagerWorld2 final : public BaseTutorialManagerWorld {
 public:
  struct Needs {
    const TutorialConfig& Config;
    TutorialGlobalData& Tutorial;
    TutorialGlobalEvents& TutorialEvents;
    const PlayerDataController& PlayerData;
    const VarnholdResourceProvider& Resources;
    TopBarRequestsQueueController& TopBar;
    NavigationBarReturnBackHandler& NavigationBar;
    const TutorialBubbleControllerFactory& Bubbles;
    const TutorialFingerOnSpinFactory& FingerOnSpin;
    AudioLinkManager& Audio;
    DescriptionTextContext& Texts;
  };

  static bool ShouldRunTutorialWorld(const VarnholdResourceProvider& resourceProvider, const engine::GameDTO& gameDto);

  explicit TutorialManagerWorld2(const Needs& needs);

  TutorialStateType StartTutorialStateType() const override;
  platform::Task<> GameStarted() override;
  void Dispose() override;

 private:
  // Stops the run's loop before the next state, until `Release` ends.
  struct HeldRun {
    platform::Task<> IsWaiting;
    platform::Hold Release;
  };

  // ---- The steps
  platform::Task<> PlayFirstRun();
  platform::Task<> ExplainTheFirstSpin();
  platform::Task<> ExplainTheFirstPick();
  platform::Task<> ExplainNeighbours();
  platform::Task<> ExplainTheSecondPick();
  platform::Task<> ExplainStackingSynergies();
  platform::Task<> ExplainTheSteepToll();
  platform::Task<> PresentTheParcel();

  platform::Task<> PlaySecondRun();
  platform::Task<> ExplainTheRelicPick();
  platform::Task<> PointAtSpinIfThePlayerHesitates();
  platform::Task<> PraiseTheFirstStage();

  // ---- Parts of steps. Reach() waits for a step's key. Returns false if the step must be skipped.
  template <class State>
  platform::Task<bool> Reach(TutorialStepKey key) {
    return CheckStateAndInputStateAndWaitIfNeeded(key, typeid(State));
  }
  platform::Task<bool> CheckStateAndInputStateAndWaitIfNeeded(TutorialStepKey key, std::type_index type);
  bool CheckInputStateType(std::type_index type) const;
  platform::Task<> WaitForInputState(std::type_index type) const;

  void SetState(TutorialStateType state) const;
  // Ends when the player has closed the bubble and `completion` has ended. The state is then one higher than the
  // bubble's.
  platform::Task<> PlayTutorialBubble(TutorialStateType state,
                                      platform::Task<> completion = platform::Task<>::CompletedTask());
  // Shows the bubble while the end of a stage waits for it.
  platform::Task<> PlayBubbleWithToken(TutorialStateType state,
                                       platform::Task<platform::Ref<platform::Disposable>> token);
  // Locks input between a tap on "Spin" and the next bubble, because a tap could open something that the bubble would
  // cover.
  platform::Task<> WithNoInputs(platform::Task<> event) const;
  platform::Task<> DelayWithNoInputs(float durationToWait) const;
  platform::Task<> FrameWithNoInputs() const;
  platform::Task<> ShowFingerOnSpinButtonUntilCancellationRequested(float delayBeforeShownFinger,
                                                                    platform::CancellationToken token) const;

  // These watch from the moment of the call. Spins go on while a bubble is open, so a step must call them before the
  // spin.
  template <class T>
  platform::Task<T> Next(const platform::Observable<T>& reports) const {
    return platform::AwaitFirstValue(reports, Token());
  }
  platform::Task<> WaitForSpinClick() const;
  platform::Task<> WaitForPick() const;
  HeldRun HoldRunAtNextInputState() const;
  // Ends at once if the picker is open already.
  platform::Task<> WaitForPicker() const;

  const Needs _needs;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const IMainGameStateController> _mainGameStateController;
  platform::Ptr<const TutorialGameEngineBridge> _tutorialGameEngineBridge;

  platform::Hold _inputUntilGameStarted;
  platform::Hold _silentPictures;       // on cards, until the script ends
  platform::DisposalList _withoutBars;  // until the run ends, which is after the script
  platform::DisposalList _disposable;
  bool _firstInputStateCheck = true;
  bool _isPickerShown = false;
};

}  // namespace client

// Where the tutorials stand: the scripted runs' step, and that of each feature's lesson. Screens read it, and only the
// tutorial writes. It is never saved, so every launch begins at NoTutorial; what is stored only keeps analytics from
// hearing of a step twice, or out of order.
#pragma once

#include <optional>

#include "client/contracts/tutorial_types.h"
#include "platform/async/task.h"
#include "platform/core/guid.h"
#include "platform/core/weak.h"
#include "platform/reactive/dictionary.h"
#include "platform/reactive/property.h"

namespace engine {
class IAnalyticsEventProvider;
struct PlayerDTO;
}  // namespace engine

namespace platform {
class Scope;
}

namespace client {

class EquipmentItemsWindow;
class TutorialItemLink;

class TutorialGlobalData {
 public:
  using FeatureSteps = platform::ReactiveDictionary<TutorialFeatureType, int>;

  explicit TutorialGlobalData(engine::IAnalyticsEventProvider& analyticsEventProvider);

  // During the scripted runs, and during any lesson.
  platform::ReadOnlyReactiveProperty<bool> IsInTutorial() const { return _isInTutorial; }
  // May lie between two named steps.
  platform::ReadOnlyReactiveProperty<TutorialStateType> TutorialState() const { return _tutorialState; }
  // Step 0 is a lesson that isn't running.
  const FeatureSteps& TutorialFeatureState() const { return _tutorialFeatureState; }
  platform::ReadOnlyReactiveProperty<bool> IsPreTutorialEvolveFeatureState() const {
    return _isPreTutorialEvolveFeatureState;
  }
  platform::ReadOnlyReactiveProperty<bool> IsEvolveBoardSizeDelayed() const { return _isEvolveBoardSizeDelayed; }

  // For a player whose first hero has yet to finish a stage.
  static bool ShouldStartInTutorialWorld(const engine::PlayerDTO& loginResponsePlayer);
  // Waits for a run's scene. Its hero has never cleared a stage.
  static platform::Task<bool> IsFirstTimePlaying();

  // Observers hear of it before analytics does. Steps that were passed over are reported too.
  void SetState(TutorialStateType state, bool dontSend = false);
  void SetFeatureState(TutorialFeatureType featureType, int tutorialFeatureStep);
  // These holds aren't counted: the first to end clears the flag.
  platform::Hold SetPreTutorialEvolveFeatureState() { return Raise(_isPreTutorialEvolveFeatureState); }
  platform::Hold SetEvolveBoardSizeDelayed() { return Raise(_isEvolveBoardSizeDelayed); }

  // What the steps share. The latest of each counts, and is absent once its scene has gone.
  platform::Ptr<client::TutorialItemLink> TutorialItemLink() const { return _link; }
  void SetLink(platform::Weak<client::TutorialItemLink> link) { _link = std::move(link); }
  platform::Ptr<client::EquipmentItemsWindow> EquipmentItemsWindow() const { return _equipmentWindow; }
  void SetEquipmentWindow(platform::Weak<client::EquipmentItemsWindow> window) { _equipmentWindow = std::move(window); }
  platform::Ptr<platform::Scope> GameContainer() const { return _gameContainer; }
  void InitializeGameContainer(platform::Scope& gameContainer);

  std::optional<platform::Guid> TutorialFreePermaItem;   // the relic whose upgrade the lesson gives away
  std::optional<platform::Guid> TutorialFailRunChestId;  // what losing the first run earns

 private:
  platform::Hold Raise(platform::ReactiveProperty<bool>& flag);
  void SyncIsInTutorial();

  engine::IAnalyticsEventProvider& _analyticsEventProvider;
  platform::ReactiveProperty<bool> _isInTutorial;
  platform::ReactiveProperty<TutorialStateType> _tutorialState;
  FeatureSteps _tutorialFeatureState;
  platform::ReactiveProperty<bool> _isPreTutorialEvolveFeatureState;
  platform::ReactiveProperty<bool> _isEvolveBoardSizeDelayed;
  platform::Weak<client::TutorialItemLink> _link;
  platform::Weak<client::EquipmentItemsWindow> _equipmentWindow;
  platform::Weak<platform::Scope> _gameContainer;
  platform::DisposalList _disposables;
};

}  // namespace client

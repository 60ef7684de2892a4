// The present step of the tutorial's runs, and of the lesson of each feature. Screens read it, and only the tutorial
// changes it. The steps aren't saved, so each start of the game begins with NoTutorial. Only the steps that analytics
// has got are stored, so that it gets none twice or in the wrong order.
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
  struct Needs {
    engine::IAnalyticsEventProvider& Analytics;
  };

  using FeatureSteps = platform::ReactiveDictionary<TutorialFeatureType, int>;

  explicit TutorialGlobalData(const Needs& needs);

  // True during the tutorial's runs and during any lesson.
  platform::ReadOnlyReactiveProperty<bool> IsInTutorial() const { return _isInTutorial; }
  // May be a number between two named steps.
  platform::ReadOnlyReactiveProperty<TutorialStateType> TutorialState() const { return _tutorialState; }
  // Step 0 means that the lesson isn't running.
  const FeatureSteps& TutorialFeatureState() const { return _tutorialFeatureState; }
  platform::ReadOnlyReactiveProperty<bool> IsPreTutorialEvolveFeatureState() const {
    return _isPreTutorialEvolveFeatureState;
  }
  platform::ReadOnlyReactiveProperty<bool> IsEvolveBoardSizeDelayed() const { return _isEvolveBoardSizeDelayed; }

  // True if the player's first hero hasn't completed a stage yet.
  static bool ShouldStartInTutorialWorld(const engine::PlayerDTO& loginResponsePlayer);
  // Waits until a run is open. True if its hero has never completed a stage.
  static platform::Task<bool> IsFirstTimePlaying();

  // Subscribers get the new step before analytics does. Steps that were skipped are reported to analytics, too.
  void SetState(TutorialStateType state, bool dontSend = false);
  void SetFeatureState(TutorialFeatureType featureType, int tutorialFeatureStep);
  // These holds aren't counted: the first one that ends clears the flag.
  platform::Hold SetPreTutorialEvolveFeatureState() { return Raise(_isPreTutorialEvolveFeatureState); }
  platform::Hold SetEvolveBoardSizeDelayed() { return Raise(_isEvolveBoardSizeDelayed); }

  // Objects that several steps use. The latest ones are used. They are absent when their scene has closed.
  platform::Ptr<client::TutorialItemLink> TutorialItemLink() const { return _link; }
  void SetLink(platform::Weak<client::TutorialItemLink> link) { _link = std::move(link); }
  platform::Ptr<client::EquipmentItemsWindow> EquipmentItemsWindow() const { return _equipmentWindow; }
  void SetEquipmentWindow(platform::Weak<client::EquipmentItemsWindow> window) { _equipmentWindow = std::move(window); }
  platform::Ptr<platform::Scope> GameContainer() const { return _gameContainer; }
  void InitializeGameContainer(platform::Scope& gameContainer);

  std::optional<platform::Guid> TutorialFreePermaItem;   // the relic that the lesson upgrades for free
  std::optional<platform::Guid> TutorialFailRunChestId;  // the chest for losing the first run

 private:
  platform::Hold Raise(platform::ReactiveProperty<bool>& flag);
  void SyncIsInTutorial();

  const Needs _needs;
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

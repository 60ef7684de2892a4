// The two components on the root node of scenes/tutorial.yaml.
#pragma once

#include "client/tutorial/new_player.h"
#include "client/ui/overlays/tutorial_bubble_factory.h"
#include "client/ui/scenes/scene_controller.h"
#include "platform/scene/scenes.h"

namespace client {

class TutorialManager;

// InstallBindings reads the described fields, so they have to be filled before it runs.
class TutorialInstaller final : public platform::Installer {
 public:
  void InstallBindings(platform::Scope& scope) override;

  static void Describe(platform::Description<TutorialInstaller>& type);

 private:
  TutorialConfig _tutorialConfig;
  // Held weakly, as are the overlay's nodes: the component refers to the holders but doesn't keep
  // them alive.
  platform::Weak<platform::Node> _tutorialBubbleControllerGameHolder;
  platform::Weak<platform::Node> _tutorialBubbleControllerOverlayHolder;
  platform::Template<> _tutorialFingerOnSpinPrefab;
  // Both dictionaries go into one bubble factory, the game's before the overlay's, and the holders
  // follow in the same order. Swapping two of them would still compile, because their types are
  // equal.
  TutorialBubbleControllerDictionary _tutorialBubbleControllersGameDictionary;
  TutorialBubbleControllerDictionary _tutorialBubbleControllersOverlayDictionary;
};

class TutorialSceneController final : public SceneController {
 public:
  struct Needs {
    TutorialManager& Manager;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  TutorialManager& Manager() const { return _needs->Manager; }
  // The services that replace the run's own. Empty outside of the tutorial's world.
  platform::Bindings GetTutorialLateExtraBindingsForGame(const engine::GameDTO& gameDto) const;

  static void Describe(platform::Description<TutorialSceneController>& type);

 private:
  // Empty until Inject is called. Manager() and GetTutorialLateExtraBindingsForGame() both read
  // it, so neither may be used earlier.
  platform::Late<Needs> _needs;
};

}  // namespace client

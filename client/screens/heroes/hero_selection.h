// One page for each hero, which the player can swipe. The hero in the middle is the scene's hero. The play button below
// belongs to that hero.
#pragma once

#include <vector>

#include "client/ui/scenes/navigation_tab.h"
#include "client/ui/states/state_animator.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/scene/template.h"

namespace platform {
class Image;
class Label;
class Slider;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class HeroesData;
class HeroesVisualContext;
class HeroVisualModel;
class IMetaEngineBridge;
class LibraryButtonController;
class ModifiersContentView;
class PlayButtonController;
class RewardItemDisplayPrefabsProvider;
class SnapScrollController;
class TaskWindow;
class VarnholdResourceProvider;
class VxTextTemplate;
class WorldAsset;

enum class HeroSelectionPageType : std::int32_t { LockedNotFocus, Focused, Unfocused, LockedFocus };
constexpr auto ValuesOf(HeroSelectionPageType) {
  using enum HeroSelectionPageType;
  return platform::Enumeration<LockedNotFocus, Focused, Unfocused, LockedFocus>;
}

class HeroSelectionPageAnimator final : public StateAnimator<HeroSelectionPageType> {};

// Shows the hero, the best stage and its world, and the contents of that world.
class HeroSelectionPageController final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    HeroesVisualContext& ShownHero;
    const RewardItemDisplayPrefabsProvider& RewardTiles;
    IMetaEngineBridge& MetaBridge;
    NavigationTabs Tabs;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // May be called only once.
  void SetData(HeroVisualModel& hero);
  // Raised when the player wants to see the special rules of the hero's world.
  platform::Event<const WorldAsset&> ModifiersRequested;

  static void Describe(platform::Description<HeroSelectionPageController>& type);

 private:
  void SyncFocus() const;
  void ShowHero() const;
  platform::Task<> SyncRewards();

  void OnPageTapped();
  void OnRelicsTapped();
  void OnModifiersTapped();
  void ToggleRewards() { _rewardsArea->SetActive(!_rewardsArea->IsActiveSelf()); }

  platform::Late<Needs> _needs;

  platform::Weak<HeroSelectionPageAnimator> _heroSelectionPageAnimator;
  platform::Weak<platform::Image> _portrait;
  platform::Weak<platform::Label> _heroName;
  platform::Weak<AlreadyLocalizedVxText> _heroDescription;
  platform::Weak<VxTextTemplate> _lockReasonText;
  platform::Weak<VxTextTemplate> _worldIndex;     // takes the world's number and name
  platform::Weak<VxTextTemplate> _bestStageText;  // takes the stage's number and the number of stages
  platform::Weak<platform::Slider> _bestStageBar;
  platform::Weak<platform::Node> _completedWorld;
  platform::Weak<platform::Node> _rewardsButtonArea;
  platform::Weak<platform::Node> _rewardsArea;
  platform::Weak<platform::Node> _rewardsHolder;
  platform::Weak<platform::Node> _showModifiersButton;
  platform::Weak<VxTextTemplate> _heroRelicCount;
  platform::Weak<LibraryButtonController> _libraryButtonController;

  platform::Ptr<HeroVisualModel> _hero;
  platform::Ptr<const WorldAsset> _world;
};

class HeroesSelectionController final : public platform::Component {
 public:
  struct Needs {
    const HeroesData& Heroes;
    HeroesVisualContext& ShownHero;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<HeroesSelectionController>& type);

 private:
  void Awake() override;
  void AddPage(HeroVisualModel& hero);
  void ShowHero(engine::HeroType hero) const;

  platform::Late<Needs> _needs;

  platform::Template<HeroSelectionPageController> _page;
  platform::Weak<SnapScrollController> _snapScrollController;
  platform::Weak<platform::Node> _previous;
  platform::Weak<platform::Node> _next;
  platform::Weak<PlayButtonController> _standardPlayButton;
  platform::Weak<TaskWindow> _modifiersArea;
  platform::Weak<ModifiersContentView> _modifiersContent;
};

}  // namespace client

// A row with one tab for each hero. It shows and changes the hero of the scene's HeroesVisualContext: `use:
// heroes/tabs`. With `addGenericOption`, the first tab stands for all heroes. That needs a nullable context.
#pragma once

#include <optional>
#include <vector>

#include "engine/model/enumerations/run_types.h"
#include "platform/reactive/property.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class HeroesData;
class HeroesVisualContext;
class HeroVisualModel;
class SnapScrollController;

class HeroTabScrollerItemView final : public platform::Component {
 public:
  // If `hero` is absent, the tab stands for all heroes and keeps its picture from the scene.
  void SetData(platform::Ptr<HeroVisualModel> hero, bool showHeroName) const;
  void SetFocused(bool isFocused) const { _focusedArea->SetActive(isFocused); }

  static void Describe(platform::Description<HeroTabScrollerItemView>& type);

 private:
  platform::Weak<platform::Image> _image;
  platform::Weak<platform::Label> _name;
  platform::Weak<platform::Node> _nameLocked;
  platform::Weak<platform::Node> _lockedArea;
  platform::Weak<platform::Node> _focusedArea;
};

// Creates its tabs each time it is shown.
class HeroTabScrollerController final : public platform::Component {
 public:
  struct Needs {
    const HeroesData& Heroes;
    HeroesVisualContext& ShownHero;
  };
  void Inject(const Needs& needs);

  const platform::ReadOnlyReactiveProperty<bool>& IsScrolling() const;

  static void Describe(platform::Description<HeroTabScrollerController>& type);

 private:
  struct Tab {
    std::optional<engine::HeroType> Hero;
    platform::Weak<HeroTabScrollerItemView> View;
  };

  void OnEnable() override;
  void AddHero(platform::Ptr<HeroVisualModel> hero);
  void SetViewToHero(std::optional<engine::HeroType> hero, bool atOnce) const;

  platform::Late<Needs> _needs;

  platform::Weak<SnapScrollController> _snapScrollController;
  platform::Template<HeroTabScrollerItemView> _tab;
  bool _addGenericOption = false;
  bool _showOnlyUnlock = false;  // heroes that are unlocked later are added at the end
  bool _showHeroName = true;

  std::vector<Tab> _tabs;
};

}  // namespace client

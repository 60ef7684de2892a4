// Introduces a newly unlocked hero, and offers to open the hero's gift chest.
#pragma once

#include "client/ui/windows/choice_popup.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/guid.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class HeroesData;
class PlayerDataController;
class TopBarRequestsQueueController;

// Ends when the player has closed the popup and, if opened, the chest.
platform::Task<> ShowHeroUnlocked(ScenesController& scenes, engine::HeroType hero);

class HeroUnlockedController final : public ChoicePopup {
 public:
  struct Needs {
    TopBarRequestsQueueController& TopBar;
    const HeroesData& Heroes;
    const PlayerDataController& PlayerData;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  // Returns the chest that the player wants to open now. Absent if there is none.
  platform::Task<std::optional<platform::Guid>> Converse(engine::HeroType hero);

  static void Describe(platform::Description<HeroUnlockedController>& type);

 private:
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<platform::Label> _heroNameText;
  platform::Weak<AlreadyLocalizedVxText> _heroDescription;
  platform::Weak<platform::Node> _openChest;

  platform::Late<Needs> _needs;
};

}  // namespace client

// The page of one hero: the player's level, the hero's symbols, and a play button for each mode.
#pragma once

#include "engine/model/enumerations/run_types.h"
#include "platform/scene/component.h"

namespace platform {
class Image;
class Label;
class Slider;
}  // namespace platform

namespace client {

class HeroesData;
class LibraryButtonController;
class PlayButtonController;
class PlayerDataController;
class TournamentContext;
class VxTextTemplate;

class HeroPageController final : public platform::Component {
 public:
  struct Needs {
    const HeroesData& Heroes;
    PlayerDataController& PlayerData;
    TournamentContext& Tournament;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Keeps the page up to date until it is hidden.
  void Show(engine::HeroType hero);
  void Hide() { GetNode().SetActive(false); }

  static void Describe(platform::Description<HeroPageController>& type);

 private:
  void SyncExperience() const;

  platform::Late<Needs> _needs;

  platform::Weak<platform::Label> _heroNameText;
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<platform::Image> _heroLogo;
  platform::Weak<platform::Image> _heroBackground;
  platform::Weak<platform::Node> _availableArea;
  platform::Weak<platform::Node> _lockedArea;
  platform::Weak<VxTextTemplate> _heroLevelUnlockText;
  platform::Weak<platform::Label> _levelText;
  platform::Weak<VxTextTemplate> _expereinceText;
  platform::Weak<platform::Slider> _slider;
  platform::Weak<LibraryButtonController> _libraryButtonController;
  platform::Weak<PlayButtonController> _standardPlayButton;
  platform::Weak<PlayButtonController> _tournamentPlayButton;
};

}  // namespace client

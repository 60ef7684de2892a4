// Popups before a tournament's run.
#pragma once

#include <optional>

#include "client/ui/windows/choice_popup.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/scene/scenes.h"

namespace platform {
class Image;
}  // namespace platform

namespace client {

class HeroesData;
class HeroesVisualContext;
class PlayerProfileContext;
class TournamentContext;
class VarnholdResourceProvider;
class VxTextTemplate;

platform::Task<> ShowTournamentRulesPopup(ScenesController& scenes);
// Returns the hero for the new run. At first `startingHero` is selected. Absent if the player cancels.
platform::Task<std::optional<engine::HeroType>> ShowTournamentRestartPopup(ScenesController& scenes,
                                                                           engine::HeroType startingHero);

// Gives the scene its own selected hero, which doesn't change the engine's.
class HeroChoiceInstaller final : public platform::Installer {
 public:
  void InstallBindings(platform::Scope& scope) override;
};

// Visible while the scene's selected hero is locked. Says at which level the hero is unlocked.
class LockedHeroNotice final : public platform::Component {
 public:
  struct Needs {
    const HeroesData& Heroes;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  // Returns whether the hero is unlocked.
  bool Sync(engine::HeroType hero) const;

 private:
  platform::Late<Needs> _needs;
};

class TournamentRestartPopup final : public ChoicePopup {
 public:
  struct Needs {
    HeroesVisualContext& ShownHero;
    const TournamentContext& Tournament;
    const PlayerProfileContext& Profile;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<std::optional<engine::HeroType>> Converse(engine::HeroType startingHero);

  static void Describe(platform::Description<TournamentRestartPopup>& type);

 private:
  platform::Weak<platform::Image> _playersIcon;
  platform::Weak<platform::Image> _bestHeroImage;
  platform::Weak<VxTextTemplate> _highestScoreText;
  platform::Weak<LockedHeroNotice> _lockedHero;
  platform::Weak<platform::Button> _confirmButton;

  platform::Late<Needs> _needs;
};

// If the player accepts, shows the rules and requires a profile. If the player creates none, the invitation stays open.
class HeroUnlockedTournamentPopup final : public ChoicePopup {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    TournamentContext& Tournament;
    const PlayerProfileContext& Profile;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<bool> Converse(engine::HeroType hero);

  static void Describe(platform::Description<HeroUnlockedTournamentPopup>& type);

 private:
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<platform::Image> _heroBanner;
  platform::Weak<VxTextTemplate> _invitation;  // takes the hero's name

  platform::Late<Needs> _needs;
};

}  // namespace client

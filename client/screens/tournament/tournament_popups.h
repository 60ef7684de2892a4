// Popups before a tournament's run.
#pragma once

#include <optional>

#include "client/ui/windows/choice_popup.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/scene/scenes.h"

namespace platform {
class Image;
class Label;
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
  void Inject(const HeroesData& heroesData) { _heroesData = heroesData; }
  // Returns whether the hero is unlocked.
  bool Sync(engine::HeroType hero) const;

 private:
  platform::Ptr<const HeroesData> _heroesData;
};

class TournamentRestartPopup final : public ChoicePopup {
 public:
  void Inject(HeroesVisualContext& heroesVisualContext, const TournamentContext& tournamentContext,
              const PlayerProfileContext& playerProfileContext);
  platform::Task<std::optional<engine::HeroType>> Converse(engine::HeroType startingHero);

  static void Describe(platform::Description<TournamentRestartPopup>& type);

 private:
  platform::Weak<platform::Image> _playersIcon;
  platform::Weak<platform::Image> _bestHeroImage;
  platform::Weak<VxTextTemplate> _highestScoreText;
  platform::Weak<LockedHeroNotice> _lockedHero;
  platform::Weak<platform::Button> _confirmButton;

  platform::Ptr<HeroesVisualContext> _heroesVisualContext;
  platform::Ptr<const TournamentContext> _tournamentContext;
  platform::Ptr<const PlayerProfileContext> _playerProfileContext;
};

// If the player accepts, shows the rules and requires a profile. If the player creates none, the invitation stays open.
class HeroUnlockedTournamentPopup final : public ChoicePopup {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, TournamentContext& tournamentContext,
              const PlayerProfileContext& playerProfileContext, ScenesController& scenes);
  platform::Task<bool> Converse(engine::HeroType hero);

  static void Describe(platform::Description<HeroUnlockedTournamentPopup>& type);

 private:
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<platform::Image> _heroBanner;
  platform::Weak<VxTextTemplate> _invitation;  // takes the hero's name

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<TournamentContext> _tournamentContext;
  platform::Ptr<const PlayerProfileContext> _playerProfileContext;
  platform::Ptr<ScenesController> _scenesController;
};

}  // namespace client

// The popups on the way into a tournament.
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
// The hero to start again with, beginning at that one; none if the player thinks better of it.
platform::Task<std::optional<engine::HeroType>> ShowTournamentRestartPopup(ScenesController& scenes,
                                                                           engine::HeroType startingHero);

// Gives its scene a choice of hero of its own, which the engine doesn't hear of.
class HeroChoiceInstaller final : public platform::Installer {
 public:
  void InstallBindings(platform::Scope& scope) override;
};

// Shows itself while the scene's chosen hero is locked, and says at which level they join.
class LockedHeroNotice final : public platform::Component {
 public:
  void Inject(const HeroesData& heroesData) { _heroesData = heroesData; }
  // Whether that hero may play.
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

// Whoever accepts is shown the rules, and has to have a profile. Without one the invitation stays.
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

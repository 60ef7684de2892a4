/*
 * Runs the conversations that come before a tournament run: the rules, the choice of a hero for a
 * restart, and the invitation after a hero is unlocked. Each Show function opens a popup by its
 * scene name, and its task yields the popup's answer. The restart popup keeps its choice in a hero
 * context of the scene, which starts from the player's selected hero, and lets the locked notice
 * decide whether the choice can be confirmed.
 */
#include "client/screens/tournament/tournament_popups.h"

#include "client/contracts/screens/tournament_screens.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/account/player_profile_context.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/heroes/locked_hero.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;
using engine::HeroType;

namespace {
constexpr std::size_t YesChoice = 0;  // all other choices mean no
}

void HeroChoiceInstaller::InstallBindings(Scope& scope) {
  HeroesVisualContext::CreateAndInstall(scope, {.InitialHero = scope.Get<HeroesData>().SelectedHero().Value()});
}

// The node must also carry the text template. Its text is set even for an unlocked hero, when the
// node is hidden.
bool LockedHeroNotice::Sync(HeroType hero) const {
  const HeroesData::Model model = _needs->Heroes.HeroVisualModels().At(hero);
  const bool isUnlocked = model->IsUnLocked().Data().Value();
  GetNode().SetActive(!isUnlocked);
  ShowWhenHeroJoins(*GetNode().Get<VxTextTemplate>(), *model);
  return isUnlocked;
}

void TournamentRestartPopup::Describe(Description<TournamentRestartPopup>& type) {
  using Self = TournamentRestartPopup;
  type.Base<ChoicePopup>()
      .Members<&Self::_playersIcon, &Self::_bestHeroImage, &Self::_highestScoreText, &Self::_lockedHero,
               &Self::_confirmButton>();
}

Task<std::optional<HeroType>> TournamentRestartPopup::Converse(HeroType startingHero) {
  const auto profile = _needs->Profile.ProfileData().Value();
  // Without a profile or an icon, the picture set in the scene remains.
  if (profile && !profile->Icon.empty()) _playersIcon->SetPicture(profile->Icon);
  const auto ownRow = _needs->Tournament.TournamentData().Value()->MyRow();
  _bestHeroImage->SetEnabled(static_cast<bool>(ownRow));
  if (ownRow) _bestHeroImage->SetPicture(ownRow->HeroImage);
  // Takes the better of the two known scores. A missing one from the tournament counts as 0, so
  // 120 offline and none there gives 120.
  _highestScoreText->SetParams(std::max(_needs->Tournament.TournamentOfflineData().Value()->HighestScore().Value(),
                                        _needs->Tournament.GetHighestScore().value_or(0)));

  // Set before the subscription, so that the notice and the confirm button are judged by the
  // starting hero and not by the scene's initial one.
  _needs->ShownHero.ChangeToVisualHero(startingHero);
  const auto& hero = _needs->ShownHero.VisualSelectedHero();
  // Must live until the player has chosen. While a locked hero is shown, the confirm button can't
  // be pressed.
  const Subscription following =
      hero.Subscribe([this](HeroType shown) { _confirmButton->SetInteractable(_lockedHero->Sync(shown)); });
  if (co_await NextChoice() != YesChoice) co_return std::nullopt;
  // Read only after the choice, so this is the hero shown last, not necessarily the starting one.
  co_return hero.Value();
}

void HeroUnlockedTournamentPopup::Describe(Description<HeroUnlockedTournamentPopup>& type) {
  using Self = HeroUnlockedTournamentPopup;
  type.Base<ChoicePopup>().Members<&Self::_heroImage, &Self::_heroBanner, &Self::_invitation>();
}

Task<bool> HeroUnlockedTournamentPopup::Converse(HeroType hero) {
  _heroImage->SetPicture(_needs->Resources.GetHero(hero).Sprite());
  _heroBanner->SetPicture(_needs->Resources.GetHero(hero).HeroLogo());
  _invitation->SetParams(_needs->Resources.GetHero(hero).Name());
  const auto isRegistered = _needs->Profile.HasRealServerProfile();
  // If the player accepts but leaves the registration, the loop waits for the next choice.
  // Accepting again repeats the refresh and the rules, and any other choice returns false. A
  // player who is already registered gets true right after the rules.
  while (co_await NextChoice() == YesChoice) {
    // A failed refresh ends the invitation instead of waiting for another choice.
    if (!co_await _needs->Tournament.RefreshTournamentData(/*withLoadingScreen=*/true,
                                                           /*withInternetFailedToast=*/true))
      break;
    co_await ShowTournamentRulesPopup(_needs->Scenes);
    if (!isRegistered.Value()) co_await ShowRegistrationPopup(_needs->Scenes, /*showWelcomeToTournamentTitle=*/true);
    if (isRegistered.Value()) co_return true;
  }
  co_return false;
}

Task<> ShowTournamentRulesPopup(ScenesController& scenes) {
  return ShowChoicePopup<NoticePopup>(scenes, "TournamentInfoPopup");
}

Task<std::optional<HeroType>> ShowTournamentRestartPopup(ScenesController& scenes, HeroType startingHero) {
  return ShowChoicePopup<TournamentRestartPopup>(scenes, "TournamentRestartPopup", startingHero);
}

Task<bool> ShowHeroUnlockedTournament(ScenesController& scenes, HeroType hero) {
  return ShowChoicePopup<HeroUnlockedTournamentPopup>(scenes, "HeroUnlockedTournament", hero);
}

}  // namespace client

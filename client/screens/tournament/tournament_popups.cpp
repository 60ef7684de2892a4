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

bool LockedHeroNotice::Sync(HeroType hero) const {
  const HeroesData::Model model = _heroesData->HeroVisualModels().At(hero);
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

void TournamentRestartPopup::Inject(HeroesVisualContext& heroesVisualContext,
                                    const TournamentContext& tournamentContext,
                                    const PlayerProfileContext& playerProfileContext) {
  _heroesVisualContext = heroesVisualContext;
  _tournamentContext = tournamentContext;
  _playerProfileContext = playerProfileContext;
}

Task<std::optional<HeroType>> TournamentRestartPopup::Converse(HeroType startingHero) {
  const auto profile = _playerProfileContext->ProfileData().Value();
  if (profile && !profile->Icon.empty()) _playersIcon->SetPicture(profile->Icon);
  const auto ownRow = _tournamentContext->TournamentData().Value()->MyRow();
  _bestHeroImage->SetEnabled(static_cast<bool>(ownRow));
  if (ownRow) _bestHeroImage->SetPicture(ownRow->HeroImage);
  _highestScoreText->SetParams(std::max(_tournamentContext->TournamentOfflineData().Value()->HighestScore().Value(),
                                        _tournamentContext->GetHighestScore().value_or(0)));

  _heroesVisualContext->ChangeToVisualHero(startingHero);
  const auto& hero = _heroesVisualContext->VisualSelectedHero();
  const Subscription following =
      hero.Subscribe([this](HeroType shown) { _confirmButton->SetInteractable(_lockedHero->Sync(shown)); });
  if (co_await NextChoice() != YesChoice) co_return std::nullopt;
  co_return hero.Value();
}

void HeroUnlockedTournamentPopup::Describe(Description<HeroUnlockedTournamentPopup>& type) {
  using Self = HeroUnlockedTournamentPopup;
  type.Base<ChoicePopup>().Members<&Self::_heroImage, &Self::_heroBanner, &Self::_invitation>();
}

void HeroUnlockedTournamentPopup::Inject(const VarnholdResourceProvider& resourceProvider,
                                         TournamentContext& tournamentContext,
                                         const PlayerProfileContext& playerProfileContext, ScenesController& scenes) {
  _resourceProvider = resourceProvider;
  _tournamentContext = tournamentContext;
  _playerProfileContext = playerProfileContext;
  _scenesController = scenes;
}

Task<bool> HeroUnlockedTournamentPopup::Converse(HeroType hero) {
  _heroImage->SetPicture(_resourceProvider->GetHero(hero).Sprite());
  _heroBanner->SetPicture(_resourceProvider->GetHero(hero).HeroLogo());
  _invitation->SetParams(_resourceProvider->GetHero(hero).Name());
  const auto isRegistered = _playerProfileContext->HasRealServerProfile();
  while (co_await NextChoice() == YesChoice) {
    if (!co_await _tournamentContext->RefreshTournamentData(/*withLoadingScreen=*/true,
                                                            /*withInternetFailedToast=*/true))
      break;
    co_await ShowTournamentRulesPopup(*_scenesController);
    if (!isRegistered.Value())
      co_await ShowRegistrationPopup(*_scenesController, /*showWelcomeToTournamentTitle=*/true);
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

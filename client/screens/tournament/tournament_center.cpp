/*
 * Shows the tournament scene, as a tab or as a popup, and picks which of its pages the player
 * sees. The scene controller decides first between the locked page, the page for a missing
 * connection and the tournament itself. The tournament page then listens to the tournament context
 * and the selected hero, and works out its buttons afresh from the player's run when either
 * changes. The buttons that lead to a run hand over to the entry object, which closes this scene.
 * The small components at the end open the popup or switch a node by the kind of run.
 */
#include "client/screens/tournament/tournament_center.h"

#include "client/contracts/screens/tournament_screens.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/screens/modifiers/world_modifiers.h"
#include "client/screens/tournament/tournament_entry.h"
#include "client/screens/tournament/tournament_popups.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/leaderboard/leaderboard.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/text.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/time_texts.h"
#include "engine/config/online/tournament_config.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/player_dto.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;
using CenterPage = TournamentCenterPage;
using CenterScene = TournamentCenterPageSceneController;

namespace {

// Waits only until the scene is shown, not until Open has finished. Open may be busy with a
// refresh for a while, and the player can close the scene meanwhile, so the caller must already be
// free to wait for the unload.
Task<> OpenCenter(ScenesController& scenes, SceneName scene, engine::HeroType hero, bool refresh) {
  const auto center = co_await ShowSceneAs<CenterScene>(scenes, scene);
  center->Open(scene, hero, refresh).Forget();
}

}  // namespace

void CenterPage::Describe(Description<CenterPage>& type) {
  type.Members<&CenterPage::_views, &CenterPage::_tournamentTimerText, &CenterPage::_modifiers, &CenterPage::_prizes,
               &CenterPage::_leaderboard, &CenterPage::_heroScrollArea, &CenterPage::_lockedHero, &CenterPage::_aimText,
               &CenterPage::_currentRunStageText, &CenterPage::_infoButton, &CenterPage::_leaderBoardButton,
               &CenterPage::_modifiersButton, &CenterPage::_joinButton, &CenterPage::_playButton,
               &CenterPage::_continueButton, &CenterPage::_returnButton, &CenterPage::_restartButton>();
}

// Call it once per page: each call adds another set of handlers, so after a second one a single
// tap would act twice. The handlers capture the page, which is why their subscriptions end with
// it.
void CenterPage::Open() {
  GetNode().SetActive(true);
  const Guid& world = _needs->Resources.GetTournamentConfig().Data().TournamentGlobalMetadata.TournamentWorldId;
  _aimText->SetParams(_needs->Resources.GetWorld(world).TargetStagesToComplete);
  const auto onTap = [this](Button& button, auto action) { button.Clicked.Add(action).AddTo(UntilDestroyed()); };
  onTap(*_infoButton, [this] { ShowTournamentRulesPopup(_needs->Scenes).Forget(); });
  onTap(*_leaderBoardButton, [this] { SetViewType(ViewType::LeaderBoard); });
  onTap(*_modifiersButton, [this] { SetViewType(ViewType::Modifiers); });
  // The three buttons differ only in when ShowWaysIn offers them. Play works out the hero itself.
  for (const auto& button : {_joinButton, _playButton, _continueButton}) onTap(*button, [this] { Play(); });
  onTap(*_returnButton, [this] { _needs->Entry.CloseCentre().Forget(); });
  onTap(*_restartButton, [this] { _needs->Entry.Restart().Forget(); });

  _needs->Tournament.TournamentData()
      .Subscribe([this](const Ref<const TournamentHeroData>& tournament) { ShowTournament(*tournament); })
      .AddTo(UntilDestroyed());
  // Updates the buttons, because without a connection there is no new tournament, and the old one's run can't be
  // continued.
  _needs->Tournament.TournamentEnded().Subscribe([this] { ShowWaysIn(); }).AddTo(UntilDestroyed());
  // The newly selected hero may be locked, which takes away the join or play button.
  _needs->ShownHero.VisualSelectedHero().Subscribe([this](engine::HeroType) { ShowWaysIn(); }).AddTo(UntilDestroyed());
  _needs->Tournament.TournamentOfflineData()
      .Subscribe([this](const TournamentContext::Countdown& countdown) {
        // The assignment replaces the subscription to the former countdown, so that two countdowns
        // don't write to the same text. The callback captures the weak text instead of the page
        // and checks it before use.
        _countdown =
            countdown->SecondsToNextTournament().Subscribe([text = _tournamentTimerText](std::int32_t seconds) {
              if (text) text->SetParams(GetTimeSpanString(TimeSpan::FromSeconds(seconds)));
            });
      })
      .AddTo(UntilDestroyed());
}

// Runs for each tournament that the context publishes, and so also moves a player who is looking
// at the modifiers back to the leaderboard or the view for those who haven't joined.
void CenterPage::ShowTournament(const TournamentHeroData& tournament) {
  const bool hasJoined = tournament.TournamentBracketSignedType == TournamentBracketSignedType::PostSigned;
  SetViewType(hasJoined ? ViewType::LeaderBoard : ViewType::PreSigned);
  _modifiers->Show(DescribeModifiers(tournament.Modifiers));
  ShowPrizes(tournament);
  _leaderboard->Show(tournament.TournamentPlayerRowModels);
  ShowWaysIn();
}

void CenterPage::ShowPrizes(const TournamentHeroData& tournament) const {
  std::size_t rank = 0;
  // Tiles are matched to ranks by their order alone, from 0. Inactive ones must be included:
  // otherwise a tile hidden by an earlier call would be skipped, and those after it would show the
  // prize of a better rank.
  for (const Ptr<RewardItemDisplay> tile : _prizes->GetAllInChildren<RewardItemDisplay>(Inactive::Include)) {
    // With rewards for 2 ranks and 3 tiles, ranks 0 and 1 are shown, while rank 2 hides its tile's
    // parent and logs. An empty reward list counts as no prize.
    const bool hasPrize = rank < tournament.RewardPerRank.size() && !tournament.RewardPerRank[rank].empty();
    tile->GetNode().Parent()->SetActive(hasPrize);
    if (hasPrize) {
      const RewardPackType pack = GetRewardPackTypeByRank(static_cast<std::int32_t>(rank));
      tile->Show(ToClientRewards(tournament.RewardPerRank[rank], _needs->Resources),
                 {.AlreadySetInData = false, .RewardPackType = pack})
          .Forget();
      tile->LetterForVellum();
    } else {
      CrashlyticsBridge::LogException("tried to show tournament prejoined rewards but there are none");
    }
    ++rank;
  }
}

void CenterPage::SetViewType(ViewType viewType) const {
  _views->SetInteger("StateAnimator", static_cast<std::int32_t>(viewType));
}

// Without a run, a player who has joined gets Play, and one who hasn't gets Join, both only for an
// unlocked hero. A joined player with a valid run gets Restart and either Return, if a tournament
// run is being played, or Continue. If that run has expired, only Restart is left.
void CenterPage::ShowWaysIn() const {
  const auto run = FindTournamentRun(_needs->PlayerData);
  const auto runsTournament = run ? FindTournamentEnrichment(run->Enrichments) : nullptr;
  // Measured against the end time stored in the run itself, so a run left over from an earlier
  // tournament isn't valid in the present one.
  const bool hasValidRun = runsTournament && GetTournamentTimeLeft(_needs->Clock, runsTournament->EndTimeUtc);
  const bool hasJoined = _needs->Tournament.TournamentData().Value()->TournamentBracketSignedType ==
                         TournamentBracketSignedType::PostSigned;
  const bool choosesHero = !run || !hasJoined;
  // Sync also shows or hides the locked notice, so it must be called even when a run exists and
  // the result affects no button. The hero is then the run's, not the selected one.
  const bool mayPlay =
      _lockedHero->Sync(choosesHero ? _needs->ShownHero.VisualSelectedHero().Value() : run->SelectedHeroType);

  _heroScrollArea->SetActive(choosesHero);
  _currentRunStageText->GetNode().SetActive(hasValidRun);
  // The text names the stage being played: after 4 completed stages of 20 it receives 5 and 20.
  if (run) _currentRunStageText->SetParams(run->AmountOfStagesCompleted + 1, run->MaxStage);
  _joinButton->GetNode().SetActive(mayPlay && !hasJoined);
  _playButton->GetNode().SetActive(mayPlay && hasJoined && !run);
  _continueButton->GetNode().SetActive(hasJoined && hasValidRun && !_needs->GameData.IsInTournament());
  _returnButton->GetNode().SetActive(hasJoined && hasValidRun && _needs->GameData.IsInTournament());
  _restartButton->GetNode().SetActive(hasJoined && run);
}

// An active scroll area means that ShowWaysIn let the player choose a hero. Otherwise the hero is
// fixed by the run that it found.
void CenterPage::Play() const {
  const engine::HeroType hero = _heroScrollArea->IsActive() ? _needs->ShownHero.VisualSelectedHero().Value()
                                                            : FindTournamentRun(_needs->PlayerData)->SelectedHeroType;
  _needs->Entry.Play(hero).Forget();
}

void CenterScene::Describe(Description<CenterScene>& type) {
  type.Base<SceneController>()
      .Members<&CenterScene::_lockedPage, &CenterScene::_reachLevelToUnlockText, &CenterScene::_noInternetPage,
               &CenterScene::_page, &CenterScene::_closeButton>();
}

Task<> CenterScene::Open(SceneName scene, engine::HeroType hero, bool refresh) {
  // Connected before anything else, so that the player can also leave the locked page or close the
  // scene during the refresh.
  _closeButton->Clicked.Add([this, scene] { _needs->Scenes.UnloadScene(scene, /*logError=*/false).Forget(); })
      .AddTo(UntilDestroyed());
  if (!_needs->Tournament.IsFeatureUnlocked().Value()) {
    _needs->TopBar
        .ShowPlayerLevelWithProgressBar(*this, {TopBarItemType::PlayerLevel}, SettingsIcon::Hidden,
                                        /*isInTutorial=*/false)
        .AddTo(UntilDestroyed());
    _lockedPage->SetActive(true);
    _reachLevelToUnlockText->SetParams(_needs->Tournament.GetTournamentUnlockLevelNumber());
    co_return;
  }
  _needs->TopBar.HideAll(*this).AddTo(UntilDestroyed());
  // Must precede the opening of the page, whose buttons depend on the selected hero.
  _needs->ShownHero.ChangeToVisualHero(hero);
  const bool isPopup = scene == SceneConsts::TournamentLeaderboard;
  const auto hasStandings = [this] { return static_cast<bool>(_needs->Tournament.TournamentData().Value()); };
  // Standings already in memory count as fresh if the caller asked for no refresh. If there are
  // none, they are requested after all.
  bool isFresh = !refresh && hasStandings();
  if (!refresh && !isFresh) CrashlyticsBridge::LogException("Tournament data is null");
  if (!isFresh) {
    isFresh = co_await _needs->Tournament.RefreshTournamentData(/*withLoadingScreen=*/true,
                                                                /*withInternetFailedToast=*/isPopup);
  }
  // The player may have closed the scene during the refresh, and its nodes must not be touched
  // then.
  if (IsDestroyed()) co_return;
  // After a failed refresh only the popup falls back on old standings. The tab shows the page for
  // a missing connection even if there are some.
  const bool isOffline = !isFresh && isPopup && hasStandings();
  if (isOffline) CrashlyticsBridge::Log("Using Offline Tournament Data to show leaderboard window");
  isFresh || isOffline ? _page->Open() : _noInternetPage->SetActive(true);
}

Task<> TournamentCenterTab::Show() {
  return OpenCenter(_needs.Scenes, Scene(), GameDataController::Instance().Value()->CurrentHero(),
                    /*refresh=*/true);
}

// Ends when the popup has been closed, so a caller can continue with whatever lies below it.
Task<> ShowTournamentLeaderboard(ScenesController& scenes, engine::HeroType hero, bool refresh) {
  co_await OpenCenter(scenes, SceneConsts::TournamentLeaderboard, hero, refresh);
  co_await scenes.WaitUntilSceneIsUnloaded(SceneConsts::TournamentLeaderboard);
}

void TournamentLeaderboardButton::Awake() {
  GetNode()
      .Get<Button>()
      ->Clicked
      .Add([this] {
        ShowTournamentLeaderboard(_needs->Scenes, _needs->GameData.CurrentHero(), /*refresh=*/true).Forget();
      })
      .AddTo(UntilDestroyed());
}

void ShowWhenInTournament::Describe(Description<ShowWhenInTournament>& type) {
  type.Members<&ShowWhenInTournament::_invert>();
}

// Decided once, when the node awakes. In a tournament run, `_invert` = false gives true != false,
// so the node is shown; `_invert` = true gives true != true, so it is hidden.
void ShowWhenInTournament::Awake() { GetNode().SetActive(_needs->GameData.IsInTournament() != _invert); }

}  // namespace client

/*
 * Fills the page of one hero and keeps it current through subscriptions that last until the page
 * is disabled. Names and pictures are set once for each call, while the lock state and the
 * player's experience are followed as they change. Both play buttons get the same hero and look
 * after their own state.
 */
#include "client/screens/heroes/hero_page.h"

#include "client/infra/content/assets/world_assets.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/heroes/play_button.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/library_button.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void HeroPageController::Describe(Description<HeroPageController>& type) {
  type.Members<&HeroPageController::_heroNameText, &HeroPageController::_heroImage, &HeroPageController::_heroLogo,
               &HeroPageController::_heroBackground, &HeroPageController::_availableArea,
               &HeroPageController::_lockedArea, &HeroPageController::_heroLevelUnlockText,
               &HeroPageController::_levelText, &HeroPageController::_expereinceText, &HeroPageController::_slider,
               &HeroPageController::_libraryButtonController, &HeroPageController::_standardPlayButton,
               &HeroPageController::_tournamentPlayButton>();
}

void HeroPageController::Show(engine::HeroType hero) {
  // Disabling the node ends the subscriptions made for the former hero. Without this, a second
  // call would leave them running, and the old hero's lock state could still switch the areas.
  Hide();
  GetNode().SetActive(true);
  HeroVisualModel& model = *_needs->Heroes.HeroVisualModels().At(hero);
  _heroNameText->SetText(model.HeroAsset.Name());
  _heroImage->SetPicture(model.HeroAsset.Sprite());
  _heroLogo->SetPicture(model.HeroAsset.HeroLogo());
  _heroBackground->SetPicture(model.HeroAsset.BackgroundSprite());
  // The index counts from zero: an index of 4 is shown as level 5.
  _heroLevelUnlockText->SetParams(model.LevelToUnlockIndex + 1);
  _libraryButtonController->SetHero(hero).Forget();
  _standardPlayButton->SetHero(hero);
  _tournamentPlayButton->SetHero(hero);

  model.IsUnLocked()
      .Visual()
      .Subscribe([this](bool isUnlocked) {
        _availableArea->SetActive(isUnlocked);
        _lockedArea->SetActive(!isUnlocked);
      })
      .AddTo(UntilDisabled());
  // Three values feed the same texts and bar, so a change in one of them runs the whole sync,
  // which reads all three afresh.
  MergeWithoutReturnValue(_needs->PlayerData.PlayerLevelIndex().Visual(),
                          _needs->PlayerData.PlayerExperience().Visual(),
                          _needs->PlayerData.PlayerExperienceToLevelUp().Visual())
      .Subscribe([this] { SyncExperience(); })
      .AddTo(UntilDisabled());
  // Not awaited: the tournament button redraws itself when new tournament data arrives.
  _needs->Tournament.RefreshTournamentData(/*withLoadingScreen=*/false, /*withInternetFailedToast=*/false).Forget();
}

void HeroPageController::SyncExperience() const {
  const std::int64_t experience = _needs->PlayerData.PlayerExperience().Visual().Value();
  const std::int64_t needed = _needs->PlayerData.PlayerExperienceToLevelUp().Visual().Value();
  _levelText->SetText(std::to_string(_needs->PlayerData.PlayerLevelIndex().Visual().Value() + 1));
  _expereinceText->SetParams(experience, needed);
  // The casts keep the fraction: 30 of 120 gives 0.25, where integer division would give 0.
  _slider->SetValue(static_cast<float>(experience) / static_cast<float>(needed));
}

}  // namespace client

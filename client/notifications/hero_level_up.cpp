#include "client/notifications/hero_level_up.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/screens/hero_level_up.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/reporting/analytics_manager.h"
#include "client/screens/account/rate_us_popup.h"
#include "client/screens/hero_unlocked/hero_unlocked.h"
#include "client/state/heroes/heroes_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/data/player_pref_field.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/responses/claim_responses.h"
#include "engine/model/notifications/progress.h"
#include "platform/async/application.h"

namespace client {
namespace {

// Set from the level-up that unlocks a hero until the hero has been presented.
constexpr StoredKey HasHeroUnlocked = OfPlayer("HasHeroUnlocked");

class HeroUnlockClientNotification final : public IImmediateNotification {
 public:
  explicit HeroUnlockClientNotification(const HeroesData& heroesData) : _heroesData(heroesData) {}

  platform::Task<bool> Handle(ScenesController& scenesController, InputState) override {
    co_await ShowHeroUnlocked(scenesController, _heroesData.GetHighestUnlockedHero());
    // Not cleared earlier, because the game may be closed while this popup or others before it are open.
    PlayerPrefUtil::SetBoolean(HasHeroUnlocked, false);
    co_return true;
  }

 private:
  const HeroesData& _heroesData;
};

}  // namespace

using LevelUpHandler = HeroLevelUpNotificationHandler;

void LevelUpHandler::Initialize() {
  _needs.Notifications.ClaimableNotifications()
      .ObserveAddIncludeCurrent([this](const auto& added) {
        if (!_isDelayed && platform::Is<engine::HeroLevelUpNotification>(*added.Value)) ShowNewLevelUps().Forget();
      })
      .AddTo(_disposables);
  _needs.Scenes.OpenedScenesIndex()
      .ObserveAdd()
      .Subscribe([this](const auto& opened) {
        if (opened.Value == SceneConsts::HeroCenter || opened.Value == SceneConsts::TournamentCenter)
          QueueHeroUnlockedPopup();
      })
      .AddTo(_disposables);
  QueueHeroUnlockedPopup();
}

void LevelUpHandler::DelayHeroLevelUpNotification() {
  _isDelayed = true;
  _isDelayingDisplay.Set(true);
}

// Level-ups stay in the container until the engine has paid them.
LevelUpHandler::LevelUps LevelUpHandler::Collected() const {
  LevelUps levelUps;
  for (const auto& [id, notification] : _needs.Notifications.ClaimableNotifications()) {
    if (const auto levelUp = notification.As<engine::HeroLevelUpNotification>()) levelUps.push_back(levelUp);
  }
  return levelUps;
}

std::optional<HeroLevelUpProgressModel> LevelUpHandler::TryGetHeroLevelUpProgressModel() const {
  return HeroLevelUpProgressModel::Create(_needs.Resources, _needs.Unlocks, _needs.Grants, Collected());
}

// Waits for a frame, so that all level-ups of one answer are shown together.
platform::Task<> LevelUpHandler::ShowNewLevelUps() {
  co_await platform::Application::Loop().NextFrame(platform::Lifetime::Current()->Token());
  co_await TryShowHeroLevelUpNotification(/*checkIsDelayed=*/true);
}

platform::Task<> LevelUpHandler::TryShowHeroLevelUpNotification(bool checkIsDelayed) {
  if (_isDelayed && checkIsDelayed) co_return;
  const platform::Hold turn = co_await _displayGate.Acquire();
  const LevelUps levelUps = Collected();
  if (levelUps.empty() || platform::Lifetime::Current()->IsClosed()) co_return;

  // Ends the delay before the celebration, so that the tabs which the level has unlocked appear at the same time.
  _isDelayingDisplay.Set(false);
  platform::Hold currencies = HoldShownValues(_needs.PlayerData.HardCurrency(), _needs.PlayerData.SoftCurrency());
  const bool didTakeDoubleReward = co_await ShowScreen();
  co_await Acknowledge(levelUps);
  currencies.Dispose();
  co_await _needs.RateUs.TryShow();
  _needs.Analytics.OnPlayerLevelUp(didTakeDoubleReward);
}

platform::Task<bool> LevelUpHandler::ShowScreen() {
  try {
    const HeroLevelUpProgressModel model = TryGetHeroLevelUpProgressModel().value();
    if (model.HasNewHeroUnlocked) PlayerPrefUtil::SetBoolean(HasHeroUnlocked, true);
    co_return co_await ShowHeroLevelUp(_needs.Scenes, model);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  co_return false;
}

platform::Task<> LevelUpHandler::Acknowledge(LevelUps levelUps) {
  platform::Ref<engine::ClaimLevelUpNotificationResponse> last;
  for (const auto& levelUp : levelUps) {
    last = co_await _needs.MetaBridge.AcknowledgeHeroLevelUp(*levelUp);
    _needs.Notifications.RemoveNotification(levelUp->Id);
  }
  ApplyPlayer(*last, _needs.PlayerData);
}

// If a level-up still has to be shown, waits for it, because it sets the flag again.
void LevelUpHandler::QueueHeroUnlockedPopup() {
  if (!PlayerPrefUtil::GetBoolean(HasHeroUnlocked, false) || !Collected().empty()) return;
  const auto presentsHero = [](const auto& waiting) { return platform::Is<HeroUnlockClientNotification>(*waiting); };
  if (std::ranges::any_of(_needs.Notifications.ImmediateNotifications(), presentsHero)) return;
  _needs.Notifications.AddImmediateNotification(platform::Make<HeroUnlockClientNotification>(_needs.Heroes));
}

}  // namespace client

/*
 * Spreads an engine answer over the properties that screens watch. SetNewPlayerData sets the
 * player's id first, then progress and level, then calls the observers, then sets the open run and
 * currencies, and sets the whole answer last. Checks of the shown values are collected on the way
 * and run at the end or when the caller disposes the result. Records point into the answer instead
 * of copying it.
 */
#include "client/integration/mirrors/player_data.h"

#include <fmt/core.h>

#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_observer.h"
#include "client/utils/extensions/entity_extensions.h"
#include "engine/dto/player_dto.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/reactive/await.h"
#include "platform/text/localization.h"

namespace client {

using engine::MetaGameResourceType;
using platform::Ref;

namespace {

// The result keeps the whole answer in memory. Absent if the answer doesn't have this part.
template <class T>
Ref<const T> PartOf(const engine::PlayerDTO& player, const T* part) {
  return part ? Ref<const T>(&player, part) : nullptr;
}

}  // namespace

PlayerDataController::PlayerDataController(const VarnholdResourceProvider& resourceProvider)
    : _resourceProvider(resourceProvider) {
  // The hold is the class's last member, so it is destroyed first and the handler can't run on
  // properties that are already gone.
  _languageChanges = platform::TheLocalization().Localized.Add([this] {
    if (!_lastPlayerDto.Value()) return;
    // The whole answer is announced last here too, as in SetNewPlayerData.
    _dailyQuests.ForceNotify();
    _lastPlayerDto.ForceNotify();
  });
}

bool PlayerDataController::CanPay(MetaGameResourceType resourceType, std::int64_t value) const {
  // The exact amount is enough: with 50 florins, a price of 50 can be paid and 51 can't.
  if (resourceType == MetaGameResourceType::SoftCurrency) return _softCurrency.Data().Value() >= value;
  if (resourceType == MetaGameResourceType::HardCurrency) return _hardCurrency.Data().Value() >= value;
  platform::Log::Error(fmt::format("Unable to check for CanPay for {0}", platform::ToString(resourceType)));
  return false;
}

std::int64_t PlayerDataController::RunNumber() const {
  // Needs a first answer, because progress is absent before it. The count is widened before 1 is
  // added, so the sum can't overflow 32 bits. After 4 games played, the result is 5.
  return std::int64_t{_progress.Value()->StatisticsTracker.GamesPlayed} + 1;
}

platform::Task<bool> PlayerDataController::IsFirstTimePlaying() {
  // There may be no GameDataController outside a run, so its instance is read only after this
  // wait.
  co_await platform::Application::Loop().WaitUntil(GameDataController::IsInGame);
  const bool hasClearedAStage = GameDataController::Instance().Value()->BestStageIndex().has_value();
  co_return !hasClearedAStage && _selectedHero.Value() == engine::HeroType::StartingHero;
}

bool PlayerDataController::IsFirstAnswer() const {
  const Ref<const engine::PlayerDTO> last = _lastPlayerDto.Value();
  // Relies on the order in SetNewPlayerData, which sets the id first and the answer last. When
  // player B replaces player A, the last answer still has A's id in between, so this is true. Once
  // B's answer is stored, the ids match and it is false.
  return !last || last->PlayerId != _playerId.Value();
}

VisualValidation PlayerDataController::SetNewPlayerData(Ref<const engine::PlayerDTO> player, bool autoSetVisual) {
  VisualValidation result;
  VisualValidation atTheEnd;
  // Checks added here run when this method ends if autoSetVisual is true. Otherwise they go to the
  // caller with the result.
  VisualValidation& animatable = autoSetVisual ? atTheEnd : result;
  // Runs when the method is left, also by an exception. On the normal path that is after
  // LastPlayerDto has changed, so its subscribers have already reacted when the values are
  // checked.
  const platform::Hold validating([&atTheEnd] { atTheEnd.Dispose(); });

  _playerId.Set(player->PlayerId);
  _isPlayerAuthenticated.Set(player->PlayerId.value_or(platform::Guid()) != platform::Guid());
  SetProgress(*player);
  // Level and experience go into the result even if autoSetVisual is true, so the caller decides
  // when their shown values must catch up.
  result.Add(_playerExperienceToLevelUp.Validator());
  result.Add(_playerExperience.Validator());
  result.Add(_playerLevelIndex.Validator());

  for (IPlayerObserver* const observer : _observers) {
    observer->OnNewPlayer(*player);
    // Captures the pointer by value, because the check can run long after this loop. The observer
    // must still exist when the result is disposed.
    animatable.Add([observer] { observer->ValidateVisuals(); });
  }

  _activeGame.Set(PartOf(*player, GetCurrentActiveGame(player->GameRunsOverviewDto).Get()));
  _isSyncedWithFacebook.Set(player->IsSyncedWithFacebook);
  UpdateResources(player->Resources, animatable);
  _lastPlayerDto.Set(player);
  _didFinishFirstSetDataOnce = true;
  return result;
}

VisualValidation PlayerDataController::SetNewPlayerData(Ref<const engine::PlayerDTO> player,
                                                        Ref<const engine::GameDTO> gameDto, bool autoSetVisual) {
  // The player is copied and not moved, because its resources are needed again below for the run.
  VisualValidation result = SetNewPlayerData(player, autoSetVisual);
  const platform::Ptr<GameDataController> gameData = GameDataController::Instance().Value();
  if (gameDto && gameData) gameData->SetNewGameData(std::move(gameDto), player->Resources);
  return result;
}

VisualValidation PlayerDataController::ExternalUpdateResources(const engine::GameResourcesDTO& resources,
                                                               bool autoSetVisualCurrency) {
  VisualValidation result;
  UpdateResources(resources, result);
  // Runs the currency checks now instead of leaving them to the caller.
  if (autoSetVisualCurrency) result.Dispose();
  return result;
}

platform::Task<> PlayerDataController::AwaitPlayerDataLock() {
  return platform::WhenFalse(_lockNewPlayerData.OnSharedResourceAccessStatusChange());
}

void PlayerDataController::SetProgress(const engine::PlayerDTO& player) {
  _progress.Set(PartOf(player, &player.Progress));
  // Quests are optional in the answer. Without them the pointer is null, and PartOf makes the
  // record absent.
  _dailyQuests.Set(PartOf(player, player.DailyQuests ? &*player.DailyQuests : nullptr));
  _premiumShopDto.Set(PartOf(player, &player.PremiumShopDTO));
  _selectedHero.Set(player.SelectedHero);

  const engine::PlayerXpDTO& experience = player.Progress.PlayerXpData;
  _playerLevelIndex.SetData(experience.LevelIndex);
  _playerExperience.SetData(experience.Xp);
  _playerExperienceToLevelUp.SetData(_resourceProvider.GetPlayerLevelMaxExperience(experience.LevelIndex));
}

void PlayerDataController::UpdateResources(const engine::GameResourcesDTO& resources, VisualValidation& validation) {
  _hardCurrency.Validate();
  _softCurrency.SetData(resources.Resources.At(MetaGameResourceType::SoftCurrency));
  validation.Add(_softCurrency.Validator());
  _hardCurrency.SetData(resources.Resources.At(MetaGameResourceType::HardCurrency));
  validation.Add(_hardCurrency.Validator());
}

}  // namespace client

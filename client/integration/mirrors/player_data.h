// The player, as in the engine's last answer, with properties that can be watched. Screens read this and never ask the
// engine. Code that gets an answer must give it to ApplyPlayer (answers.h), or its player to SetNewPlayerData later.
// The application has one PlayerDataController.
//
// Before the first answer, numbers are 0 and records are absent. Records are new in each answer, so their properties
// always raise an event, even if nothing has changed. They also do so when the language changes, because screens build
// texts from them.
#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "client/integration/mirrors/visual_resource.h"
#include "platform/async/task.h"
#include "platform/core/guid.h"

namespace engine {
enum class HeroType : std::int32_t;
enum class MetaGameResourceType : std::int32_t;
struct GameDTO;
struct GameProgressDTO;
struct GameResourcesDTO;
struct GameRunOverviewDTO;
struct PlayerDTO;
struct PremiumShopDTO;
struct QuestsDTO;
}  // namespace engine

namespace client {

class IPlayerObserver;
class VarnholdResourceProvider;

class PlayerDataController {
 public:
  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;
  template <class T>
  using Record = Property<platform::Ref<const T>>;

  explicit PlayerDataController(const VarnholdResourceProvider& resourceProvider);
  // The observers are injected after construction, because most of them use this class.
  void Inject(std::span<IPlayerObserver* const> observers) { _observers = observers; }

  const Property<std::optional<platform::Guid>>& PlayerId() const { return _playerId; }
  // Whether the server knows the player.
  const Property<bool>& IsPlayerAuthenticated() const { return _isPlayerAuthenticated; }
  const Property<bool>& IsSyncedWithFacebook() const { return _isSyncedWithFacebook; }
  const Property<engine::HeroType>& SelectedHero() const { return _selectedHero; }
  const Record<engine::GameProgressDTO>& Progress() const { return _progress; }
  // The number of the open run, or of the next one if none is open. Counts all runs of the player, from 1.
  std::int64_t RunNumber() const;
  // Absent until the player has unlocked them.
  const Record<engine::QuestsDTO>& Quests() const { return _dailyQuests; }
  const Record<engine::PremiumShopDTO>& PremiumShopDto() const { return _premiumShopDto; }
  // Absent if no run is open.
  const Record<engine::GameRunOverviewDTO>& ActiveGame() const { return _activeGame; }
  // Updated last: when it changes, all other properties are up to date.
  const Record<engine::PlayerDTO>& LastPlayerDto() const { return _lastPlayerDto; }
  bool DidFinishFirstSetDataOnce() const { return _didFinishFirstSetDataOnce; }
  // True while a player's first answer is being applied: at the start, and when another player's save is taken over.
  // What the answer contains isn't new to that player.
  bool IsFirstAnswer() const;

  VisualResource<std::int64_t>& SoftCurrency() { return _softCurrency; }          // florins
  VisualResource<std::int64_t>& HardCurrency() { return _hardCurrency; }          // gems
  VisualResource<std::int32_t>& PlayerLevelIndex() { return _playerLevelIndex; }  // counted from 0
  VisualResource<std::int64_t>& PlayerExperience() { return _playerExperience; }  // since the last level
  VisualResource<std::int64_t>& PlayerExperienceToLevelUp() { return _playerExperienceToLevelUp; }

  // Compares with the true amount, and not with the shown one. Only for florins and gems: for another type, logs an
  // error and returns false.
  bool CanPay(engine::MetaGameResourceType resourceType, std::int64_t value) const;
  // Waits until a run is open. True if the starting hero is selected and has never completed a stage.
  platform::Task<bool> IsFirstTimePlaying();

  // Checks that currencies and heroes are shown correctly: at once if `autoSetVisual` is true, otherwise when the
  // result is disposed. To keep the old values on the screen, hold the resource's block.
  VisualValidation SetNewPlayerData(platform::Ref<const engine::PlayerDTO> player, bool autoSetVisual = true);
  // If there is a run, also updates the open run's mirror.
  VisualValidation SetNewPlayerData(platform::Ref<const engine::PlayerDTO> player,
                                    platform::Ref<const engine::GameDTO> gameDto, bool autoSetVisual = true);
  // Updates only the currencies.
  VisualValidation ExternalUpdateResources(const engine::GameResourcesDTO& resources, bool autoSetVisualCurrency);

  // Until the hold ends, refreshes of the player wait. SetNewPlayerData itself doesn't check this.
  platform::Hold LockNewPlayerData() { return _lockNewPlayerData.Acquire(); }
  platform::Task<> AwaitPlayerDataLock();

 private:
  void SetProgress(const engine::PlayerDTO& player);
  void UpdateResources(const engine::GameResourcesDTO& resources, VisualValidation& validation);

  const VarnholdResourceProvider& _resourceProvider;
  std::span<IPlayerObserver* const> _observers;

  platform::ReactiveProperty<std::optional<platform::Guid>> _playerId;
  platform::ReactiveProperty<bool> _isPlayerAuthenticated;
  platform::ReactiveProperty<bool> _isSyncedWithFacebook;
  platform::ReactiveProperty<engine::HeroType> _selectedHero;
  platform::ReactiveProperty<platform::Ref<const engine::GameProgressDTO>> _progress;
  platform::ReactiveProperty<platform::Ref<const engine::QuestsDTO>> _dailyQuests;
  platform::ReactiveProperty<platform::Ref<const engine::PremiumShopDTO>> _premiumShopDto;
  platform::ReactiveProperty<platform::Ref<const engine::GameRunOverviewDTO>> _activeGame;
  platform::ReactiveProperty<platform::Ref<const engine::PlayerDTO>> _lastPlayerDto;
  VisualResource<std::int64_t> _softCurrency;
  VisualResource<std::int64_t> _hardCurrency;
  VisualResource<std::int32_t> _playerLevelIndex;
  VisualResource<std::int64_t> _playerExperience;
  VisualResource<std::int64_t> _playerExperienceToLevelUp;
  SharedResourceAccess _lockNewPlayerData;
  bool _didFinishFirstSetDataOnce = false;
  platform::Hold _languageChanges;
};

}  // namespace client

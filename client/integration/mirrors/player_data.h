// The player as the engine last answered, in a form that can be watched. Screens read this and never ask the engine;
// whoever gets a valid answer hands its player to SetNewPlayerData. One for the application.
//
// Until the first answer, numbers are 0 and records absent. Each answer brings new records, so their properties notify
// every time. So do those of the last answer in another language, since screens put into words what they hear of.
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
  // Not by constructor, since most of them read this.
  void Inject(std::span<IPlayerObserver* const> observers) { _observers = observers; }

  const Property<std::optional<platform::Guid>>& PlayerId() const { return _playerId; }
  // The server knows the player.
  const Property<bool>& IsPlayerAuthenticated() const { return _isPlayerAuthenticated; }
  const Property<bool>& IsSyncedWithFacebook() const { return _isSyncedWithFacebook; }
  const Property<engine::HeroType>& SelectedHero() const { return _selectedHero; }
  const Record<engine::GameProgressDTO>& Progress() const { return _progress; }
  // That of the open run, or else of the next, among all the player's; from 1.
  std::int64_t RunNumber() const;
  // Whoever has yet to finish a run after the tutorial.
  bool IsNewcomer() const;
  // Absent until the player has reached them.
  const Record<engine::QuestsDTO>& Quests() const { return _dailyQuests; }
  const Record<engine::PremiumShopDTO>& PremiumShopDto() const { return _premiumShopDto; }
  // Absent without a run.
  const Record<engine::GameRunOverviewDTO>& ActiveGame() const { return _activeGame; }
  // Set last: whoever hears of it finds everything else up to date.
  const Record<engine::PlayerDTO>& LastPlayerDto() const { return _lastPlayerDto; }
  bool DidFinishFirstSetDataOnce() const { return _didFinishFirstSetDataOnce; }

  VisualResource<std::int64_t>& SoftCurrency() { return _softCurrency; }          // coins
  VisualResource<std::int64_t>& HardCurrency() { return _hardCurrency; }          // gems
  VisualResource<std::int32_t>& PlayerLevelIndex() { return _playerLevelIndex; }  // from 0
  VisualResource<std::int64_t>& PlayerExperience() { return _playerExperience; }  // within the level
  VisualResource<std::int64_t>& PlayerExperienceToLevelUp() { return _playerExperienceToLevelUp; }

  // By the data, whatever is shown. Only coins and gems; another kind is logged, and false.
  bool CanPay(engine::MetaGameResourceType resourceType, std::int64_t value) const;
  // Waits for a run's scene. The starting hero is selected, and has never cleared a stage.
  platform::Task<bool> IsFirstTimePlaying();

  // With `autoSetVisual`, currencies and heroes are validated at once; without, when the result is disposed. It holds
  // back nothing: only a resource's block does.
  VisualValidation SetNewPlayerData(platform::Ref<const engine::PlayerDTO> player, bool autoSetVisual = true);
  // Also hands the run, if there is one, to the open run's mirror.
  VisualValidation SetNewPlayerData(platform::Ref<const engine::PlayerDTO> player,
                                    platform::Ref<const engine::GameDTO> gameDto, bool autoSetVisual = true);
  // The currencies alone.
  VisualValidation ExternalUpdateResources(const engine::GameResourcesDTO& resources, bool autoSetVisualCurrency);

  // Lets refreshes wait. SetNewPlayerData doesn't look.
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

// The player's season, its milestones, and the number of rewards that can be claimed. When the season ends, it asks the
// engine for the next one.
#pragma once

#include <cstdint>
#include <optional>

#include "client/integration/mirrors/player_observer.h"
#include "engine/dto/season_pass_dto.h"
#include "platform/async/cancellation.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/collection.h"
#include "platform/reactive/property.h"

namespace client {

class ClientTimeProvider;
class IMetaEngineBridge;
class VarnholdResourceProvider;

class SeasonPassContext final : public IPlayerObserver, public platform::IDisposable {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
    const ClientTimeProvider& Clock;
    const VarnholdResourceProvider& Resources;
  };

  using Season = platform::Ref<const engine::SeasonPassDTO>;

  explicit SeasonPassContext(const Needs& needs) : _needs(needs) {}
  void Dispose() override { _endOfSeason.Cancel(); }

  platform::ReadOnlyReactiveProperty<bool> IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  std::optional<platform::Guid> SeasonPassId() const { return _seasonPassId; }
  // Absent if there is no season. Raises an event only if something besides the milestones has changed, so use
  // MilestoneDTOs for those.
  platform::ReadOnlyReactiveProperty<Season> SeasonPassDTOWithoutMilestones() const { return _season; }
  // Filled again whenever the season changes. A claim replaces only one milestone.
  const platform::ReactiveCollection<engine::MilestoneDTO>& MilestoneDTOs() const { return _milestones; }
  platform::ReadOnlyReactiveProperty<std::int32_t> ClaimableCount() const { return _claimableCount; }

  // The last row that the player has seen. -1 in a new season, and after each start of the game.
  std::int32_t LastMilestoneRowIndexSeen() const;
  void SaveLastSeasonPassMileStoneSeen();

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  void SyncMilestones(const engine::SeasonPassDTO& season);
  void SyncClaimableCount(bool didPay);
  platform::Task<> UpdatePlayerWhenTimerComplete(platform::DateTime end, bool isPaidFor,
                                                 platform::CancellationToken token);

  const Needs _needs;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  std::optional<platform::Guid> _seasonPassId;
  platform::ReactiveProperty<Season> _season;
  platform::ReactiveCollection<engine::MilestoneDTO> _milestones;
  platform::ReactiveProperty<std::int32_t> _claimableCount;
  platform::CancellationSource _endOfSeason;
};

}  // namespace client

// The reason why a symbol or a relic is locked, with the progress towards unlocking it.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/core/enumeration.h"

namespace engine {
class IContentLocker;
class IEntityMetadata;
class NumericContentLocker;
enum class HeroType : std::int32_t;
}  // namespace engine

namespace client {

class IBaseEntityAsset;
class IMetaEngineBridge;
class PlayerDataController;
class VarnholdResourceProvider;

// Each type has a sentence under "Code/Unlock/". {0} is the progress, {1} the target and {2} the items that count. In
// the last type's sentence, {0} is the hero.
enum class UnlockType : std::int32_t {
  Other = 0,
  EntityRemovedAmountContentLocker = 100,
  MaxSpinGainContentLocker = 200,
  RerollAmountContentLocker = 300,
  SpinAmountContentLocker = 400,
  NumberOfGamesStartedContentLocker = 450,
  WorldNumberCompletedContentLocker = 500,
  EntityMaxCounterContentLocker = 600,
  EntityMaxInstancesContentLocker = 700,
  EntityMaxSpinGainContentLocker = 800,
  GroupLifeTimeGainContentLocker = 900,
  GroupMaxCounterContentLocker = 1000,
  GroupMaxInstancesContentLocker = 1100,
  GroupMaxSpinGainContentLock = 1150,
  GroupMaxGameGainContentLock = 1160,
  PlayerLevelContentType = 1200,
  HeroLockedClientLocker = 1400,
};
constexpr auto ValuesOf(UnlockType) {
  using enum UnlockType;
  return platform::Enumeration<
      Other, EntityRemovedAmountContentLocker, MaxSpinGainContentLocker, RerollAmountContentLocker,
      SpinAmountContentLocker, NumberOfGamesStartedContentLocker, WorldNumberCompletedContentLocker,
      EntityMaxCounterContentLocker, EntityMaxInstancesContentLocker, EntityMaxSpinGainContentLocker,
      GroupLifeTimeGainContentLocker, GroupMaxCounterContentLocker, GroupMaxInstancesContentLocker,
      GroupMaxSpinGainContentLock, GroupMaxGameGainContentLock, PlayerLevelContentType, HeroLockedClientLocker>;
}

UnlockType GetUnlockType(const engine::IContentLocker& contentLocker);

struct EntityLockedVisualData {
  client::UnlockType UnlockType = client::UnlockType::Other;
  std::optional<std::int32_t> UnlockTarget;
  std::string LockedReason;  // with the markup of descriptions
  float CompletionFill = 0;
  bool IsHeroUnlocked = true;
};

class UnlockDataReasonProvider final : public platform::Scoped {
 public:
  struct Needs {
    PlayerDataController& PlayerData;
    const VarnholdResourceProvider& Resources;
    IMetaEngineBridge& MetaBridge;
  };

  using Reason = platform::Task<std::optional<EntityLockedVisualData>>;

  explicit UnlockDataReasonProvider(const Needs& needs) : _needs(needs) {}

  // Empty if the asset is unlocked, or if its condition has no number. If the hero is locked, that is the reason.
  Reason GetLockedReason(const IBaseEntityAsset& asset);
  Reason GetLockedReason(platform::Ptr<const engine::IContentLocker> contentLocker,
                         platform::Ptr<const engine::IEntityMetadata> metadata);

 private:
  std::optional<EntityLockedVisualData> GetHeroLock(platform::Ptr<const engine::IEntityMetadata> metadata) const;
  EntityLockedVisualData GetUnlockReason(const engine::NumericContentLocker& locker, std::int64_t progress) const;
  std::string GetEntityTokens(const engine::NumericContentLocker& locker) const;

  const Needs _needs;
};

// If `hero` is absent: whether all heroes can use the asset.
bool IsBelongToHero(const IBaseEntityAsset& asset, bool orGeneric, std::optional<engine::HeroType> hero);

}  // namespace client

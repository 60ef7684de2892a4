// What a tile shows of a symbol or a relic. Models are plain values.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/integration/mirrors/entity_instances.h"
#include "client/state/unlocks/locked_reasons.h"

namespace engine {
class GameContextProvider;
struct EntityMetadataReferencesDTO;
}  // namespace engine

namespace client {

struct EntityUIOptionModelAdditionalParams {
  bool IsSelected = false;
  bool IsGrey = false;  // out of the question, as whoever hears of the tap can explain
  bool ShowBackgroundForGenericPool = false;
  // For those who count a change up.
  std::int64_t PreAmount = 0;
  std::int64_t PostAmount = 0;
  bool ShowUpgradeOptionOnInfoShown = true;
  bool HideBaseValueText = false;
  std::int32_t Count = 0;           // how many it stands for; shown from two on
  bool IsMarkedForRemoval = false;  // which a tap brings about
};

struct EntityUIOptionModel {
  // Empty only in a view that has had no data yet.
  std::optional<OptionalEntityInstance> Entity;
  std::optional<client::EntityLockedVisualData> EntityLockedVisualData = {};
  EntityUIOptionModelAdditionalParams AdditionalParams = {};
  bool ShowInformationWhenClicked = true;

  const IBaseEntityAsset& Asset() const { return Entity.value().BaseAsset(); }
  std::optional<platform::Guid> BoosterId() const { return Entity.value().BoosterId(); }
  bool IsUpgraded() const { return Entity.value().IsUpgraded(); }
  bool IsLocked() const { return EntityLockedVisualData.has_value(); }
  bool HasInstance() const { return static_cast<bool>(Entity.value().EntityInstance()); }
};

// Asks whether the item is locked. For one that is to be shown as unlocked always, `EntityUIOptionModel{entity}` is all
// that it takes.
class EntityUIOptionModelFactory final : public platform::Scoped {
 public:
  using Params = EntityUIOptionModelAdditionalParams;

  EntityUIOptionModelFactory(const VarnholdResourceProvider& resourceProvider,
                             UnlockDataReasonProvider& unlockDataReasonProvider)
      : _resourceProvider(resourceProvider), _unlockDataReasonProvider(unlockDataReasonProvider) {}

  platform::Task<EntityUIOptionModel> Create(OptionalEntityInstance entity, bool showAsUnlockedAlways,
                                             Params additionalParams = {});
  // Throws for an item that content doesn't have.
  platform::Task<EntityUIOptionModel> CreateFromAsset(const engine::EntityMetadataReferencesDTO& entityReferences,
                                                      bool showAsUnlockedAlways, Params additionalParams = {});

 private:
  const VarnholdResourceProvider& _resourceProvider;
  UnlockDataReasonProvider& _unlockDataReasonProvider;
};

// A lock, with the level or the world that opens it; empty for what is unlocked.
std::string GetLockReasonText(const EntityUIOptionModel& model);

// "+5", in the colour of an upgrade or of a loss; "?" for a symbol that is locked, or whose worth isn't known yet.
std::string GetGivesText(const engine::GameContextProvider& context, const IBaseEntityAsset& asset, bool isLocked,
                         bool isUpgraded);

}  // namespace client

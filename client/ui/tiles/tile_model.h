// The data that a tile shows of a symbol or a relic. Models are plain values.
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
  bool IsGrey = false;  // can't be chosen; the code that handles the tap can explain why
  bool ShowBackgroundForGenericPool = false;
  // For animations that count from the old amount to the new one.
  std::int64_t PreAmount = 0;
  std::int64_t PostAmount = 0;
  bool ShowUpgradeOptionOnInfoShown = true;
  bool HideBaseValueText = false;
  std::int32_t Count = 0;           // the number of items that the tile represents; shown if it is above 1
  bool IsMarkedForRemoval = false;  // a tap removes it
};

struct EntityUIOptionModel {
  // Absent only in a view that hasn't had any data yet.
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

// Creates models that know whether the item is locked. If the item should always look unlocked, use
// `EntityUIOptionModel{entity}` instead.
class EntityUIOptionModelFactory final : public platform::Scoped {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    UnlockDataReasonProvider& Reasons;
  };

  using Params = EntityUIOptionModelAdditionalParams;

  explicit EntityUIOptionModelFactory(const Needs& needs) : _needs(needs) {}

  platform::Task<EntityUIOptionModel> Create(OptionalEntityInstance entity, bool showAsUnlockedAlways,
                                             Params additionalParams = {});
  // Throws if the content doesn't have the item.
  platform::Task<EntityUIOptionModel> CreateFromAsset(const engine::EntityMetadataReferencesDTO& entityReferences,
                                                      bool showAsUnlockedAlways, Params additionalParams = {});

 private:
  const Needs _needs;
};

// The symbol of a lock, with the level or the world that unlocks the item. Empty if it is unlocked.
std::string GetLockReasonText(const EntityUIOptionModel& model);

// For example "+5", in the colour of a gain or a loss. "?" if the symbol is locked or its worth isn't known yet.
std::string GetGivesText(const engine::GameContextProvider& context, const IBaseEntityAsset& asset, bool isLocked,
                         bool isUpgraded);

}  // namespace client

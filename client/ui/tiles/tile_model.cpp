/*
 * Builds the data for a tile and the two short texts on it. Both ways to make a model meet in
 * `Create`, which asks for the lock reason last, once the model holds the entity whose asset it
 * needs. The text functions work on finished values: a model without lock data counts as unlocked,
 * and a locked item never shows its worth.
 */
#include "client/ui/tiles/tile_model.h"

#include <fmt/format.h>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/tiles/worth.h"
#include "engine/api/queries.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/entity/entity_dto.h"
#include "platform/text/format.h"

namespace client {

namespace {

constexpr Term LevelToUnlock{"Code/Unlock/Level Badge"};
constexpr Term WorldToUnlock{"Code/Unlock/World Badge"};

}  // namespace

platform::Task<EntityUIOptionModel> EntityUIOptionModelFactory::Create(OptionalEntityInstance entity,
                                                                       bool showAsUnlockedAlways,
                                                                       Params additionalParams) {
  EntityUIOptionModel model{.Entity = std::move(entity), .AdditionalParams = additionalParams};
  if (!showAsUnlockedAlways) {
    // `entity` was moved from above, so the asset is read through the model. An empty result
    // leaves the item unlocked.
    model.EntityLockedVisualData = co_await _needs.Reasons.GetLockedReason(model.Asset());
  }
  co_return model;
}

platform::Task<EntityUIOptionModel> EntityUIOptionModelFactory::CreateFromAsset(
    const engine::EntityMetadataReferencesDTO& entityReferences, bool showAsUnlockedAlways, Params additionalParams) {
  // This isn't a coroutine: the references are read before it returns, so the caller's DTO needn't
  // outlive the call.
  const OptionalEntityInstance entity(*_needs.Resources.GetEntity(entityReferences.EntityId),
                                      entityReferences.EntityBoosterId, entityReferences.IsUpgraded);
  return Create(entity, showAsUnlockedAlways, additionalParams);
}

std::string GetLockReasonText(const EntityUIOptionModel& model) {
  if (!model.IsLocked()) return "";
  const EntityLockedVisualData& lock = *model.EntityLockedVisualData;
  const std::int32_t target = lock.UnlockTarget.value_or(0);
  std::string text = "<sprite name=lock>";
  // Other unlock types show the lock alone.
  if (lock.UnlockType == UnlockType::PlayerLevelContentType) text += " " + LevelToUnlock(target);
  if (lock.UnlockType == UnlockType::WorldNumberCompletedContentLocker) text += " " + WorldToUnlock(target);
  return text;
}

std::string GetGivesText(const engine::GameContextProvider& context, const IBaseEntityAsset& asset, bool isLocked,
                         bool isUpgraded) {
  const std::optional<std::int32_t> worth = isLocked ? std::nullopt : WorthBeforeSpin(context, asset, isUpgraded);
  if (!worth) return "?";
  const std::string number = (*worth > 0 ? "+" : "") + std::to_string(*worth);
  // Without an upgrade, 5 gives a plain "+5", 0 gives "0" and -2 gets NegativeValueText. An
  // upgraded item takes UpgradeText whatever the sign.
  if (!isUpgraded && *worth >= 0) return number;
  return fmt::format("<style={}>{}</style>", isUpgraded ? "UpgradeText" : "NegativeValueText", number);
}

}  // namespace client

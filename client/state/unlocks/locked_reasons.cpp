/*
 * Works out why an entity is locked and how far the player has come, as data for display.
 * GetLockedReason first checks the entity's hero against local data, and asks the engine about the
 * entity's own lock only if the hero is no obstacle. GetUnlockReason then turns the engine's
 * progress into a sentence and a fill, where the locker's class, mapped to an UnlockType, decides
 * the text and how the numbers are adjusted. No result means that there is no reason to show,
 * which isn't proof that the entity is unlocked.
 */
#include "client/state/unlocks/locked_reasons.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "engine/config/lockers/hero_lockers.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/dto/player_dto.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/lockers/statistics_lockers.h"
#include "platform/text/format.h"
#include "platform/text/localization.h"

namespace client {

namespace {

std::string SentenceOf(UnlockType type) {
  // The key contains the name of the enumeration's value, so renaming a value needs a matching
  // change of the text's key.
  return platform::TheLocalization().Translate("Code/Unlock/" + platform::ToString(type));
}

float FillOf(std::int64_t current, std::int64_t target) {
  // 3 of 4 gives 0.75. The result isn't capped, so 5 of 4 gives 1.25, and a target of 0 or less
  // gives 0 instead of a division by zero.
  return target > 0 ? static_cast<float>(current) / static_cast<float>(target) : 0;
}

}  // namespace

// Compares the exact class of the object, so a class derived from a listed one gives Other. A new
// kind of locker needs a row in the table to get its own text.
UnlockType GetUnlockType(const engine::IContentLocker& contentLocker) {
  using enum UnlockType;
  // Some values are spelled differently from their classes, and the keys of the texts follow the
  // values.
  static const std::pair<const std::type_info&, UnlockType> types[] = {
      {typeid(engine::EntityRemovedAmountContentLocker), EntityRemovedAmountContentLocker},
      {typeid(engine::MaxSpinGainContentLocker), MaxSpinGainContentLocker},
      {typeid(engine::RerollAmountContentLocker), RerollAmountContentLocker},
      {typeid(engine::SpinAmountContentLocker), SpinAmountContentLocker},
      {typeid(engine::NumberOfGamesStartedContentLocker), NumberOfGamesStartedContentLocker},
      {typeid(engine::WorldNumberCompletedContentLocker), WorldNumberCompletedContentLocker},
      {typeid(engine::EntityMaxCounterContentLocker), EntityMaxCounterContentLocker},
      {typeid(engine::EntityMaxInstancesContentLocker), EntityMaxInstancesContentLocker},
      {typeid(engine::EntityMaxSpinGainContentLocker), EntityMaxSpinGainContentLocker},
      {typeid(engine::GroupLifetimeGainContentLocker), GroupLifeTimeGainContentLocker},
      {typeid(engine::GroupMaxCounterContentLocker), GroupMaxCounterContentLocker},
      {typeid(engine::GroupMaxInstancesContentLocker), GroupMaxInstancesContentLocker},
      {typeid(engine::GroupMaxSpinGainContentLocker), GroupMaxSpinGainContentLock},
      {typeid(engine::GroupMaxGameGainContentLocker), GroupMaxGameGainContentLock},
      {typeid(engine::PlayerLevelContentLocker), PlayerLevelContentType}};
  for (const auto& [locker, type] : types) {
    if (typeid(contentLocker) == locker) return type;
  }
  return Other;
}

auto UnlockDataReasonProvider::GetLockedReason(const IBaseEntityAsset& asset) -> Reason {
  return GetLockedReason(asset.LockConditions(), asset.EntityMetadata());
}

auto UnlockDataReasonProvider::GetLockedReason(platform::Ptr<const engine::IContentLocker> contentLocker,
                                               platform::Ptr<const engine::IEntityMetadata> metadata) -> Reason {
  // Comes first, so that a player without the hero is told about the hero and no request is made.
  if (const auto heroLock = GetHeroLock(metadata)) co_return heroLock;
  const auto locker = platform::As<const engine::NumericContentLocker>(contentLocker);
  // A lock that isn't numeric has no target to show, so it yields no reason even while it is
  // closed.
  if (!locker) co_return std::nullopt;

  const auto unlocked = co_await _needs.MetaBridge.IsUnlocked(engine::GetIsUnlockedRequest{contentLocker});
  // Only a clear yes ends here. An answer without a body counts as locked, and missing progress is
  // shown as 0 below.
  if (unlocked.Body && unlocked.Body->IsUnlocked) co_return std::nullopt;
  const auto progress = co_await _needs.MetaBridge.GetContentLockerProgress({locker});
  co_return GetUnlockReason(*locker, progress.Body ? progress.Body->Progress : 0);
}

std::optional<EntityLockedVisualData> UnlockDataReasonProvider::GetHeroLock(
    platform::Ptr<const engine::IEntityMetadata> metadata) const {
  const auto symbol = platform::As<const engine::IInGameEntityMetadata>(metadata);
  // Symbols that belong to no hero's pool, and entities of other kinds, are judged by their own
  // lock alone.
  if (!symbol || !symbol->HeroPoolType) return std::nullopt;
  const HeroAsset& hero = _needs.Resources.GetHero(*symbol->HeroPoolType);
  // The player's progress must have arrived before this point, because it is dereferenced here.
  const std::int32_t level = _needs.PlayerData.Progress().Value()->PlayerXpData.LevelIndex;
  if (hero.Data().IsUnlocked(level)) return std::nullopt;
  // The fill is measured in player levels: a level index of 3 with 12 needed gives 0.25.
  return EntityLockedVisualData{
      .UnlockType = UnlockType::HeroLockedClientLocker,
      .UnlockTarget = std::nullopt,
      .LockedReason = platform::Format(SentenceOf(UnlockType::HeroLockedClientLocker), hero.Name()),
      .CompletionFill = FillOf(level, hero.Data().PlayerLevelToUnlock),
      .IsHeroUnlocked = false};
}

EntityLockedVisualData UnlockDataReasonProvider::GetUnlockReason(const engine::NumericContentLocker& locker,
                                                                 std::int64_t progress) const {
  const UnlockType type = GetUnlockType(locker);
  // Subtracts 1, because the engine counts unlocked worlds, but players are told about completed ones.
  const std::int64_t offset = type == UnlockType::WorldNumberCompletedContentLocker ? -1 : 0;
  // Shifts both numbers alike: for worlds, progress 2 of 3 becomes 1 of 2 with a fill of 0.5,
  // while other types keep 2 of 3.
  const std::int64_t current = progress + offset, target = locker.Target + offset;
  // Each type's text gets the same arguments in the same order: current, target, and the tokens of
  // the entities.
  return {.UnlockType = type,
          .UnlockTarget = static_cast<std::int32_t>(target),
          .LockedReason = platform::Format(SentenceOf(type), current, target, GetEntityTokens(locker)),
          // Other locks may count in any unit, such as seconds.
          .CompletionFill = type == UnlockType::Other ? 0 : FillOf(current, target)};
}

// A group gives one token for each member with nothing between them, and a single entity gives one
// token with a space after it. Other lockers give an empty string, which is still passed to the
// text.
std::string UnlockDataReasonProvider::GetEntityTokens(const engine::NumericContentLocker& locker) const {
  std::string tokens;
  if (const auto ofGroup = platform::As<const engine::GroupIdAwareContentLocker>(locker)) {
    for (const platform::Guid& member : _needs.Resources.GetGroup(ofGroup->Id)->Data().GetAllEntityIds()) {
      tokens += "<#" + member.ToString() + ">";
    }
  } else if (const auto ofEntity = platform::As<const engine::EntityIdAwareContentLocker>(locker)) {
    tokens = "<#" + ofEntity->Id.ToString() + "> ";
  }
  return tokens;
}

// With no hero given, assets without a hero match even if orGeneric is false, because two empty
// values are equal. With a hero given, orGeneric adds those assets to the hero's own.
bool IsBelongToHero(const IBaseEntityAsset& asset, bool orGeneric, std::optional<engine::HeroType> hero) {
  return asset.Hero() == hero || (orGeneric && !asset.Hero());
}

}  // namespace client

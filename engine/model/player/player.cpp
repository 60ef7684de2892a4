/*
 * Handles the selection of a hero and lists what belongs to a player's save. Player is the root:
 * its Describe names the member records, and the small records defined next to it are described
 * here as well. SetSelectedHero touches two parts of the state, the hero catalog inside Progress
 * and the selected hero, and keeps them in step.
 */
#include "engine/model/player/player.h"

#include "platform/core/description.h"

namespace engine {

void Player::SetSelectedHero(HeroType hero) {
  // Called for its side effect: it gives the hero a record if there is none, so that the selected
  // hero can be found in the catalog. It comes first, so if it throws, the old selection stays.
  Progress.HeroCatalog.GetOrCreateHeroDataByType(hero);
  _selectedHero = hero;
}

void PlayerRvData::Describe(platform::Description<PlayerRvData>& type) {
  // Each count belongs with the date listed after it. The two pairs are independent, so a change
  // of day has to be handled for each of them.
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerRvData", "Varnhold.Core.Data")
      .Member<&PlayerRvData::RemoveTokenRvAmountWatchedToday>("RemoveTokenRvAmountWatchedToday")
      .Member<&PlayerRvData::RemoveTokenRvWatchDateUtc>("RemoveTokenRvWatchDateUtc")
      .Member<&PlayerRvData::RerollTokenRvAmountWatchedToday>("RerollTokenRvAmountWatchedToday")
      .Member<&PlayerRvData::RerollTokenRvWatchDateUtc>("RerollTokenRvWatchDateUtc");
}

void PlayerBoostersData::Describe(platform::Description<PlayerBoostersData>& type) {
  // In spite of its name, the member is a time and not a flag; it is empty when no end time is
  // set.
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerBoostersData", "Varnhold.Core.Data")
      .Member<&PlayerBoostersData::HasInGameRewardBoosterUntil>("HasInGameRewardBoosterUntil");
}

void PlayerLootGoblinData::Describe(platform::Description<PlayerLootGoblinData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerLootGoblinData", "Varnhold.Core.Data")
      .Member<&PlayerLootGoblinData::LastAppearanceTimeUtc>("LastAppearanceTimeUtc");
}

void PlayerPersonalConfigOverrides::Describe(platform::Description<PlayerPersonalConfigOverrides>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerPersonalConfigOverrides", "Varnhold.Core.Data")
      .Member<&PlayerPersonalConfigOverrides::LootGoblinRemoteConfigUri>("LootGoblinRemoteConfigUri");
}

void Player::Describe(platform::Description<Player>& type) {
  // Two names differ from their members: PlayerRelicsData is listed as PlayerPermaItemsData, and
  // PermaItemsOldData as PermaItemsData. They must not be aligned with the C++ names, because data
  // saved under the listed names would then no longer match. The private members keep their
  // underscore in the list for the same reason.
  type.Named("Varnhold.Core.Data.Game.Meta.Data.Player", "Varnhold.Core.Data")
      .Member<&Player::Id>("Id")
      .Member<&Player::TokenId>("TokenId")
      .Member<&Player::CreationTime>("CreationTime")
      .Member<&Player::StartOfSessionUtc>("StartOfSessionUtc")
      .Member<&Player::CurrentPlayerVersion>("CurrentPlayerVersion")
      .Member<&Player::LastActiveGameId>("LastActiveGameId")
      .Member<&Player::Progress>("Progress")
      .Member<&Player::Resources>("Resources")
      .Member<&Player::RelicData>("RelicData")
      .Member<&Player::PlayerRelicsData>("PlayerPermaItemsData")
      .Member<&Player::InvalidMetaDataReferences>("InvalidMetaDataReferences")
      .Member<&Player::PremiumShopData>("PremiumShopData")
      .Member<&Player::Cooldown>("Cooldown")
      .Member<&Player::MetaDynamicDifficultyData>("MetaDynamicDifficultyData")
      .Member<&Player::DailyChallengeData>("DailyChallengeData")
      .Member<&Player::PlayerRvData>("PlayerRvData")
      .Member<&Player::BoostersData>("BoostersData")
      .Member<&Player::LootGoblinData>("LootGoblinData")
      .Member<&Player::PersonalConfigOverrides>("PersonalConfigOverrides")
      .Member<&Player::IsSyncedWithFacebook>("IsSyncedWithFacebook")
      .Member<&Player::QuestsData>("QuestsData")
      .Member<&Player::Achievements>("Achievements")
      .Member<&Player::DailyRewardData>("DailyRewardData")
      .Member<&Player::SeasonPass>("SeasonPass")
      .Member<&Player::RetentionMilestonesData>("RetentionMilestonesData")
      .Member<&Player::ConsecutiveLogins>("ConsecutiveLogins")
      .Member<&Player::ClaimableNotifications>("ClaimableNotifications")
      .Member<&Player::ServedGrants>("ServedGrants")
      .Member<&Player::PermaItemsOldData>("PermaItemsData")
      .Member<&Player::EquipmentInstances>("EquipmentInstances")
      .Member<&Player::_selectedHero>("_selectedHero")
      .Member<&Player::_incrementalSaveNumber>("_incrementalSaveNumber");
}

}  // namespace engine

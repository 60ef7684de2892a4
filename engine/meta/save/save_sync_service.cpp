/*
 * Brings a save and its stored runs into line with the current content. On the player, references
 * to unknown content are removed or replaced, levels are limited and missing experience is given.
 * Relics that content doesn't know are set aside in the player, and a separate method returns them
 * once content knows them again. Stored runs have their own methods for entities, rules and
 * worlds. Runs of unknown worlds have to be deleted before rules are repaired, as that repair
 * reads the run's world without testing for it.
 */
#include "engine/meta/save/save_sync_service.h"

#include <fmt/format.h>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/player_levels.h"
#include "engine/config/progress/quests_config.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/meta/equipment/individual_equipment_shop_service.h"
#include "engine/meta/progress/player_xp_service.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Guid;
using platform::Ref;

namespace {

void WarnOfMissing(IDebug& debug, std::string_view what, const Guid& id) {
  debug.Log(fmt::format("metadata for {0} with id: {1} not found.", what, id.ToString()), DebugMessageType::Warning);
}

template <class Entity>
void ValidateMetadataReferencesInInGameEntities(std::vector<Ref<Entity>>& entities, EntityType type,
                                                const GameMetadataController& content, IDebug& debug) {
  // The walk goes backwards, so erasing doesn't disturb what is still to be visited. In A, X, B
  // with X unknown, B is kept, erasing X returns the new position of B, and the next decrement
  // leads to A.
  for (auto entity = entities.end(); entity != entities.begin();) {
    --entity;
    // Null entries are kept, and the test for them must come first, because the lookup needs the
    // entity's id.
    if (!*entity || content.GetAnyEntityById((*entity)->TypeId())) continue;
    debug.Log(fmt::format("[InGameData] metadata for {0} with id: {1} not found.", platform::ToString(type),
                          (*entity)->TypeId().ToString()),
              DebugMessageType::Warning);
    entity = entities.erase(entity);
  }
}

// Returns the reached milestones of all heroes: all of those in the worlds before a hero's last one, and in that world
// those up to the best stage. During the tutorial, the first hero's best stage belongs to the tutorial and doesn't
// count.
std::vector<Ref<const StageMilestoneMetadata>> ReachedMilestones(Player& player, const GameMetadataController& content,
                                                                 bool isInTutorial) {
  std::vector<Ref<const StageMilestoneMetadata>> reached;
  for (const auto& type : platform::NamedValues<HeroType>()) {
    const PlayerHeroData& hero = player.Progress.HeroCatalog.GetOrCreateHeroDataByType(type.Value);
    // The hero is skipped only while still in the first world. Once a later world is reached, the
    // milestones count even during the tutorial.
    if (isInTutorial && type.Value == HeroType::StartingHero && hero.LastUnlockedWorldIndex == 0) continue;
    for (std::int32_t index = 0; const Guid& worldId : content.GetHeroByType(type.Value)->WorldIds) {
      if (index > hero.LastUnlockedWorldIndex) break;
      // The index is compared first and then raised for the next round. For a last world of 1 and
      // a best stage of 20, world 0 counts in full, world 1 up to stage 20, and world 2 ends the
      // loop.
      const bool isLastWorld = index++ == hero.LastUnlockedWorldIndex;
      for (const auto& [stage, milestone] : content.GetWorldById(worldId)->StageCompletedNumberToMilestoneReward) {
        // Without a best stage, the last world adds nothing, while the worlds before it still
        // count.
        if (!isLastWorld || (hero.LastUnlockedStage && stage <= *hero.LastUnlockedStage)) reached.push_back(milestone);
      }
    }
  }
  return reached;
}

}  // namespace

// Each repair has its own try block, so one that throws a standard exception leaves only its own
// part unfinished. The level comes last, so its rewards go to a player whose other data has
// already been through the repairs.
void SaveSyncService::ValidateMetadataReferencesInPlayerData(Player& player) {
  for (const auto repair :
       {&SaveSyncService::ValidatePermaItemsMetadataReferences, &SaveSyncService::ValidateQuestsMetadataReferences,
        &SaveSyncService::ValidateAchievementLevels, &SaveSyncService::ValidatePremiumShopMetadataReferences,
        &SaveSyncService::ValidateSeasonPassMetadataReferences, &SaveSyncService::SyncPlayerLevel}) {
    try {
      (this->*repair)(player);
    } catch (const std::exception& exception) {
      _debug.Log(exception);
    }
  }
}

void SaveSyncService::ValidatePermaItemsMetadataReferences(Player& player) {
  // The ids are collected first, because removing a relic would disturb the loop over the map.
  std::vector<Guid> unknown;
  for (auto& [id, relic] : player.RelicData.Relics) {
    // The key of the map decides. The field must match it, because a relic that is set aside is
    // later looked up and restored by its TypeId.
    relic.TypeId = id;
    if (!_content.GetRelicById(id)) unknown.insert(unknown.begin(), id);
  }
  for (const Guid& id : unknown) {
    WarnOfMissing(_debug, "permanent item", id);
    // The relic must be set aside before it is removed, as it is read from the map here.
    player.InvalidMetaDataReferences.AddPermaItem(player.RelicData.Relics.At(id), _debug);
    player.RelicData.Relics.Remove(id);
  }
}

void SaveSyncService::ValidateQuestsMetadataReferences(Player& player) {
  if (!player.QuestsData) return;
  const auto quests = player.QuestsData->GetQuests();
  for (const Ref<BaseQuestState>& quest : quests) {
    // Placeholders stand for empty slots and must be tested first, as they would otherwise be
    // looked up in content like real quests.
    if (platform::Is<PlaceholderQuestState>(quest) || _content.GetQuestById(quest->Id)) continue;
    WarnOfMissing(_debug, "quest", quest->Id);
    player.QuestsData->RemoveQuest(quest->Id, _debug);
  }
  const std::int32_t slots = _content.GameConfig().QuestsConfig->AssignedQuestsAmount();
  // With 3 slots, a count of 5 is cut to 3, and a count of 1 gets two placeholders.
  if (slots < std::ssize(quests)) player.QuestsData->TruncateQuests(slots);
  for (auto count = std::ssize(quests); count < slots; ++count) player.QuestsData->AddPlaceholderQuest();
}

void SaveSyncService::ValidateAchievementLevels(Player& player) {
  if (!player.Achievements) return;
  const std::int32_t highest = _content.GameConfig().AchievementsConfig->MaxAchievementLevel;
  for (const auto& [id, achievement] : _content.Achievements()) {
    AchievementProgressPlayerData& progress = player.Achievements->GetAchievementProgressData(id);
    // If the highest level has been lowered from 10 to 8, a player at 10 is set to 8. The same
    // limit holds for the level that can be claimed.
    progress.CurrentLevel = std::clamp(progress.CurrentLevel, 0, highest);
    progress.UnclaimedLevel = std::clamp(progress.UnclaimedLevel, 0, highest);
    // At the highest level there is no further target to compare with. Below it, progress ends at
    // least one short of the target: 60 with a target of 50 becomes 49.
    if (progress.CurrentLevel == highest) continue;
    // An update may have lowered the target. A record that is above it would stay there, as only higher ones count.
    progress.CurrentProgress = std::min(progress.CurrentProgress, achievement->GetTarget(progress.CurrentLevel) - 1);
  }
}

void SaveSyncService::ValidatePremiumShopMetadataReferences(Player& player) {
  PlayerPremiumShopData& shop = player.PremiumShopData;
  // One unknown item is enough to have the shop's equipment refreshed.
  if (std::any_of(shop.IndividualEquipments.begin(), shop.IndividualEquipments.end(),
                  [&](const Guid& id) { return !_content.GetRelicById(id); })) {
    _equipmentShop.ForceRefreshEquipmentsInShop(player);
  }
  if (auto& offer = shop.CurrentSpecialOfferData; offer && !_content.GetPremiumShopBundleById(offer->SpecialOfferId)) {
    offer->SpecialOfferId = _content.GameConfig().PremiumShopConfig->SpecialOffersConfig.DefaultSpecialOffer;
    // The purchases were counted for the former offer, so the default one starts at zero.
    offer->PurchasedAmount = 0;
  }
}

void SaveSyncService::ValidateSeasonPassMetadataReferences(Player& player) {
  if (!player.SeasonPass || _content.GetSeasonPassById(player.SeasonPass->Id)) return;
  SeasonPassData& pass = *player.SeasonPass;
  WarnOfMissing(_debug, "season pass", pass.Id);
  const std::vector<Guid>& passes = _content.SeasonPassConfig().SeasonPasses;
  // This must come before the modulo, which would divide by zero. The pass hasn't been changed at
  // this point.
  if (passes.empty()) throw platform::Exception("There is no season pass to take its place");
  // The number of completed passes selects the next one, starting over at the end. With 3 passes,
  // 4 completed give index 1 and 3 give index 0. None completed counts as 1, and a single pass
  // gives index 0.
  pass.Id = passes[static_cast<std::size_t>(std::max(pass.SeasonPassesCompletedAmount, 1)) % passes.size()];

  const auto milestones = static_cast<std::int32_t>(_content.GetSeasonPassById(pass.Id)->Milestones.size());
  // The new pass may have fewer milestones than were completed in the former one.
  pass.MilestonesCompletedAmount = std::min(pass.MilestonesCompletedAmount, milestones);
  pass.Milestones.clear();
  for (std::int32_t index = 0; index < milestones; ++index) {
    using enum MilestoneRewardStateType;
    // The states are built anew, so completed milestones can be claimed even if their counterparts
    // in the former pass already were. With 2 of 5 completed, the first two become claimable and
    // the rest locked. The second state of a completed one also requires DidPay.
    const bool isCompleted = index < pass.MilestonesCompletedAmount;
    pass.Milestones.push_back({isCompleted ? Claimable : Locked, isCompleted && pass.DidPay ? Claimable : Locked});
  }
}

// Corrects the player's level. Experience comes only from stage milestones, so these determine the level, and what is
// missing is given. If the player has more than they are worth, because an earlier version of the game needed less
// experience for a level, unclaimed milestones still give theirs.
void SaveSyncService::SyncPlayerLevel(Player& player) {
  GameProgress& progress = player.Progress;
  // This is read before any rewards or experience are given, so that the calculation below starts
  // from the level the player came with.
  const std::int32_t current = progress.XpData.Level;
  const GameContext context = _contextProvider.GetGameContext(nullptr, player, nullptr);
  platform::OrderedSet<Guid> reached;
  std::int32_t total = 0;
  std::int64_t unclaimed = 0;
  for (const auto& milestone :
       ReachedMilestones(player, _content, _content.GameConfig().TutorialConfig->IsInTutorial(context))) {
    // Only a milestone that is new to the set gives its rewards. As the set is kept in the player,
    // a later call doesn't give them again.
    if (progress.ClaimedStageMilestones.Add(milestone->Id)) {
      unclaimed += milestone->XpAmount;
      if (milestone->Rewards) {
        _rewardLogicController.GiveRewardsToPlayer(context, milestone->Rewards->CreateConcreteRewards(context),
                                                   /*shouldMultiply=*/true);
      }
    }
    total += milestone->XpAmount;
    reached.Add(milestone->Id);
  }
  // Where an update has replaced a hero's last world, the former one has already given its experience.
  for (const Guid& id : progress.ClaimedStageMilestones) {
    const auto former = reached.Contains(id) ? nullptr : _content.GetStageMilestoneById(id);
    // This may make the amount negative, and then nothing is given for it. With 100 from new
    // milestones and 80 from a former one, 20 remain.
    if (former) unclaimed -= former->XpAmount;
  }

  const PlayerLevelsMetadata& levels = *_content.GameConfig().PlayerLevels;
  const std::int32_t level = levels.GetLevelForXpAmount(total);
  // What the player has is the requirement of the current level plus the experience within it.
  // With a total of 500, a requirement of 300 and 50 within the level, 150 are missing. If the
  // requirement is 600, the result is negative and only the unclaimed amount is due.
  const std::int64_t missing = total - levels.GetAccumulativeXpRequirementForLevel(current) - progress.XpData.Xp;
  const std::int64_t due = missing < 0 ? unclaimed : missing;
  if (due > 0) _xpService.GiveXp(context, due);
  // A level that is too high is reported but never lowered here.
  if (level < current) {
    _debug.Log(fmt::format("Player is currently at level: {0} and calculation shows that they should be at level: {1}. "
                           "Ignoring.",
                           current, level),
               DebugMessageType::Error);
  }
  // This also forgets claims that were made by another hero, from the time when heroes shared their last world.
  progress.ClaimedStageMilestones = reached;
  progress.ClaimedStageXpMilestones = std::move(reached);
}

void SaveSyncService::TryRestoreInvalidMetadataReferences(Player& player) const {
  // Held by value, because the loop takes entries out of the player's list.
  const auto setAside = player.InvalidMetaDataReferences.InvalidPermaItems();
  for (const auto& [id, relic] : setAside) {
    if (!_content.GetRelicById(relic.TypeId)) continue;
    player.InvalidMetaDataReferences.RemovePermaItem(relic.TypeId);
    _debug.Log(
        fmt::format("[TryRestoreInvalidMetadataReferences] restored perma item with id {0}", relic.TypeId.ToString()),
        DebugMessageType::Log);
    player.RelicData.Relics.Set(relic.TypeId, relic);
  }
}

void SaveSyncService::ValidateMetadataReferencesInGameData(Game& game) const {
  ValidateMetadataReferencesInInGameEntities(game.Inventory.Relics(), EntityType::Relic, _content, _debug);
  ValidateMetadataReferencesInInGameEntities(game.Inventory.Symbols(), EntityType::Symbol, _content, _debug);
}

// The integrity check reports damage by throwing, which the lambda turns into a yes or no for the
// two lists. Only platform exceptions count as damage; others end the repair.
void SaveSyncService::RepairRules(Game& game) const {
  const auto isDamaged = [this](const IGameIntegrityTestable& rule) {
    try {
      _assertTool.AssertIntegrity(rule, nullptr, /*allowNulls=*/false);
      return false;
    } catch (const platform::Exception& damage) {
      _debug.Log(fmt::format("A rule of a stored run is damaged: {}", damage.Message()), DebugMessageType::Error);
      return true;
    }
  };
  game.ActiveModifiers.EraseIf(isDamaged);
  // Unlike the plain modifiers, which are simply erased, these are handed the world's own list to
  // be restored from.
  game.ActiveConditionalModifiers.Restore(isDamaged, _content.GetWorldById(game.WorldId)->ConditionalModifiers);
}

void SaveSyncService::DeleteRunsOfUnknownWorlds(Player& player) const {
  for (const Ref<Game>& run : _dataAccess.GetAllGames()) {
    if (_content.GetWorldById(run->WorldId)) continue;
    WarnOfMissing(_debug, "world", run->WorldId);
    _dataAccess.DeleteGameState(run);
    // The player is changed only in memory, so the caller has to store it.
    if (player.LastActiveGameId == run->RunId) player.LastActiveGameId.reset();
  }
}

}  // namespace engine

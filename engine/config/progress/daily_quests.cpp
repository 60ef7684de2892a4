/*
 * Decides whether a player can be given a daily quest, which amount it asks for, and whether its
 * setup is valid. Each kind is a DailyQuest over a tracker interface and passes itself to two sets
 * of overloads, Suits for players and Checks::Run for setup. The compiler picks the overload for
 * the closest tracker base, and kinds without one of their own fall back to the general overload,
 * which accepts them. In both paths the rules common to all quests come before those of the kind.
 */
#include "engine/config/progress/daily_quests.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/foundations/game_container.h"
#include "engine/model/context/game_context.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace engine {

using platform::Ptr;

namespace {

// ---- Whether a player can get a kind of quest

bool Suits(const IProgressTrackerMetadata&, const IGameContext&, std::int32_t) { return true; }

// The player must be able to get at least one of the symbols.
bool Suits(const ISymbolRelatedProgressTrackerMetadata& quest, const IGameContext& context, std::int32_t) {
  // Without a group the quest isn't tied to particular symbols, so nothing can be locked.
  if (!quest.TargetEntities) return true;
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  const auto& lockers = context.Container().GetInstance<ContentLockerHandler>();
  const auto group = quest.TargetEntities->Get(context);
  for (const platform::Guid& id : group->GetAllEntityIds()) {
    const auto entity = content.GetAnyEntityById(id);
    // One unlocked entity is enough, and ids without an entity are passed over. The context must
    // have a player here.
    if (entity && lockers.IsUnlocked(*entity, *context.Player())) return true;
  }
  // Also the result for an empty group, which offers nothing to make progress with.
  return false;
}

// A player gets at most one quest of this kind at a time.
bool Suits(const IQuestCompletionCountProgressTrackerMetadata&, const IGameContext& context, std::int32_t) {
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  const std::optional<QuestsPlayerData>& quests = context.Player()->QuestsData;
  // A player without quest data is refused. With data but no quests held, none_of is true and the
  // quest is allowed.
  return quests && std::ranges::none_of(quests->GetQuests(), [&](const auto& held) {
           return platform::Is<QuestsCompletionCountQuest>(content.GetQuestById(held->Id));
         });
}

// Relics that the player doesn't own yet count too, with all their levels.
bool Suits(const ILevelUpRelicsProgressTrackerMetadata&, const IGameContext& context, std::int32_t target) {
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  // Adds up the levels still to be gained over all relics. If one relic is at level 4 of 10 and
  // another with 5 levels isn't owned, 6 + 5 = 11 are left, so a target of 11 fits and 12 doesn't.
  std::int64_t upgradesLeft = 0;
  for (const auto& [id, relic] : content.Relics()) {
    const std::int64_t steps = content.GameConfig().RelicsUpgradeConfig->GetMaxLevelForRarity(relic->Rarity);
    const PlayerRelicData* const owned = context.Player()->RelicData.Relics.Find(id);
    // A relic above its maximum counts as 0, so that it doesn't take away from what the others
    // have left. The explicit type is needed because the two arguments of max differ in type.
    upgradesLeft += std::max<std::int64_t>(steps - (owned ? owned->Level : 0), 0);
  }
  return upgradesLeft >= target;
}

// ---- Rules for each kind of quest

struct Checks {
  // The members are references and the object is built for a single call, so it must not outlive
  // the arguments of that check. It is filled by position, so the order of the fields matters.
  const BaseQuestMetadata& Quest;
  IAssertTool& Assert;
  IGameContainer& Container;
  Ptr<const platform::Object> Source;

  // Accepts trackers that have no rules beyond the common ones.
  void Run(const IProgressTrackerMetadata&) const {}

  void Run(const ISymbolRelatedProgressTrackerMetadata& tracker) const {
    // A missing group is allowed for symbol quests in general; the overload for symbol counts adds
    // the demand for one.
    if (!tracker.TargetEntities) return;
    Assert.AssertIntegrity(tracker.TargetEntities, Source, false);
    const auto& content = Container.GetInstance<GameMetadataController>();
    // There is no player during a setup check, so the context has only the container. Groups used
    // by quests must be able to resolve with that alone.
    const auto group = tracker.TargetEntities->Get(GameContext(Container, nullptr, nullptr, nullptr));
    for (const platform::Guid& id : group->GetAllEntityIds()) {
      const auto entity = platform::As<const IInGameEntityMetadata>(content.GetAnyEntityById(id));
      // Only a clash between two known heroes is an error. Unknown ids, entities outside a hero's
      // pool and quests open to all heroes are skipped. This also guards the message below, whose
      // arguments dereference both hero types even when the check passes.
      if (!entity || !entity->HeroPoolType || !Quest.HeroTypeForQuest) continue;
      Assert.IsTrue(
          entity->HeroPoolType == Quest.HeroTypeForQuest,
          fmt::format("the entity {} in TargetEntities belongs to hero {},while quest belongs to hero {}", entity->Name,
                      platform::NameOf(*entity->HeroPoolType), platform::NameOf(*Quest.HeroTypeForQuest)),
          Source);
    }
  }

  void Run(const ISymbolCountProgressTrackerMetadata& tracker) const {
    // The cast selects the general symbol overload; without it this method would call itself
    // without end.
    Run(static_cast<const ISymbolRelatedProgressTrackerMetadata&>(tracker));
    Assert.IsNotNull(tracker.TargetEntities, "TargetEntities", Source);
  }

  void Run(const IOpenChestsProgressTrackerMetadata& tracker) const {
    Assert.IsNotNullOrEmpty(tracker.ChestIdToProgressAmount, " Mapping is null or empty", Source);
    for (const auto& [chestId, amount] : tracker.ChestIdToProgressAmount) {
      // An amount of 0 is accepted, so a chest may be listed without adding progress.
      Assert.IsTrue(amount >= 0, "Value is less than 0", Source);
    }
  }

  void Run(const IPickEntitiesByRarityProgressTrackerMetadata& tracker) const {
    Assert.IsNotNullOrEmpty(tracker.RelevantEntityTypes, "RelevantEntityTypes is null or empty", Source);
  }

  void Run(const IQuestCompletionCountProgressTrackerMetadata& tracker) const {
    tracker.AssertCanBeReached(Assert, Container);
  }
};

// Only the last part of each name is kept here, and Describe puts the common prefix in front. Some
// names end in Metadata and others don't, so they can't be derived from a pattern.
template <class Quest>
constexpr const char* QuestName = nullptr;
template <>
constexpr const char* QuestName<SpinTotalTimesQuestMetadata> = "SpinTotalTimesQuestMetadata";
template <>
constexpr const char* QuestName<StageCompletionCountQuestMetadata> = "StageCompletionCountQuestMetadata";
template <>
constexpr const char* QuestName<ReachStageQuestMetadata> = "ReachStageQuestMetadata";
template <>
constexpr const char* QuestName<RerollCountQuestMetadata> = "RerollCountQuestMetadata";
template <>
constexpr const char* QuestName<UpgradeSymbolsQuestMetadata> = "UpgradeSymbolsQuestMetadata";
template <>
constexpr const char* QuestName<BoostSymbolsQuestMetadata> = "BoostSymbolsQuestMetadata";
template <>
constexpr const char* QuestName<ClaimDailyRewardQuest> = "ClaimDailyRewardQuest";
template <>
constexpr const char* QuestName<LevelUpRelicsQuest> = "LevelUpRelicsQuest";
template <>
constexpr const char* QuestName<OpenChestsQuest> = "OpenChestsQuest";
template <>
constexpr const char* QuestName<PickEntitiesOfRarityQuest> = "PickEntitiesOfRarityQuest";
template <>
constexpr const char* QuestName<QuestsCompletionCountQuest> = "QuestsCompletionCountQuest";
template <>
constexpr const char* QuestName<DestroyCountQuest> = "DestroyCountQuest";
template <>
constexpr const char* QuestName<RemoveCountQuestMetadata> = "RemoveCountQuestMetadata";
template <>
constexpr const char* QuestName<SymbolCountQuestMetadata> = "SymbolCountQuestMetadata";
template <>
constexpr const char* QuestName<GainInGameCurrencyQuest> = "GainInGameCurrencyQuest";

}  // namespace

// A difficulty without an entry gets the first target in the map's order: if only one difficulty
// is listed, with target 5, any other also yields 5. Only an empty map throws.
std::int32_t BaseQuestMetadata::GetTargetAmount(QuestDifficultyType difficulty) const {
  if (const std::int32_t* const target = TargetPerDifficulty.Find(difficulty)) return *target;
  if (TargetPerDifficulty.IsEmpty()) throw platform::Exception("The quest has no targets");
  const auto& [firstDifficulty, firstTarget] = *TargetPerDifficulty.begin();
  return firstTarget;
}

bool BaseQuestMetadata::IsValidForPlayer(const IGameContext& context, QuestDifficultyType difficulty,
                                         const GameMetadataController& metadataController) const {
  // Comes before GetTargetAmount, so an unsupported difficulty is refused here and doesn't get the
  // substitute target.
  if (!Supports(difficulty)) return false;
  // A quest for a hero is of use only once that hero is unlocked. The hero type must exist in the
  // metadata, as the result is used directly.
  if (HeroTypeForQuest && !metadataController.GetHeroByType(*HeroTypeForQuest)->IsUnlocked(*context.Player())) {
    return false;
  }
  // The costlier rules, which may walk through content, run last and get the amount for this
  // difficulty.
  return IsValidForPlayerInternal(context, GetTargetAmount(difficulty));
}

void BaseQuestMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                            Ptr<const platform::Object> source) const {
  // An empty map is reported only here, since the loop below then has nothing to check.
  assert.IsNotNullOrEmpty(TargetPerDifficulty, "Cannot be null", source);
  for (const auto& [difficulty, target] : TargetPerDifficulty) {
    // A target of 0 fails too, as such a quest would be complete from the start.
    assert.IsTrue(target > 0, fmt::format("target for difficulty {} > 0", platform::NameOf(difficulty)), source);
  }
}

void BaseQuestMetadata::Describe(platform::Description<BaseQuestMetadata>& type) {
  type.Member<&BaseQuestMetadata::Id>("Id")
      .Member<&BaseQuestMetadata::HeroTypeForQuest>("HeroTypeForQuest")
      .Member<&BaseQuestMetadata::TargetPerDifficulty>("TargetPerDifficulty");
}

template <class Tracker>
bool DailyQuest<Tracker>::IsValidForPlayerInternal(const IGameContext& context, std::int32_t target) const {
  // The overload is chosen at compile time from the tracker base, so a new tracker without its own
  // Suits suits every player.
  return Suits(*this, context, target);
}

template <class Tracker>
void DailyQuest<Tracker>::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                              Ptr<const platform::Object> source) const {
  BaseQuestMetadata::AssertSetupValidity(assert, container, source);
  // Passing the quest as *this lets Run see its tracker type, while the first field keeps it as a
  // BaseQuestMetadata for the hero comparison.
  Checks{*this, assert, container, source}.Run(*this);
}

template <class Tracker>
void DailyQuest<Tracker>::Describe(platform::Description<DailyQuest>& type) {
  // The prefix is made a std::string first, because two character pointers can't be added. A kind
  // without a QuestName would append a null pointer, so its specialisation is required.
  type.Named(std::string("Varnhold.GameLogic.Logic.Meta.DailyQuest.") + QuestName<DailyQuest>, "Varnhold.GameLogic")
      .template Base<BaseQuestMetadata>()
      .template Base<DescribedTracker<Tracker>>();
}

// The method bodies are visible only here, so each kind of quest needs its line in this list to
// link.
template class DailyQuest<ISpinTotalTimesProgressTrackerMetadata>;
template class DailyQuest<IStageCompletionCountProgressTrackerMetadata>;
template class DailyQuest<IReachStageProgressTrackerMetadata>;
template class DailyQuest<IRerollCountProgressTrackerMetadata>;
template class DailyQuest<IUpgradeSymbolsProgressTrackerMetadata>;
template class DailyQuest<IBoostSymbolsProgressTrackerMetadata>;
template class DailyQuest<IClaimDailyRewardProgressTrackerMetadata>;
template class DailyQuest<ILevelUpRelicsProgressTrackerMetadata>;
template class DailyQuest<IOpenChestsProgressTrackerMetadata>;
template class DailyQuest<IPickEntitiesByRarityProgressTrackerMetadata>;
template class DailyQuest<IQuestCompletionCountProgressTrackerMetadata>;
template class DailyQuest<IDestroyCountProgressTrackerMetadata>;
template class DailyQuest<IRemoveCountProgressTrackerMetadata>;
template class DailyQuest<ISymbolCountProgressTrackerMetadata>;
template class DailyQuest<IGainInGameCurrencyProgressTrackerMetadata>;

}  // namespace engine

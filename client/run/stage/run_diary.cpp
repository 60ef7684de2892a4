/*
 * Keeps a saved page for each open run and writes down there what happens in it. Each noting
 * method gets its page from Page, which finds or creates it by the run's name, changes it and
 * saves. NoteSpin also leaves a note in memory that compares the spin with the records before it.
 * Rewards joins the noted rewards with those that the engine has counted.
 */
#include "client/run/stage/run_diary.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/rewards/client_rewards.h"
#include "engine/dto/game_dto.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/run/session_data.h"

namespace client {

namespace {

using enum ClientRewardType;
// Serves as a filter in NoteRewards and as the order in Rewards. A type that isn't listed is
// neither noted nor returned.
constexpr ClientRewardType WhatOutlastsARun[] = {Experience,   SeasonPassCurrency, SoftCurrency,
                                                 HardCurrency, EquipmentChest,     Equipment};

bool IsRobbed(const PaidSpin& spin, const VarnholdResourceProvider& resources) {
  const auto isVillain = [&](const platform::Guid& id) {
    const auto symbol = platform::As<const SymbolAsset>(resources.GetEntity(id));
    return symbol && symbol->IsCurse();
  };
  // A factor takes if it is below 1, an addend if it is below 0. So ×1 and +0 take nothing.
  const auto takes = [&](const engine::Payment::Part& part) {
    return part.Value < (part.Multiplies ? 1 : 0) && isVillain(part.By);
  };
  // A villain robs either as a payer with a negative amount of its own, or by a part that lessens
  // another's payment.
  return std::ranges::any_of(spin.Payments, [&](const engine::Payment& payment) {
    return (payment.Coins < 0 && isVillain(payment.Payer)) || std::ranges::any_of(payment.Parts, takes);
  });
}

}  // namespace

// One field holds either id, the chest's before the type's. ToReward needs the type to tell which
// it was.
RunDiaryPage::Entry RunDiaryPage::Entry::Of(const ClientRewardData& reward) {
  return {reward.ClientRewardType, reward.Amount, reward.ChestId ? reward.ChestId : reward.TypeId};
}

ClientRewardData RunDiaryPage::Entry::ToReward() const {
  const bool isChest = Type == EquipmentChest;
  return {Type, Amount, isChest ? std::nullopt : Id, isChest ? Id : std::nullopt};
}

void RunDiaryPage::Entry::Describe(platform::Description<Entry>& type) {
  type.Member<&Entry::Type>("Type").Member<&Entry::Amount>("Amount").Member<&Entry::Id>("Id");
}

void PaidSpin::Describe(platform::Description<PaidSpin>& type) {
  type.Member<&PaidSpin::Coins>("Coins").Member<&PaidSpin::Payments>("Payments");
}

// The quoted names identify the fields in the saved pages. A member may be renamed, but with
// another quoted name older pages wouldn't match any more.
void RunDiaryPage::Describe(platform::Description<RunDiaryPage>& type) {
  using P = RunDiaryPage;
  type.Member<&P::Run>("Run")
      .Member<&P::Hero>("Hero")
      .Member<&P::IsRace>("IsRace")
      .Member<&P::FurthestBefore>("FurthestBefore")
      .Member<&P::Best>("Best")
      .Member<&P::Last>("Last")
      .Member<&P::MostSpinsSpared>("MostSpinsSpared")
      .Member<&P::Rewards>("Rewards")
      .Member<&P::IdleMarks>("IdleMarks")
      .Member<&P::SkippedPicks>("SkippedPicks")
      .Member<&P::Unlocked>("Unlocked")
      .Member<&P::LatestSacrifice>("LatestSacrifice")
      .Member<&P::MissedFromStage>("MissedFromStage")
      .Member<&P::IsOver>("IsOver")
      .Member<&P::RevivedInStage>("RevivedInStage");
}

void RunDiaryPages::Describe(platform::Description<RunDiaryPages>& type) {
  type.Member<&RunDiaryPages::Pages>("Pages").Member<&RunDiaryPages::BestSpinOfWorld>("BestSpinOfWorld");
}

void RunDiary::Initialize() {
  Page();  // before the first paid stage, which changes how far the hero has come
  _unlocking = _notifications.Notifications().ObserveAdd().Subscribe([this](const auto& added) {
    // Other kinds of notifications come through the same collection and fail this cast.
    const auto unlocked = platform::As<const engine::EntityUnlockedNotification>(added.Value);
    if (!unlocked) return;
    Page().Unlocked.push_back(unlocked->EntityId);
    _pages.SaveChanges();
  });
}

// The order matters: the note is taken while the page and the world still have their old records,
// so that the spin isn't compared with itself.
void RunDiary::NoteSpin(PaidSpin spin, std::int64_t spinsLeft) {
  // A world without a record starts at 0. The reference outlasts the calls of Page below, as those
  // change the list of pages and not this map.
  std::int64_t& ofWorld = _pages.Value()->BestSpinOfWorld[_run.WorldIndex().value_or(0)];
  // RevivedInStage is -1 until a revival, which matches no stage.
  const bool areSpinsPaidFor = Page().RevivedInStage == _run.PresentStageIndex().Visual().Value();
  // With 3 spins left, 3 are to spare, but 0 in a stage where the run was revived.
  _latestSpin = {.Gain = spin.Coins,
                 .IsRobbed = IsRobbed(spin, _resources),
                 .BestBefore = Page().Best.Coins,
                 .BestOfWorldBefore = ofWorld,
                 .SpinsLeft = spinsLeft,
                 .SpinsToSpare = areSpinsPaidFor ? 0 : spinsLeft,
                 .MostToSpareBefore = Page().MostSpinsSpared};
  // Copies the spin, because it is still needed as the last one and is moved there below. An equal
  // gain leaves the earlier best in place.
  if (spin.Coins > Page().Best.Coins) Page().Best = spin;
  ofWorld = std::max(ofWorld, spin.Coins);
  Page().Last = std::move(spin);
  _pages.SaveChanges();
}

void RunDiary::NoteRewards(std::span<const ClientRewardData> rewards) {
  std::vector<RunDiaryPage::Entry>& entries = Page().Rewards;
  for (const ClientRewardData& reward : rewards) {
    const auto noted = RunDiaryPage::Entry::Of(reward);
    if (std::ranges::count(WhatOutlastsARun, noted.Type) == 0) continue;
    // Type and id must both match: two amounts of one currency, 50 and 30, become a single entry
    // of 80, but different chests stay apart.
    const auto same = std::ranges::find_if(
        entries, [&](const auto& entry) { return entry.Type == noted.Type && entry.Id == noted.Id; });
    if (same == entries.end()) {
      entries.push_back(noted);
    } else {
      same->Amount += reward.Amount;
    }
  }
  _pages.SaveChanges();
}

void RunDiary::NoteIdleMarks(std::int64_t marks) {
  // Replaces the earlier number, unlike skipped picks, which add up.
  Page().IdleMarks = marks;
  _pages.SaveChanges();
}

void RunDiary::NoteSkippedPick() {
  ++Page().SkippedPicks;
  _pages.SaveChanges();
}

void RunDiary::NoteSacrifice(const Sacrifice& inLatestSpin, std::int64_t missedFromStage) {
  // A spin without a sacrifice must not wipe out an earlier one whose lack may still be felt.
  if (inLatestSpin.Symbols == 0) return;
  Page().LatestSacrifice = inLatestSpin;
  Page().MissedFromStage = missedFromStage;
  _pages.SaveChanges();
}

Sacrifice RunDiary::MissedIn(std::int64_t stage) {
  constexpr std::int64_t StagesToMakeUpForIt = 2;
  // If it is missed from stage 5 on, stages 5 and 6 return it, while 4 and 7 get an empty one.
  const std::int64_t since = stage - Page().MissedFromStage;
  return since >= 0 && since < StagesToMakeUpForIt ? Page().LatestSacrifice : Sacrifice();
}

void RunDiary::NoteEnd() {
  Page().IsOver = true;
  _pages.SaveChanges();
}

void RunDiary::NoteRevival() {
  Page().IsOver = false;
  // From now on NoteSpin counts no spins to spare in this stage.
  Page().RevivedInStage = _run.PresentStageIndex().Visual().Value();
  _pages.SaveChanges();
}

// FurthestBefore was fixed when the page was created, so stages cleared in this run don't raise
// the mark that they are measured against.
bool RunDiary::HasComeFurther() { return !_run.IsInTournament() && _run.StagesCompleted() > Page().FurthestBefore; }

ClientRewards RunDiary::Rewards() {
  ClientRewards brought;
  for (const RunDiaryPage::Entry& entry : Page().Rewards) brought.push_back(entry.ToReward());
  // What symbols and paid tolls bring comes in silence, and only the engine has counted it.
  for (const auto& [resource, amount] : *_run.LastGameDto().Value()->MetaResourcesAwarded) {
    if (amount > 0) brought.push_back({ToClientRewardType(resource), amount});
  }
  // Merges first, since a currency may be both in the diary and in the engine's count.
  brought = Aggregate(brought);
  ClientRewards rewards;
  // Goes through the kinds and not the rewards, which groups the result in the listed order and
  // drops kinds that aren't in the list.
  for (const ClientRewardType kind : WhatOutlastsARun) {
    std::ranges::copy_if(brought, std::back_inserter(rewards),
                         [kind](const auto& reward) { return reward.ClientRewardType == kind; });
  }
  return rewards;
}

// The reference points into the list, so it holds only until a page is added or erased. Creating a
// page doesn't save it; the noting methods do that after their change.
RunDiaryPage& RunDiary::Page() {
  std::vector<RunDiaryPage>& pages = _pages.Value()->Pages;
  const std::string run = _run.RunName();
  const auto page = std::ranges::find(pages, run, &RunDiaryPage::Run);
  if (page != pages.end()) return *page;
  // Each hero may have one open run, and another in the Regatta.
  const engine::HeroType hero = _run.CurrentHero();
  const bool isRace = _run.IsInTournament();
  // A new run of this hero, of the same sort, means that the old one is closed, so its page goes.
  // This keeps one page for each pair of hero and sort.
  std::erase_if(pages, [&](const RunDiaryPage& other) { return other.Hero == hero && other.IsRace == isRace; });
  // The arguments follow the order of the struct's first four members. The other members keep
  // their defaults.
  return pages.emplace_back(run, hero, isRace, _run.BestStageIndex().value_or(0));
}

}  // namespace client

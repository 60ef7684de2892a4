// What each open run has brought the player so far, for the page that will close it. It outlasts the program, as the
// runs do.
#pragma once

#include <limits>

#include "client/integration/rewards/client_rewards.h"
#include "client/run/stage/spin_news.h"
#include "client/utils/data/json_pref_fields.h"
#include "engine/dto/payments.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/container/container.h"

namespace client {

class EngineNotificationsContainer;
class GameDataController;
class VarnholdResourceProvider;

struct PaidSpin {
  std::int64_t Coins = 0;
  std::vector<engine::Payment> Payments = {};

  static void Describe(platform::Description<PaidSpin>& type);
};

struct RunDiaryPage {
  struct Entry {
    ClientRewardType Type{};
    std::int64_t Amount = 0;
    std::optional<platform::Guid> Id;  // of a chest or a relic
    static Entry Of(const ClientRewardData& reward);
    ClientRewardData ToReward() const;
    static void Describe(platform::Description<Entry>& type);
  };

  std::string Run;
  engine::HeroType Hero{};
  bool IsRace = false;
  // How many stages the hero had cleared in this world.
  std::int32_t FurthestBefore = std::numeric_limits<std::int32_t>::max();
  PaidSpin Best;
  PaidSpin Last;
  std::int64_t MostSpinsSpared = 1;  // which is usual
  std::vector<Entry> Rewards;
  std::int64_t IdleMarks = 0;
  std::int32_t SkippedPicks = 0;
  std::vector<platform::Guid> Unlocked;
  Sacrifice LatestSacrifice;
  std::int64_t MissedFromStage = 0;
  bool IsOver = false;
  std::int64_t RevivedInStage = -1;
  static void Describe(platform::Description<RunDiaryPage>& type);
};

struct RunDiaryPages final : platform::Object {
  std::vector<RunDiaryPage> Pages;
  platform::OrderedMap<std::int32_t, std::int64_t> BestSpinOfWorld;
  static void Describe(platform::Description<RunDiaryPages>& type);
};

// What a spin meant to its run. Only what the player keeps of it counts.
struct SpinNote {
  std::int64_t Gain = 0;
  bool IsRobbed = false;
  std::int64_t BestBefore = 0;
  std::int64_t BestOfWorldBefore = 0;  // in all of the player's runs
  std::int64_t SpinsLeft = 1;          // to its stage
  std::int64_t SpinsToSpare = 1;       // of these, unless they were paid for
  std::int64_t MostToSpareBefore = 1;

  // By chance, and not because a villain has left just that, which none does in a stage's last spin.
  bool HasPaidToTheCoin(std::int64_t surplus) const { return surplus == 0 && (!IsRobbed || SpinsLeft <= 0); }
  // For the toll that it has paid: hardly anything may have been missing.
  bool WasNeeded(std::int64_t surplus) const { return Gain < 4 * (Gain - surplus); }
  // The stage's last spin was needed, and has left hardly anything.
  bool HasPaidByAHair(std::int64_t surplus, std::int64_t toll) const {
    return SpinsLeft <= 0 && WasNeeded(surplus) && surplus * 33 <= toll;
  }
};

class RunDiary final : public platform::IInitializable, public platform::IDisposable {
 public:
  RunDiary(const GameDataController& run, const EngineNotificationsContainer& notifications,
           const VarnholdResourceProvider& resources)
      : _run(run), _notifications(notifications), _resources(resources) {}
  void Initialize() override;
  void Dispose() override { _unlocking.Dispose(); }

  void NoteSpin(PaidSpin spin, std::int64_t spinsLeft = 1);
  const SpinNote& LatestSpin() const { return _latestSpin; }

  // Only what outlasts the run.
  void NoteRewards(std::span<const ClientRewardData> rewards);

  // What the player has left a stall with, though it would have upgraded a symbol.
  void NoteIdleMarks(std::int64_t marks);
  std::int64_t IdleMarks() { return Page().IdleMarks; }

  void NoteSkippedPick();
  std::int32_t SkippedPicks() { return Page().SkippedPicks; }

  // What the player could not find before, and may from now on.
  const std::vector<platform::Guid>& Unlocked() { return Page().Unlocked; }

  void NoteSacrifice(const Sacrifice& inLatestSpin, std::int64_t missedFromStage);
  // Whose lack is felt in that stage.
  Sacrifice MissedIn(std::int64_t stage);

  // The player has decided against more spins, and is to see how the run has closed.
  void NoteEnd();
  // But spins that were paid for have come after all.
  void NoteRevival();
  bool IsOver() { return Page().IsOver; }

  // Than the hero has ever come in this world.
  bool HasComeFurther();

  const PaidSpin& BestSpin() { return Page().Best; }
  const PaidSpin& LastSpin() { return Page().Last; }
  ClientRewards Rewards();

 private:
  RunDiaryPage& Page();

  const GameDataController& _run;
  const EngineNotificationsContainer& _notifications;
  const VarnholdResourceProvider& _resources;
  platform::Subscription _unlocking;
  SpinNote _latestSpin;
  ClassPlayerPrefField<RunDiaryPages> _pages{OfRun("RunDiary"), [] { return platform::Make<RunDiaryPages>(); }};
};

}  // namespace client

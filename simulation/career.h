// Weeks of one player from the first run on, who plays some runs a day, claims all that is due, and spends it on chests
// and relics.
#pragma once

#include <set>

#include "simulation/run_player.h"

namespace engine {

struct RelicUpgradeData;

struct DayRecord {
  std::int64_t IdleFlorins = 0;    // none while a relic waits for more of them
  int RelicsShortOfFlorins = 0;    // that have the copies for their next level
  std::int64_t FlorinsEarned = 0;  // since the first day
  bool IsSeasonDone = false;       // the first, or it is over
  int RelicLevels = 0;
  int SymbolsLocked = 0;
  int Medals = 0;  // of achievements
  int Level = 0;   // the player's, as the screens tell it
};

// The chests that are opened after a run.
struct HaulRecord {
  int Chests = 0;
  int NewRelics = 0;
  int NextLevels = 0;  // of relics that it has brought copies of, and that the player can pay for at once
};

struct CareerRecord {
  std::vector<DayRecord> Days;
  std::vector<HaulRecord> Hauls;
  // What each run has opened, the tutorial's two first.
  std::vector<std::vector<std::string>> Openings;
  std::vector<RunRecord> Runs;
};

class Career {
 public:
  Career(TrialEngine& engine, const Habits& habits, std::uint32_t seed)
      : _engine(engine), _api(*engine.Api), _habits(habits), _dice(seed) {}

  CareerRecord Play(int days, int runsADay);
  // Up to the first run in a hero's world, having cleared as few others as one can, by tolls that anybody pays.
  void Reach(HeroType hero, int world);
  RunRecord PlayFirstTime(HeroType hero, int world);
  // A newcomer's second run in the first world, after one that was lost near its end.
  RunRecord PlayAgain();

 private:
  void Begin();
  void PlayLessons();
  void PlayRun(HeroType hero) { PlayRun(hero, _habits); }
  void PlayRun(HeroType hero, const Habits& habits);
  RunPlayer StartRun(HeroType hero, const Habits& habits, int stages);
  HeroType HeroOfNextRun();
  void ForgetDeeds();
  void OpenFirstParcel();
  void NoteOpenings();

  void ClaimAll();
  void ClaimStageMilestones();
  void ClaimProgress();
  void ClaimSeason();
  void ClaimVisits();
  void OpenChests(HaulRecord& haul);
  void SpendGems();
  bool TryToLevelUpRelic();
  bool CanLevelUp(const platform::Guid& relic);
  // Absent at the last level.
  std::optional<RelicUpgradeData> NextLevelOf(const platform::Guid& relic) const;

  DayRecord Today();
  std::int64_t Owned(MetaGameResourceType type);

  TrialEngine& _engine;
  GameApi& _api;
  Habits _habits;
  std::mt19937 _dice;
  CareerRecord _record;
  std::set<std::string> _open;
  std::int64_t _florinsSpent = 0;
  int _shortOfFlorins = 0;
  int _runs = 0;
};

}  // namespace engine

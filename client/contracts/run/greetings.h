// What greets the player, unasked, as they enter a run: rewards, news, offers. Each is nice alone, and several are a
// wall between the player and the run. So all ask one place, and one at most gets through; the others ask again at the
// next entrance.
#pragma once

#include <cstdint>

#include "platform/async/task.h"

namespace client {

// In the order in which they come: the later, the less is lost by waiting.
enum class Greeting : std::uint8_t {
  Interrupted,  // what the player was about to see when the game closed
  RaceResult,   // whose prize the day's gift opens, too
  DailyGift,
  NewRules,  // of the run that is entered
  Gift,      // gone when its time is up
  NewFeature,
  Reward,  // kept until it is claimed
  News,
  Offer,
  Question,
};

struct PopupMoment {
  bool IsGameEntrance = false;
  bool IsNewGameStart = false;
  bool DidStartFromAppLaunch = false;
  bool IsRace = false;
  bool IsTournamentRestart = false;
  bool FollowsVictory = false;
  bool IsRunOver = false;  // it has a page to close with, and the next run has an entrance too
};

// One kind of greeting that the player may be owed.
class IGreeter {
 public:
  virtual ~IGreeter() = default;
  virtual Greeting Kind() const = 0;
  // Whether there was anything to show. Ends when that has gone.
  virtual platform::Task<bool> TryShow(PopupMoment moment) = 0;
};

}  // namespace client

// What is said in a newcomer's two runs, and when. The first is lost in its second stage, and the second is won with a
// relic; the tutorial's world and its scripted spins in content/game_config.json see to that.
#pragma once

#include <span>
#include <string_view>

#include "client/contracts/tutorial_types.h"

namespace client {

// Where play stands, all counted from 1: the spin is the stage's next.
struct TutorialMoment {
  enum class Question { Spin, Pick, PreRelicPick, GameOver, Other };

  std::int64_t Run;
  std::int64_t Stage;
  std::int64_t Spin;
  Question Asked;

  bool operator==(const TutorialMoment&) const = default;
};

struct TutorialLine {
  enum class Manner {
    Silent,       // only its state is set
    Say,          // the run waits until the player has read it
    PointAt,      // a node
    PointAtItem,  // the picker's card of the item of that file
  };

  TutorialMoment Moment;
  TutorialStateType State;
  Manner How = Manner::Silent;
  std::string_view Target = {};
  std::string_view Term = {};
};

// In order. One that points is the last of its moment.
std::span<const TutorialLine> TutorialScript();

}  // namespace client

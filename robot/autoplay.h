// Plays on by itself, by the habits of habits.h. It fails when none of them has applied for a minute, or they
// lead to no spin.
#pragma once

#include <functional>
#include <iosfwd>
#include <optional>
#include <string>

#include "robot/robot.h"
#include "robot/sight.h"

namespace platform {
class Scene;
}

namespace robot {

struct Errand;

class Autoplay {
 public:
  explicit Autoplay(Robot& robot, platform::Ptr<std::ostream> report = nullptr) : _robot(robot), _report(report) {}

  // These answer whatever lies between, and end on a board that waits for its spin.
  void Spins(int count);
  void Runs(int count);
  // What a player does between two runs, as Runs does.
  void RunErrands();
  // Looks before each tap.
  void Until(const std::function<bool()>& condition);

  // With the scene that is about to be tapped.
  std::function<void(const platform::Scene&)> BeforeTap;
  // Watches every advert, has every reward doubled, and buys whatever is offered.
  bool TakesOffers = false;
  // Leaves pages that no habit knows by the phone's way back.
  bool IsAstray = false;
  // Which of those that would all do.
  std::function<std::size_t(const std::vector<Tappable>& choices)> Choose = [this](const auto& choices) {
    return _robot.Draw(choices.size());
  };

 private:
  struct Move {
    platform::Weak<platform::Scene> Scene;
    std::string Node;
    std::vector<Tappable> Choices;

    bool IsSpin() const { return Node == "spin"; }
  };

  std::optional<Move> FindMove() const;
  // Where the tutorial, which has shaded all that a habit would tap, points or says to read on.
  static std::optional<Move> FollowTheFinger();
  Move AwaitMove();
  void Make(const Move& move);
  void Report(const Move& move);

  Robot& _robot;
  platform::Ptr<std::ostream> _report;
  platform::Ptr<const Errand> _errand;
  std::string _lastNews;
  int _tapsSinceSpin = 0;
};

}  // namespace robot

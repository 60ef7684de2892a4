// Plays on by itself, by the habits of habits.h. It fails if no habit has applied for a minute, or if the habits never
// lead to a spin.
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

  // Both answer everything that comes between spins, and end on a board that is ready to spin.
  void Spins(int count);
  void Runs(int count);
  // Taps what a player visits between two runs. Runs() does so, too.
  void RunErrands();
  // Checks the condition before each tap.
  void Until(const std::function<bool()>& condition);

  // Called with the scene that is about to be tapped.
  std::function<void(const platform::Scene&)> BeforeTap;
  // If true, the robot watches every advert, has every reward doubled, and buys every offer.
  bool TakesOffers = false;
  // If true, pages that no habit knows are left by the phone's back button.
  bool IsAstray = false;
  // Chooses one of several equally good taps.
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
  // The tutorial covers all that a habit would tap, so this taps where its finger points, or reads on.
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

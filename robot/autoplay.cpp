#include "robot/autoplay.h"

#include <algorithm>
#include <iostream>
#include <ranges>

#include "platform/device/input.h"
#include "platform/scene/scenes.h"
#include "platform/ui/input/widget.h"
#include "robot/habits.h"

namespace robot {

using namespace platform;

namespace {

constexpr float Glance = 0.1f;             // seconds between two looks at the screen
constexpr int MostTapsBetweenSpins = 600;  // a chest takes 17, and several may wait

// It explains what is missing, and changes nothing.
bool IsGreyed(const Tappable& tappable) {
  const Ptr<const Widget> widget = tappable.Node ? tappable.Node->Get<Widget>() : nullptr;
  return widget && widget->State() == WidgetState::Disabled;
}

bool IsSame(const std::vector<Tappable>& one, const std::vector<Tappable>& other) {
  return std::ranges::equal(one, other, {}, &Tappable::Point, &Tappable::Point);
}

}  // namespace

std::optional<Autoplay::Move> Autoplay::FindMove() const {
  std::vector<Habit> habits(Habits().begin(), Habits().end());
  if (_errand) habits.insert(std::ranges::find(habits, "Game", &Habit::Scene), _errand->There);
  for (const Habit& habit : habits) {
    const Ptr<Scene> scene = TheScenes().Find(habit.Scene);
    if (!scene) continue;
    std::vector<std::string_view> taps = TakesOffers ? habit.Offers : std::vector<std::string_view>();
    taps.insert(taps.end(), habit.Taps.begin(), habit.Taps.end());
    for (const std::string_view name : taps) {
      std::vector<Tappable> choices;
      for (const auto either : std::views::split(name, '|')) {
        std::ranges::move(TappablesNamed(*scene, {either.begin(), either.end()}), std::back_inserter(choices));
      }
      std::erase_if(choices, IsGreyed);
      if (!choices.empty()) return Move{*scene, std::string(name), std::move(choices)};
    }
  }
  // These are searched by their words, because sheets of the phone's services belong to no scene, nor does the hint
  // behind an advert that has failed silently.
  for (const std::string_view words :
       {IsVisible("Simulated purchase") ? "Buy" : "Cancel", "Back to the game", "Refuse", "Tap to continue"}) {
    if (const std::optional<Tappable> way = FindTappable(Translated(words)))
      return Move{*TheScenes().Find("Common"), std::string(words), {*way}};
  }
  return FollowTheFinger();
}

std::optional<Autoplay::Move> Autoplay::FollowTheFinger() {
  const Ptr<Scene> tutorial = TheScenes().Find("Tutorial");
  if (!tutorial) return std::nullopt;
  // The tutorial's bubble takes taps even while a spin has locked the input.
  for (const std::string_view name : {"readOn", "fingertip"}) {
    if (const Ptr<const Node> sign = FindShown(*tutorial, name)) {
      return Move{*tutorial, sign->Name(), {{{}, {}, sign->WorldRect().Center()}}};
    }
  }
  return std::nullopt;
}

Autoplay::Move Autoplay::AwaitMove() {
  // With TakesOffers the robot waits for 2 seconds at rest, because some offers appear late, and buttons that cost an
  // advert ignore taps at first.
  const int glancesWanted = TakesOffers ? static_cast<int>(2 / Glance) : 1;
  std::optional<Move> last;
  int glancesAtRest = 0;
  int glancesOnTheMove = 0;
  int glancesInVain = 0;
  for (float waited = 0; waited < 60; waited += Glance) {
    const std::optional<Move> move = FindMove();
    glancesAtRest = move && last && IsSame(move->Choices, last->Choices) ? glancesAtRest + 1 : 0;
    glancesOnTheMove = move ? glancesOnTheMove + 1 : 0;
    // Things that never stop moving are tapped while they move. The tutorial's finger gets more patience, because a
    // spin may come instead.
    const int patience = move && move->Node == "fingertip" ? 30 : 1;
    if (glancesAtRest >= glancesWanted * patience || glancesOnTheMove > 10 * glancesWanted * patience) return *move;
    last = move;
    _robot.Wait(Glance);
    glancesInVain = move ? 0 : glancesInVain + 1;
    if (IsAstray && glancesInVain % 10 == 9) _robot.Press(Key::Back);
  }
  throw Failure("No habit of robot/habits.cpp leads on from here\n" + DescribeScreen());
}

void Autoplay::Make(const Move& move) {
  if (_report) Report(move);
  _tapsSinceSpin = move.IsSpin() ? 0 : _tapsSinceSpin + 1;
  if (_tapsSinceSpin > MostTapsBetweenSpins)
    throw Failure("The robot goes round in circles at " + move.Node + "\n" + DescribeScreen());
  if (BeforeTap) BeforeTap(*move.Scene);
  _robot.Tap(move.Choices[Choose(move.Choices)].Point);
}

void Autoplay::Report(const Move& move) {
  for (const std::string& text : VisibleTexts()) {
    const bool isNews = move.IsSpin() ? text.starts_with("Stage ") : std::ranges::count(Headlines(), text) > 0;
    if (isNews && std::exchange(_lastNews, text) != text) *_report << "  " << text << std::endl;
  }
}

void Autoplay::Spins(int count) {
  for (Move move = AwaitMove(); !move.IsSpin() || count-- > 0; move = AwaitMove()) Make(move);
}

void Autoplay::Runs(int count) {
  for (int run = 1; run <= count; ++run) {
    Spins(0);
    if (_report) *_report << "Run " << run << std::endl;
    const Weak<Scene> played = TheScenes().Find("Game");
    Until([&played] { return !played; });
    if (run < count) RunErrands();
  }
  Spins(0);
}

void Autoplay::RunErrands() {
  Spins(0);
  for (const Errand& errand : Errands()) {
    if (!_robot.CanTap(errand.Start)) continue;
    _robot.Tap(errand.Start);
    _robot.Wait(1);
    if (!errand.Shortcut.empty() && _robot.CanTap(errand.Shortcut)) {
      _robot.Tap(errand.Shortcut);
      _robot.Wait(1);
    }
    _errand = errand;
    Spins(0);
    _errand = nullptr;
  }
}

void Autoplay::Until(const std::function<bool()>& condition) {
  // A long run takes some hundred taps.
  constexpr int MostTaps = 5000;
  int taps = 0;
  for (Move move = AwaitMove(); !condition(); move = AwaitMove()) {
    if (++taps > MostTaps) throw Failure("What the robot plays for doesn't come\n" + DescribeScreen());
    Make(move);
  }
}

}  // namespace robot

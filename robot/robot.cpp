/*
 * Plays the game by running it one frame at a time. Taps, drags, keys and typed text go through
 * Feed to Frame, which moves the clock, starts a game that is over again unless it wants to quit,
 * and turns logged errors into a Failure. The log listener gathers those errors between the
 * checks. _host is empty once the game has ended, and since a frame can bring that about, code
 * that goes on after a frame has to test it again. Start and End hand the time on through a file
 * in the home folder.
 */
#include "robot/robot.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <fstream>

#include "platform/core/random.h"
#include "platform/device/application_events.h"
#include "platform/device/window.h"
#include "platform/scene/scenes.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/pointer.h"
#include "platform/ui/renderer.h"
#include "robot/sight.h"

namespace robot {

using namespace platform;
using enum WindowEvent::Kind;

namespace {

constexpr int LongestStandstill = 60;  // seconds
constexpr int StandstillCheck = 5;     // seconds between two checks
constexpr std::size_t RemarksKept = 5;
constexpr std::size_t TapsKept = 30;

// Beginnings of errors that random play brings about. Monkey adds them to the expected ones, which
// are compared with the start of a line only.
constexpr std::array ErrorsOfMischief = {
    "GenericCrashlyticsException: Showing ad Failed",
    "GenericCrashlyticsException: Tried to show ad when placement is not available",
    "Show Ad Result: ",
    "HeroLevelUpView: failed to show ad",
    "QuestStreakController: failed to show ad",
    "RunEndedScreenView: failed to show ad",
    "GenericCrashlyticsException: Purchase ",
    "Unable to purchase gems",
    "GenericCrashlyticsException: An exception occurred (Menu UI)",
    "GenericCrashlyticsException: An exception occurred (Debug Panel)"};

// Some reports may not be sent, for example after an outage, and are logged under another heading. This gives them the
// usual one.
std::string AsUnfiltered(std::string line) {
  // So "<a>Error filtered:</a> Purchase failed" becomes "GenericCrashlyticsException: Purchase
  // failed", and one expected beginning covers both forms.
  constexpr std::string_view heading = "<a>Error filtered:</a>";
  return line.starts_with(heading) ? line.replace(0, heading.size(), "GenericCrashlyticsException:") : line;
}

}  // namespace

// _listener is declared after the two containers that it fills, so it is built after them and
// destroyed before them. Keep that order in the class.
Robot::Robot(Game game, Options options)
    : _game(std::move(game)), _options(std::move(options)), _listener([this](const LogEntry& entry) {
        if (entry.IsError()) return _errors.push_back(entry);
        _latestRemarks.push_back(entry.Text);
        if (_latestRemarks.size() > RemarksKept) _latestRemarks.pop_front();
      }) {
  std::int64_t ticks = 0;
  // Without a home, ClockFile would point to the root folder, so it isn't read. If no number can
  // be read, the date comes from the seed: seed 1 gives 2 January 2027, 10:00, and the remainder
  // of 28 keeps the day within January.
  const bool remembers = !_options.Launch.Home.empty() && std::ifstream(ClockFile()) >> ticks;
  Start(remembers ? DateTime(ticks, DateTimeKind::Utc)
                  : DateTime::Utc(2027, 1, 1 + static_cast<int>(_options.Seed % 28), 10));
}

// Calls End and not Quit, because Quit can throw, and an exception that leaves a destructor ends
// the program. Errors that nobody has asked for by then are dropped.
Robot::~Robot() { End(); }

void Robot::Start(DateTime now) {
  // The seed includes the time. Otherwise each later start in the same home would have the same runs, and new ids that
  // the save already contains.
  const std::uint64_t seed = std::uint64_t{_options.Seed} << 32 ^ static_cast<std::uint64_t>(now.Ticks());
  // Comes before the host, so that ids made while the host is built already follow from the seed.
  _guids.emplace(seed);
  _host.emplace(_game, _options.Launch, [this, seed, now] {
    Random::Seed(seed);
    Application::Loop().SetUtcNow(now);
    if (_options.Language.empty()) return;
    TheLocalization().SetLanguage(_options.Language);
    // Without this comparison a run could go on in another language than the one asked for.
    if (TheLocalization().Current().Name != _options.Language)
      throw Failure("There are no texts in " + _options.Language);
  });
  _host->SetPlaneSize(ScreenFit::Of(static_cast<int>(ScreenFit::PlaneWidth), _options.Height).PlaneSize);
}

// May be called again after the game has ended, and then does nothing. The time has to be read
// before the host goes.
void Robot::End() {
  // Stores a later time, so that the next start is later even if no frame has run.
  if (_host && !_options.Launch.Home.empty()) std::ofstream(ClockFile()) << Application::Loop().UtcNow().Ticks() + 1;
  _host.reset();
}

void Robot::Quit() {
  // Has to be described before End, after which there is no screen. The errors are checked after
  // End, so that those logged while closing count too.
  const std::string lastScreen = _host ? DescribeScreen() : "";
  End();
  try {
    ThrowIfErrorsWereLogged();
  } catch (const Failure& failure) {
    throw Failure(failure.Message() + "\nas it ended on\n" + lastScreen);
  }
}

void Robot::Restart() {
  ThrowIfEnded();
  // Taken while the game still runs. The added second gives the next start another seed. If Quit
  // throws, the game stays ended.
  const DateTime now = Application::Loop().UtcNow();
  Quit();
  Start(now.AddSeconds(1));
}

void Robot::ThrowIfEnded() const {
  if (!_host) throw Failure("The game has ended");
}

// Rounds up, but takes off a little first, so that float noise adds no frame: at 50 frames a
// second, 0.3 s gives 15 and 0.31 s gives 15.5, so 16. Negative times count as 0, and the upper
// limit keeps the result within an int, with 500 million frames at that rate.
int Robot::FramesIn(float seconds) const {
  const auto rate = static_cast<float>(_options.FramesASecond);
  return static_cast<int>(std::ceil(std::clamp(seconds, 0.f, 1e7f) * rate - 0.001f));
}

void Robot::Frame() {
  ThrowIfEnded();
  if (TheApplicationEvents().IsPaused) throw Failure("The game is paused");
  // Otherwise the speed of this machine would decide in which frame the result of background work
  // arrives.
  Application::Loop().AwaitWorkInFlight();
  _host->RunFrame(std::chrono::milliseconds(1000 / _options.FramesASecond));
  if (_host->IsOver()) {
    // Both answers belong to the game that is over, so they are read before End.
    const bool startsAgain = !TheApplicationEvents().WantsToQuit;
    const DateTime now = Application::Loop().UtcNow();
    End();
    if (startsAgain) Start(now);
  }
  // Comes after the possible new start, so that errors from closing and starting are found as
  // well.
  ThrowIfErrorsWereLogged();
  if (_host && _options.AfterFrame) _options.AfterFrame();
  // At 50 frames a second this is each 250th frame. The count goes on over restarts.
  if (_host && ++_frames % (StandstillCheck * _options.FramesASecond) == 0) ThrowIfStuck();
}

void Robot::ThrowIfErrorsWereLogged() {
  std::string report;
  // Takes the errors out of the member first, so that none is reported twice, even when this
  // throws.
  for (const LogEntry& error : std::exchange(_errors, {})) {
    const std::string text = AsUnfiltered(error.Text);
    const auto begins = [&](const std::string& beginning) {
      return error.Text.starts_with(beginning) || text.starts_with(beginning);
    };
    if (std::ranges::none_of(_options.ExpectedErrors, begins)) report += "\n" + error.ToString();
  }
  if (report.empty()) return;
  // The remarks are kept, and may appear again in a later report.
  for (const std::string& remark : _latestRemarks) report += "\n[" + remark + "]";
  throw Failure("The game logged:" + report + (_host ? "\n" + DescribeScreen() : ""));
}

// A node also counts if one of its parents is named in the list, so a button inside "TopBar" is
// furniture.
bool Robot::IsFurniture(const Node& node) const {
  return std::ranges::count(_options.Furniture, node.Name()) != 0 || (node.Parent() && IsFurniture(*node.Parent()));
}

// Adds 5 seconds for each check that finds nothing to tap, so the twelfth in a row reaches 60. A
// single check that finds something starts again at 0. Frames are counted here, so Skip doesn't
// bring the limit nearer.
void Robot::ThrowIfStuck() {
  const bool isStuck = !CanTapAnythingBut([this](const Node& node) { return IsFurniture(node); });
  _secondsStuck = isStuck ? _secondsStuck + StandstillCheck : 0;
  if (_secondsStuck < LongestStandstill) return;
  // Whoever catches the Failure and plays on gets a full minute again.
  _secondsStuck = 0;
  throw Failure(fmt::format("There has been nothing to tap for {} seconds\n{}", LongestStandstill, DescribeScreen()));
}

void Robot::Feed(WindowEvent event) {
  ThrowIfEnded();
  _host->Feed(event);
  Frame();
}

void Robot::Tap(std::string_view words) {
  std::optional<Tappable> found;
  int framesReachable = 0;
  // Ready means the same point in two looks running, or, for things that keep moving, reachable in
  // more looks in a row than there are frames in a second: at 50, the 51st.
  const auto isReady = [&] {
    const std::optional<Tappable> before = std::exchange(found, FindTappable(words));
    framesReachable = found ? framesReachable + 1 : 0;
    // Things that never stop moving are tapped while they move.
    return found && before && (before->Point == found->Point || framesReachable > _options.FramesASecond);
  };
  for (int attempt = 0; attempt < _options.FramesASecond; ++attempt) {
    Until(isReady, fmt::format("\"{}\" can be tapped", words));
    // Only a tap on a Button is checked for loss. If the button is gone after the press, the tap
    // counts as done.
    const bool needsClick = static_cast<bool>(found->Node->Get<Button>());
    NoteTap(found->Node.Get());
    Feed({PointerDown, found->Point});
    // A lock or a popup may have appeared since the pointer went down.
    const bool isLost = needsClick && found->Node && Pointer::TargetAt(found->Point).Get() != found->Node.Get();
    // Sent even if the tap is lost, so that the next attempt doesn't begin with the pointer down.
    Feed({PointerUp, found->Point});
    if (!isLost) return;
  }
  throw Failure(fmt::format("Every tap on \"{}\" was lost", words));
}

void Robot::OpenTab(std::string_view words) {
  constexpr std::string_view Unfold = "shortCutNavBar";
  Wait(0.5f);  // the tabs may be folding away just now
  Until([&] { return CanTap(words) || CanTap(Unfold); }, "the tabs are there, or folded");
  // Either of the two may have ended the wait, so this asks again. The last tap then waits until
  // the tab has unfolded and stands still.
  if (!CanTap(words)) Tap(Unfold);
  Tap(words);
}

void Robot::Tap(Vector2 point) {
  ThrowIfEnded();
  // Each tap on something useful proves that the game goes on, because the regular checks may miss it between two quick
  // taps.
  const Ptr<Node> target = Pointer::TargetAt(point);
  if (target && Pointer::IsInteractable(*target) && !IsFurniture(*target)) _secondsStuck = 0;
  NoteTap(target);
  Feed({PointerDown, point});
  Feed({PointerUp, point});
}

void Robot::NoteTap(Ptr<const Node> target) {
  if (!target) return;
  // Keeps the name and not the node, which may be gone when the names are read.
  _latestTaps.push_back(target->Name());
  if (_latestTaps.size() > TapsKept) _latestTaps.pop_front();
}

std::string Robot::LatestTaps() const { return fmt::format("{}", fmt::join(_latestTaps, ", ")); }

void Robot::Drag(Vector2 from, Vector2 to, float seconds) {
  Feed({PointerDown, from});
  // At 50 frames a second, 0.3 s gives 15 moves, besides a frame each for press and release. At
  // least one move is made, so that even a drag of no length in time reaches its end before the
  // release.
  const int steps = std::max(FramesIn(seconds), 1);
  for (int step = 1; step <= steps; ++step)
    Feed({PointerMoved, Lerp(from, to, static_cast<float>(step) / static_cast<float>(steps))});
  Feed({PointerUp, to});
}

void Robot::Type(std::string text) { Feed({.What = TextTyped, .Text = std::move(text)}); }

void Robot::Press(Key key) { Feed({.What = KeyDown, .Key = key}); }

void Robot::Wait(float seconds) {
  ThrowIfEnded();
  // Frame throws while the game is paused, so only the wall clock moves, and Skip takes hours.
  if (TheApplicationEvents().IsPaused) return Skip(seconds / 3600.0);
  for (int left = FramesIn(seconds); left > 0; --left) Frame();
}

void Robot::Until(std::string_view words) {
  Until([words] { return IsVisible(words); }, fmt::format("\"{}\" can be seen", words));
}

void Robot::Until(const std::function<bool()>& condition, std::string_view what) {
  // The comma makes each round check that the game still runs before the condition looks at it.
  // The condition is tested before the first frame and once more after the last: 1000 frames and
  // 1001 tests at 50 frames a second.
  for (int left = FramesIn(Patience); ThrowIfEnded(), !condition(); --left) {
    if (left == 0) throw Failure(fmt::format("Waited in vain until {}\n{}", what, DescribeScreen()));
    Frame();
  }
}

void Robot::UntilOpen(const std::string& scene) {
  Until([&] { return IsOpen(scene); }, scene + " is open");
}

void Robot::UntilClosed(const std::string& scene) {
  Until([&] { return !IsOpen(scene); }, scene + " has closed");
}

void Robot::Skip(double hours) {
  ThrowIfEnded();
  Application::Loop().SetUtcNow(Application::Loop().UtcNow().AddSeconds(hours * 3600));
}

void Robot::Pause() {
  ThrowIfEnded();
  // Goes to the host directly, because Feed would run a frame, which is refused once the game is
  // paused. For the same reason the errors are checked here.
  _host->Feed({FocusLost});
  _host->Feed({Paused});
  ThrowIfErrorsWereLogged();
}

void Robot::Resume() {
  ThrowIfEnded();
  _host->Feed({Resumed});
  // Only this second event goes through Feed, since its frame needs a game that is no longer
  // paused.
  Feed({FocusGained});
}

// This and the next two answer false once the game has ended, where most other calls would throw.
bool Robot::Sees(std::string_view words) const { return _host && IsVisible(words); }

bool Robot::CanTap(std::string_view words) const { return _host && FindTappable(words); }

bool Robot::IsOpen(std::string_view scene) const { return _host && TheScenes().IsLoaded(scene); }

void Robot::Shot(const std::string& file, float density) const {
  ThrowIfEnded();
  Renderer::Capture(density)->SavePng(file);
}

void Robot::Monkey(int moves) {
  // The list is added once, and stays for the life of the robot.
  if (!std::exchange(_hasMonkeyed, true))
    std::ranges::copy(ErrorsOfMischief, std::back_inserter(_options.ExpectedErrors));
  const auto fraction = [this] { return static_cast<float>(Draw(1000)) / 1000; };
  const auto anywhere = [&fraction] { return Node::World().WorldRect().At({fraction(), fraction()}); };
  for (; moves > 0 && _host; --moves) {
    const std::vector<Tappable> tappables = Tappables();
    const float kind = fraction();
    // Below 0.3 the point is anywhere, otherwise on something that can be tapped. The test for an
    // empty list comes first, because Draw(0) would divide by zero. With the branches below, 0.1
    // drags from anywhere, 0.2 taps anywhere, 0.5 taps a find, 0.9 holds it, 0.93 goes back and
    // 0.97 drags from it.
    const Vector2 point = kind < 0.3f || tappables.empty() ? anywhere() : tappables[Draw(tappables.size())].Point;
    if (kind < 0.15f || kind > 0.95f) {
      Drag(point, anywhere());
    } else if (kind > 0.92f) {
      Press(Key::Back);
    } else if (kind > 0.89f) {
      Hold(point);
    } else {
      const int taps = fraction() < 0.3f ? 2 : 1;  // some players always tap twice
      for (int tap = 0; tap < taps && _host; ++tap) Tap(point);
    }
    // Waits are mostly short, because a second tap before the answer to the first finds the most faults.
    if (_host) Wait(std::pow(fraction(), 3.f));
  }
}

}  // namespace robot

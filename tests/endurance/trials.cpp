/*
 * Forks a process for each seed, lets several run side by side, and turns the way each one ends
 * into a test result. A child does its work inside the constructor of Process and leaves through
 * std::exit, so only the parent goes on to wait and report. Counts come back through one shared
 * file, which is emptied before the first trial and summed up after the last. Home uses the same
 * Process to prepare a save.
 */
#include "tests/endurance/trials.h"

#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/time.h>
#include <sys/wait.h>

#include <csignal>
#include <cstring>
#include <fstream>
#include <iomanip>
#include <iostream>
#include <map>
#include <thread>

#include "tests/client/support/save.h"
#include "tests/endurance/open_questions.h"

namespace endurance {

namespace {

std::string_view AskedSize() {
  const char* const size = std::getenv("ENDURANCE");
  return size ? size : "";
}

std::pair<int, int> AskedSeeds(int all) {
  int first = 1, last = all;
  // The result is how many numbers were read: 1 for "17", so the last seed is 17 too, and 2 for
  // "17-40". With "full" nothing is read, and the range stays 1 to `all`.
  const bool isOne = std::sscanf(AskedSize().data(), "%d-%d", &first, &last) == 1;
  return {first, isOne ? first : last};
}

std::size_t TrialsAtOnce() {
  if (const char* const jobs = std::getenv("ENDURANCE_JOBS")) return std::max(std::stoul(jobs), 1ul);
  return IsAtFullSize() ? std::thread::hardware_concurrency() : 1;
}

// A file without a name, to which all processes append.
int TheTally() {
  // ForEachSeed calls this before it forks, so the trials inherit the descriptor. If a trial
  // opened it first, it would write to a file of its own.
  static const int file = open(testing::TempDir().c_str(), O_TMPFILE | O_RDWR | O_APPEND, 0600);
  return file;
}

void PrintTheTally() {
  std::ifstream lines("/proc/self/fd/" + std::to_string(TheTally()));
  std::map<std::string, std::int64_t> sums;
  int amount = 0;
  // The line "1 sign-ins" is split into 1 and " sign-ins", whose leading space later separates the
  // columns.
  for (std::string what; lines >> amount && std::getline(lines, what);) sums[what] += amount;
  for (const auto& [what, sum] : sums) std::cout << std::setw(12) << sum << what << std::endl;
}

void Age(client::Save& save, std::uint32_t seed) {
  // Seed 6 gives level 7 with 1050 gems and 14000 coins. Seed 7 gives 0, which leaves the save as
  // it is.
  const auto level = std::array{12, 7, 0, 2, 4}[seed % 5];
  if (level == 0) return;
  save.AtLevel(level).WithGems(level * 150).WithCoins(level * 2000);
  if (level >= 4) save.WithQuestsUnderWay().GreetedByMilestones();
  if (level >= 12) save.OwningEveryRelic();
  if (seed % 3 == 0) save.AfterStages(1 + seed % 2, seed);
  if (seed % 3 == 1) PlayUntilAsked(save, *AllQuestions()[seed % AllQuestions().size()], seed);
}

std::string DescribeEnd(int status) {
  if (WIFEXITED(status)) return WEXITSTATUS(status) == 0 ? "" : "has failed";
  const int signal = WTERMSIG(status);
  return signal == SIGALRM || signal == SIGPROF ? "hangs" : std::string("has crashed: ") + strsignal(signal);
}

// Returns whether the work has added no failures to the test. The child process also inherits the failures that the
// test already had, and these don't count.
bool Passes(const std::function<void()>& work) {
  const testing::TestResult& result = *testing::UnitTest::GetInstance()->current_test_info()->result();
  const int failuresBefore = result.total_part_count();
  try {
    work();
  } catch (const std::exception& failure) {
    // Without this, an exception would carry the child out of Process's constructor and into its
    // caller's code.
    ADD_FAILURE() << failure.what();
  }
  return result.total_part_count() == failuresBefore;
}

}  // namespace

bool IsAtFullSize() { return !AskedSize().empty(); }

Process::Process(std::chrono::seconds patience, const std::function<void()>& work) {
  // Otherwise the child would inherit text that is still buffered, and print it again when it
  // exits.
  std::fflush(nullptr);
  _id = fork();
  if (_id < 0) throw platform::Exception("There is no room for another process");
  if (_id > 0) return;
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  // The limit counts only the process's own working time, because others may keep the machine busy. A process that just
  // waits uses up no working time, so the alarm ends it.
  const itimerval workingTime{.it_interval = {}, .it_value = {.tv_sec = patience.count(), .tv_usec = 0}};
  setitimer(ITIMER_PROF, &workingTime, nullptr);
  alarm(static_cast<unsigned>(10 * patience.count()));
  std::exit(Passes(work) ? 0 : 1);
}

void Process::Collect(int options) {
  int status = 0;
  // With WNOHANG, waitpid returns 0 while the child is running, and the outcome stays empty. Once
  // a child has been collected, its id may go to another process, so an id with an outcome is
  // neither waited for nor killed.
  if (!_outcome && waitpid(_id, &status, options) == _id) _outcome = DescribeEnd(status);
}

std::optional<std::string> Process::Outcome() {
  Collect(WNOHANG);
  return _outcome;
}

std::string Process::AwaitOutcome() {
  Collect(0);
  return _outcome.value();
}

void Process::Kill() {
  if (!_outcome) kill(_id, SIGKILL);
  Collect(0);
}

void Count(std::string_view what, int amount) {
  dprintf(TheTally(), "%d %.*s\n", amount, static_cast<int>(what.size()), what.data());
}

void ForEachSeed(Size seeds, std::chrono::seconds patience, const std::function<void(std::uint32_t)>& trial) {
  const auto [first, last] = AskedSeeds(seeds);
  ASSERT_EQ(ftruncate(TheTally(), 0), 0);
  std::map<int, Process> running;
  const auto awaitOne = [&running] {
    siginfo_t ended;
    // WNOWAIT leaves the ended child uncollected, so that Outcome can still get its status. If
    // several have ended, the one with the lowest seed is taken, and the others are left for later
    // calls.
    waitid(P_ALL, 0, &ended, WEXITED | WNOWAIT);
    const auto over = std::ranges::find_if(running, [](auto& entry) { return entry.second.Outcome().has_value(); });
    const std::string outcome = over->second.AwaitOutcome();
    if (!outcome.empty()) ADD_FAILURE() << "ENDURANCE=" << over->first << " " << outcome;
    Count(outcome.empty() ? "trials passed" : "trials failed");
    running.erase(over);
  };
  for (int seed = first; seed <= last; ++seed) {
    if (running.size() == TrialsAtOnce()) awaitOne();
    running.try_emplace(seed, patience, [&trial, seed] {
      SCOPED_TRACE("ENDURANCE=" + std::to_string(seed));
      trial(static_cast<std::uint32_t>(seed));
    });
  }
  while (!running.empty()) awaitOne();
  PrintTheTally();
}

Home::Home(std::uint32_t seed, app::SampleMessages messages) : _seed(seed), _messages(messages) {
  // Seeds 2, 9 and 16, for example, keep an empty home.
  const bool isOfANewcomer = seed % 7 == 2;
  if (isOfANewcomer) _tutorial = app::Tutorial::Played;
  if (!isOfANewcomer) SettleIn([seed](client::Save& save) { Age(save, seed); });
}

Home::Home(const std::function<void(client::Save& save)>& prepare) { SettleIn(prepare); }

void Home::SettleIn(const std::function<void(client::Save& save)>& prepare) const {
  // This starts a game, so it runs in a child, and the calling process can still fork afterwards.
  const auto settleIn = [&] { client::GamePlayer(client::Save().Then(prepare), {.Launch = {Path()}}); };
  EXPECT_EQ(Process(std::chrono::minutes(5), settleIn).AwaitOutcome(), "");
}

platform::Game Home::Game() const { return app::SandboxedGame(_tutorial, _messages); }

robot::Options Home::Options() const {
  // With the low frame rate of a slow phone, the trials get further in the same time.
  return {.Launch = {Path()}, .Seed = _seed, .FramesASecond = 20};
}

std::unique_ptr<client::GamePlayer> Home::Start() const {
  return std::make_unique<client::GamePlayer>(Game(), Options());
}

}  // namespace endurance

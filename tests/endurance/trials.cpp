#include "tests/endurance/trials.h"

#include <sys/prctl.h>
#include <sys/wait.h>

#include <csignal>
#include <cstring>
#include <map>
#include <thread>

#include "tests/client/support/save.h"

namespace endurance {

namespace {

std::string_view AskedSize() {
  const char* const size = std::getenv("ENDURANCE");
  return size ? size : "";
}

std::string DescribeEnd(int status) {
  if (WIFEXITED(status)) return WEXITSTATUS(status) == 0 ? "" : "has failed";
  return WTERMSIG(status) == SIGALRM ? "hangs" : std::string("has crashed: ") + strsignal(WTERMSIG(status));
}

// Returns whether it has added no failure to the test, which the child has inherited with those that it had.
bool Passes(const std::function<void()>& work) {
  const testing::TestResult& result = *testing::UnitTest::GetInstance()->current_test_info()->result();
  const int failuresBefore = result.total_part_count();
  try {
    work();
  } catch (const std::exception& failure) {
    ADD_FAILURE() << failure.what();
  }
  return result.total_part_count() == failuresBefore;
}

}  // namespace

bool IsAtFullSize() { return !AskedSize().empty(); }

Process::Process(std::chrono::seconds patience, const std::function<void()>& work) {
  std::fflush(nullptr);
  _id = fork();
  if (_id < 0) throw platform::Exception("There is no room for another process");
  if (_id > 0) return;
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  alarm(static_cast<unsigned>(patience.count()));
  std::exit(Passes(work) ? 0 : 1);
}

void Process::Collect(int options) {
  int status = 0;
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

void ForEachSeed(Size seeds, std::chrono::seconds patience, const std::function<void(std::uint32_t)>& trial) {
  const int only = std::atoi(AskedSize().data());
  const std::size_t atOnce = IsAtFullSize() ? std::thread::hardware_concurrency() : 1;
  std::map<int, Process> running;
  const auto awaitOne = [&running] {
    siginfo_t ended;
    waitid(P_ALL, 0, &ended, WEXITED | WNOWAIT);
    const auto over = std::ranges::find_if(running, [](auto& entry) { return entry.second.Outcome().has_value(); });
    const std::string outcome = over->second.AwaitOutcome();
    if (!outcome.empty()) ADD_FAILURE() << "ENDURANCE=" << over->first << " " << outcome;
    running.erase(over);
  };
  for (int seed = only ? only : 1; seed <= (only ? only : seeds); ++seed) {
    if (running.size() == atOnce) awaitOne();
    running.try_emplace(seed, patience, [&trial, seed] {
      SCOPED_TRACE("ENDURANCE=" + std::to_string(seed));
      trial(static_cast<std::uint32_t>(seed));
    });
  }
  while (!running.empty()) awaitOne();
}

void Age(client::Save& save, std::uint32_t seed) {
  const auto level = std::array{12, 0, 7, 2, 4}[seed % 5];
  if (level == 0) return;
  save.AtLevel(level).WithGems(level * 150).WithCoins(level * 2000);
  if (level >= 4) save.WithQuestsUnderWay();
  if (level >= 12) save.OwningEveryRelic();
  if (seed % 3 == 0) save.AfterStages(1 + seed % 2, seed);
}

}  // namespace endurance

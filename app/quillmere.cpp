// The game in a terminal. The run is told on standard output, and whatever goes wrong on standard error.
#include <fmt/format.h>
#include <unistd.h>

#include <charconv>
#include <fstream>
#include <iostream>
#include <random>

#include "client/terminal/terminal_run.h"
#include "engine/config/loading/content_folder.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/time_utils.h"
#include "engine/module.h"
#include "platform/async/main_loop.h"
#include "platform/core/files.h"
#include "platform/core/json.h"

namespace {

constexpr std::string_view Usage = R"(usage: ./play [options]
  --seed N       the same number gives the same run
  --hero NAME    StartingHero, Knight or CrimeWorld
  --auto         let the machine choose, as it does without a terminal
  --record FILE  write the run down as a replay
  --content DIR  play other content than the game's own
)";

struct Options {
  std::int32_t Seed = static_cast<std::int32_t>(std::random_device()() % 1'000'000);
  engine::HeroType Hero = engine::HeroType::StartingHero;
  bool PlaysByItself = !isatty(STDIN_FILENO) || !isatty(STDOUT_FILENO);
  std::string ReplayFile;
  std::string Content = platform::SourcePath("content");
};

std::optional<std::int32_t> ParseNumber(std::string_view text) {
  std::int32_t number = 0;
  const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
  return error == std::errc() && end == text.end() ? std::optional(number) : std::nullopt;
}

std::optional<Options> ParseOptions(std::span<char*> arguments) {
  Options options;
  for (auto argument = arguments.begin(); argument != arguments.end(); ++argument) {
    const std::string_view name = *argument;
    if (name == "--auto") {
      options.PlaysByItself = true;
      continue;
    }
    if (++argument == arguments.end()) return std::nullopt;
    const std::string_view value = *argument;
    if (const auto seed = ParseNumber(value); seed && name == "--seed") {
      options.Seed = *seed;
    } else if (const auto hero = platform::ParseName<engine::HeroType>(value); hero && name == "--hero") {
      options.Hero = *hero;
    } else if (name == "--record") {
      options.ReplayFile = value;
    } else if (name == "--content") {
      options.Content = value;
    } else {
      return std::nullopt;
    }
  }
  return options;
}

class ErrorLog final : public engine::IDebug {
 public:
  std::atomic<bool> HasErrors = false;

  void Log(std::string_view toLog, engine::DebugMessageType type) override {
    if (type == engine::DebugMessageType::Log) return;
    if (type != engine::DebugMessageType::Warning) HasErrors = true;
    fmt::print(stderr, "{}: {}\n", platform::NameOf(type), toLog);
  }
  void Log(const std::exception& toLog) override {
    Log(platform::DescribeException(toLog), engine::DebugMessageType::Exception);
  }
};

class StoppedClock final : public engine::ITimeUtils {
 public:
  using ITimeUtils::ITimeUtils;
  platform::DateTime GetCurrentUtcDateTime() const override { return client::TimeOfEveryRun; }
};

platform::Ptr<const client::Answer> AskPerson(const client::Question& question) {
  std::cout << '\n' << question.Text << (question.Text.empty() ? "" : "\n");
  for (int number = 1; const client::Answer& answer : question.Answers) {
    std::cout << fmt::format("  {:2}  {}\n", number++, answer.Text);
  }
  for (std::string line;
       std::cout << "Number (Enter for 1, q to quit): " << std::flush && std::getline(std::cin, line) && line != "q";) {
    const std::int32_t number = line.empty() ? 1 : ParseNumber(line).value_or(0);
    if (number >= 1 && number <= std::ssize(question.Answers)) {
      return question.Answers[static_cast<std::size_t>(number - 1)];
    }
  }
  return nullptr;
}

platform::Ptr<const client::Answer> AskMachine(const client::Question& question) { return question.MostAppealing(); }

bool Play(const Options& options) {
  engine::RegisterTypes();
  ErrorLog log;
  StoppedClock clock(log);
  platform::MainLoop loop;
  engine::DefaultGameContainer services;
  engine::RegisterEngine(services, loop);
  services.Container().RegisterInstance<engine::IDebug>(log);
  services.Container().RegisterInstance<engine::ITimeUtils>(clock);

  auto content = engine::ContentFolder::Read(options.Content);
  content.LoadInto(services);
  for (const auto& report : content.Reports) fmt::print(stderr, "{}\n", report.ToString());
  if (!content.Reports.empty()) return false;
  services.Container().Verify();

  const client::Replay replay =
      client::PlayRun(services, options.Hero, options.Seed, options.PlaysByItself ? AskMachine : AskPerson, std::cout);
  if (!options.ReplayFile.empty() && !(std::ofstream(options.ReplayFile) << platform::WriteJson(replay) << std::endl)) {
    throw platform::Exception("Cannot write " + options.ReplayFile);
  }
  return !log.HasErrors;
}

}  // namespace

int main(int argc, char** argv) {
  const std::optional<Options> options = ParseOptions({argv + 1, argv + argc});
  if (!options) {
    std::cerr << Usage;
    return 2;
  }
  try {
    return Play(*options) ? 0 : 1;
  } catch (const std::exception& exception) {
    std::cerr << platform::DescribeException(exception) << '\n';
    return 1;
  }
}

// Every recording in this folder is a test. They guard the rules, so they play on the copy of content beside them,
// which rebalancing leaves alone. `./play --content tests/replays/content --record tests/replays/NAME.json` makes one;
// after a change to the rules that is meant to change runs, `tools/record_replays` plays them all anew.
#include <sstream>

#include "client/terminal/terminal_run.h"
#include "engine/config/loading/content_folder.h"
#include "platform/core/files.h"
#include "platform/core/json.h"
#include "tests/support/api_bench.h"

namespace client {

namespace {

const std::string Folder = platform::SourcePath("tests/replays/");

class Replays : public testing::TestWithParam<std::string> {};

TEST_P(Replays, ComeToTheSame) {
  Replay recorded;
  ASSERT_TRUE(platform::ReadJson(platform::ReadFile(Folder + GetParam()), recorded).empty());
  std::size_t next = 0;
  const auto asRecorded = [&](const Question& question) -> platform::Ptr<const Answer> {
    if (next == recorded.Answers.size()) return nullptr;
    const auto answer = std::ranges::find(question.Answers, recorded.Answers[next++], &Answer::Text);
    return answer == question.Answers.end() ? nullptr : &*answer;
  };

  engine::ApiBench bench;
  bench.Clock.Now = TimeOfEveryRun;
  bench.Content = engine::ContentFolder::Read(Folder + "content").Data;
  bench.Load();
  std::ostringstream story;
  const Replay played = PlayRun(bench.Services, recorded.Hero, recorded.Seed, asRecorded, story);
  EXPECT_EQ(platform::WriteJson(played), platform::WriteJson(recorded));
  EXPECT_THAT(bench.TakeProblems(), testing::Each(testing::StartsWith("Warning:")));
}

INSTANTIATE_TEST_SUITE_P(Recorded, Replays, testing::ValuesIn(platform::ListFiles(Folder, ".json")));

}  // namespace

}  // namespace client

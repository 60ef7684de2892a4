// Every recording in this folder is a test of the rules. The runs use the copy of content beside them, so that changes
// to the game's balance don't affect them. A new recording needs only a hero, a seed and the answers that matter to it:
// `tools/record_replays` plays each recording to its end. Use it also after a change to the rules that is meant to
// change runs.
#include <cstdlib>
#include <iostream>

#include "engine/config/loading/content_folder.h"
#include "platform/core/files.h"
#include "platform/core/json.h"
#include "tests/replays/replay.h"
#include "tests/support/api_bench.h"

namespace engine {

namespace {

const std::string Folder = platform::SourcePath("tests/replays/");

class Replays : public testing::TestWithParam<std::string> {};

TEST_P(Replays, ComeToTheSame) {
  const std::string file = Folder + GetParam();
  const bool isRecording = std::getenv("RECORD_REPLAYS");
  Replay recorded;
  ASSERT_TRUE(platform::ReadJson(platform::ReadFile(file), recorded).empty());
  std::size_t next = 0;
  bool isAnotherRun = false;
  const auto asRecorded = [&](const Question& question) -> platform::Ptr<const Answer> {
    const std::string text = next < recorded.Answers.size() ? recorded.Answers[next++] : "";
    const auto answer = std::ranges::find(question.Answers, text, &Answer::Text);
    if (answer != question.Answers.end()) return &*answer;
    if (!isRecording) return nullptr;
    // Only the first missing answer is reported, because the run is a different one from there on.
    if (!text.empty() && !std::exchange(isAnotherRun, true))
      std::cout << GetParam() << ": answer " << next << " is no longer offered: " << text << std::endl;
    return &question.MostAppealing();
  };

  ApiBench bench;
  bench.Clock.Now = platform::DateTime::Utc(2024, 2, 28, 12, 0);  // offers and cooldowns depend on the time
  bench.Content = ContentFolder::Read(Folder + "content").Data;
  bench.Load();
  const std::string played = platform::WriteJson(PlayRun(bench.Services, recorded.Hero, recorded.Seed, asRecorded));
  EXPECT_THAT(bench.TakeProblems(), testing::Each(testing::StartsWith("Warning:")));
  if (isRecording) return platform::ReplaceFile(file, played + '\n');
  EXPECT_EQ(played, platform::WriteJson(recorded));
}

INSTANTIATE_TEST_SUITE_P(Recorded, Replays, testing::ValuesIn(platform::ListFiles(Folder, ".json")));

}  // namespace

}  // namespace engine

/*
 * Checks the recorded sounds against the recipes they are rendered from, and how sounds are
 * played. Three tests walk through the recipes among the assets: RecordingOf finds the recording
 * that belongs to a recipe, and SamplesOf decodes it for the measurements of loudness and clicks.
 * The other two tests follow playing sounds through the mixer and feed unplayable notes to Score.
 */
#include <filesystem>

#include "platform/core/files.h"
#include "platform/sound/audio_source.h"
#include "studio/loudness.h"
#include "studio/performance.h"
#include "studio/recipe.h"
#include "tests/support/small_scene.h"

namespace studio {
namespace {

using platform::Recording;
using platform::StereoSample;

struct Sounds : platform::SmallScene {
  // The recording lies beside its recipe and differs in the extension: sounds/ui/knock.yaml gives
  // assets/sounds/ui/knock.opus.
  static std::shared_ptr<const Recording> RecordingOf(const std::string& recipe) {
    return std::make_shared<Recording>(
        platform::SourcePath(std::filesystem::path("assets/" + recipe).replace_extension(".opus").string()));
  }
  // With more above zero, the reader loops, and the result goes on for that many samples past the
  // end, through the jump back. With zero, it is the recording played once.
  static std::vector<StereoSample> SamplesOf(const std::shared_ptr<const Recording>& recording, std::size_t more = 0) {
    platform::RecordingReader reader(recording, 0, /*loops=*/more > 0);
    std::vector<StereoSample> samples(recording->SampleCount() + more);
    for (StereoSample& sample : samples) sample = reader.Next();
    return samples;
  }
};

// If this fails, `tools/render_sounds` renders the sounds whose recipes have changed.
TEST_F(Sounds, EachIsPlayedFromItsRecipeAsItStands) {
  const std::vector<std::string> recipes = platform::TheAssets().List("sounds");
  // An empty list would let the loop pass without checking anything, so one known recipe must be
  // in it.
  ASSERT_THAT(recipes, testing::Contains("sounds/ui/knock.yaml"));
  for (const std::string& recipe : recipes) {
    EXPECT_EQ(RecordingOf(recipe)->Tag("RECIPE"), DigestOf(platform::TheAssets().Text(recipe))) << recipe;
  }
}

// If two of the paths fit a sound, the longer one counts.
TEST_F(Sounds, EachKeepsWithinTheLoudnessOfItsKind) {
  struct Range {
    float Lowest;
    float Highest;
  };
  const std::map<std::string, Range> kinds{{"sounds/ui/", {-34, -22}},
                                           {"sounds/cues/", {-34, -14}},
                                           {"sounds/cues/coin_", {-18, -15}},
                                           {"sounds/cues/win_", {-12, -8}},
                                           {"sounds/music/", {-19, -17}}};
  for (const std::string& recipe : platform::TheAssets().List("sounds")) {
    // The map is sorted, and a longer path comes after the shorter one that it begins with.
    // Searching from the back therefore meets sounds/cues/win_ before sounds/cues/.
    const auto kind = std::ranges::find_if(kinds.rbegin(), kinds.rend(),
                                           [&](const auto& entry) { return recipe.starts_with(entry.first); });
    // This has to stop the test, because kind is dereferenced below.
    ASSERT_NE(kind, kinds.rend()) << recipe;
    const Loudness heard = Measure(SamplesOf(RecordingOf(recipe)));
    const float loudness = recipe.starts_with("sounds/music/") ? heard.Whole : heard.Loudest;
    // Half a unit of tolerance on both sides: a win_ sound passes between -12.5 and -7.5.
    EXPECT_TRUE(loudness > kind->second.Lowest - 0.5f && loudness < kind->second.Highest + 0.5f)
        << recipe << " has " << loudness << " LUFS";
    EXPECT_LT(heard.Peak, 0) << recipe;
  }
}

// A click is a jump between two samples that is far larger than the changes right beside it.
TEST_F(Sounds, NoneClicksAtItsEndsOrItsSeam) {
  constexpr std::size_t Near = 1000;
  // Compares the jump from before to the first sample with the largest step among the first 1000
  // samples. If that step is 0.02, a jump above 0.03 counts as a click. The samples must not be
  // empty.
  const auto leapsInto = [&](std::span<const StereoSample> samples, float before) {
    // Without this floor, a passage of pure silence would have a largest step of 0, and the
    // faintest jump would count. With it, jumps up to 0.0075 pass.
    constexpr float Inaudible = 0.005f;
    float largestStep = Inaudible;
    for (std::size_t i = 1; i < std::min(Near, samples.size()); ++i) {
      largestStep = std::max(largestStep, std::abs(samples[i].Left - samples[i - 1].Left));
    }
    return std::abs(samples[0].Left - before) > 1.5f * largestStep;
  };
  for (const std::string& recipe : platform::TheAssets().List("sounds")) {
    const auto recording = RecordingOf(recipe);
    const std::vector<StereoSample> samples = SamplesOf(recording, recording->LoopStart() > 0 ? Near : 0);
    // Before the first sample there is silence, hence 0.
    EXPECT_FALSE(leapsInto(samples, 0)) << recipe;
    if (recording->LoopStart() == 0) {
      EXPECT_NEAR(samples.back().Left, 0, 0.005f) << recipe;
    } else {
      // The first of these 1001 samples is the last one of the recording, and the other 1000
      // follow the jump back. With 48000 samples in the recording, the span begins at index 47999.
      const std::span seam = std::span(samples).last(Near + 1);
      EXPECT_FALSE(leapsInto(seam.subspan(1), seam[0].Left)) << recipe;
    }
  }
}

TEST_F(Sounds, ASourceStopsWithItsNodeButALooseSoundPlaysOn) {
  platform::AudioSource& source = *Load("  AudioSource: cues/stage_bell").Get<platform::AudioSource>();
  source.Play();
  platform::PlaySoundOnce(platform::LoadAsset<platform::AudioClip>("ui/knock"));
  EXPECT_EQ(platform::TheMixer().Playing().size(), 2);
  Root->SetActive(false);
  // The bell is gone at once, without a frame in between, so the knock has moved to the front.
  EXPECT_EQ(platform::TheMixer().Playing().at(0)->ToString(), "knock");
  // Eight frames of an eighth make one second, enough for the knock to end.
  platform::RunFrames(8);
  EXPECT_THAT(platform::TheMixer().Playing(), testing::IsEmpty());
}

TEST(Score, NamesWhatCannotBePlayed) {
  const std::pair<const char*, const char*> cases[] = {
      {"A4 H4", "'H4' is no note"}, {"A4+ A4++B4", "'' is no note"}, {". .", "has none"}, {"A4 - .", "3 beats"}};
  for (const auto& [notes, complaint] : cases) {
    // The loop of 4 matters for the last case, whose 3 beats do not fit it. The others fail by
    // their notes.
    const SoundRecipe recipe{.Loop = 4, .Lines = {{.Notes = notes}}};
    // The braces are needed: with parentheses, the statement would declare a new variable named
    // recipe instead of building a Score from this one.
    EXPECT_THAT([&] { Score{recipe}; }, testing::ThrowsMessage<platform::Exception>(testing::HasSubstr(complaint)));
  }
}

}  // namespace
}  // namespace studio

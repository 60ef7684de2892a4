/*
 * Renders the sound effects from their recipes and inspects the raw samples, then plays sounds
 * through the mixer and watches which of them remain when a node is switched off.
 */
#include <cmath>

#include "platform/sound/audio_source.h"
#include "tests/support/small_scene.h"

namespace platform {
namespace {

using Sounds = SmallScene;

// The music takes too long under the sanitizers, and is made of the same instruments.
TEST_F(Sounds, NoEffectClicksAtItsEndsOrItsSeam) {
  const std::vector<std::string> paths = TheAssets().List("sounds");
  ASSERT_THAT(paths, testing::Contains("sounds/ui/knock.yaml"));
  for (const std::string& path : paths) {
    SoundRecipe recipe;
    ReadAssetFile(path, recipe);
    // The score is built before music is skipped, so a music recipe is still read, just not
    // rendered.
    const Score score(recipe);
    if (path.starts_with("sounds/music/")) continue;
    const std::vector<float> samples = score.Synthesise();
    EXPECT_TRUE(std::ranges::all_of(samples, [](float sample) { return std::abs(sample) < 0.6f; })) << path;
    // A looping sound runs from its last sample straight into its first, so a gap between them
    // would click.
    EXPECT_NEAR(samples.back(), samples.front(), recipe.Loop > 0 ? 0.03f : 0.001f) << path;
  }
}

TEST_F(Sounds, ASourceStopsWithItsNodeButALooseSoundPlaysOn) {
  AudioSource& source = *Load("  AudioSource: cues/stage_bell").Get<AudioSource>();
  source.Play();
  PlaySoundOnce(LoadAsset<AudioClip>("ui/knock"));
  EXPECT_EQ(TheMixer().Playing().size(), 2);
  Root->SetActive(false);
  EXPECT_EQ(TheMixer().Playing().at(0)->ToString(), "knock");
  RunFrames(4);
  EXPECT_THAT(TheMixer().Playing(), testing::IsEmpty());
}

}  // namespace
}  // namespace platform

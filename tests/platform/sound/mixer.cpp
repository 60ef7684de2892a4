/*
 * Checks the sound mixer by what it puts out: loudness, frequency, limiting, ducking and pausing.
 * Tests play a tone of one second on voices, mix a stretch of samples and measure them, so no
 * device is involved until the speaker test. Mixing is also what moves time on, so the lengths
 * listened to decide where each sound stands.
 */
#include "platform/sound/mixer.h"

#include <cstdlib>
#include <numbers>

#include "platform/core/exception.h"
#include "platform/core/files.h"
#include "platform/sound/audio_clip.h"
#include "platform/sound/limiter.h"
#include "platform/sound/recording.h"
#include "platform/sound/speaker.h"

namespace platform {
namespace {

// Returns a new clip each time: one second of a steady tone of 440 Hz, at half of full scale.
Ref<const AudioClip> Tone() { return Make<AudioClip>(SourcePath("tests/platform/sound/tone.opus")); }

struct Listened {
  float Loudest = 0;
  int Cycles = 0;
};

std::vector<StereoSample> Mixed(Mixer& mixer, float seconds) {
  std::vector<StereoSample> output(static_cast<std::size_t>(seconds * 48000));
  mixer.Mix(output, 48000);
  return output;
}

Listened Listen(Mixer& mixer, float seconds) {
  const std::vector<StereoSample> output = Mixed(mixer, seconds);
  Listened heard;
  bool isUp = false;
  // A pass of its own, because the threshold below depends on the loudest sample of the whole
  // stretch.
  for (const StereoSample sample : output) heard.Loudest = std::max(heard.Loudest, std::abs(sample.Left));
  for (const StereoSample sample : output) {
    // Samples near zero are ignored, so noise around a crossing isn't counted as further cycles.
    // In silence no side ever changes and the count stays 0.
    if (std::abs(sample.Left) < heard.Loudest / 4 || isUp == (sample.Left > 0)) continue;
    isUp = !isUp;
    heard.Cycles += isUp;
  }
  return heard;
}

Ref<Mixer> AudibleMixer() {
  const auto mixer = Make<Mixer>();
  mixer->SetHasOutput(true);
  // Leaves room below the limiter, so that a single tone passes unchanged.
  mixer->SetFloat("SfxVolume", -12);
  return mixer;
}

TEST(Mixer, PitchChangesFrequencyAndGroupsChangeLevel) {
  const Ref<Mixer> mixer = AudibleMixer();
  mixer->SetFloat("MusicVolume", -32);
  Voice voice;
  voice.Play(*mixer, Tone(), {});
  const Listened plain = Listen(*mixer, 0.5f);
  // Half a second of 440 Hz.
  EXPECT_NEAR(plain.Cycles, 220, 2);

  voice.Play(*mixer, Tone(), {.Volume = 0.5f, .Pitch = 2, .Group = MixerGroup::Music});
  // Passes over the change from the old sound to the new one, which would spoil the measurement.
  Listen(*mixer, 0.1f);
  const Listened changed = Listen(*mixer, 0.25f);
  // Double pitch makes 880 Hz, and a quarter of a second of it again has 220 cycles.
  EXPECT_NEAR(changed.Cycles, 220, 2);
  // The music group is 20 dB lower, which is a tenth, and the volume halves that.
  EXPECT_LT(changed.Loudest, plain.Loudest / 10);
}

TEST(Mixer, APileOfSoundsIsTurnedDownUnbentAndComesBack) {
  const Ref<Mixer> mixer = AudibleMixer();
  Voice lasting;
  lasting.Play(*mixer, Tone(), {.Loop = true});
  const float alone = Listen(*mixer, 0.5f).Loudest;
  {
    Voice voices[16];
    // Each voice gets its own clip. Copies of a single clip begun together would be heard as one,
    // and nothing would pile up.
    for (Voice& voice : voices) voice.Play(*mixer, Tone(), {});
    Listen(*mixer, 0.1f);
    const std::vector<StereoSample> pile = Mixed(*mixer, 0.2f);
    float loudest = 0;
    double power = 0;
    for (const StereoSample sample : pile) {
      loudest = std::max(loudest, std::abs(sample.Left));
      power += sample.Left * sample.Left;
    }
    EXPECT_LE(loudest, Limiter::Ceiling * 1.001f);
    // A distorted sine would have more power for the same peak.
    EXPECT_NEAR(std::sqrt(2 * power / static_cast<double>(pile.size())), loudest, 0.03);
  }
  // The pile's voices ended with their block. The limiter gets two seconds to let go, and the
  // lasting tone loops to span them.
  Listen(*mixer, 2);
  EXPECT_NEAR(Listen(*mixer, 0.1f).Loudest, alone, 0.02f);
}

TEST(Mixer, OfEqualSoundsThatBeginTogetherOneIsHeard) {
  const Ref<Mixer> mixer = AudibleMixer();
  const auto tone = Tone();
  Voice first, second, later;
  first.Play(*mixer, tone, {});
  const float alone = Listen(*mixer, 0.02f).Loudest;
  // Begins 0.02 s after the first, which still counts as together. The voice is silent but runs on
  // as usual.
  second.Play(*mixer, tone, {});
  EXPECT_NEAR(Listen(*mixer, 0.1f).Loudest, alone, 0.03f);
  EXPECT_TRUE(second.IsPlaying());
  first.Stop();
  Listen(*mixer, 0.02f);
  later.Play(*mixer, tone, {});
  // Neither silencing nor stopping may linger: a tone begun later is heard at its full level, and
  // the silent second adds nothing to it.
  EXPECT_NEAR(Listen(*mixer, 0.1f).Loudest, alone, 0.03f);
}

TEST(Mixer, MusicStepsBackWhileEffectsAreLoud) {
  const Ref<Mixer> mixer = AudibleMixer();
  mixer->SetFloat("SfxVolume", 0);
  mixer->SetFloat("MusicVolume", -20);
  Voice music, effect;
  music.Play(*mixer, Tone(), {.Loop = true, .Group = MixerGroup::Music});
  const auto listenToMusic = [&](int blocks) {
    float loudest = 0;
    for (int block = 0; block < blocks; ++block) {
      StereoSample all[480];
      StereoSample alone[480];
      // The third argument receives the music alone, so the effect can't hide the change in its
      // level.
      mixer->Mix(all, 48000, alone);
      // Reset for each block, so the result is the level of the last 10 ms, after any fade.
      loudest = 0;
      for (const StereoSample sample : alone) loudest = std::max(loudest, std::abs(sample.Left));
    }
    return loudest;
  };
  const float before = listenToMusic(20);
  effect.Play(*mixer, Tone(), {});
  EXPECT_LT(listenToMusic(20), 0.75f * before);
  effect.Stop();
  // 400 blocks are four seconds, enough for the music to rise again.
  EXPECT_NEAR(listenToMusic(400), before, 0.05f * before);
}

TEST(Mixer, SoundsTakeTheSameTimeWithAndWithoutOutput) {
  for (const bool hasOutput : {false, true}) {
    const auto mixer = Make<Mixer>();
    mixer->SetHasOutput(hasOutput);
    const auto pass = [&](float seconds) { hasOutput ? void(Listen(*mixer, seconds)) : mixer->Advance(seconds); };
    Voice slow, looping;
    // Half of the clip is left, and at half speed that takes one second.
    slow.Play(*mixer, Tone(), {.Pitch = 0.5f}, /*startSeconds=*/0.5f);
    looping.Play(*mixer, Tone(), {.Loop = true});
    Hold advert = mixer->Pause();
    Hold hidden = mixer->Pause();
    pass(2);
    advert.Dispose();
    // One of the two holds is left, so time must still stand.
    pass(2);
    hidden.Dispose();
    pass(0.9f);
    EXPECT_TRUE(slow.IsPlaying());
    pass(0.35f);
    EXPECT_FALSE(slow.IsPlaying());
    // 0.9 + 0.35 = 1.25 s have passed outside the pauses, and a loop of one second is then at
    // 0.25.
    EXPECT_NEAR(looping.Time(), 0.25f, 0.001f);
  }
}

TEST(Mixer, APauseDoesNotClick) {
  const Ref<Mixer> mixer = AudibleMixer();
  Voice voice;
  voice.Play(*mixer, Tone(), {.Loop = true});
  std::vector<StereoSample> heard;
  const auto hear = [&](int blocks) {
    for (; blocks > 0; --blocks) std::ranges::copy(Mixed(*mixer, 0.01f), std::back_inserter(heard));
  };
  hear(5);
  Hold pause = mixer->Pause();
  hear(5);
  // The fade has ended within 50 ms in full silence, not just in something quiet.
  EXPECT_EQ(heard.back().Left, 0);
  pause.Dispose();
  hear(5);
  float loudest = 0, largestStep = 0;
  for (std::size_t i = 1; i < heard.size(); ++i) {
    loudest = std::max(loudest, std::abs(heard[i].Left));
    largestStep = std::max(largestStep, std::abs(heard[i].Left - heard[i - 1].Left));
  }
  // The steepest slope of a sine, per sample and unit of amplitude, about 0.058. A sudden stop or
  // start would make a larger step.
  constexpr float StepOfTheTone = 2 * std::numbers::pi_v<float> * 440 / 48000;
  EXPECT_LT(largestStep, 1.2f * StepOfTheTone * loudest);
}

TEST(Speaker, TheGameGoesOnWithoutADevice) {
  for (const std::string driver : {"none-such", "dummy"}) {
    // Has to be set before the speaker is built, which opens the device.
    setenv("SDL_AUDIODRIVER", driver.c_str(), 1);
    const auto mixer = Make<Mixer>();
    const Speaker speaker(*mixer);
    EXPECT_EQ(speaker.IsOpen(), driver == "dummy");
    Voice voice;
    voice.Play(*mixer, Tone(), {});
    // Without a device this moves time on, and two seconds outlast the tone. With one, the device
    // sets the pace and the voice plays on.
    mixer->Advance(2);
    EXPECT_EQ(voice.IsPlaying(), speaker.IsOpen());
  }
  unsetenv("SDL_AUDIODRIVER");
}

TEST(Recording, NamesAFileThatIsNone) {
  EXPECT_THAT([] { Recording(SourcePath("CMakeLists.txt")); },
              testing::ThrowsMessage<Exception>(testing::HasSubstr("CMakeLists.txt is no recording")));
}

}  // namespace
}  // namespace platform

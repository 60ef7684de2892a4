#include "platform/sound/mixer.h"

#include <cstdlib>

#include "platform/core/exception.h"
#include "platform/sound/audio_clip.h"
#include "platform/sound/speaker.h"

namespace platform {
namespace {

// One second of a steady 440 Hz.
Ref<const AudioClip> Tone() {
  return Make<AudioClip>("tone", SoundRecipe{.Loop = 1, .Lines = {{.Play = Instrument::Harp, .Notes = "A4"}}});
}

struct Listened {
  float Loudest = 0;
  int Cycles = 0;
};

Listened Listen(Mixer& mixer, float seconds) {
  std::vector<float> output(static_cast<std::size_t>(seconds * 48000));
  mixer.Mix(output, 48000);
  Listened heard;
  bool isUp = false;
  for (const float sample : output) heard.Loudest = std::max(heard.Loudest, std::abs(sample));
  for (const float sample : output) {
    if (std::abs(sample) < heard.Loudest / 4 || isUp == (sample > 0)) continue;
    isUp = !isUp;
    heard.Cycles += isUp;
  }
  return heard;
}

TEST(Mixer, PitchChangesFrequencyAndGroupsChangeLevel) {
  const auto mixer = Make<Mixer>();
  mixer->SetHasOutput(true);
  mixer->SetFloat("MusicVolume", -20);
  Voice voice;
  voice.Play(*mixer, Tone(), {});
  const Listened plain = Listen(*mixer, 0.1f);
  EXPECT_NEAR(plain.Cycles, 44, 1);
  EXPECT_NEAR(plain.Loudest, 0.5f, 0.01f);

  voice.Play(*mixer, Tone(), {.Volume = 0.5f, .Pitch = 2, .Group = MixerGroup::Music});
  const Listened changed = Listen(*mixer, 0.1f);
  EXPECT_NEAR(changed.Cycles, 88, 1);
  EXPECT_NEAR(changed.Loudest, 0.025f, 0.001f);
}

TEST(Mixer, APileOfSoundsStaysWithinRange) {
  const auto mixer = Make<Mixer>();
  mixer->SetHasOutput(true);
  const auto tone = Tone();
  Voice voices[16];
  for (Voice& voice : voices) voice.Play(*mixer, tone, {});
  EXPECT_THAT(Listen(*mixer, 0.1f).Loudest, testing::AllOf(testing::Gt(0.9f), testing::Le(1)));
}

TEST(Mixer, SoundsTakeTheSameTimeWithAndWithoutOutput) {
  for (const bool hasOutput : {false, true}) {
    const auto mixer = Make<Mixer>();
    mixer->SetHasOutput(hasOutput);
    const auto pass = [&](float seconds) { hasOutput ? void(Listen(*mixer, seconds)) : mixer->Advance(seconds); };
    Voice slow, looping;
    slow.Play(*mixer, Tone(), {.Pitch = 0.5f}, /*startSeconds=*/0.5f);
    looping.Play(*mixer, Tone(), {.Loop = true});
    mixer->SetPaused(true);
    pass(2);
    mixer->SetPaused(false);
    pass(0.9f);
    EXPECT_TRUE(slow.IsPlaying());
    pass(0.35f);
    EXPECT_FALSE(slow.IsPlaying());
    EXPECT_NEAR(looping.Time(), 0.25f, 0.001f);
  }
}

TEST(Speaker, TheGameGoesOnWithoutADevice) {
  for (const std::string driver : {"none-such", "dummy"}) {
    setenv("SDL_AUDIODRIVER", driver.c_str(), 1);
    const auto mixer = Make<Mixer>();
    const Speaker speaker(*mixer);
    EXPECT_EQ(speaker.IsOpen(), driver == "dummy");
    Voice voice;
    voice.Play(*mixer, Tone(), {});
    mixer->Advance(2);
    EXPECT_EQ(voice.IsPlaying(), speaker.IsOpen());
  }
  unsetenv("SDL_AUDIODRIVER");
}

TEST(Score, NamesWhatCannotBePlayed) {
  const std::pair<const char*, const char*> cases[] = {
      {"A4 H4", "'H4' is no note"}, {"A4+ A4++B4", "'' is no note"}, {". .", "has none"}, {"A4 - .", "3 beats"}};
  for (const auto& [notes, complaint] : cases) {
    const SoundRecipe recipe{.Loop = 4, .Lines = {{.Notes = notes}}};
    EXPECT_THAT([&] { Score{recipe}; }, testing::ThrowsMessage<Exception>(testing::HasSubstr(complaint)));
  }
}

}  // namespace
}  // namespace platform

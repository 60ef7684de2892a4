/*
 * Plays cues, clips and music through the game's sound classes and reads the result from the audio
 * sources in the scene. AudioLinkManager maps a cue to its sound and SoundManager plays clips,
 * while the looping music sits on the root node itself. Holds keep loops and music alive, so the
 * tests release them and run frames until the fades are over.
 */
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/audio/play_audio.h"
#include "client/utils/audio/sound_manager.h"
#include "client/utils/module.h"
#include "platform/ui/input/button.h"
#include "platform/ui/module.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using namespace std::chrono_literals;
using enum AudioLinkType;
using platform::Hold;
using platform::RunFrames;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

struct GameSounds : platform::SmallScene {
  GameSounds() {
    UtilsModule.RegisterTypes();
    platform::RegisterUiComponents();
    // The components in the scene text play their cues through this manager, so it is registered
    // before the scene loads.
    platform::TheScenes().StartGlobal([](platform::Scope& scope) { scope.Register<AudioLinkManager>(); });
    Load(R"(  use: sound/sound_manager
  children:
    - {name: bell, active: false, PlayAudioOnEnable: cues/stage_bell}
    - {name: cue, Button: , PlayAudioOnButtonClick: {useAudioLink: true, audioLinkType: GenericMergeSound}})");
    RunFrames();
  }
  AudioLinkManager& Links() const { return platform::TheScenes().Global().Get<AudioLinkManager>(); }
  platform::AudioSource& Music() const { return *Root->Get<platform::AudioSource>(); }
  // Returns all sounds that play, except the music, with their volume or pitch.
  std::multimap<std::string, float> Effects(float (platform::AudioSource::*aspect)()
                                                const = &platform::AudioSource::Volume) const {
    // The map sorts by clip name, so the expected lists below are in that order, whichever sound
    // started first. It keeps several entries for a clip that plays more than once.
    std::multimap<std::string, float> effects;
    for (const auto shot : Root->GetAllInChildren<OneShotAudioSource>()) {
      if (shot->AudioSource().IsPlaying())
        effects.emplace(shot->AudioSource().Clip->ToString(), (shot->AudioSource().*aspect)());
    }
    return effects;
  }
};

TEST_F(GameSounds, EveryCuePlaysAndEnds) {
  for (const auto& [type, name] : platform::NamedValues<AudioLinkType>()) {
    Hold hold = Links().PlayAndHold(type);
    // A sound left over from the cue before would make this count 2, so each one has to be gone
    // after its release and a frame of one second.
    EXPECT_EQ(Effects().size(), 1) << name;
    hold.Dispose();
    RunFrames(1, 1s);
  }
  EXPECT_THAT(Root->GetAllInChildren<OneShotAudioSource>(), IsEmpty());
}

TEST_F(GameSounds, ASlowSoundPlaysToItsEndAndThenGoesBack) {
  const auto clip = platform::LoadAsset<platform::AudioClip>("cues/stage_bell");
  const auto source = SoundManager::instance()->Play2DClip({.Clip = clip, .Pitch = 0.5f, .FadeInTime = 0.25f});
  // The fade in starts from silence.
  EXPECT_EQ(source->AudioSource().Volume(), 0);
  std::optional<float> finishedAt;
  const float startedAt = platform::Application::Loop().Seconds(platform::Clock::Real);
  source->FinishedPlaying.Add([&] { finishedAt = platform::Application::Loop().Seconds(platform::Clock::Real); })
      .Detach();
  RunFrames(80);
  // At half the pitch the clip takes twice its length. The tolerance is just above one frame of
  // 0.125 seconds.
  EXPECT_NEAR(finishedAt.value() - startedAt, 2 * clip->Length(), 0.13f);
  EXPECT_FALSE(source->GetNode().IsActive());
  // A clip at pitch 0 would never reach its end, so it is refused with an error and no source is
  // returned.
  EXPECT_FALSE(SoundManager::instance()->Play2DClip({.Clip = clip, .Pitch = 0}));
  EXPECT_THAT(TakeErrors(), ElementsAre("pitch 0"));
}

TEST_F(GameSounds, TheMusicFadesFromOneLoopToTheNextEvenWhileTimeStands) {
  platform::Application::Loop().SetTimeScale(0);
  const auto first = Music().Clip;
  EXPECT_EQ(Music().Volume(), 1);
  // The clip changes when the next loop takes over. The limit of 1000 frames keeps the test from
  // hanging if that never happens.
  for (int frame = 0; frame < 1000 && Music().Clip == first; ++frame) RunFrames();
  EXPECT_NEAR(platform::Application::Loop().Seconds(platform::Clock::Real), first->Length(), 1);
  // The new loop has only begun to fade in. The 17 frames that follow, a little over 2 seconds,
  // bring it to full volume.
  EXPECT_LT(Music().Volume(), 0.3f);
  RunFrames(17);
  EXPECT_TRUE(Music().IsPlaying() && Music().Volume() == 1);
}

TEST_F(GameSounds, QuickRepeatsAreThrottledOrClimbInPitch) {
  // Five requests make four sounds, because one follows too closely and is dropped. Two others
  // climb, each by a factor of about 1.1225, or two semitones, and the one after 900 milliseconds
  // starts again at 1.
  for (const auto pause : {40ms, 20ms, 60ms, 900ms}) {
    Links().PlaySound(GenericMultiplySound);
    RunFrames(1, pause);
  }
  Links().PlaySound(GenericMultiplySound);
  std::vector<float> pitches;
  for (const auto& [name, pitch] : Effects(&platform::AudioSource::Pitch)) pitches.push_back(pitch);
  EXPECT_THAT(pitches, testing::UnorderedElementsAre(1, 1.1225f, 1.2599f, 1));
}

TEST_F(GameSounds, ASharedLoopLastsUntilItsLastHoldEnds) {
  Hold first = Links().PlayAndHold(CoinsCounterFill);
  Hold second = Links().PlayAndHold(CoinsCounterFill);
  first.Dispose();
  RunFrames(20);
  // Two holds share one playing source, so there is a single entry, still at full volume 2.5
  // seconds after the first release.
  EXPECT_THAT(Effects(), ElementsAre(Pair("coins_count", 1)));
  second.Dispose();
  RunFrames(4);
  EXPECT_THAT(Effects(), IsEmpty());
  const Hold disabled = Links().SetAudioLinkTypesToDisable({CoinsCounterFill});
  // While the cue is disabled the returned hold is empty and nothing plays.
  EXPECT_FALSE(Links().PlayAndHold(CoinsCounterFill));
}

TEST_F(GameSounds, TheNewestHeldMusicIsHeard) {
  Hold market = Links().PlayAndHold(GachaScreenMusicLoop);
  RunFrames(2);
  Hold chest = Links().PlayAndHold(GachaChestOpenMusicLoop);
  RunFrames(16);
  // The older music goes on playing at volume 0, so it can return as soon as the newer hold ends.
  EXPECT_THAT(Effects(), ElementsAre(Pair("chest_opening", 1), Pair("chests", 0)));
  chest.Dispose();
  RunFrames(4);
  EXPECT_THAT(Effects(), ElementsAre(Pair("chests", 1)));
  EXPECT_EQ(Music().Volume(), 0);
  market.Dispose();
  RunFrames(16);
  EXPECT_THAT(Effects(), IsEmpty());
  // With no held music left, the scene's own music fades back in.
  EXPECT_EQ(Music().Volume(), 1);
}

TEST_F(GameSounds, ComponentsPlayPacksAndCuesButNotOneClipTwiceAtOnce) {
  // The bell is enabled twice within one frame, but its clip must be heard once.
  for (const bool isActive : {true, false, true}) At("bell").SetActive(isActive);
  At("cue").Get<platform::Button>()->Clicked.Invoke();
  EXPECT_THAT(Effects(), ElementsAre(Pair("merge", 1), Pair("stage_bell", 1)));
}

}  // namespace
}  // namespace client

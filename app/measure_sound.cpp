// Plays a few runs and measures how loud the sounds are that a player would hear.
#include <fmt/core.h>

#include <algorithm>
#include <deque>
#include <map>
#include <optional>

#include "app/arguments.h"
#include "app/sandboxed/sandboxed_game.h"
#include "platform/async/application.h"
#include "platform/sound/audio_clip.h"
#include "platform/sound/audio_source.h"
#include "robot/autoplay.h"
#include "studio/loudness.h"
#include "studio/opus_writer.h"

namespace {

constexpr std::string_view Usage = R"(usage: tools/measure_sound [options]
  --seed N     the same number gives the same runs
  --runs N     3 unless given, since a newcomer's first is short
  --save DIR   keeps what was heard: mix.opus, and the music alone in music.opus
)";

using platform::Recording;
using platform::StereoSample;
using Clips = std::vector<platform::Ref<const platform::AudioClip>>;

// Takes the mixer's output in place of a loudspeaker.
class Listener {
 public:
  explicit Listener(const std::optional<std::string>& folder) {
    if (folder) {
      _savedMix.emplace(*folder + "/mix.opus", std::map<std::string, std::string>());
      _savedMusic.emplace(*folder + "/music.opus", std::map<std::string, std::string>());
    }
    platform::TheMixer().SetHasOutput(true);
    _frames = platform::Application::Loop().EveryFrame(platform::FramePhase::Input, [this] { Hear(); });
  }

  void Tell() {
    for (auto& [clip, moments] : _moments) {
      std::ranges::nth_element(moments, moments.begin() + moments.size() / 2);
      std::cout << fmt::format("{:20} {:6.1f} LUFS, {} times\n", clip, moments[moments.size() / 2], moments.size());
    }
    std::cout << fmt::format("whole mix {:.1f} LUFS, music {:.1f} LUFS, peak {:.1f} dBTP\n", _mix.Whole(),
                             _music.Whole(), _mix.Peak());
    if (_savedMix) _savedMix->Finish();
    if (_savedMusic) _savedMusic->Finish();
  }

 private:
  // The number of samples that a device asks for at a time.
  static constexpr std::size_t BlockSize = 480;
  static constexpr int BlocksOfAMoment = 40;

  struct Start {
    std::string Clip;
    int BlocksUntilHeard = BlocksOfAMoment;
  };

  void Hear() {
    Clips playing = platform::TheMixer().Playing();
    for (const auto& clip : playing) {
      const auto known = std::ranges::find(_playing, clip);
      known == _playing.end() ? _starts.push_back({clip->ToString()}) : void(_playing.erase(known));
    }
    _playing = std::move(playing);
    _due += platform::Application::Loop().DeltaSeconds(platform::Clock::Real) * Recording::SampleRate / BlockSize;
    for (; _due >= 1; --_due) HearBlock();
  }

  void HearBlock() {
    StereoSample mix[BlockSize];
    StereoSample music[BlockSize];
    platform::TheMixer().Mix(mix, Recording::SampleRate, music);
    _mix.Hear(mix);
    _music.Hear(music);
    if (_savedMix) _savedMix->Add(mix);
    if (_savedMusic) _savedMusic->Add(music);
    for (Start& start : _starts) {
      if (--start.BlocksUntilHeard == 0) _moments[start.Clip].push_back(_mix.Moment());
    }
    std::erase_if(_starts, [](const Start& start) { return start.BlocksUntilHeard == 0; });
  }

  studio::Meter _mix;
  studio::Meter _music;
  std::optional<studio::OpusWriter> _savedMix;
  std::optional<studio::OpusWriter> _savedMusic;
  Clips _playing;
  std::deque<Start> _starts;
  std::map<std::string, std::vector<float>> _moments;  // by clip: how loud all sound together is while it begins
  float _due = 0;                                      // in blocks
  platform::FrameStep _frames;
};

void MeasureARun(const app::Arguments& arguments) {
  robot::Robot player(app::SandboxedGame(app::Tutorial::Played, app::SampleMessages::Sent),
                      {.Seed = static_cast<std::uint32_t>(arguments.Number("--seed").value_or(1))});
  Listener listener(arguments.Text("--save"));
  robot::Autoplay(player).Runs(arguments.Number("--runs").value_or(3));
  listener.Tell();
}

}  // namespace

int main(int argc, char** argv) {
  return app::Run(Usage, {argv + 1, argv + argc}, {}, {"--seed", "--runs", "--save"}, MeasureARun);
}

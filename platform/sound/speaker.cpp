/*
 * Opens the default sound device through SDL and lets its thread pull samples from the mixer. The
 * mixer learns of the output before the device starts and loses it only after the device has
 * closed.
 */
#include "platform/sound/speaker.h"

#include <SDL.h>

#include "platform/core/log.h"
#include "platform/sound/mixer.h"

namespace platform {

Speaker::Speaker(Mixer& mixer) : _mixer(&mixer), _hasDriver(SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
  constexpr int OutputRate = 48000;
  SDL_AudioSpec format{};
  format.freq = OutputRate;
  format.format = AUDIO_F32SYS;
  format.channels = 2;
  format.samples = 512;
  format.userdata = &mixer;
  format.callback = [](void* source, Uint8* bytes, int count) {
    static_cast<Mixer*>(source)->Mix({reinterpret_cast<StereoSample*>(bytes), count / sizeof(StereoSample)},
                                     OutputRate);
  };
  // With no changes allowed, SDL converts for the hardware, so the callback can rely on stereo
  // floats at OutputRate.
  if (_hasDriver) _device = SDL_OpenAudioDevice(nullptr, /*iscapture=*/0, &format, nullptr, /*allowed_changes=*/0);
  if (!IsOpen()) {
    Log::Info(std::string("Playing without sound: ") + SDL_GetError());
    return;
  }
  mixer.SetHasOutput(true);
  SDL_PauseAudioDevice(_device, 0);
}

Speaker::~Speaker() {
  if (IsOpen()) {
    // Closing comes first, because it ends the calls to Mix.
    SDL_CloseAudioDevice(_device);
    _mixer->SetHasOutput(false);
  }
  if (_hasDriver) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

}  // namespace platform

// Sampled instruments: those of Debian's fluid-soundfont-gm.
#pragma once

#include <memory>
#include <vector>

#include "platform/sound/recording.h"
#include "studio/recipe.h"

struct _fluid_hashtable_t;
struct _fluid_synth_t;

namespace studio {

class SoundFont {
 public:
  // Throws Exception where they aren't installed.
  SoundFont();

  std::vector<platform::StereoSample> Play(Instrument instrument, const std::vector<Score::Note>& notes,
                                           std::size_t sampleCount);

 private:
  std::unique_ptr<_fluid_hashtable_t, void (*)(_fluid_hashtable_t*)> _settings;
  std::unique_ptr<_fluid_synth_t, void (*)(_fluid_synth_t*)> _synth;
};

}  // namespace studio

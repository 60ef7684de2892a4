// Many runs with the same content, on many engines at once.
#pragma once

#include <string>
#include <thread>
#include <vector>

#include "platform/core/files.h"
#include "simulation/single_run.h"

namespace app {

class Laboratory {
 public:
  struct Settings {
    std::string Content = platform::SourcePath("content");
    int Threads = static_cast<int>(std::thread::hardware_concurrency());
    std::string World;  // only this one, if any
  };
  struct World {
    std::string Name;  // "the_mere"
    std::string File;
    engine::HeroType Hero;  // the first who may go there
    int Index;              // of the worlds of that hero
  };

  explicit Laboratory(Settings settings) : _settings(std::move(settings)) {}

  // Without those of the tutorial and of tournaments. Throws if there is none.
  std::vector<World> Worlds() const;
  // Reads content anew. The results are in the order of their seeds, whoever was fastest.
  std::vector<engine::RunRecord> Play(const World& world, const engine::Habits& habits, int runs,
                                      std::uint32_t firstSeed = 1) const;

 private:
  Settings _settings;
};

}  // namespace app

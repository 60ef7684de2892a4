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
    std::string World;  // plays only this world, if it is set
  };
  struct World {
    std::string Name;  // for example "the_mere"
    std::string File;
    engine::HeroType Hero;  // the first hero who may play this world
    int Index;              // the world's place among those of that hero
  };

  explicit Laboratory(Settings settings) : _settings(std::move(settings)) {}

  // Leaves out the worlds of the tutorial and of tournaments. Throws if no world is left.
  std::vector<World> Worlds() const;
  // Reads the content again each time. The results are in the order of their seeds.
  std::vector<engine::RunRecord> Play(const World& world, const engine::Habits& habits, int runs,
                                      std::uint32_t firstSeed = 1) const;

 private:
  Settings _settings;
};

}  // namespace app

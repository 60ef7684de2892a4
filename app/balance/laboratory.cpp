/*
 * Finds the worlds that heroes can play and plays many runs of one of them on several threads. The
 * threads share a counter that hands out the runs. A run's number decides both its seed and its
 * place in the results, so neither depends on which thread plays it.
 */
#include "app/balance/laboratory.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <filesystem>
#include <mutex>
#include <set>

#include "engine/config/loading/content_folder.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"

namespace app {

using engine::ContentFolder;

// Goes through the heroes' lists, so a world that is in none of them doesn't appear.
std::vector<Laboratory::World> Laboratory::Worlds() const {
  const ContentFolder folder = ContentFolder::Read(_settings.Content);
  engine::TrialEngine engine(folder.Data);
  std::set<platform::Guid> known;
  std::vector<World> worlds;
  for (const auto& [type, hero] : engine.Content().Heroes()) {
    // The index also counts worlds that are passed over, since it must stay the place in the
    // hero's own list.
    for (int index = 0; const platform::Guid& id : hero->WorldIds) {
      const std::string file = folder.FileOfRecord.At(engine.Content().GetWorldById(id).Get());
      const std::string name = std::filesystem::path(file).stem();
      // A world that several heroes share is kept once, for the first of them.
      if (known.insert(id).second && (_settings.World.empty() || _settings.World == name))
        worlds.push_back({name, _settings.Content + "/" + file, type, index});
      ++index;
    }
  }
  if (worlds.empty()) throw platform::Exception("There is no world called " + _settings.World);
  std::ranges::sort(worlds, {}, [](const World& world) { return std::pair(world.Index, world.Name); });
  return worlds;
}

std::vector<engine::RunRecord> Laboratory::Play(const World& world, const engine::Habits& habits, int runs,
                                                std::uint32_t firstSeed) const {
  const engine::RunSetUp setUp = {.Hero = world.Hero, .World = world.Index, .Habits = habits};
  std::vector<engine::RunRecord> results(static_cast<std::size_t>(runs));
  std::atomic<std::size_t> next = 0;
  std::exception_ptr failure;
  std::mutex guard;
  const auto takeTurns = [&] {
    try {
      // Each thread has its own engine and its own content, because some of the content is computed when it is first
      // read.
      engine::TrialEngine engine(ContentFolder::Read(_settings.Content).Data);
      // Taking a number and raising the counter is one atomic step, so no two threads get the same
      // run. With a first seed of 1, the run at 4 has the seed 5.
      for (std::size_t i = next++; i < results.size(); i = next++) {
        results[i] = PlaySingleRun(engine, setUp, firstSeed + static_cast<std::uint32_t>(i));
      }
    } catch (...) {
      const std::lock_guard lock(guard);
      failure = std::current_exception();
      // Leaves no runs to hand out, so the other threads stop after the one they are playing.
      next = results.size();
    }
  };
  std::vector<std::jthread> workers;
  for (int i = 0; i < _settings.Threads; ++i) workers.emplace_back(takeTurns);
  // Destroying the threads waits for them to end. Only then can the failure and the results be
  // read without the lock.
  workers.clear();
  if (failure) std::rethrow_exception(failure);
  return results;
}

}  // namespace app

// Many runs with the same content, on many engines at once.
#pragma once

#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/config/loading/content_folder.h"
#include "platform/core/files.h"
#include "simulation/single_run.h"

namespace app {

class Laboratory {
 public:
  struct Settings {
    std::string Content = platform::SourcePath("content");
    int Threads = static_cast<int>(std::thread::hardware_concurrency());
    int Quarters = 4;    // of all runs
    std::string Worlds;  // whose names contain this
  };

  explicit Laboratory(Settings settings) : _settings(std::move(settings)) {}

  bool IsAskedFor(std::string_view world) const { return world.find(_settings.Worlds) != std::string_view::npos; }
  const engine::GameMetadataController& Content() { return _engine.Content(); }
  const engine::GameMetadataInitData& Records() const { return _folder.Data; }
  std::string FileOf(const platform::Object& record) const { return _folder.FileOfRecord.At(&record); }

  // The results in the order of their seeds, so that they don't depend on who was fastest.
  template <class Work>
  auto Repeat(int times, Work work) {
    std::vector<std::invoke_result_t<Work&, engine::TrialEngine&, std::uint32_t>> results(
        static_cast<std::size_t>(times * _settings.Quarters / 4));
    std::atomic<std::size_t> next = 0;
    std::exception_ptr failure;
    std::mutex guard;
    const auto takeTurns = [&] {
      try {
        // An engine stays on its thread, and has its own content: some of that is worked out when it is first read.
        engine::TrialEngine engine(engine::ContentFolder::Read(_settings.Content).Data);
        for (std::size_t i = next++; i < results.size(); i = next++) {
          results[i] = work(engine, static_cast<std::uint32_t>(i + 1));
        }
      } catch (...) {
        const std::lock_guard lock(guard);
        failure = std::current_exception();
        next = results.size();
      }
    };
    std::vector<std::jthread> workers;
    for (int i = 0; i < _settings.Threads; ++i) workers.emplace_back(takeTurns);
    workers.clear();
    if (failure) std::rethrow_exception(failure);
    return results;
  }

  std::vector<engine::RunRecord> Play(int times, const engine::RunSetUp& setUp) {
    return Repeat(times, [&](engine::TrialEngine& engine, std::uint32_t seed) {
      return engine::PlaySingleRun(engine, setUp, seed);
    });
  }

 private:
  Settings _settings;
  engine::ContentFolder _folder = engine::ContentFolder::Read(_settings.Content);
  engine::TrialEngine _engine{_folder.Data};
};

std::string NameOf(engine::HeroType hero, int world);
double Wins(const std::vector<engine::RunRecord>& runs);
// Of those who come to a stage, which is counted from 0.
double PercentWhoPay(const std::vector<engine::RunRecord>& runs, int stage);

}  // namespace app

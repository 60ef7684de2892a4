#include "tests/endurance/moments.h"

#include <dlfcn.h>
#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <mutex>

#include "platform/async/application.h"

namespace endurance {

namespace {

namespace fs = std::filesystem;

Moments* theWatcher = nullptr;
// Runs are saved on a thread of their own. The lock keeps that thread from replacing a file while it is being copied.
std::recursive_mutex Renaming;

}  // namespace

Moments::Moments(std::string home, std::string folder) : _home(std::move(home)), _folder(std::move(folder)) {
  const std::lock_guard lock(Renaming);
  theWatcher = this;
}

Moments::~Moments() {
  const std::lock_guard lock(Renaming);
  Take();
  theWatcher = nullptr;
}

void Moments::Take() {
  const std::lock_guard lock(Renaming);
  const std::string copy = fmt::format("{}/{:04}", _folder, _count++);
  fs::copy(_home, copy);
  fs::remove(copy + "/lock");
  // The copy needs the current time too, because the robot writes it only when the game ends.
  if (platform::Application::Exists())
    std::ofstream(copy + "/robot_clock") << platform::Application::Loop().UtcNow().AddSeconds(1).Ticks();
}

std::vector<std::string> Moments::In(const std::string& folder) {
  std::vector<std::string> homes;
  for (const fs::path& home : fs::directory_iterator(folder)) homes.push_back(home);
  std::ranges::sort(homes);
  return homes;
}

}  // namespace endurance

// Replaces the system's function, because the game replaces its files by renaming new ones. Checking once a frame
// wouldn't do, because several files may change within a frame.
extern "C" int rename(const char* from, const char* to) noexcept {
  static const auto system = reinterpret_cast<int (*)(const char*, const char*)>(dlsym(RTLD_NEXT, "rename"));
  const std::lock_guard lock(endurance::Renaming);
  if (endurance::theWatcher) endurance::theWatcher->Take();
  return system(from, to);
}

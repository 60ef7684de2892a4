#include "platform/host/home_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstring>
#include <filesystem>

#include "platform/core/exception.h"

namespace platform {

HomeLock::HomeLock(const std::string& home) {
  std::error_code toldByWhatFollows;
  // Only the user may read the folder. It will contain the player's ids, and one of them is enough to fetch the save.
  if (std::filesystem::create_directories(home, toldByWhatFollows))
    std::filesystem::permissions(home, std::filesystem::perms::owner_all, toldByWhatFollows);
  _file = access(home.c_str(), W_OK) == 0 ? open((home + "/lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600) : -1;
  if (_file < 0) throw Exception("The game cannot keep its saves in " + home + ": " + std::strerror(errno));
  if (flock(_file, LOCK_EX | LOCK_NB) == 0) return;
  close(_file);
  throw Exception("The game is running already, on the saves in " + home);
}

HomeLock::~HomeLock() { close(_file); }

}  // namespace platform

#pragma once

#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

namespace platform {

// Sets the local time zone for as long as the object exists.
class InTimeZone {
 public:
  explicit InTimeZone(const char* zone) {
    if (const char* previous = std::getenv("TZ")) _previous = previous;
    setenv("TZ", zone, 1);
    tzset();
  }
  ~InTimeZone() {
    _previous ? setenv("TZ", _previous->c_str(), 1) : unsetenv("TZ");
    tzset();
  }

 private:
  std::optional<std::string> _previous;
};

}  // namespace platform

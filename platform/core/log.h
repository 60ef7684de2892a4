// The program's only log. Any thread may write to it. It stores nothing: lines are sent to the listeners. While there
// are none, warnings and errors are written to standard error.
#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <source_location>
#include <string>
#include <string_view>

#include "platform/core/enumeration.h"
#include "platform/core/ref.h"

namespace platform {

enum class LogType : std::int32_t { Error, Assert, Warning, Log, Exception };
constexpr auto ValuesOf(LogType) {
  return Enumeration<LogType::Error, LogType::Assert, LogType::Warning, LogType::Log, LogType::Exception>;
}

struct LogEntry {
  LogType Type = LogType::Log;
  std::string Text;
  std::string StackTrace;  // the place that has written the line or thrown the exception
  std::string Context;     // the object to which the line refers, if there is one

  bool IsError() const { return Type != LogType::Log && Type != LogType::Warning; }
  std::string ToString() const;
};

class Log {
 public:
  using Context = Ptr<const Object>;
  using Place = std::source_location;

  // Until the end of the block, all lines from this thread refer to this object, unless they name another.
  class About {
   public:
    explicit About(const Object& object);
    About(const About&) = delete;
    ~About();

   private:
    const Object* _outer;
  };

  static void Info(std::string_view text, Context context = {}, Place place = Place::current());
  static void Warning(std::string_view text, Context context = {}, Place place = Place::current());
  static void Error(std::string_view text, Context context = {}, Place place = Place::current());
  static void Exception(const std::exception& error, Context context = {});
  // For use in a catch block: Log::Exception(std::current_exception()).
  static void Exception(std::exception_ptr error, Context context = {});

  static void Write(const LogEntry& entry);
};

// Receives all lines until it is destroyed, one at a time, on the thread that writes them. The listener may write to
// the log itself: the other listeners receive that line, but it doesn't. Its exceptions are ignored.
class LogListener {
 public:
  explicit LogListener(std::function<void(const LogEntry&)> hear);
  LogListener(const LogListener&) = delete;
  LogListener& operator=(const LogListener&) = delete;
  ~LogListener();

 private:
  friend class Log;

  std::function<void(const LogEntry&)> _hear;
  bool _isHearing = false;
};

// The place where the exception was thrown. Empty if it doesn't derive from Exception.
std::string StackTraceOf(const std::exception& error);

}  // namespace platform

// The program's one log. Any thread may write to it. It keeps nothing: lines go to whoever listens, and warnings and
// worse go to standard error while nobody does.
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
  std::string StackTrace;  // the place that wrote the line or threw the exception
  std::string Context;     // the object that the line is about, if any

  bool IsError() const { return Type != LogType::Log && Type != LogType::Warning; }
  std::string ToString() const;
};

class Log {
 public:
  using Context = Ptr<const Object>;
  using Place = std::source_location;

  // Until the end of the block, this thread's lines are about that object unless they name another.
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
  // In a catch block: Log::Exception(std::current_exception()).
  static void Exception(std::exception_ptr error, Context context = {});

  static void Write(const LogEntry& entry);
};

// Hears the log for as long as it lives, on the thread that writes, one line at a time. It may log itself: the other
// listeners hear that line, it doesn't. What it throws is dropped.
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

// Where an exception was thrown; empty for one that isn't ours.
std::string StackTraceOf(const std::exception& error);

}  // namespace platform

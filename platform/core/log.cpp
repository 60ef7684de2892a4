/*
 * Sends log lines to the registered listeners. The short methods build a LogEntry and pass it to
 * Log::Write, which adds the thread's current subject if the entry has no context, and then calls
 * the listeners in turn while holding the lock of the shared audience. About blocks set that
 * subject and put back the outer one, so they can be nested.
 */
#include "platform/core/log.h"

#include <fmt/core.h>

#include <algorithm>
#include <mutex>
#include <utility>
#include <vector>

#include "platform/core/exception.h"
#include "platform/core/type_name.h"

namespace platform {
namespace {

struct LogAudience {
  // Recursive, because a listener is called under this lock and may itself write a line, or create
  // and destroy listeners.
  std::recursive_mutex Mutex;
  std::vector<LogListener*> Listeners;
};

LogAudience& Audience() {
  // Created on first use, so that a listener in a global variable can register regardless of the
  // order of initialization.
  static LogAudience audience;
  return audience;
}

// Not owned: the object must outlive the About block that set it.
thread_local constinit const Object* subject = nullptr;

std::string ContextText(Log::Context context) { return context ? context->ToString() : std::string(); }

void WriteLine(LogType type, std::string_view text, Log::Context context, Log::Place place) {
  Log::Write({type, std::string(text), fmt::format("{}:{} {}", place.file_name(), place.line(), place.function_name()),
              ContextText(context)});
}

}  // namespace

std::string LogEntry::ToString() const {
  std::string line = fmt::format("[{}] {}", NameOf(Type), Text);
  if (!Context.empty()) line += fmt::format(" ({})", Context);
  if (IsError() && !StackTrace.empty()) line += "\n  at " + StackTrace;
  return line;
}

Log::About::About(const Object& object) : _outer(std::exchange(subject, &object)) {}

Log::About::~About() { subject = _outer; }

void Log::Info(std::string_view text, Context context, Place place) { WriteLine(LogType::Log, text, context, place); }

void Log::Warning(std::string_view text, Context context, Place place) {
  WriteLine(LogType::Warning, text, context, place);
}

void Log::Error(std::string_view text, Context context, Place place) {
  WriteLine(LogType::Error, text, context, place);
}

void Log::Exception(const std::exception& error, Context context) {
  Write({LogType::Exception, fmt::format("{}: {}", ShortTypeName(typeid(error)), error.what()), StackTraceOf(error),
         ContextText(context)});
}

void Log::Exception(std::exception_ptr error, Context context) {
  try {
    // Rethrowing is the only way to learn the type. The pointer must not be null.
    std::rethrow_exception(error);
  } catch (const std::exception& thrown) {
    Exception(thrown, context);
  } catch (...) {
    Write({LogType::Exception, DescribeCurrentException(), {}, ContextText(context)});
  }
}

void Log::Write(const LogEntry& written) {
  LogEntry entry = written;
  if (entry.Context.empty()) entry.Context = ContextText(subject);
  LogAudience& audience = Audience();
  const std::scoped_lock lock(audience.Mutex);
  if (audience.Listeners.empty() && entry.Type != LogType::Log) fmt::print(stderr, "{}\n", entry.ToString());
  // Compares only the pointers, so it may be asked about a listener that no longer exists.
  const auto isListening = [&](LogListener* listener) { return std::ranges::count(audience.Listeners, listener) > 0; };
  // Loops over a copy, because listeners may come and go during a call. A new one doesn't receive
  // the current line.
  for (LogListener* const listener : std::vector(audience.Listeners)) {
    if (!isListening(listener) || listener->_isHearing) continue;
    listener->_isHearing = true;
    try {
      listener->_hear(entry);
    } catch (...) {
      // Ignored, because an error of a log listener cannot be reported anywhere.
    }
    // The listener may have been destroyed by its own call, so it must be looked up before it is
    // touched.
    if (isListening(listener)) listener->_isHearing = false;
  }
}

LogListener::LogListener(std::function<void(const LogEntry&)> hear) : _hear(std::move(hear)) {
  const std::scoped_lock lock(Audience().Mutex);
  Audience().Listeners.push_back(this);
}

LogListener::~LogListener() {
  const std::scoped_lock lock(Audience().Mutex);
  std::erase(Audience().Listeners, this);
}

std::string StackTraceOf(const std::exception& error) {
  const auto* const ours = dynamic_cast<const Exception*>(&error);
  return ours ? ours->Where() : std::string();
}

}  // namespace platform

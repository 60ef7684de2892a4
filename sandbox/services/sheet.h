// What a simulated service shows in place of the phone's own screen. It is there for as long as this object.
#pragma once

#include <cstddef>
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "platform/async/answer.h"
#include "platform/core/weak.h"

namespace platform {
class Node;
}

namespace sandbox {

class Sheet {
 public:
  Sheet(std::string title, std::string subject, const std::vector<std::string>& choices);
  Sheet(const Sheet&) = delete;
  ~Sheet();

  void SetDetail(std::string text) { Write("detail", std::move(text)); }
  // Adds a line to type into.
  void AskFor(std::string placeholder);
  const std::string& Typed() const;
  // The index of the one that is tapped.
  platform::Task<std::size_t> Choice() { return _choice.Wait(); }

 private:
  void Write(const char* label, std::string text);

  platform::Weak<platform::Node> _root;
  platform::Answer<std::size_t> _choice;
};

// For a service that takes its outcomes from a script, and shows a sheet when that has run out.
template <class Outcome>
std::optional<Outcome> TakeNext(std::deque<Outcome>& script) {
  if (script.empty()) return std::nullopt;
  const Outcome next = script.front();
  script.pop_front();
  return next;
}

}  // namespace sandbox

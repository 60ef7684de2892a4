// A dialog that a simulated service shows instead of the phone's own. It is visible until this object is destroyed.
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
  // Adds a text field.
  void AskFor(std::string placeholder);
  const std::string& Typed() const;
  // Returns the index of the button that the player taps.
  platform::Task<std::size_t> Choice() { return _choice.Wait(); }

 private:
  void Write(const char* label, std::string text);

  platform::Weak<platform::Node> _root;
  platform::Answer<std::size_t> _choice;
};

// For services that take their results from a script, and show a sheet when the script is empty.
template <class Outcome>
std::optional<Outcome> TakeNext(std::deque<Outcome>& script) {
  if (script.empty()) return std::nullopt;
  const Outcome next = script.front();
  script.pop_front();
  return next;
}

}  // namespace sandbox

/*
 * Composes the texts of the exceptions for failed checks, either for one record or for many at
 * once.
 */
#include "engine/foundations/assert_exception.h"

#include <fmt/format.h>

namespace engine {

namespace {

std::string Describe(const AggregatedAssertException::Failures& failures) {
  std::string text;
  for (const auto& [identifier, messages] : failures) {
    if (!text.empty()) text += '\n';
    text += fmt::format("{}: {}", identifier, fmt::join(messages, "\n, "));
  }
  return text;
}

}  // namespace

// _sourceText copies Identifier, so Identifier must stay declared before it. The copy keeps the
// record's text when Identifier is replaced later.
AssertException::AssertException(std::string message, platform::Ptr<const platform::Object> source,
                                 std::source_location where)
    : Exception(std::move(message), where), Identifier(source ? source->ToString() : ""), _sourceText(Identifier) {}

std::string AssertException::ToString() const {
  return fmt::format("{}: {} - {}\n\r{}\nStackTrace:\n {}", "Source", _sourceText, Identifier, Message(), Where());
}

// The base is initialized first, so Describe reads the failures before they are moved into Data.
AggregatedAssertException::AggregatedAssertException(Failures data, std::source_location where)
    : Exception(Describe(data), where), Data(std::move(data)) {}

}  // namespace engine

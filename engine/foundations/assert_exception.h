// The exceptions for failed checks of content or configuration.
#pragma once

#include <string>
#include <vector>

#include "platform/core/exception.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace engine {

class AssertException : public platform::Exception {
 public:
  AssertException(std::string message, platform::Ptr<const platform::Object> source,
                  std::source_location where = std::source_location::current());

  // The record in which the check failed. First this is the record's text; the code that collects failures replaces it
  // by the record's id. Empty if there is no record.
  std::string Identifier;

  std::string ToString() const override;

 private:
  std::string _sourceText;
};

// All errors in content: the texts of the failures for each record's identifier.
class AggregatedAssertException : public platform::Exception {
 public:
  using Failures = platform::OrderedMap<std::string, std::vector<std::string>>;

  explicit AggregatedAssertException(Failures data, std::source_location where = std::source_location::current());

  Failures Data;

  // Returns the message, which has one line for each record.
  std::string ToString() const override { return Message(); }
};

}  // namespace engine

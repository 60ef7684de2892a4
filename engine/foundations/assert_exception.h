// What a failed check of content or configuration is reported as.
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

  // The record in which the check failed, as an author would look it up: its text, until whoever collects failures puts
  // its id here. Empty when there is none.
  std::string Identifier;

  std::string ToString() const override;

 private:
  std::string _sourceText;
};

// All that is wrong with the content: for each record's identifier the texts of its failures.
class AggregatedAssertException : public platform::Exception {
 public:
  using Failures = platform::OrderedMap<std::string, std::vector<std::string>>;

  explicit AggregatedAssertException(Failures data, std::source_location where = std::source_location::current());

  Failures Data;

  // The message, which has a line for each record.
  std::string ToString() const override { return Message(); }
};

}  // namespace engine

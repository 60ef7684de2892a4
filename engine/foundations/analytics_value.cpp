/*
 * Builds list values from numbers and turns values into text, with std::visit choosing the
 * AnalyticsText overload for the type held.
 */
#include "engine/foundations/analytics_value.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace engine {
namespace {

// The last overload takes the types without an exact match, which are the 64-bit integer, float
// and double.
struct AnalyticsText {
  std::string operator()(std::monostate) const { return {}; }
  std::string operator()(bool flag) const { return flag ? "True" : "False"; }
  std::string operator()(const std::string& text) const { return text; }
  std::string operator()(platform::Guid id) const { return id.ToString(); }
  std::string operator()(platform::DateTime time) const { return time.ToString(); }
  std::string operator()(const AnalyticsValue::Enumerator& value) const { return value.Name; }
  std::string operator()(const AnalyticsValue::List& items) const { return fmt::format("[{}]", fmt::join(items, ",")); }
  std::string operator()(auto number) const { return fmt::to_string(number); }
};

}  // namespace

// The numbers 3 and 5 give the text "[3,5]". An empty vector gives "[]" and is not absent.
AnalyticsValue::AnalyticsValue(const std::vector<std::int64_t>& numbers) {
  List& items = _value.emplace<List>();
  for (const std::int64_t number : numbers) items.push_back(std::to_string(number));
}

std::string AnalyticsValue::ToString() const { return std::visit(AnalyticsText(), _value); }

}  // namespace engine

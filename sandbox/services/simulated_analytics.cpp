/*
 * Turns calls for attribution, game analytics and remote settings into journal entries, with
 * numbers, flags and parameter lists made into text first. DescribeParameters does this for lists
 * and is shared with other simulated services, so a change of its format shows in their entries
 * too. Only the remote settings keep state: defaults and fetched values go into one map, where a
 * fetched value replaces what is there and a default doesn't. Both are written after a frame, so
 * callers must await them before they read with GetValue.
 */
#include "sandbox/services/simulated_analytics.h"

#include <fmt/format.h>

#include "platform/async/application.h"

namespace sandbox {
namespace {

// A visitor for std::visit. Integers and flags match the last overload exactly, so they are not
// converted to double on the way.
struct ShownValue {
  // The quotes tell the text '3' from the number 3.
  std::string operator()(const std::string& text) const { return "'" + text + "'"; }
  // The # keeps the decimal point of a whole number, so 3.0 doesn't look like the integer 3.
  std::string operator()(double number) const { return fmt::format("{:#}", number); }
  std::string operator()(auto other) const { return fmt::to_string(other); }
};

}  // namespace

std::string DescribeParameters(const platform::TypedParameters& parameters) {
  std::string text;
  // A space goes before each pair except the first, so the integer a=1 and the text b=x give "a=1
  // b='x'". An empty list gives an empty text.
  for (const auto& [name, value] : parameters)
    text += fmt::format("{}{}={}", text.empty() ? "" : " ", name, std::visit(ShownValue(), value));
  return text;
}

void SimulatedAttribution::SendEvent(std::string_view name, const Values& values) {
  platform::TypedParameters texts;
  // Copied into typed parameters because DescribeParameters takes no other kind of list.
  for (const auto& [key, value] : values) texts.emplace_back(key, value);
  _journal.Write("SendEvent", {{"name", name}, {"values", DescribeParameters(texts)}});
}

// The application key is not written to the journal, only the level.
void SimulatedGameAnalytics::Initialize(std::string_view, std::int32_t currentLevel) {
  _journal.Write("InitializeGameAnalytics", {{"level", fmt::to_string(currentLevel)}});
}

void SimulatedGameAnalytics::CustomEvent(std::string_view name, const platform::TypedParameters& parameters) {
  _journal.Write("CustomEvent", {{"name", name}, {"parameters", DescribeParameters(parameters)}});
}

void SimulatedGameAnalytics::LevelUp(std::int32_t level) {
  _journal.Write("LevelUp", {{"level", fmt::to_string(level)}});
}

void SimulatedGameAnalytics::VirtualCurrencyPayment(std::string_view purchaseId, std::string_view purchaseType,
                                                    std::int32_t amount, std::int32_t price,
                                                    std::string_view currency) {
  _journal.Write("VirtualCurrencyPayment", {{"id", purchaseId},
                                            {"type", purchaseType},
                                            {"amount", fmt::to_string(amount)},
                                            {"price", fmt::to_string(price)},
                                            {"currency", currency}});
}

// Writes the same entry name as the overload with a single price. A reader of the journal tells
// them apart by the fields: "resources" here, "price" and "currency" there.
void SimulatedGameAnalytics::VirtualCurrencyPayment(std::string_view purchaseId, std::string_view purchaseType,
                                                    std::int32_t amount, const platform::TypedParameters& resources) {
  _journal.Write("VirtualCurrencyPayment", {{"id", purchaseId},
                                            {"type", purchaseType},
                                            {"amount", fmt::to_string(amount)},
                                            {"resources", DescribeParameters(resources)}});
}

void SimulatedGameAnalytics::RealCurrencyPayment(std::string_view orderId, double price, std::string_view productId,
                                                 std::string_view currencyCode) {
  _journal.Write(
      "RealCurrencyPayment",
      {{"order", orderId}, {"price", fmt::to_string(price)}, {"product", productId}, {"currency", currencyCode}});
}

void SimulatedGameAnalytics::StartProgression(std::string_view levelId) {
  _journal.Write("StartProgression", {{"level", levelId}});
}

void SimulatedGameAnalytics::FinishProgression(std::string_view levelId, bool isSuccessful) {
  _journal.Write("FinishProgression", {{"level", levelId}, {"successful", fmt::to_string(isSuccessful)}});
}

void SimulatedGameAnalytics::Tutorial(std::int32_t step) {
  _journal.Write("Tutorial", {{"step", fmt::to_string(step)}});
}

void SimulatedGameAnalytics::SetUserProperty(std::string_view name, std::string_view value) {
  _journal.Write("SetUserProperty", {{"name", name}, {"value", value}});
}

void SimulatedGameAnalytics::IncrementUserProperty(std::string_view name, std::int64_t amount) {
  _journal.Write("IncrementUserProperty", {{"name", name}, {"amount", fmt::to_string(amount)}});
}

void SimulatedGameAnalytics::SendBufferedEvents() { _journal.Write("SendBufferedEvents"); }

platform::Task<> SimulatedRemoteConfig::SetDefaults(platform::TypedParameters defaults) {
  _journal.Write("SetDefaults", {{"values", DescribeParameters(defaults)}});
  co_await platform::Application::Loop().NextFrame();
  // insert skips keys that exist. If a fetch has set speed to 2, a later default of 1 changes
  // nothing, and an earlier default also wins over a later one.
  _values.insert(defaults.begin(), defaults.end());
}

platform::Task<> SimulatedRemoteConfig::FetchAndActivate() {
  _journal.Write("FetchAndActivate");
  co_await platform::Application::Loop().NextFrame();
  // OnServer is read after the wait, so values set during that frame are still fetched. Keys that
  // are not in OnServer keep their former values.
  for (const auto& [key, value] : OnServer) _values.insert_or_assign(key, value);
}

platform::TypedValue SimulatedRemoteConfig::GetValue(std::string_view key) {
  const auto found = _values.find(key);
  // An unknown key gives an empty text instead of an error, so the caller can't tell it from a key
  // whose value is an empty text.
  return found == _values.end() ? platform::TypedValue(std::string()) : found->second;
}

}  // namespace sandbox

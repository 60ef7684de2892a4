/*
 * Turns the values of an event into the types that the services accept. Both public functions walk
 * the parameters and leave the conversion to ToTyped, but each first handles the kinds that its
 * service treats differently. A value that ToTyped rejects costs only its own parameter, and the
 * others are still sent.
 */
#include "client/analytics/providers/typed_parameters.h"

#include <algorithm>

#include "platform/core/log.h"
#include "platform/text/characters.h"

namespace client {
namespace {

constexpr std::ptrdiff_t LongestListText = 255;

// Local times are converted first, because the epoch is in UTC. Fractions of a second are cut off.
std::int64_t UnixSeconds(platform::DateTime time) {
  if (time.Kind() == platform::DateTimeKind::Local) time = time.ToUtc();
  return (time - platform::DateTime::UnixEpoch()).Ticks() / platform::TimeSpan::TicksPerSecond;
}

std::optional<platform::TypedValue> ToTyped(const AnalyticsValue& value, std::string_view tooLongError) {
  if (const auto* const flag = value.As<bool>()) return *flag;
  if (const auto* const number = value.As<std::int64_t>()) return *number;
  if (const auto* const number = value.As<float>()) return double{*number};
  if (const auto* const number = value.As<double>()) return *number;
  if (const auto* const time = value.As<platform::DateTime>()) return UnixSeconds(*time);

  std::string text = value.ToString();
  // The length counts code points, not bytes, and a list text of exactly 255 still passes.
  if (value.As<AnalyticsValue::List>() && platform::CodePointsIn(text) > LongestListText) {
    platform::Log::Error(tooLongError);
    return std::nullopt;
  }
  return text;
}

}  // namespace

platform::TypedParameters ForGameAnalytics(const AnalyticsParameters& parameters) {
  platform::TypedParameters typed;
  for (const auto& [name, value] : parameters) {
    if (value.IsAbsent() || value.As<platform::Guid>()) continue;
    if (auto converted = ToTyped(value, "Attempted to serialize a string longer than 255 characters."))
      typed.emplace_back(name, std::move(*converted));
  }
  return typed;
}

platform::TypedParameters ForGeneralAnalytics(const AnalyticsParameters& parameters) {
  platform::TypedParameters typed;
  for (const auto& [name, value] : parameters) {
    // Flags must be caught before ToTyped, which would keep them as bool.
    if (const bool* const flag = value.As<bool>()) {
      typed.emplace_back(name, std::int64_t{*flag});
    } else if (auto converted = ToTyped(
                   value, "Attempted to serialize a string longer than 255 characters (Firebase string limit).")) {
      typed.emplace_back(name, std::move(*converted));
    }
  }
  return typed;
}

}  // namespace client

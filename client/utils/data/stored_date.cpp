#include "client/utils/data/stored_date.h"

#include <charconv>
#include <cstdint>
#include <string>

#include "client/utils/data/player_pref_field.h"

namespace client {

namespace {

// A date is stored as its ticks. The two highest bits contain its kind.
constexpr std::int64_t PackedUtcKind = std::int64_t{1} << 62;

}  // namespace

void StoreDate(platform::StoredKey key, platform::DateTime utc) {
  PlayerPrefUtil::SetText(key, std::to_string(utc.Ticks() | PackedUtcKind), /*save=*/false);
}

std::optional<platform::DateTime> StoredDate(std::string_view key) {
  const std::string text = PlayerPrefUtil::GetText(key);
  std::int64_t packed = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), packed);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return platform::DateTime(packed & (PackedUtcKind - 1), platform::DateTimeKind::Utc);
}

}  // namespace client

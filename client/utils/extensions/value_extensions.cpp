/*
 * Turns identifiers into short texts and numbers for reports. A text is first brought into the
 * hyphenated form and parsed, and then takes the same path as a Guid that is passed directly.
 */
#include "client/utils/extensions/value_extensions.h"

#include "platform/core/log.h"

namespace client {

std::string ToFirstLetters(platform::Guid guid) { return guid.ToString().substr(0, 5); }

std::int64_t GetLongHashCode(platform::Guid guid) {
  // Reverses the order of the groups. The lowest possible number has no positive counterpart, so it doesn't change.
  const std::uint64_t groups = guid.High();
  // For example, the groups 11112222-3333-4444 become 0x4444'3333'1111'2222: the third group moves
  // to the top, and the first to the bottom.
  const auto number = static_cast<std::int64_t>(groups >> 32 | (groups & 0xFFFF'0000) << 16 | groups << 48);
  return number < 0 ? -number : number;
}

std::int64_t ToGuidAsLongHashCode(std::string_view id) {
  std::string text(id);
  text.erase(text.find_last_not_of(" \t\r\n") + 1).erase(0, text.find_first_not_of(" \t\r\n"));
  if ((text.starts_with('{') && text.ends_with('}')) || (text.starts_with('(') && text.ends_with(')'))) {
    text = text.substr(1, text.size() - 2);
  } else if (text.size() == 32) {
    // The positions ascend and count the hyphens already inserted, so this order matters.
    for (const std::size_t at : {8, 13, 18, 23}) text.insert(at, "-");
  }
  if (const auto guid = platform::Guid::Parse(text)) return GetLongHashCode(*guid);
  platform::Log::Error("Cannot represent the given id as a long hash code: " + std::string(id));
  return 0;
}

}  // namespace client

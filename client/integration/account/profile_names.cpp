/*
 * Cuts a name in two at one space, preferring the longest known noun that fits.
 */
#include "client/integration/account/profile_names.h"

#include <algorithm>

#include "engine/meta/online/name_generator.h"

namespace client {

engine::NameFormat SplitProfileName(std::string_view name) {
  std::size_t cut = std::min(name.find(' '), name.size());
  for (const std::string_view noun : engine::NameGenerator::Nouns()) {
    if (name.starts_with(std::string(noun) + ' ')) cut = std::max(cut, noun.size());
  }
  // A single word of 5 letters gives cut 5 and min(6, 5), so the second part is empty.
  return {std::string(name.substr(0, cut)), std::string(name.substr(std::min(cut + 1, name.size())))};
}

}  // namespace client

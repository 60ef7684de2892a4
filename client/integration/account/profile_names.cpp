#include "client/integration/account/profile_names.h"

#include <algorithm>

#include "engine/meta/online/name_generator.h"
#include "platform/text/localization.h"

namespace client {

engine::NameFormat SplitProfileName(std::string_view name) {
  std::size_t cut = std::min(name.find(' '), name.size());
  for (const std::string_view noun : engine::NameGenerator::Nouns()) {
    if (name.starts_with(std::string(noun) + ' ')) cut = std::max(cut, noun.size());
  }
  return {std::string(name.substr(0, cut)), std::string(name.substr(std::min(cut + 1, name.size())))};
}

std::string ReadableName(std::string_view name) {
  const auto find = [](const std::string& term) { return platform::TheLocalization().Find(term); };
  const std::string whole(name);
  if (const auto word = find("Names/" + whole)) return std::string(*word);
  if (const auto card = find("Asset/Slot/Generic/" + whole + "_Name")) return std::string(*card);
  const engine::NameFormat parts = SplitProfileName(name);
  const auto noun = find("Names/" + parts.Noun), title = find("Names/" + parts.Title);
  return noun && title ? std::string(*noun) + ' ' + std::string(*title) : whole;
}

}  // namespace client

#include "client/terminal/names.h"

#include <cctype>

#include "platform/type_name.h"

namespace client {

std::string NameOf(const engine::GameMetadataController& content, const engine::EntityMetadataReferencesDTO& entity) {
  const auto metadata = content.GetAnyEntityById(entity.EntityId);
  return (metadata ? metadata->Name : "?") + (entity.IsUpgraded ? "+" : "") + (entity.EntityBoosterId ? "*" : "");
}

std::string WordsOf(const std::type_info& type) {
  std::string name = platform::ShortTypeName(type);
  for (const std::string_view filler :
       {"QuestionMark", "Component", "Metadata", "Options", "Option", "Action", "Base"}) {
    if (const std::size_t place = name.find(filler); place != std::string::npos) name.erase(place, filler.size());
  }
  std::string words;
  for (const unsigned char letter : name) {
    if (std::isupper(letter) && !words.empty()) words += ' ';
    words += static_cast<char>(std::tolower(letter));
  }
  return words;
}

}  // namespace client

/*
 * Builds the names, amounts and lists that the terminal prints, from its arguments alone.
 */
#include "client/terminal/names.h"

#include <fmt/format.h>

namespace client {

std::string NameOf(const engine::GameMetadataController& content, const engine::EntityMetadataReferencesDTO& entity) {
  const auto metadata = content.GetAnyEntityById(entity.EntityId);
  // An entity that the content doesn't know is called "?". One that is both upgraded and boosted
  // has both signs, as in "Heron+*".
  return (metadata ? metadata->Name : "?") + (entity.IsUpgraded ? "+" : "") + (entity.EntityBoosterId ? "*" : "");
}

std::string Counted(std::int64_t amount, std::string_view thing) {
  // A price of -1 is singular too, so that "-1 coin" can become "pay 1 coin".
  return fmt::format("{} {}{}", amount, thing, amount == 1 || amount == -1 ? "" : "s");
}

std::string Listed(std::span<const std::string> words) {
  platform::OrderedMap<std::string, int> counts;
  for (const std::string& word : words) ++counts[word];
  std::string text;
  for (auto left = counts.Count(); const auto& [word, count] : counts) {
    text += count == 1 ? word : fmt::format("{} ({})", word, count);
    // With three different words, `left` is 2, 1 and 0 after them, which gives a comma, "and", and
    // nothing.
    if (--left > 0) text += left == 1 ? " and " : ", ";
  }
  return text;
}

}  // namespace client

/*
 * Turns a text table into a map with two levels, from an entity to its deck entities and from
 * there to their rows. The constructor splits the text into lines and columns, converts the
 * numbers and files each row under both ids. The queries look up and filter, and hand out spans
 * into the map, so their results must not outlive this object.
 */
#include "engine/spare/pick_suggestion.h"

#include <charconv>

#include "platform/core/description.h"

namespace engine {

namespace {

// Keeps empty pieces, so "a,,b" gives three and an empty text gives one. For "a,b" begin is 0,
// then 2, then 4, which is past the size of 3 and ends the loop. The pieces are views into the
// text.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> pieces;
  for (std::size_t begin = 0; begin <= text.size(); begin += pieces.back().size() + 1) {
    pieces.push_back(text.substr(begin, text.find(separator, begin) - begin));
  }
  return pieces;
}

// Accepts the text only if all of it is the number: "12" passes, but "12x", " 12" and an empty
// text fail.
template <class Number>
bool Parse(std::string_view text, Number& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size();
}

std::optional<SynergyDataRow> ParseRow(std::string_view line) {
  const std::vector<std::string_view> columns = Split(line, ',');
  // Further columns are ignored.
  if (columns.size() < 8) return std::nullopt;
  SynergyDataRow row{.EntityId = std::string(columns[0]),
                     .DeckEntityId = std::string(columns[1]),
                     .EntityType = std::string(columns[7])};
  const bool isRow = Parse(columns[2], row.Spins) && Parse(columns[3], row.Empties) && Parse(columns[4], row.Amount) &&
                     Parse(columns[5], row.Value) && Parse(columns[6], row.Samples);
  return isRow ? std::optional(row) : std::nullopt;
}

}  // namespace

EntitySynergyData::EntitySynergyData(std::string_view cvsSynergyData) {
  for (std::string_view line : Split(cvsSynergyData, '\n')) {
    // With "\r\n" line ends, the '\r' would otherwise stay in EntityType, and a blank line
    // wouldn't count as empty.
    if (line.ends_with('\r')) line.remove_suffix(1);
    const bool isHeader = line.find("symbol") != std::string_view::npos;
    if (line.empty() || isHeader) continue;
    const std::optional<SynergyDataRow> row = ParseRow(line);
    // The rows read so far are kept.
    if (!row) return;
    _entityToEntitySynergyData[row->EntityId][row->DeckEntityId].push_back(*row);
  }
}

platform::OrderedSet<std::string> EntitySynergyData::GetAllSupportedEntityIds() const {
  platform::OrderedSet<std::string> ids;
  for (const auto& [id, rows] : _entityToEntitySynergyData) ids.Add(id);
  return ids;
}

std::optional<EntitySynergyData::Synergies> EntitySynergyData::GetAllEntitySynergies(
    const platform::Guid& entityId) const {
  return GetEntitySynergiesSubSet(entityId, GetAllSupportedEntityIds());
}

std::optional<EntitySynergyData::Synergies> EntitySynergyData::GetEntitySynergiesSubSet(
    const platform::Guid& entityId, const platform::OrderedSet<std::string>& entitySet) const {
  // The keys are plain text, so ids in the table must be written exactly as ToString writes them.
  const RowsByDeckEntity* const table = _entityToEntitySynergyData.Find(entityId.ToString());
  if (!table) return std::nullopt;
  Synergies synergies;
  for (const auto& [deckEntityId, rows] : *table) {
    if (entitySet.Contains(deckEntityId)) synergies.emplace_back(rows);
  }
  // Empty, but not nullopt, if the entity has rows and none of them is for a member of the set.
  return synergies;
}

void EntityPickSuggestionConfig::Describe(platform::Description<EntityPickSuggestionConfig>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.EntityPickSuggestionConfig", "Varnhold.Core.Data")
      .Member<&EntityPickSuggestionConfig::MinSkipPower>("MinSkipPower")
      .Member<&EntityPickSuggestionConfig::SkipInitialAmount>("SkipInitialAmount")
      .Member<&EntityPickSuggestionConfig::SkipGrowthRate>("SkipGrowthRate");
}

}  // namespace engine

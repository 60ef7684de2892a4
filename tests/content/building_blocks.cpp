#include "tests/content/building_blocks.h"

#include <algorithm>

#include "engine/config/game_config.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/model/run/modifiers.h"
#include "platform/core/visit_records.h"

namespace engine {

std::vector<const platform::RecordType*> BuildingBlocks() {
  std::vector<const platform::RecordType*> blocks;
  std::ranges::copy_if(platform::RegisteredTypes(), std::back_inserter(blocks), [](const platform::RecordType* type) {
    const auto isIn = [type](std::string_view family) { return type->Name().find(family) != std::string_view::npos; };
    const bool isForItems =
        type->Name().ends_with("Component") || isIn(".Nodes.") || isIn(".Formulas.") || isIn(".Modifiers.");
    return isForItems && type->CanCreate();
  });
  return blocks;
}

std::map<const platform::RecordType*, std::set<std::string>> UsersOfTypes(const ContentFolder& content) {
  std::map<const platform::RecordType*, std::set<std::string>> users;
  const auto visit = [&users](platform::Ptr<const platform::Object> record, const std::string& file) {
    platform::VisitRecords(record,
                           [&](std::span<const platform::ObjectView> path) { users[path.back().Record].insert(file); });
  };
  for (const auto& [record, file] : content.FileOfRecord) visit(record, file);
  // The modifiers of the login streak are not in content itself: their metadata creates them.
  for (const auto& [days, metadata] : content.Data.GameConfig->ConsecutiveLogInModifiersConfig->ModifiersByLogins)
    visit(metadata->CreateModifier(SourceType::ConsecutiveLogins), "game_config.json");
  return users;
}

}  // namespace engine

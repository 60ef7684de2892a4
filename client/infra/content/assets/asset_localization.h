// Builds the terms for the texts of content, such as "Asset/Slot/Knight/Lance_Name".
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {
class RelicEntityMetadata;
class SymbolEntityMetadata;
}  // namespace engine

namespace client {

// A term is made in two steps: first a base, which stays the same for an entity and can be stored,
// then a key for one of its texts. The constants are parts of the terms that are looked up, so
// changing one changes every term built with it.
class AssetLocalization {
 public:
  static constexpr std::string_view AssetsCategory = "Asset";
  static constexpr std::string_view AssetNameKey = "Name";
  static constexpr std::string_view EntityInfoKey = "Info";
  static constexpr std::string_view GistKey = "Gist";
  static constexpr std::string_view UpgradedEntityInfoKey = "UpgradedInfo";
  static constexpr std::string_view ExampleKey = "Example";
  static constexpr std::string_view DescriptionKey = "Description";
  static constexpr std::string_view QuestTextKey = "Text";
  static constexpr std::string_view BundlePlayerFacingNameKey = "PlayerFacingName";
  // The placeholder must be filled before this is used as a key: tier 2 gives "Tier_2_Name".
  static constexpr std::string_view AchievementTierKeyTemplate = "Tier_{0}_Name";

  // If extra is given, it stands between the type and the name; otherwise the base has only three
  // parts.
  static std::string GetEntityTermBase(std::string_view entityType, std::string_view entityName,
                                       std::optional<std::string_view> extra = {});
  // The terms of symbols and relics contain their hero.
  static std::string GetEntityTermBase(const engine::SymbolEntityMetadata& symbol);
  static std::string GetEntityTermBase(const engine::RelicEntityMetadata& relic);

  static std::string GetEntityTermForKey(std::string_view baseTerm, std::string_view key);
};

}  // namespace client

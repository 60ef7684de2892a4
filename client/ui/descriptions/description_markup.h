// Converts the description of an item to the markup of labels. These are replaced in this order. Upper and lower case
// of names don't matter:
//
//   @fish@        the pictures of a group's members
//   <#duck egg>   an item's picture, which is dark if the player hasn't unlocked the item
//   [2] [^3]      short forms that data/description_syntax.yaml defines
//   <%c>          an icon or a style of data/special_icons.yaml
//
// Unknown groups and icons don't change. Colours must be written as <color=#…>.
#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace engine {
class EntityGroup;
}

namespace client {

struct EntityRichTextSpecialIconsConfig;

struct DescriptionSyntax final : platform::Object {
  static platform::Ref<const DescriptionSyntax> Instance();

  platform::OrderedMap<std::string, std::string> Replacements;
  float SpriteSizeModifier = 1.5f;

  static void Describe(platform::Description<DescriptionSyntax>& type);
};

class DescriptionMarkup {
 public:
  // Throws Exception if the icons' validation finds an error.
  DescriptionMarkup(platform::Ref<const DescriptionSyntax> syntax, const EntityRichTextSpecialIconsConfig& icons);

  void AddEntity(platform::Guid id, std::string_view name);
  // The group's members must have been added before.
  void AddGroup(std::string_view name, const engine::EntityGroup& group);
  // Adds a picture for <#…> that doesn't belong to an item.
  void AddIcon(std::string_view name);
  void Unlock(const platform::Guid& entity) { _unlockedEntities.Add(entity); }
  void SetUnlocked(platform::OrderedSet<platform::Guid> entities) { _unlockedEntities = std::move(entities); }

  // Reports unknown items.
  std::string ParseDescription(std::string_view description) const;
  // Here, <#…> may also contain the id of an item or a group.
  std::string ParseWithGuidEntitiesToName(std::string_view text) const;
  // Whether the result contains an item that the player hasn't unlocked.
  static bool HasShadedPictures(std::string_view parsed) { return parsed.find("<sprite tint=1") != parsed.npos; }

 private:
  std::string SpriteOf(const std::string& name, std::string_view description) const;

  platform::Ref<const DescriptionSyntax> _syntax;
  // All names are in lower case.
  std::map<std::string, platform::Guid> _idOfName;
  platform::OrderedMap<platform::Guid, std::string> _nameOfId;
  std::map<std::string, std::string> _membersOfGroup;
  platform::OrderedMap<platform::Guid, std::string> _groupOfId;
  std::set<std::string> _nonEntityIcons;
  std::map<std::string, std::string, std::less<>> _iconTagsToParsed;
  platform::OrderedSet<platform::Guid> _unlockedEntities;
};

}  // namespace client

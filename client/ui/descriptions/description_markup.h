// Turns an item's description into a label's markup. In this order, and whatever the case of a name:
//
//   @fish@        the pictures of a group's members
//   <#duck egg>   an item's picture, which lies in the shade while the player hasn't unlocked it
//   [2] [^3]      the shorthand of data/description_syntax.yaml
//   <%c>          an icon or style of data/special_icons.yaml
//
// An unknown group or icon stays as it is written. Colours have to be written <color=#…>.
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
  // Throws Exception for icons that fail their validation.
  DescriptionMarkup(platform::Ref<const DescriptionSyntax> syntax, const EntityRichTextSpecialIconsConfig& icons);

  void AddEntity(platform::Guid id, std::string_view name);
  // After its members.
  void AddGroup(std::string_view name, const engine::EntityGroup& group);
  // A picture that <#…> may name although it is no item's.
  void AddIcon(std::string_view name);
  void Unlock(const platform::Guid& entity) { _unlockedEntities.Add(entity); }
  void SetUnlocked(platform::OrderedSet<platform::Guid> entities) { _unlockedEntities = std::move(entities); }

  // An item that nobody knows is reported.
  std::string ParseDescription(std::string_view description) const;
  // Here <#…> may also hold the id of an item or a group.
  std::string ParseWithGuidEntitiesToName(std::string_view text) const;
  // Whether what was parsed shows anything that the player hasn't unlocked.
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

/*
 * Names the members of icons and styles for the data, loads the asset that holds both lists, and
 * checks that their tags don't clash.
 */
#include "client/ui/descriptions/special_icons.h"

#include <set>

#include "platform/scene/assets.h"

namespace client {

using platform::Description;

// The strings are names of their own beside the C++ ones. If a member is renamed, its string must
// stay as the data has it.
void IconConfig::Describe(Description<IconConfig>& type) {
  type.Member<&IconConfig::Sprite>("_sprite")
      .Member<&IconConfig::Tag>("_tag")
      .Member<&IconConfig::Size>("_size")
      .Member<&IconConfig::VerticalOffset>("_verticalOffset")
      .Member<&IconConfig::EntityRichTextSpecialHandleType>("_entityRichTextSpecialHandleType");
}

void StyleConfig::Describe(Description<StyleConfig>& type) {
  type.Member<&StyleConfig::Tag>("_tag").Member<&StyleConfig::Parsed>("_parsed");
}

platform::Ref<const EntityRichTextSpecialIconsConfig> EntityRichTextSpecialIconsConfig::Instance() {
  return platform::LoadAsset<EntityRichTextSpecialIconsConfig>("special_icons");
}

// Stops at the first duplicate within a list, but collects all tags that are in both lists: with
// icons a, b and styles b, a it ends in "Has: b, a". Icons tagged "_" are left out, so any number
// of them may exist.
std::optional<std::string> EntityRichTextSpecialIconsConfig::Validate() const {
  std::set<std::string> iconTags, styleTags;
  for (const IconConfig& icon : Icons) {
    if (icon.IsInUse() && !iconTags.insert(icon.Tag).second) return "Icon tag contains duplicates";
  }
  std::string common;
  for (const StyleConfig& style : Tags) {
    if (!styleTags.insert(style.Tag).second) return "Style tag contains duplicates";
    if (iconTags.contains(style.Tag)) common += (common.empty() ? "" : ", ") + style.Tag;
  }
  if (common.empty()) return std::nullopt;
  return "Icon tag and style tag must be unique. Has: " + common;
}

void EntityRichTextSpecialIconsConfig::Describe(Description<EntityRichTextSpecialIconsConfig>& type) {
  type.Member<&EntityRichTextSpecialIconsConfig::Icons>("_icons").Member<&EntityRichTextSpecialIconsConfig::Tags>(
      "_tags");
}

}  // namespace client

// The meanings of the tags <%c> in descriptions, where c is one character: data/special_icons.yaml.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/core/ref.h"

namespace client {

enum class EntityRichTextSpecialHandleType : std::int32_t { None, OpenLuckInformationPopup };
constexpr auto ValuesOf(EntityRichTextSpecialHandleType) {
  using enum EntityRichTextSpecialHandleType;
  return platform::Enumeration<None, OpenLuckInformationPopup>;
}

struct IconConfig {
  std::string Sprite;
  std::string Tag;
  std::int32_t Size = 100;   // per cent
  float VerticalOffset = 0;  // em
  client::EntityRichTextSpecialHandleType EntityRichTextSpecialHandleType = {};

  bool IsInUse() const { return Tag != "_"; }
  static void Describe(platform::Description<IconConfig>& type);
};

struct StyleConfig {
  std::string Tag;
  std::string Parsed;

  static void Describe(platform::Description<StyleConfig>& type);
};

struct EntityRichTextSpecialIconsConfig final : platform::Object {
  static platform::Ref<const EntityRichTextSpecialIconsConfig> Instance();

  std::vector<IconConfig> Icons;
  std::vector<StyleConfig> Tags;

  // Returns an error if a character is used twice.
  std::optional<std::string> Validate() const;
  static void Describe(platform::Description<EntityRichTextSpecialIconsConfig>& type);
};

}  // namespace client

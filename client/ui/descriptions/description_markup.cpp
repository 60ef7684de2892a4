/*
 * Turns the shorthand in descriptions into label markup by sending the whole text through a fixed
 * series of replacements. The constructor and the Add methods fill lookup tables, and the parse
 * methods only read them, together with the set of unlocked items. One pass can write shorthand
 * for a later pass: a group becomes item references, which then become pictures. So the tables
 * must be filled before a text that needs them is parsed.
 */
#include "client/ui/descriptions/description_markup.h"

#include <fmt/format.h>

#include <cmath>

#include "client/ui/descriptions/special_icons.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/model/entity/entity_group.h"
#include "platform/core/function_ref.h"
#include "platform/scene/assets.h"
#include "platform/text/characters.h"

namespace client {

using platform::Guid;
using platform::Lowered;

namespace {

using Replacement = std::optional<std::string>;

// Replaces each part from `opening` to the next `closing` by the result for the text between them. If there is no
// result, the part doesn't change.
std::string ReplaceBetween(std::string_view text, std::string_view opening, std::string_view closing,
                           platform::FunctionRef<Replacement(std::string_view)> replace) {
  std::string result;
  // Each round copies the text up to the end of one match and then cuts it off, so a replacement
  // isn't searched again in the same pass. If the closing mark is missing, the rest stays as it
  // is.
  for (std::size_t begin; (begin = text.find(opening)) != std::string_view::npos;) {
    const std::size_t inside = begin + opening.size(), end = text.find(closing, inside);
    if (end == std::string_view::npos) break;
    const std::size_t after = end + closing.size();
    const Replacement replacement = replace(text.substr(inside, end - inside));
    result.append(text.substr(0, replacement ? begin : after)).append(replacement.value_or(""));
    text.remove_prefix(after);
  }
  return result.append(text);
}

template <class Table, class Key>
Replacement LookUp(const Table& table, const Key& key) {
  const auto found = table.find(key);
  return found == table.end() ? Replacement() : found->second;
}

}  // namespace

platform::Ref<const DescriptionSyntax> DescriptionSyntax::Instance() {
  return platform::LoadAsset<DescriptionSyntax>("description_syntax");
}

void DescriptionSyntax::Describe(platform::Description<DescriptionSyntax>& type) {
  type.Member<&DescriptionSyntax::Replacements>("_replacements")
      .Member<&DescriptionSyntax::SpriteSizeModifier>("_spriteSizeModifier");
}

DescriptionMarkup::DescriptionMarkup(platform::Ref<const DescriptionSyntax> syntax,
                                     const EntityRichTextSpecialIconsConfig& icons)
    : _syntax(std::move(syntax)) {
  if (const auto problem = icons.Validate()) throw platform::Exception(*problem);
  for (const IconConfig& icon : icons.Icons) {
    if (!icon.IsInUse()) continue;
    const std::string name = Lowered(icon.Sprite);
    _nonEntityIcons.insert(name);
    _iconTagsToParsed[icon.Tag] =
        fmt::format("<voffset={}em><size={}%><sprite name={}></size></voffset>", icon.VerticalOffset, icon.Size, name);
  }
  // Styles come after the icons, so a style with the same tag as an icon takes its place.
  for (const StyleConfig& style : icons.Tags) _iconTagsToParsed[style.Tag] = style.Parsed;
}

void DescriptionMarkup::AddEntity(Guid id, std::string_view name) {
  _idOfName[Lowered(name)] = id;
  _nameOfId.Set(id, Lowered(name));
}

void DescriptionMarkup::AddGroup(std::string_view name, const engine::EntityGroup& group) {
  std::string sprites;
  // Stores references instead of finished pictures, for example "<#cod> <#carp>", so that each
  // parse draws the members by what is unlocked at that time. A group without members gives an
  // empty text, which removes the reference.
  for (const Guid id : group.GetAllEntityIds()) sprites += (sprites.empty() ? "<#" : " <#") + _nameOfId.At(id) + ">";
  _membersOfGroup.emplace(Lowered(name), std::move(sprites));
  _groupOfId.Set(group.Id, Lowered(name));
}

void DescriptionMarkup::AddIcon(std::string_view name) { _nonEntityIcons.insert(Lowered(name)); }

std::string DescriptionMarkup::ParseDescription(std::string_view description) const {
  std::string text = ReplaceBetween(description, "@", "@",
                                    [&](std::string_view group) { return LookUp(_membersOfGroup, Lowered(group)); });
  text = ReplaceBetween(text, "<#", ">", [&](std::string_view name) { return SpriteOf(Lowered(name), description); });
  for (const auto& [shorthand, markup] : _syntax->Replacements) {
    // An empty shorthand would match at the start again and again without shortening the text, so
    // ReplaceBetween would never end.
    if (shorthand.empty()) continue;
    // An empty closing mark is found directly after the shorthand, which makes this a plain search
    // and replace.
    text = ReplaceBetween(text, shorthand, "", [&markup](std::string_view) { return markup; });
  }
  return ReplaceBetween(text, "<%", ">", [&](std::string_view tag) { return LookUp(_iconTagsToParsed, tag); });
}

std::string DescriptionMarkup::ParseWithGuidEntitiesToName(std::string_view text) const {
  // An id of a group becomes "@fish@" and an id of an item becomes "<#duck>". Anything else stays,
  // so that ParseDescription can read it as a name.
  return ParseDescription(ReplaceBetween(text, "<#", ">", [&](std::string_view inside) -> Replacement {
    const std::optional<Guid> id = Guid::Parse(inside);
    if (id && _groupOfId.Contains(*id)) return "@" + _groupOfId.At(*id) + "@";
    if (!id || !_nameOfId.Contains(*id)) return std::nullopt;
    return "<#" + _nameOfId.At(*id) + ">";
  }));
}

std::string DescriptionMarkup::SpriteOf(const std::string& name, std::string_view description) const {
  std::string sprite = "<sprite name=" + name + ">";
  if (!_nonEntityIcons.contains(name)) {
    const auto entity = _idOfName.find(name);
    if (entity == _idOfName.end()) {
      CrashlyticsBridge::LogException(fmt::format("Unable to find sprite asset for symbol: {}\n{}", name, description));
    } else if (!_unlockedEntities.Contains(entity->second)) {
      // HasShadedPictures searches for the beginning of this sprite tag, so both must change
      // together.
      sprite = "<color=#0D1A32><sprite tint=1 name=" + name + "></color>";
    }
  }
  return fmt::format("<size={}%>{}</size>", std::lrint(_syntax->SpriteSizeModifier * 100), sprite);
}

}  // namespace client

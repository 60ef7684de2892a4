// Components for texts that code changes. Each needs a Label on its node, and adds the VxText that it uses:
//
//   {use: sentence, term: Code/Stage Of, VxTextTemplate: }      _stage->SetParams(3, 10);
//   {use: heading, AlreadyLocalizedVxText: }                    _price->SetText("560");
//
// A text that never changes needs none of them, unless it contains a <vxstyle="name">…</vxstyle> tag.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/utils/extensions/text_extensions.h"
#include "platform/reactive/property.h"
#include "platform/ui/localize.h"

namespace platform {
class Label;
}

namespace client {

class VxTagManager {
 public:
  // A style consists of the terms "vxstyle/NAME" and "vxstyle/NAME_closing", so that each language can emphasise text
  // in its own way. Tags can't be nested, and must end on the same line.
  static std::string ReplaceTags(std::string_view text);
};

// Stores a text, and shows it with its style tags replaced. Does that again when the language changes.
class VxText final : public platform::Component, public platform::ILocalizeTarget {
 public:
  platform::Label& TextRenderer() const;

  // The label's own text, until another is set.
  const platform::ReadOnlyReactiveProperty<std::string>& ReactiveText();
  void SetTextWithoutModifiers(std::string text);

  platform::Color Color() const;
  void SetColor(platform::Color color);

  void OnLocalize();
  // The translation of the font term becomes the label's style. Without such a term the style doesn't change, and
  // missing characters come from other fonts.
  void SetFontAndMaterial(std::string_view overrideLanguage = {});

  void ShowTranslation(const std::string& translation) override;
  void Check(platform::Problems& problems) const override;
  static void Describe(platform::Description<VxText>& type);

 private:
  void Awake() override;

  std::string _fontTerm;
  bool _disableChangeFontAutomatically = false;
  std::optional<platform::ReactiveProperty<std::string>> _reactiveTextInternal;
};

class VxTextAddonBase : public platform::Component {
 public:
  client::VxText& VxText() const { return GetNode().GetOrAdd<client::VxText>(); }
  const platform::ReadOnlyReactiveProperty<std::string>& ReactiveText() const { return VxText().ReactiveText(); }

  void Check(platform::Problems& problems) const override;
};

// A translated sentence with values. It is shown when both the template and the values are set. Placeholders may have
// names for translators: {0-stage}. Numbers also depend on the language, so a number that stays on the screen needs its
// own template: "{0:N0}".
class VxTextTemplate final : public VxTextAddonBase, public platform::ILocalizeTarget {
 public:
  // These throw FormatException if the template and the values don't match.
  template <class... Arguments>
  void SetParams(const Arguments&... arguments) {
    _args = std::vector<platform::FormatArgument>{platform::FormatArgument(arguments)...};
    Sync();
  }
  void ReplaceTemplate(std::string_view text);

  // The template without the placeholders' names.
  const std::optional<std::string>& ParsedTemplate() const { return _template; }

  void ShowTranslation(const std::string& translation) override { ReplaceTemplate(translation); }

 private:
  void Awake() override;
  void Start() override { ExpectTemplate().Forget(); }
  platform::Task<> ExpectTemplate();
  void Sync();

  std::optional<std::string> _template;
  std::optional<std::vector<platform::FormatArgument>> _args;
};

// For numbers, and for texts that code has translated itself. If the node also has a VxTextTemplate, the label's text
// is the template.
class AlreadyLocalizedVxText final : public VxTextAddonBase {
 public:
  void SetText(std::string text) { VxText().SetTextWithoutModifiers(std::move(text)); }

 private:
  void Awake() override;
};

// Copies another text, for example as its shadow.
class VxTextFollowOther final : public VxTextAddonBase {
 public:
  static void Describe(platform::Description<VxTextFollowOther>& type);

 private:
  void Start() override;

  platform::Weak<platform::Node> _toFollow;
  std::vector<RegexReplacer> _regexReplacers;
};

}  // namespace client

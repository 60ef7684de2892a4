// What code writes to on a screen. Each of these stands beside a Label and brings the VxText that it needs:
//
//   {use: sentence, term: Code/Stage Of, VxTextTemplate: }      _stage->SetParams(3, 10);
//   {use: heading, AlreadyLocalizedVxText: }                    _price->SetText("560");
//
// A text that never changes needs none of them, unless it holds a <vxstyle="name">…</vxstyle> tag.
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
  // A style is the terms "vxstyle/NAME" and "vxstyle/NAME_closing", so that each language may stress in its own way.
  // Tags don't nest, and don't span lines.
  static std::string ReplaceTags(std::string_view text);
};

// Keeps a text as it was set, and shows it with its style tags expanded, anew in each language.
class VxText final : public platform::Component, public platform::ILocalizeTarget {
 public:
  platform::Label& TextRenderer() const;

  // Until one is set, the label's own.
  const platform::ReadOnlyReactiveProperty<std::string>& ReactiveText();
  void SetTextWithoutModifiers(std::string text);

  platform::Color Color() const;
  void SetColor(platform::Color color);

  void OnLocalize();
  // The font term's translation is the label's style. Without a term the style stays, and other fonts fill in the
  // characters that it lacks.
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

// A translated sentence with values in it, shown once both are there. Translators may name a placeholder: {0-stage}.
// Numbers follow the language too, so one that stays on the screen has a template of its own: "{0:N0}".
class VxTextTemplate final : public VxTextAddonBase, public platform::ILocalizeTarget {
 public:
  // These throw FormatException if template and values don't fit.
  template <class... Arguments>
  void SetParams(const Arguments&... arguments) {
    _args = std::vector<platform::FormatArgument>{platform::FormatArgument(arguments)...};
    Sync();
  }
  void ReplaceTemplate(std::string_view text);

  // Without the placeholders' names.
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

// For numbers, and for what code has translated itself. Beside a VxTextTemplate, the label's text is the template.
class AlreadyLocalizedVxText final : public VxTextAddonBase {
 public:
  void SetText(std::string text) { VxText().SetTextWithoutModifiers(std::move(text)); }

 private:
  void Awake() override;
};

// Says what another text says: a shadow, a glow.
class VxTextFollowOther final : public VxTextAddonBase {
 public:
  static void Describe(platform::Description<VxTextFollowOther>& type);

 private:
  void Start() override;

  platform::Weak<platform::Node> _toFollow;
  std::vector<RegexReplacer> _regexReplacers;
};

}  // namespace client

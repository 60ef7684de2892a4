/*
 * Puts translated text on labels, replacing style tags and filling in arguments on the way. VxText
 * keeps the text with its tags in a reactive property and gives the label the expanded form, so
 * the tags can be expanded again when the language changes. If the node also has a VxTextTemplate,
 * a translation goes there first, and reaches VxText once it has been formatted with the
 * arguments. VxTextFollowOther copies the text of another node through its replacements.
 */
#include "client/ui/text/text.h"

#include <cctype>

#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/core/type_name.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/label.h"

namespace client {

using platform::Description;
using platform::Label;
using platform::Log;
using platform::Problems;
using platform::TheLocalization;

namespace {

constexpr std::string_view StyleOpening = "<vxstyle=";
constexpr std::string_view StyleClosing = "</vxstyle>";
constexpr std::size_t Nowhere = std::string_view::npos;

struct StyleTag {
  std::string_view Style;
  std::string_view Content;
  std::size_t Length;
};

// Reads the style tag at the beginning of the text. The name may be inside several pairs of quotes, because
// spreadsheets export it like that.
std::optional<StyleTag> ReadStyleTag(std::string_view text) {
  // A tag has to close on the line on which it opens.
  const std::string_view line = text.substr(0, text.find('\n'));
  const std::size_t name = line.find_first_not_of('"', StyleOpening.size());
  // Without a quote after the equals sign, or with nothing but quotes, this is no tag.
  if (name == StyleOpening.size() || name == Nowhere) return std::nullopt;
  const std::size_t lastQuote = line.find("\">", name);
  if (lastQuote == Nowhere) return std::nullopt;
  const std::size_t content = lastQuote + 2;
  // The search starts one character late, so content can't be empty.
  const std::size_t closing = line.find(StyleClosing, content + 1);
  if (closing == Nowhere) return std::nullopt;
  // Cuts the quotes off the end of the name: ""gold"" gives gold. The length covers the whole tag,
  // so that the caller can step over it.
  return StyleTag{line.substr(name, line.find_last_not_of('"', lastQuote) + 1 - name),
                  line.substr(content, closing - content), closing + StyleClosing.size()};
}

std::string VxStyleReplace(const StyleTag& tag) {
  const std::string term = "vxstyle/" + std::string(tag.Style);
  const std::optional<std::string> opening = TheLocalization().Find(term);
  // An unknown style loses its tag but keeps its content, so players don't see the markup.
  if (!opening) return std::string(tag.Content);
  // A style that opens something other than a font needs a term of its own for closing, such as
  // "vxstyle/gold_closing".
  return *opening + std::string(tag.Content) + TheLocalization().Find(term + "_closing").value_or("</font>");
}

// Bytes of characters beyond ASCII count as letters.
bool IsWordCharacter(unsigned char c) { return std::isalnum(c) || c == '_' || c >= 0x80; }

// "{0-stage}" becomes "{0}".
std::string WithoutPlaceholderNames(std::string_view text) {
  std::string plain;
  for (std::size_t at = 0; at < text.size(); ++at) {
    plain += text[at];
    // Only a single digit right after the brace counts, so "{10-stage}" stays as it is.
    const bool followsIndex = at > 0 && text[at - 1] == '{' && text[at] >= '0' && text[at] <= '9';
    if (!followsIndex || !text.substr(at + 1).starts_with('-')) continue;
    const std::string_view rest = text.substr(at + 2);
    const auto length = static_cast<std::size_t>(std::ranges::find_if_not(rest, IsWordCharacter) - rest.begin());
    // Skips the hyphen and the name, but not the closing brace, which the next round copies. In
    // "{0-stage}" that is 5 + 1 characters.
    if (length > 0 && rest.substr(length).starts_with('}')) at += length + 1;
  }
  return plain;
}

void ExpectLabel(const platform::Component& component, Problems& problems) {
  if (!component.GetNode().Get<Label>()) problems.Add(platform::ShortTypeName(typeid(component)) + " needs a Label");
}

}  // namespace

// Goes through the text once. What a tag was replaced with isn't searched again, so a tag inside
// another one's content is not expanded.
std::string VxTagManager::ReplaceTags(std::string_view text) {
  std::string expanded;
  for (std::size_t at; (at = text.find(StyleOpening)) != Nowhere;) {
    expanded += text.substr(0, at);
    text.remove_prefix(at);
    const std::optional<StyleTag> tag = ReadStyleTag(text);
    expanded += tag ? VxStyleReplace(*tag) : std::string(StyleOpening);
    // After an opening that starts no valid tag, only the opening itself is copied and skipped.
    // The search thus moves on and can still find a later tag.
    text.remove_prefix(tag ? tag->Length : StyleOpening.size());
  }
  return expanded.append(text);
}

Label& VxText::TextRenderer() const { return *GetNode().Get<Label>(); }

const platform::ReadOnlyReactiveProperty<std::string>& VxText::ReactiveText() {
  // Takes over the label's text at the first call. This has to happen before the label gets
  // expanded text, or the original tags would be lost.
  if (!_reactiveTextInternal) _reactiveTextInternal.emplace(TextRenderer().Text());
  return *_reactiveTextInternal;
}

void VxText::SetTextWithoutModifiers(std::string text) {
  // This call also fills the property, which the last line of this method relies on.
  if (ReactiveText().Value() == text) return;
  TextRenderer().SetText(VxTagManager::ReplaceTags(text));
  // Set after the label, so subscribers already find the new text on it.
  _reactiveTextInternal->Set(std::move(text));
}

platform::Color VxText::Color() const { return TextRenderer().Color(); }

void VxText::SetColor(platform::Color color) { TextRenderer().SetColor(color); }

void VxText::Awake() {
  TheLocalization().Localized.Add([this] { OnLocalize(); }).AddTo(UntilDestroyed());
  OnLocalize();
}

void VxText::OnLocalize() {
  // Starts from the kept text, not from the label's, where the tags have already been replaced for
  // the previous language.
  TextRenderer().SetText(VxTagManager::ReplaceTags(ReactiveText().Value()));
  if (!_disableChangeFontAutomatically) SetFontAndMaterial();
}

void VxText::SetFontAndMaterial(std::string_view overrideLanguage) {
  if (_fontTerm.empty()) return;
  // A missing term and an empty one are treated alike: the error is logged and the label keeps its
  // style.
  const std::string style = TheLocalization().Find(_fontTerm, overrideLanguage).value_or("");
  if (style.empty())
    return Log::Error("Material term is empty " + _fontTerm + " " + std::string(overrideLanguage), this);
  TextRenderer().SetStyle(style);
}

void VxText::ShowTranslation(const std::string& translation) {
  // With a VxTextTemplate on the node, the translation may contain placeholders, so it must not go
  // to the label directly.
  if (const auto sentence = GetNode().Get<VxTextTemplate>()) return sentence->ReplaceTemplate(translation);
  SetTextWithoutModifiers(translation);
}

void VxText::Check(Problems& problems) const { ExpectLabel(*this, problems); }

void VxText::Describe(Description<VxText>& type) {
  type.Members<&VxText::_fontTerm, &VxText::_disableChangeFontAutomatically>();
}

void VxTextAddonBase::Check(Problems& problems) const { ExpectLabel(*this, problems); }

void VxTextTemplate::Awake() {
  TheLocalization().Localized.Add([this] { Sync(); }).AddTo(UntilDestroyed());
}

void VxTextTemplate::ReplaceTemplate(std::string_view text) {
  _template = WithoutPlaceholderNames(text);
  Sync();
}

void VxTextTemplate::Sync() {
  // Template and arguments can arrive in either order. Until both are there, the label keeps what
  // it has.
  if (_template && _args) VxText().SetTextWithoutModifiers(platform::FormatWith(*_template, *_args));
}

platform::Task<> VxTextTemplate::ExpectTemplate() {
  // Leaves other code the rest of the frame to set the template before its absence is reported.
  co_await platform::Application::Loop().Yield(platform::FramePhase::PostLateUpdate);
  // During the wait the component may have been destroyed or hidden, and neither is an error. The
  // check for destruction comes first because the others use the node and the members.
  if (!IsDestroyed() && GetNode().IsActive() && !_template) {
    Log::Error("!!!!VxTextTemplate " + GetNode().Name() + " has no template set.", this);
  }
}

void AlreadyLocalizedVxText::Awake() {
  // The label's own text serves as the template. Nothing is translated here, and Localized isn't
  // followed.
  const std::string authored = ReactiveText().Value();
  if (const auto sentence = GetNode().Get<VxTextTemplate>()) sentence->ReplaceTemplate(authored);
}

void VxTextFollowOther::Start() {
  // Adds a VxText to the followed node if it has none; that node needs a Label for it.
  _toFollow->GetOrAdd<client::VxText>()
      .ReactiveText()
      .Subscribe([this](const std::string& text) {
        // The replacements see the other text with its style tags still in place. The tags are
        // expanded afterwards, for this label.
        VxText().SetTextWithoutModifiers(RegexReplacer::Replace(text, _regexReplacers));
      })
      .AddTo(UntilDestroyed());
}

void VxTextFollowOther::Describe(Description<VxTextFollowOther>& type) {
  type.Members<&VxTextFollowOther::_toFollow, &VxTextFollowOther::_regexReplacers>().Tagged(
      platform::Shorthand{"_toFollow"});
}

}  // namespace client

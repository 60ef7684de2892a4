#include "platform/ui/localize.h"

#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/label.h"
#include "platform/ui/theme.h"

namespace platform {

void Localize::SetTerm(std::string term) {
  _term = std::move(term);
  Show();
}

void Localize::SetArguments(std::vector<FormatArgument> arguments) {
  _arguments = std::move(arguments);
  Show();
}

void Localize::OnEnable() {
  TheLocalization().Localizing.Add([this] { Show(); }).AddTo(UntilDisabled());
  Show();
}

void Localize::Show() {
  if (_term.empty()) return;
  std::string text = TheLocalization().Translate(_term);
  if (_arguments) text = FormatWith(text, *_arguments);
  const Ptr<Label> label = GetNode().Get<Label>();
  if (label) label->SetMirrored(TheLocalization().Current().IsRightToLeft);
  if (const Ptr<ILocalizeTarget> target = GetNode().Get<ILocalizeTarget>()) return target->ShowTranslation(text);
  label->SetText(std::move(text));
}

void Localize::Check(Problems& problems) const {
  if (!GetNode().Get<Label>() && !GetNode().Get<ILocalizeTarget>()) problems.Add("Localize needs a Label");
  if (_term.empty()) return;
  Localization& localization = TheLocalization();
  for (const Language& language : localization.Languages()) {
    const std::optional<std::string> text = localization.Find(_term, language.Name);
    if (!text) problems.Add(language.Name + " has no term \"" + _term + "\"");
    for (const RichText::Span& span : ParseMarkup(text.value_or(""), {}, TheTheme().TextStyles).Spans) {
      if (span.Picture) TheTheme().Pictures.Get(*span.Picture);
    }
  }
}

void Localize::Describe(Description<Localize>& type) { type.Members<&Localize::_term>().Tagged(Shorthand{"_term"}); }

}  // namespace platform

/*
 * Builds a row for each language that the localization knows and switches the game when one is
 * tapped. The popup keeps its rows, so that each can compare itself with the current language
 * after a switch. The English name identifies a row and is also the argument for the switch.
 */
#include "client/screens/settings/language_popup.h"

#include "client/analytics/analytics_handlers.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"

namespace client {

using platform::TheLocalization;

platform::Task<> ShowSelectLanguagePopup(ScenesController& scenes) {
  return ShowChoicePopup<LanguagePopupController>(scenes, "SelectLanguagePopup");
}

void LanguageRowView::Describe(platform::Description<LanguageRowView>& type) {
  type.Members<&LanguageRowView::_button, &LanguageRowView::_languageText, &LanguageRowView::_checkmark>();
}

const platform::Event<>& LanguageRowView::Clicked() const { return _button->Clicked; }

void LanguageRowView::SetLanguage(std::string language) {
  // Looks the name up in the row's own language, whatever the game is using. If there is no such
  // text, the English name is shown.
  _languageText->SetTextWithoutModifiers(TheLocalization().Find("Language/" + language, language).value_or(language));
  _languageText->SetFontAndMaterial(language);
  // Moved only after its last use above, and before SyncCheckmark compares it.
  _languageNameInEnglish = std::move(language);
  SyncCheckmark();
}

void LanguageRowView::SyncCheckmark() {
  _checkmark->SetActive(TheLocalization().Current().Name == _languageNameInEnglish);
}

void LanguagePopupController::Describe(platform::Description<LanguagePopupController>& type) {
  type.Base<ChoicePopup>()
      .Members<&LanguagePopupController::_rowTemplate, &LanguagePopupController::_languagesContainer>();
}

void LanguagePopupController::Awake() {
  ChoicePopup::Awake();
  for (const platform::Language& language : TheLocalization().Languages()) {
    LanguageRowView& row = _rowTemplate.Instantiate(*_languagesContainer);
    row.SetLanguage(language.Name);
    row.Clicked().Add([this, name = language.Name] { ChangeLanguage(name); }).AddTo(UntilDestroyed());
    _languageRows.emplace_back(row);
  }
}

void LanguagePopupController::ChangeLanguage(const std::string& language) {
  TheLocalization().SetLanguage(language);
  // Reports the language now in force, which is read back after the switch.
  _needs->Analytics.OnLanguageSelected(TheLocalization().Current().Name);
  // The previous row must lose its mark too.
  for (const auto& row : _languageRows) row->SyncCheckmark();
}

}  // namespace client

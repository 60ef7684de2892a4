// Lists all languages by their own names. A tap changes the language of the whole game at once, and the popup stays
// open. Code that has built texts itself must build them again on Localization::Localized. Active views draw their data
// again by themselves.
#pragma once

#include <string>
#include <vector>

#include "client/ui/windows/choice_popup.h"
#include "platform/scene/template.h"

namespace client {

class AnalyticsHandlers;
class VxText;

platform::Task<> ShowSelectLanguagePopup(ScenesController& scenes);

class LanguageRowView final : public platform::Component {
 public:
  const platform::Event<>& Clicked() const;
  // Takes the language's English name.
  void SetLanguage(std::string language);
  void SyncCheckmark();

  static void Describe(platform::Description<LanguageRowView>& type);

 private:
  platform::Weak<platform::Button> _button;
  platform::Weak<VxText> _languageText;
  platform::Weak<platform::Node> _checkmark;
  std::string _languageNameInEnglish;
};

class LanguagePopupController final : public ChoicePopup {
 public:
  struct Needs {
    AnalyticsHandlers& Analytics;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse() { return NextChoice(); }

  static void Describe(platform::Description<LanguagePopupController>& type);

 private:
  void Awake() override;
  void ChangeLanguage(const std::string& language);

  platform::Template<LanguageRowView> _rowTemplate;
  platform::Weak<platform::Node> _languagesContainer;

  platform::Late<Needs> _needs;
  std::vector<platform::Weak<LanguageRowView>> _languageRows;
};

}  // namespace client

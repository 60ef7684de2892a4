// The game's texts in all languages.
//
// assets/texts/languages.yaml lists the languages. The first one is the language in which the game is written. The
// terms of a language are in the files in assets/texts/<its code>/. Nested keys are joined with "/", and upper and
// lower case are different:
//
//   Code:
//     Continue: Continue            # the term "Code/Continue"
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/described.h"
#include "platform/reactive/event.h"

namespace platform {

class Problems;

struct Language {
  std::string Name;  // the English name
  std::string Code;
  bool IsRightToLeft = false;

  static void Describe(Description<Language>& type);
};

class Localization {
 public:
  // Throws an AssetError if the list of languages has errors.
  Localization();

  const std::vector<Language>& Languages() const { return _languages; }
  const Language& Current() const { return _languages[_current]; }
  // The choice is saved in the preferences. Does nothing for an unknown name and for the current language.
  void SetLanguage(std::string_view name);

  // Uses the current language if none is given. Returns nothing if the language doesn't contain the term.
  std::optional<std::string> Find(std::string_view term, std::string_view language = {});
  // Always returns a text. If the current language doesn't contain the term, the first language is used. If that
  // doesn't contain it either, an error is logged and the term itself is returned.
  std::string Translate(std::string_view term);
  // Finds the terms with this text in the first language, and returns their texts in the current one.
  std::vector<std::string> TranslationsOf(std::string_view text);

  // Lists errors, and terms that a translation contains but the first language doesn't.
  void Check(Problems& problems);

  // Both are raised when the language changes. Localizing is for the texts on the screen. Localized comes after that,
  // for all other code.
  Event<> Localizing;
  Event<> Localized;

 private:
  struct Term {
    std::string Text;
    std::string Place;
  };
  using Terms = std::map<std::string, Term, std::less<>>;

  std::optional<std::size_t> IndexOf(std::string_view name) const;
  const Terms& TermsOf(std::size_t language);
  Terms ReadTerms(std::size_t language, Problems& problems) const;

  std::vector<Language> _languages;
  std::vector<std::optional<Terms>> _terms;  // loaded when they are first needed
  std::size_t _current = 0;
};

Localization& TheLocalization();

}  // namespace platform

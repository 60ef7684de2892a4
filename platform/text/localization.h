// What the game says, in each of its languages.
//
// assets/texts/languages.yaml lists the languages; the first is the one that the game is written in. A language's terms
// are those of all files in assets/texts/<its code>/, where nested keys join with "/":
//
//   Code:
//     Continue: Continue            # the term "Code/Continue"; case matters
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
  std::string Name;  // in English
  std::string Code;
  bool IsRightToLeft = false;

  static void Describe(Description<Language>& type);
};

class Localization {
 public:
  // Throws an AssetError if the list of languages is broken.
  Localization();

  const std::vector<Language>& Languages() const { return _languages; }
  const Language& Current() const { return _languages[_current]; }
  // Remembered in the preferences. An unknown name, or the current one, changes nothing.
  void SetLanguage(std::string_view name);

  // In the current language unless one is named; absent where that has no such term.
  std::optional<std::string> Find(std::string_view term, std::string_view language = {});
  // Never empty-handed: the first language fills in, and failing that an error is logged and the term stands for
  // itself.
  std::string Translate(std::string_view term);
  // What the current language says where the first says this.
  std::vector<std::string> TranslationsOf(std::string_view text);

  // Lists what is broken, and terms that a translation has but the first language lacks.
  void Check(Problems& problems);

  // After a change of language: first the texts on the screen follow, then everybody else hears of it.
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
  std::vector<std::optional<Terms>> _terms;  // read when first needed
  std::size_t _current = 0;
};

Localization& TheLocalization();

}  // namespace platform

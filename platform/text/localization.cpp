/*
 * Chooses the game's language and looks up its texts by term. The constructor reads the list of
 * languages, takes the saved one or else one that the system asks for, and sets the signs for
 * numbers. Lookups turn a language's name into an index, and TermsOf reads the terms at that index
 * from the asset files on first use and keeps them. _languages and _terms share their indices, so
 * they must keep the same length and order.
 */
#include "platform/text/localization.h"

#include <algorithm>

#include "platform/core/log.h"
#include "platform/core/per_application.h"
#include "platform/device/preferences.h"
#include "platform/device/system_languages.h"
#include "platform/scene/assets.h"
#include "platform/text/number_signs.h"

namespace platform {
namespace {

constexpr StoredKey LanguagePreference = OfDevice("Language");

void ForEachTerm(const Yaml& map, const std::string& prefix, FunctionRef<void(const std::string&, const Yaml&)> visit) {
  for (const Yaml& entry : map.Items) {
    // The prefix grows with each level: the entry "Continue" in the map "Code" is visited as
    // "Code/Continue".
    entry.IsMap() ? ForEachTerm(entry, prefix + entry.Key + "/", visit) : visit(prefix + entry.Key, entry);
  }
}

// _current must be set before this call, because Find looks in the current language. The first
// language is not a fallback here: a translation without these terms gets "," and ".".
void WriteNumbersAs(Localization& localization) {
  NumberSigns& signs = PerApplication<NumberSigns>();
  signs.Thousands = localization.Find("Numbers/Thousands").value_or(",");
  signs.Decimals = localization.Find("Numbers/Decimals").value_or(".");
}

// Used until the player has chosen a language.
std::size_t ClosestToTheSystem(const std::vector<Language>& languages) {
  // The order of the system's codes decides, not the order of the list. A code must match exactly.
  for (const std::string& code : PerApplication<SystemLanguages>().Codes) {
    const auto found = std::ranges::find(languages, code, &Language::Code);
    if (found != languages.end()) return static_cast<std::size_t>(found - languages.begin());
  }
  return 0;
}

}  // namespace

void Language::Describe(Description<Language>& type) {
  type.Members<&Language::Name, &Language::Code, &Language::IsRightToLeft>();
}

Localization::Localization() {
  ReadAssetFile("texts/languages.yaml", _languages);
  // Current(), Translate() and the fallback index 0 rely on at least one language.
  if (_languages.empty()) throw AssetError("assets/texts/languages.yaml:1: there is no language");
  _terms.resize(_languages.size());
  // A saved name that isn't in the list counts as no choice.
  _current =
      IndexOf(PerApplication<Preferences>().GetString(LanguagePreference)).value_or(ClosestToTheSystem(_languages));
  WriteNumbersAs(*this);
}

void Localization::SetLanguage(std::string_view name) {
  const std::optional<std::size_t> chosen = IndexOf(name);
  if (!chosen || *chosen == _current) return;
  _current = *chosen;
  // Comes before the events, so that their listeners already format numbers with the new signs.
  WriteNumbersAs(*this);
  // Saves the name instead of the index, so the choice survives a new order of the list.
  PerApplication<Preferences>().SetString(LanguagePreference, Current().Name);
  PerApplication<Preferences>().Save();
  Localizing.SafeInvoke();
  Localized.SafeInvoke();
}

std::optional<std::string> Localization::Find(std::string_view term, std::string_view language) {
  const std::optional<std::size_t> index = language.empty() ? _current : IndexOf(language);
  if (!index) return std::nullopt;
  const Terms& terms = TermsOf(*index);
  const auto found = terms.find(term);
  return found == terms.end() ? std::nullopt : std::optional(found->second.Text);
}

std::string Localization::Translate(std::string_view term) {
  if (std::optional<std::string> text = Find(term)) return *text;
  if (std::optional<std::string> text = Find(term, _languages.front().Name)) return *text;
  Log::Error("There is no term \"" + std::string(term) + "\"");
  return std::string(term);
}

std::vector<std::string> Localization::TranslationsOf(std::string_view text) {
  std::vector<std::string> translations;
  // Several terms can have the same text, and each adds its translation. Translate may load
  // another language during this loop, which is fine because _terms isn't resized and the
  // reference stays valid.
  for (const auto& [name, term] : TermsOf(0)) {
    if (term.Text == text) translations.push_back(Translate(name));
  }
  return translations;
}

void Localization::Check(Problems& problems) {
  const auto listLacking = [&problems](const Terms& wanted, const Terms& present, const Language& language) {
    for (const auto& [name, term] : wanted) {
      if (!present.contains(name)) problems.AddAt(term.Place, language.Name + " has no term \"" + name + "\"");
    }
  };
  // Reads the files anew instead of using TermsOf, so that errors go to the caller's list and not
  // to the log.
  const Terms original = ReadTerms(0, problems);
  for (std::size_t language = 1; language < _languages.size(); ++language) {
    const Terms translation = ReadTerms(language, problems);
    // Compares in both directions. A problem gets the place of the term in the language that has
    // it.
    listLacking(translation, original, _languages[0]);
    listLacking(original, translation, _languages[language]);
  }
}

std::optional<std::size_t> Localization::IndexOf(std::string_view name) const {
  const auto found = std::ranges::find(_languages, name, &Language::Name);
  return found == _languages.end() ? std::nullopt : std::optional<std::size_t>(found - _languages.begin());
}

const Localization::Terms& Localization::TermsOf(std::size_t language) {
  if (!_terms[language]) {
    // If a file has errors, only its own terms are missing.
    Problems problems;
    // The result is kept even if there were problems, so they are logged once and not at each
    // lookup.
    _terms[language] = ReadTerms(language, problems);
    for (const std::string& line : problems.Lines()) Log::Error(line);
  }
  return *_terms[language];
}

Localization::Terms Localization::ReadTerms(std::size_t language, Problems& problems) const {
  Terms terms;
  const auto add = [&](const std::string& name, const Yaml& text) {
    if (text.IsList() || text.Key.empty()) return problems.AddAt(text.Place(), "a term and its text belong here");
    // For a duplicate, emplace keeps the first text. All files of a language share one map, so
    // duplicates in different files are found too.
    const auto [first, isNew] = terms.emplace(name, Term{text.Text, text.Place()});
    if (!isNew) problems.AddAt(text.Place(), "\"" + name + "\" is at " + first->second.Place + " already");
  };
  for (const std::string& path : TheAssets().List("texts/" + _languages[language].Code)) {
    problems.Guard([&] { ForEachTerm(TheAssets().Document(path), "", add); });
  }
  return terms;
}

Localization& TheLocalization() { return PerApplication<Localization>(); }

}  // namespace platform

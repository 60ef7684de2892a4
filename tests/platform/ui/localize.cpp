/*
 * Checks how a label's words follow the chosen language, where a missing term comes from and what
 * is reported as an error. The fixture adds small text files to the assets, and TheLocalization
 * reads them and tells its listeners of a change. ValidateAssets looks for the same kinds of gaps
 * without showing a scene.
 */
#include "platform/ui/localize.h"

#include "platform/core/per_application.h"
#include "platform/device/system_languages.h"
#include "platform/scene/validation.h"
#include "platform/text/localization.h"
#include "platform/ui/label.h"
#include "tests/support/small_scene.h"

namespace platform {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Plain is listed first, so it fills in for Marsh, which lacks PAYS. A term may be written nested
// or as a path with slashes, and Pays and PAYS are two different terms.
struct Translation : SmallScene {
  Translation() {
    TheAssets().Add("texts/languages.yaml", "[{name: Plain, code: aa}, {name: Marsh, code: bb}]");
    TheAssets().Add("texts/aa/run.yaml", "Code: {Pays: 'Pays {0:N0}', PAYS: Loudly}");
    TheAssets().Add("texts/bb/run.yaml", "Code/Pays: '{0:N0} ribbit'");
  }
};

TEST_F(Translation, LabelsFollowTheLanguageBeforeAnybodyHearsOfIt) {
  TheAssets().Add("texts/bb/numbers.yaml", "Numbers/Thousands: .");
  Load("  {Label: , Localize: Code/Pays}");
  First<Localize>().SetArguments({1560});
  EXPECT_EQ(First<Label>().Text(), "Pays 1,560");

  std::vector<std::string> heard;
  const Subscription listening = TheLocalization().Localized.Add([&] { heard.push_back(First<Label>().Text()); });
  // Choosing Marsh again changes nothing and Elvish doesn't exist, so one change is heard. The
  // label already has its new words by then.
  for (const char* language : {"Marsh", "Marsh", "Elvish"}) TheLocalization().SetLanguage(language);
  EXPECT_THAT(heard, ElementsAre("1.560 ribbit"));
  // A newly made Localization starts in Marsh too, so the choice is kept outside the object.
  EXPECT_EQ(Localization().Current().Code, "bb");
}

TEST_F(Translation, TheSystemsLanguageIsSpokenUntilThePlayerChooses) {
  // No language has the code zz, so the next one wanted, bb, wins although aa is listed first in
  // the file.
  PerApplication<SystemLanguages>().Codes = {"zz", "bb", "aa"};
  EXPECT_EQ(TheLocalization().Current().Name, "Marsh");
  TheLocalization().SetLanguage("Plain");
  EXPECT_EQ(Localization().Current().Name, "Plain");
}

TEST_F(Translation, TheFirstLanguageFillsInAndAMissingTermIsAnError) {
  Localization& localization = TheLocalization();
  localization.SetLanguage("Marsh");
  // Find looks in one language and may come back empty, while Translate goes on to the first
  // language and, failing that, returns the term itself and reports an error.
  EXPECT_FALSE(localization.Find("Code/PAYS"));
  EXPECT_EQ(localization.Find("Code/PAYS", "Plain"), "Loudly");
  EXPECT_EQ(localization.Translate("Code/PAYS"), "Loudly");
  EXPECT_EQ(localization.Translate("Code/pays"), "Code/pays");
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Code/pays")));
}

TEST_F(Translation, ABrokenFileIsReportedOnceAndSpoilsNoOther) {
  TheAssets().Add("texts/aa/broken.yaml", "One: one\nTwo: 'two' too");
  EXPECT_EQ(TheLocalization().Translate("Code/PAYS"), "Loudly");
  // This second lookup must not report the broken file again.
  EXPECT_FALSE(TheLocalization().Find("Two"));
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("texts/aa/broken.yaml:2")));
}

TEST_F(Translation, ValidationNamesWhatAFileAsksForInVain) {
  TheAssets().Add("texts/bb/stray.yaml", "Code/Pais: typo");
  TheAssets().Add("scenes/wanting.yaml", R"(root:
  Image: unicorn
  Label: {style: title on-lava}
  Localize: Code/PAYS
  CanvasGroup: {tint: plaid})");
  const Problems problems = ValidateAssets();
  for (const char* expected : {"wanting.yaml:2: .*unicorn", "wanting.yaml:3: .*on-lava", "wanting.yaml:4: Marsh has no",
                               "wanting.yaml:5: .*plaid", "stray.yaml:1: Plain has no"}) {
    EXPECT_THAT(problems.Lines(), testing::Contains(testing::ContainsRegex(expected)));
  }
}

}  // namespace
}  // namespace platform

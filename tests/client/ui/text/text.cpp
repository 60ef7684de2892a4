/*
 * Checks the way of a text from its term to the label: style tags are replaced, placeholders lose
 * their names, values are filled in, and a change of language writes the label anew. The fixture
 * adds a sentence in two languages, whose styles and fonts differ so that a stale label shows. The
 * last test instead reads the terms out of the source and checks them against the loaded
 * languages.
 */
#include "client/ui/text/text.h"

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "client/ui/numbers/numeric_text_ticker.h"
#include "client/ui/text/effects.h"
#include "client/ui/text/terms/run.h"
#include "platform/core/files.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using platform::Label;
using platform::RunFrames;
using platform::TheLocalization;
using testing::ElementsAre;

struct Texts : ToolkitScene {
  Texts() {
    // The style title has no closing term, unlike loud, so its closing tag has to be derived from
    // the opening one.
    platform::TheAssets().Add("texts/en/test.yaml", R"(
vxstyle: {loud: <b>, loud_closing: </b>, title: <font=title>}
Test: {Stage: 'Stage {0-stage} of <vxstyle="loud">{1}</vxstyle>', Font: title})");
    platform::TheAssets().Add("texts/es/test.yaml", R"(
vxstyle: {loud: <i>, loud_closing: </i>}
Test: {Stage: 'Etapa {0-número} de <vxstyle="loud">{1}</vxstyle>', Font: caption})");
  }
  const std::string& Shown(std::string_view name) const { return At(name).Get<Label>()->Text(); }
};

TEST_F(Texts, StyleTagsBecomeTheirTerms) {
  // Doubled quotes are accepted, and an unknown style loses its tags but keeps its text. Tags do
  // not nest: the outer opening tag pairs with the first closing one, and the rest stays as it is.
  // A tag without quotes is no tag.
  const std::pair<const char*, const char*> cases[] = {
      {R"(a <vxstyle="loud">b</vxstyle> <vxstyle=""title"">c</vxstyle>)", "a <b>b</b> <font=title>c</font>"},
      {R"(<vxstyle="unknown">b</vxstyle>)", "b"},
      {R"(<vxstyle="loud">a<vxstyle="title">b</vxstyle></vxstyle>)", R"(<b>a<vxstyle="title">b</b></vxstyle>)"},
      {R"(<vxstyle=loud>a</vxstyle><vxstyle="loud">b</vxstyle>)", "<vxstyle=loud>a</vxstyle><b>b</b>"}};
  for (const auto& [text, expanded] : cases) EXPECT_EQ(VxTagManager::ReplaceTags(text), expanded);
  // Empty content, a line break inside and a tag that is cut short leave the text as it was.
  for (const char* const broken : {R"(<vxstyle="loud"></vxstyle>)", "<vxstyle=\"loud\">a\nb</vxstyle>", "<vxstyle=\"",
                                   "<vxstyle=", R"(<vxstyle="loud">)"}) {
    EXPECT_EQ(VxTagManager::ReplaceTags(broken), broken);
  }
}

TEST_F(Texts, ASentenceKeepsItsValuesInEveryLanguage) {
  Load(R"(  children:
    - {name: plain, use: sentence, term: Test/Stage, VxTextTemplate: }
    - {name: late, active: false, use: sentence, term: Test/Stage, VxText: {fontTerm: Test/Font}, VxTextTemplate: })");
  // The values are given while late is still inactive, so it has to keep them until it is shown.
  for (const char* const name : {"plain", "late"}) At(name).Get<VxTextTemplate>()->SetParams(3, 10);
  At("late").SetActive(true);
  EXPECT_EQ(Shown("plain"), "Stage 3 of <b>10</b>");
  EXPECT_EQ(Shown("late"), Shown("plain"));

  TheLocalization().SetLanguage("Spanish");
  // Nobody sets the values again: the template remembers them. The name after the dash may differ
  // between languages, and may hold letters beyond ASCII.
  EXPECT_EQ(Shown("plain"), "Etapa 3 de <i>10</i>");
  EXPECT_EQ(Shown("late"), Shown("plain"));
  EXPECT_EQ(At("late").Get<Label>()->Style(), "caption");
  RunFrames(2);
}

TEST_F(Texts, NumbersThatStayOnTheScreenAreWrittenAnewInEachLanguage) {
  Load(R"(  children:
    - {name: score, Label: "{0:N0}", VxTextTemplate: , AlreadyLocalizedVxText: }
    - {name: balance, Label: "{0:N0}", NumericTextTicker: })");
  At("score").Get<VxTextTemplate>()->SetParams(20800);
  // With true the amount is on the label at once, without a frame.
  At("balance").Get<NumericTextTicker>()->SetAmount(20800, true);
  for (const char* const name : {"score", "balance"}) EXPECT_EQ(Shown(name), "20,800");
  TheLocalization().SetLanguage("Spanish");
  // The number itself is formatted again, with the separator of the new language.
  for (const char* const name : {"score", "balance"}) EXPECT_EQ(Shown(name), "20.800");
}

TEST_F(Texts, OnlyASimplePlaceholderLosesItsName) {
  VxTextTemplate& sentence = *Load("  {Label: , VxTextTemplate: }").Get<VxTextTemplate>();
  // A name is dropped only after a single digit and a dash, when it is not empty and the closing
  // brace follows directly. Two digits, a format such as N0, an empty name or a missing brace
  // leave the placeholder alone, and then formatting throws.
  sentence.ReplaceTemplate("{0}/{1-max} {12-name} {2-a:N0} {3-} {4-");
  EXPECT_EQ(sentence.ParsedTemplate(), "{0}/{1} {12-name} {2-a:N0} {3-} {4-");
  EXPECT_THROW(sentence.SetParams(1, 2), platform::FormatException);
}

TEST_F(Texts, ASentenceThatIsShownWithoutATemplateIsReportedOnce) {
  Load(R"(  children:
    - {name: lost, Label: , VxTextTemplate: }
    - {name: hidden, active: false, Label: , VxTextTemplate: }
    - {name: own, Label: "{0}%", VxTextTemplate: , AlreadyLocalizedVxText: })");
  At("own").Get<VxTextTemplate>()->SetParams(7);
  RunFrames(3);
  // Three frames give one report. The hidden text is not reported, and own takes the text of its
  // label as its template.
  EXPECT_THAT(TakeErrors(), ElementsAre("!!!!VxTextTemplate lost has no template set."));
  EXPECT_EQ(Shown("own"), "7%");
}

TEST_F(Texts, ListenersAndFollowersHearEachChangeOnce) {
  Load(R"(  children:
    - {name: first, Label: '<vxstyle="loud">a</vxstyle>', AlreadyLocalizedVxText: }
    - name: shadow
      Label:
      VxTextFollowOther: {toFollow: first, regexReplacers: [{regexPattern: "<color=.*?>(.*?)</color>", regexReplacePattern: $1}]})");
  RunFrames();
  EXPECT_EQ(Shown("shadow"), "<b>a</b>");
  auto& first = First<AlreadyLocalizedVxText>();
  std::vector<std::string> seen;
  // Subscribing calls the listener at once with the current text. The listener reads the label
  // instead of its argument, which shows that the label is written before anyone is told.
  const auto listening = first.ReactiveText().Subscribe([&](const std::string&) { seen.push_back(Shown("first")); });
  // The second, equal text is not told.
  for (int times = 0; times < 2; ++times) first.SetText("<color=#FF0000>b</color>");
  EXPECT_THAT(seen, ElementsAre("<b>a</b>", "<color=#FF0000>b</color>"));
  EXPECT_EQ(Shown("shadow"), "b");
}

TEST_F(Texts, CountersRoundHalvesToTheEvenNeighbour) {
  Load(R"(  children:
    - {name: slid, Label: "{0}", VxTextTemplate: , AlreadyLocalizedVxText: , TwoValuesSliderText: {value: 0.125, round: true}}
    - {name: over, Label: "{0}", VxTextTemplate: , AlreadyLocalizedVxText: , TwoValuesSliderText: {value: 2}})");
  // An eighth of the way to 20 is 2.5, which goes to the even 2. A value of 2 would give 40 and is
  // held at the upper end.
  for (const char* const name : {"slid", "over"}) At(name).Get<TwoValuesSliderText>()->SetData(0, 20);
  RunFrames();
  EXPECT_EQ(Shown("slid"), "2");
  EXPECT_EQ(Shown("over"), "20");
}

TEST_F(Texts, ATypewriterCanBeSkippedAndStartsOverWhenShownAgain) {
  // The text has ten characters but fifteen bytes in UTF-8, as ñ takes two, so the counts below
  // show that characters are revealed and not bytes.
  Load("  {Label: ñññññabcde, ShowSubText: , children: [{name: skipToEndButton, Button: }]}");
  const Label& label = First<Label>();
  RunFrames(8);
  EXPECT_EQ(label.VisibleCharacters(), 5);
  First<platform::Button>().Clicked.Invoke();
  EXPECT_FALSE(At("skipToEndButton").IsActiveSelf());
  RunFrames();
  EXPECT_EQ(label.VisibleCharacters(), 10);
  // Showing it again forgets the skip, and one frame reveals one character.
  for (const bool isActive : {false, true}) Root->SetActive(isActive);
  RunFrames();
  EXPECT_EQ(label.VisibleCharacters(), 1);
}

TEST_F(Texts, EveryLanguageHasEveryTermOfTheCodeWithTheSamePlaceholders) {
  // Collects what the first group of the pattern matched, as a set, so order and repetition do not
  // matter.
  const auto all = [](const std::string& text, const char* pattern) {
    const std::regex expression(pattern);
    return std::set<std::string>(std::sregex_token_iterator(text.begin(), text.end(), expression, 1), {});
  };
  std::set<std::string> terms;
  // Files directly in this folder are read, but not those in folders below it.
  for (const auto& file : std::filesystem::directory_iterator(platform::SourcePath("client/ui/text/terms"))) {
    std::ifstream source(file.path());
    // The raw string needs its own delimiter, because the pattern itself contains a bracket
    // followed by a quote.
    terms.merge(all({std::istreambuf_iterator(source), {}}, R"re(Term \w+\{\s*"([^"]+)")re"));
  }
  // Guards the pattern: if it no longer matched the way terms are declared, the loop below would
  // run over nothing and pass.
  ASSERT_THAT(terms, testing::Contains(ScriptLocalization::Code_Picker::RerollTokenCostFormat.Key));
  for (const std::string& term : terms) {
    for (const platform::Language& language : TheLocalization().Languages()) {
      const std::optional<std::string> text = TheLocalization().Find(term, language.Name);
      ASSERT_TRUE(text) << language.Name << " lacks " << term;
      // Compares just the digits after the opening braces, so a translation may reorder or rename
      // its placeholders but neither add nor drop one.
      EXPECT_EQ(all(*text, R"(\{(\d))"), all(Term{term}(), R"(\{(\d))")) << language.Name << ": " << term;
      EXPECT_NO_THROW(platform::Format(*text, 1, 2, 3)) << language.Name << ": " << term;
    }
  }
}

}  // namespace
}  // namespace client

/*
 * Checks the way from markup to drawn pixels. Parsed turns markup into text with spans, TextLayout
 * breaks that into lines, inside a box if one is given, and the tests probe the result by its
 * size, its line count and the picture found at a point. Many expected widths are shares of a
 * width measured first, so they don't depend on the exact size of the letters.
 */
#include "platform/text/text_layout.h"

#include "platform/core/files.h"
#include "platform/drawing/pictures.h"

namespace platform {
namespace {

// The ouroboros style refers to itself, so it can never be resolved, and its tag has to stay in
// the text.
RichText Parsed(std::string_view markup) {
  OrderedMap<std::string, TextStyle> styles;
  styles["verb"].Color = Color::FromRgb(0x14707A);
  styles["gemIcon"].Picture = "gem";
  styles["ouroboros"].Like = "ouroboros";
  return ParseMarkup(markup, {}, TextStyles(std::move(styles)));
}

int InkedPixels(const Surface& surface) {
  return static_cast<int>(std::ranges::count_if(surface.Pixels(), [](std::uint32_t pixel) { return pixel != 0; }));
}

TEST(Markup, TagsCloseInAnyOrderAndAnIconNeedsNoClosing) {
  // The icon's span stands alone, so the first </style> closes verb and not gemIcon. The size is
  // still open then, which leaves b at 18, half the default of 36, without the colour.
  const RichText text = Parsed("<style=verb><size=50%>a<style=gemIcon></style>b</size>c");
  ASSERT_EQ(text.Spans.size(), 4u);
  EXPECT_EQ(text.Spans[0].Look, (Lettering{.Size = 18, .Color = Color::FromRgb(0x14707A)}));
  EXPECT_EQ(text.Spans[1].Picture, "gem");
  EXPECT_EQ(text.Spans[2].Look, Lettering{.Size = 18});
  EXPECT_EQ(text.Spans[3].Look, Lettering());
}

// As the name may hold spaces, it takes in whatever is left of the tag, so tint has to come before
// it.
TEST(Markup, APicturesNameRunsToTheBracket) {
  const RichText text = Parsed("<sprite tint=1 name=miller's cat>");
  EXPECT_EQ(text.Spans.at(0).Picture, "miller's cat");
  EXPECT_TRUE(text.Spans.at(0).TintsPicture);
}

TEST(Markup, WhatIsNoTagStaysAsWritten) {
  for (const char* text : {"1 < 2 > 0 &amp;", "<LUCK_AMOUNT>", "<color=mauve>", "<size=0>", "<size=1e9>",
                           "<style=none>", "<style=ouroboros>", "</span>", "<b", "<>"}) {
    EXPECT_EQ(Parsed(text).Text, text);
  }
  // The escaped text itself holds a closing noparse tag, which must not end the escape early.
  EXPECT_EQ(Parsed(EscapeMarkup("</noparse><b>me")).Text, "</noparse><b>me");
  EXPECT_EQ(Parsed("a\xFF").Text, "a\uFFFD");
}

TEST(TextLayout, WrapsShrinksAndSaysWhenItCannotFit) {
  const RichText text = Parsed("Pays two for each frog");
  const Vector2 line = TextLayout(text, {}).Size();
  EXPECT_EQ(TextLayout(text, {.Size = line}).LineCount(), 1);
  EXPECT_EQ(TextLayout(text, {.Size = {line.X * 0.7f, 500}}).LineCount(), 2);

  // The box is one line high, so wrapping doesn't help and the text has to shrink onto one line. A
  // scale of just under 0.7 does it, and a result of about 0.68 shows that little room is wasted.
  const TextLayout shrunk(text, {.Size = {line.X * 0.7f, line.Y}, .SmallestScale = 0.5f});
  EXPECT_TRUE(shrunk.Fits());
  EXPECT_NEAR(shrunk.Size().X, line.X * 0.68f, line.X * 0.03f);
  // At the smallest scale the line still needs 0.5 of its width, and the box has 0.3.
  EXPECT_FALSE(TextLayout(text, {.Size = {line.X * 0.3f, line.Y}, .Wraps = false, .SmallestScale = 0.5f}).Fits());
  EXPECT_TRUE(TextLayout(Parsed("Hippopotamuses are few"), {.Size = {line.X * 0.3f, 500}}).Fits()) << "a broken word";
  EXPECT_GT(TextLayout(Parsed("隣のカエル一匹につき二枚もらう"), {.Size = {200, 500}}).LineCount(), 2);
}

TEST(TextLayout, LeavesNoWordAloneOnAParagraphsLastLine) {
  const float firstLine = TextLayout(Parsed("Pays two for each frog"), {}).Size().X;
  // Gives the width of the widest line, in a box that just holds the shorter phrase on one line.
  const auto widthOf = [firstLine](const char* markup, int lines = 2) {
    const TextLayout layout(Parsed(markup), {.Size = {firstLine, 500}});
    EXPECT_EQ(layout.LineCount(), lines);
    return layout.Size().X;
  };
  // Filling the first line would leave "nearby" alone on the second, so "frog" moves down too and
  // the widest line gets shorter.
  EXPECT_LT(widthOf("Pays two for each frog nearby"), firstLine * 0.85f) << "\"frog\" keeps \"nearby\" company";
  EXPECT_LT(widthOf("Pays two for each frog nearby\nDrinks ink", 3), firstLine * 0.85f) << "in each paragraph";
  EXPECT_NEAR(widthOf("Pays two for each frog\nNearby"), firstLine, 1) << "a line that was asked for";
}

TEST(TextLayout, KeepsAPictureOnTheLineOfTheWordBeforeIt) {
  const RichText text = Parsed("The Ghost cost you about <b>3,000</b><sprite name=coin>. His neighbours pay nothing.");
  // Going through the widths one by one moves the break through the sentence. A picture found 4
  // from the left edge would have begun a line.
  for (float width = 120; width < 400; ++width) {
    const TextLayout layout(text, {.Size = {width, 500}});
    for (int line = 0; line < layout.LineCount(); ++line) {
      const float y = layout.Size().Y * (static_cast<float>(line) + 0.5f) / static_cast<float>(layout.LineCount());
      EXPECT_FALSE(layout.PictureAt({4, y})) << width;
    }
  }
}

TEST(TextLayout, MakesCentredLinesAboutEquallyLong) {
  const RichText text = Parsed("Pays two for each frog, and for each of its friends");
  const TextBox box{.Size = {TextLayout(text, {}).Size().X * 0.8f, 500}, .Alignment = 0};
  TextBox centred = box;
  centred.Alignment = 0.5f;
  EXPECT_EQ(TextLayout(text, centred).LineCount(), 2);
  // If the first line fills the box, at about 0.8 of the phrase, some 0.2 is left for the second.
  // Two even lines take about 0.5 each, well below 0.8 of that width.
  EXPECT_LT(TextLayout(text, centred).Size().X, TextLayout(text, box).Size().X * 0.8f);
}

TEST(TextLayout, BreaksLinesWhereItIsToldWithoutABox) {
  EXPECT_EQ(TextLayout(Parsed("Pays two\nfor each frog"), {}).LineCount(), 2);
}

TEST(TextLayout, KeepsLinesEvenlyApartWhicheverHasAPicture) {
  const std::string picture = "<size=200%><sprite name=coin></size>";
  const auto heightOf = [](const std::string& markup) { return TextLayout(Parsed(markup.c_str()), {}).Size().Y; };
  // The large picture makes its own line taller, and the line without one has to take the same
  // height.
  EXPECT_NEAR(heightOf("Pays " + picture + " two\nfor each frog"), 2 * heightOf("Pays " + picture + " two"), 0.1f);
}

TEST(TextLayout, FindsAPictureAtTheEndOfTheSentenceInEitherDirection) {
  const auto pictureAt = [](const char* markup, float share, int visible = TextLayout::AllCharacters) {
    const TextLayout layout(Parsed(markup), {});
    return layout.PictureAt(layout.Size() * Vector2{share, 0.5f}, visible).value_or(InlinePicture()).Name;
  };
  EXPECT_EQ(pictureAt("Pays <sprite name=gem><sprite name=coin>", 0.95f), "coin");
  EXPECT_EQ(pictureAt("Pays <sprite name=coin>", 0.05f), "");
  // "Pays " is five characters long, so the picture is the sixth and not yet visible.
  EXPECT_EQ(pictureAt("Pays <sprite name=coin>", 0.95f, 5), "");
  // Hebrew runs from right to left, so the sentence ends at the left edge.
  EXPECT_EQ(pictureAt("משלם <sprite name=coin>", 0.05f), "coin");
}

TEST(TextLayout, PlacesPicturesInReadingOrderWhateverTheScript) {
  const auto picturesByLine = [](const char* markup, float width) {
    const TextLayout layout(Parsed(markup), {.Size = {width, 500}});
    std::string names;
    // Heights count upwards, so the last band is the first line to be read.
    for (int line = layout.LineCount() - 1; line >= 0; --line) {
      const float y = layout.Size().Y * (static_cast<float>(line) + 0.5f) / static_cast<float>(layout.LineCount());
      for (float x = 0; x < width; ++x) {
        const auto picture = layout.PictureAt({x, y}, TextLayout::AllCharacters);
        // A picture is hit at many neighbouring points, but its name is written once.
        if (picture && !names.ends_with(picture->Name)) names += picture->Name;
      }
      names += "/";
    }
    return names;
  };
  // The points go from left to right, so in a right-to-left sentence the second picture is met
  // first.
  EXPECT_EQ(picturesByLine("משלם <sprite name=coin> על כל <sprite name=gem> סמוך", 2000), "gemcoin/");
  EXPECT_EQ(picturesByLine("يدفع 2 <sprite name=coin> لكل <sprite name=gem> مجاور", 2000), "gemcoin/");
  const char* const japanese = "<sprite name=gem>一つにつき<sprite name=coin>をもらう";
  EXPECT_EQ(picturesByLine(japanese, 2000), "gemcoin/");
  EXPECT_EQ(picturesByLine(japanese, TextLayout(Parsed(japanese), {}).Size().X * 0.56f), "gem/coin/");
}

TEST(TextLayout, RevealsCharacterByCharacterWithoutMoving) {
  Pictures pictures(SourcePath("assets/pictures"));
  const TextLayout layout(Parsed("éa<sprite name=coin>"), {});
  int before = -1;
  // The é, the a and the picture count as one character each, and each step has to add ink.
  for (int visible = 0; visible <= 3; ++visible) {
    const int inked = InkedPixels(*layout.Rasterize(*layout.Inlays(pictures, 1, visible), 1, visible));
    EXPECT_TRUE(visible == 0 ? inked == 0 : inked > before) << visible;
    before = inked;
  }
}

}  // namespace
}  // namespace platform

/*
 * Checks writing objects as JSON, reading them back and copying them deeply. Item, Lamp and Chest
 * list their members in Describe, and the fixture registers them before the tests run. ReadJson
 * fills an existing object and returns a list of problems with their paths, but throws
 * JsonSyntaxError when the text itself is broken. Chest has a member for each kind of value under
 * test, so most tests work on one.
 */
#include "platform/core/json.h"

#include <numeric>
#include <random>

#include "platform/core/deep_copy.h"

namespace platform {

namespace {

// The gap before 4 makes 3 a number that is no Color, which a test below relies on.
enum class Color { Red, Green = 4 };
constexpr auto ValuesOf(Color) { return Enumeration<Color::Red, Color::Green>; }

struct Item : Object {
  std::int32_t Amount = 1;
  static void Describe(Description<Item>& type) { type.Named("Test.Item", "Test").Member<&Item::Amount>("Amount"); }
};

struct Lamp final : Item {
  float Light = 0.5f;
  static void Describe(Description<Lamp>& type) {
    type.Named("Test.Lamp", "Test").Base<Item>().Member<&Lamp::Light>("Light");
  }
};

struct Chest final : Object {
  Color Paint = Color::Red;
  std::string Label = "plain";
  std::optional<std::int64_t> Price;
  // Both lists start with a 7 to tell the two ways of reading apart: Numbers is added to, Replaced
  // starts over.
  std::vector<std::int32_t> Numbers{7};
  std::vector<std::int32_t> Replaced{7};
  OrderedMap<Color, Ref<Item>> Items;
  OrderedSet<Guid> Ids;
  Value Anything;
  // Not null from the start, so reading can fill the existing item and a failed read has something
  // to leave in place.
  Ref<Item> Favourite = Make<Item>();
  Ref<const Item> Shared;
  Ref<Chest> Inner;
  std::int32_t Sum = 0;  // the sum of Numbers, which isn't saved

  void AddUp() {
    // Gives a test a way to fail after the members were read. The initial 7 counts too, so four
    // numbers in a text are already too many.
    if (Numbers.size() > 4) throw Exception("too many numbers");
    Sum = std::accumulate(Numbers.begin(), Numbers.end(), 0);
  }

  // The names given here are the ones in the text. CompletedBy has AddUp run after reading, so
  // that Sum fits the Numbers just read.
  static void Describe(Description<Chest>& type) {
    type.Named("Test.Chest", "Test")
        .Member<&Chest::Paint>("Paint")
        .Member<&Chest::Label>("Label")
        .Member<&Chest::Price>("Price")
        .Member<&Chest::Numbers>("Numbers")
        .ReplacedMember<&Chest::Replaced>("Replaced")
        .Member<&Chest::Items>("Items")
        .Member<&Chest::Ids>("Ids")
        .Member<&Chest::Anything>("Anything")
        .Member<&Chest::Favourite>("Favourite")
        .Member<&Chest::Shared>("Shared")
        .Member<&Chest::Inner>("Inner")
        .CompletedBy<&Chest::AddUp>();
  }
};

class Json : public testing::Test {
 protected:
  static void SetUpTestSuite() { RegisterTypes<Item, Lamp, Chest>(); }
};

Ref<Chest> FullChest() {
  auto chest = Make<Chest>();
  chest->Paint = Color::Green;
  // Quotes, a line break, a control character, a two-byte letter and a lone first byte of one all
  // have to survive the round trip.
  chest->Label = "a \"lid\"\n\x01 \xC3\xA9, and half a letter \xC3";
  // Too large for 32 bits.
  chest->Price = -9'000'000'000;
  // Green goes in before Red, against the order of their values, so a writer that sorted would be
  // noticed.
  chest->Items[Color::Green] = Make<Lamp>();
  chest->Items[Color::Red] = Make<Item>();
  chest->Ids.Add(Guid::New());
  chest->Anything = Ref<Object>(Make<Lamp>());
  chest->Shared = Make<Lamp>();
  chest->Inner = Make<Chest>();
  return chest;
}

TEST_F(Json, OnTheWireThereAreNullsButNoTypeNamesOrSpaces) {
  // On the wire the Lamp carries no "$type", though the map only promises an Item. Text in this
  // layout can't tell a reader which class was meant.
  const OrderedMap<Color, Ref<Item>> items{{Color::Green, Make<Lamp>()}};
  EXPECT_EQ(WriteJson(items, JsonLayout::Wire), R"({"Green":{"Amount":1,"Light":0.5}})");
  // The empty Price is written as null here, while the compact layout leaves it out.
  EXPECT_THAT(WriteJson(Chest(), JsonLayout::Wire), testing::HasSubstr(R"("Price":null,"Numbers":[7],)"));
}

TEST_F(Json, ReadsBackWhatItWrote) {
  const Ref<Chest> chest = FullChest();
  const std::string text = WriteJson(chest);

  Ref<Chest> read;
  EXPECT_THAT(ReadJson(text, read), testing::IsEmpty());
  EXPECT_EQ(read->Label, chest->Label);
  EXPECT_EQ(read->Price, chest->Price);
  EXPECT_EQ(read->Ids, chest->Ids);
  EXPECT_TRUE(Is<Lamp>(read->Items.At(Color::Green)));
  EXPECT_TRUE(Is<Lamp>(std::get<Ref<Object>>(read->Anything)));
  EXPECT_THAT(read->Numbers, testing::ElementsAre(7, 7)) << "lists are added to";
  EXPECT_THAT(read->Replaced, testing::ElementsAre(7));
  // 7 from the new chest plus 7 from the text. Sum isn't in the text, so only AddUp can have
  // produced it.
  EXPECT_EQ(read->Sum, 14);

  // Takes out the 7 that each new chest brought along, so that the texts can be equal.
  read->Numbers.pop_back();
  read->Inner->Numbers.pop_back();
  EXPECT_EQ(WriteJson(read), text);
}

TEST_F(Json, KeepsNumbersToTheLastDigit) {
  // A fixed seed gives the same numbers on each run.
  std::mt19937_64 random(5);
  // 5e-324 is the smallest positive double, as 1e-45f below is the smallest positive float.
  std::vector<double> doubles = {0.0, 1e300, 5e-324, 1.0 / 3.0};
  std::vector<float> floats = {0.1f, 16777216.0f, 1e-45f};
  // 2^53 + 1 is the first whole number that a double can't hold, so it would be lost if integers
  // were read as doubles.
  std::vector<std::int64_t> integers = {std::numeric_limits<std::int64_t>::min(), (1ll << 53) + 1};
  for (int i = 0; i < 1000; ++i) {
    // Quotients give numbers with many digits. Adding 1 keeps the divisor from being zero.
    doubles.push_back(static_cast<double>(random() >> 20) / static_cast<double>(1 + random() % 100'000));
    floats.push_back(static_cast<float>(doubles.back()));
  }
  const auto readBack = []<class T>(const T& value) {
    T read;
    ReadJson(WriteJson(value), read);
    return read;
  };
  EXPECT_EQ(readBack(doubles), doubles);
  EXPECT_EQ(readBack(floats), floats);
  EXPECT_EQ(readBack(integers), integers);
  for (const Value& any : {Value(integers[1]), Value(2.0), Value(OrderedSet<std::int32_t>{3, 1})}) {
    EXPECT_TRUE(readBack(any) == any) << WriteJson(any);
  }
  // Without brackets around it the number is the whole text, so reading must cope with the end
  // right after the last digit.
  for (const double number : doubles) ASSERT_EQ(readBack(number), number) << "where the text ends with it";
}

TEST_F(Json, NamesTheClassThatNobodyRegistered) {
  // It inherits Item's Describe, yet must not pass for an Item: writing has to throw and name it.
  struct Stranger final : Item {};
  try {
    WriteJson(Ref<Item>(Make<Stranger>()));
    FAIL();
  } catch (const Exception& exception) {
    EXPECT_THAT(exception.Message(), testing::HasSubstr("Stranger"));
  }
}

TEST_F(Json, LeavesOutWhatIsAbsentAndWhatIsBeingWritten) {
  auto chest = Make<Chest>();
  chest->Inner = Make<Chest>();
  // Makes a circle. The writer has to notice that the outer chest is still being written when it
  // meets it again.
  chest->Inner->Inner = chest;
  chest->Inner->Anything = Ref<Object>(chest);
  const std::string text = WriteJson(chest, JsonLayout::Compact);
  // Opens the circle again, so that the two chests don't keep each other alive.
  chest->Inner = nullptr;
  EXPECT_THAT(text, testing::StartsWith(R"({"$type": "Test.Chest, Test","Paint": 0,)"));
  EXPECT_THAT(text, testing::Not(testing::HasSubstr("Price")));
  // First and last find agree, so "Inner" occurs just once: the outer chest's is written, and the
  // one leading back is left out.
  EXPECT_EQ(text.find("Inner"), text.rfind("Inner"));
  EXPECT_THAT(text, testing::Not(testing::HasSubstr("Anything")));
}

TEST_F(Json, LosesOnlyTheValueThatDoesNotFit) {
  // Each case has one bad value and the path under which it must be reported. 3000000000 doesn't
  // fit 32 bits, and 10000000000000000000 doesn't fit a signed 64. In the last case 7 and four
  // more numbers make AddUp throw, which is reported for the whole Inner.
  const struct {
    std::string_view Member;
    std::string_view Path;
  } cases[] = {
      {R"("Paint": 3)", "Paint"},
      {R"("Paint": "Blue")", "Paint"},
      {R"("Price": "much")", "Price"},
      {R"("Numbers": [1, 3000000000, 2])", "Numbers[1]"},
      {R"("Items": {"Green": {"$type": "Test.Sword, Test"}})", "Items.Green"},
      {R"("Favourite": {"$type": "Test.Chest, Test"})", "Favourite"},
      {R"("Inner": {"Inner": {"Ids": ["no id"]}})", "Inner.Inner.Ids[0]"},
      {R"("Anything": 10000000000000000000)", "Anything"},
      {R"("Inner": {"Numbers": [1, 2, 3, 4]})", "Inner"},
  };
  for (const auto& [member, path] : cases) {
    SCOPED_TRACE(member);
    Chest chest;
    // Label comes after the bad member, so it shows that reading went on.
    const auto problems = ReadJson("{" + std::string(member) + R"(, "Label": "read"})", chest);
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_EQ(problems[0].Path, path);
    EXPECT_EQ(chest.Label, "read");
    EXPECT_EQ(chest.Paint, Color::Red);
    EXPECT_EQ(chest.Price, std::nullopt);
    EXPECT_TRUE(chest.Favourite);
  }
}

TEST_F(Json, AcceptsWhatPeopleWrite) {
  Chest chest;
  // Names may differ in case, a colour may be given by name, 2.0 passes for a whole number, and an
  // unknown member isn't a problem.
  EXPECT_THAT(ReadJson(R"({"label": "any case", "Paint": "Green", "Unknown": 1, "Numbers": [2.0],
                           "Favourite": {"Amount": 5}, "Price": null})",
                       chest),
              testing::IsEmpty());
  EXPECT_EQ(chest.Label, "any case");
  EXPECT_EQ(chest.Paint, Color::Green);
  EXPECT_THAT(chest.Numbers, testing::ElementsAre(7, 2));
  EXPECT_EQ(chest.Favourite->Amount, 5) << "filled in place";
}

TEST_F(Json, RefusesBrokenTextBeforeChangingAnything) {
  Chest chest;
  // The third text starts with a complete object. Label must still stay "plain", so the text has
  // to be checked to its end before anything is stored.
  for (const std::string_view text : {"", R"({"Label": "half)", R"({"Label": "x"} trailing)"}) {
    EXPECT_THROW(ReadJson(text, chest), JsonSyntaxError) << text;
  }
  // Such nesting must end in an exception and not exhaust the stack.
  EXPECT_THROW(ReadJson(std::string(100'000, '['), chest), JsonSyntaxError) << "too deep";
  EXPECT_EQ(chest.Label, "plain");
}

TEST_F(Json, CopiesShareOnlyConstants) {
  const Ref<Chest> chest = FullChest();
  const Ref<Chest> copy = DeepCopy(chest);
  EXPECT_EQ(WriteJson(copy), WriteJson(chest));
  // Shared points to a const Item, so both chests may keep the same one. The objects compared
  // below can be changed and must be separate.
  EXPECT_EQ(copy->Shared, chest->Shared);
  EXPECT_NE(copy->Favourite, chest->Favourite);
  EXPECT_NE(copy->Inner, chest->Inner);
  EXPECT_NE(copy->Items.At(Color::Green), chest->Items.At(Color::Green));
  EXPECT_NE(copy->Anything, chest->Anything);
}

}  // namespace

}  // namespace platform

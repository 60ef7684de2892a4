#include "engine/foundations/attributes.h"

#include "platform/core/description.h"

namespace engine {

namespace {

using platform::Description;
using platform::Make;
using platform::Ref;

struct Hero {
  int Number;
};

struct Action : platform::Object {
  static void Describe(Description<Action>& type) { type.Tagged(Hero{1}); }
};
struct Strike final : Action {
  Ref<Action> Next;
  static void Describe(Description<Strike>& type) { type.Base<Action>().Tagged(Hero{2}).Member<&Strike::Next>("Next"); }
};
struct Price {
  Ref<const Action> Paid = Make<const Action>();
  static void Describe(Description<Price>& type) { type.Tagged(Hero{3}).Member<&Price::Paid>("Paid"); }
};
struct Card final : platform::Object {
  std::string Name = "card";
  std::vector<Ref<Action>> Actions;
  platform::OrderedMap<int, std::optional<Price>> Prices;
  platform::Value Anything;
  static void Describe(Description<Card>& type) {
    type.Member<&Card::Name>("Name")
        .Member<&Card::Actions>("Actions")
        .Member<&Card::Prices>("Prices")
        .Member<&Card::Anything>("Anything");
  }
};

std::vector<int> HeroesOf(platform::Ptr<const platform::Object> object, bool recursively) {
  std::vector<int> heroes;
  for (const Hero* hero : GetAllAttributesOfType<Hero>(object, recursively)) heroes.push_back(hero->Number);
  return heroes;
}

TEST(Attributes, AreFoundWhereverAnObjectIsHeld) {
  platform::RegisterTypes<Action, Strike, Card>();
  auto strike = Make<Strike>();
  strike->Next = strike;
  auto card = Make<Card>();
  card->Actions = {nullptr, strike};
  card->Prices[5] = Price();
  card->Anything = Ref<platform::Object>(Make<Action>());

  EXPECT_THAT(HeroesOf(nullptr, true), testing::IsEmpty());
  EXPECT_THAT(HeroesOf(card, false), testing::IsEmpty());
  EXPECT_THAT(HeroesOf(strike, false), testing::ElementsAre(2, 1)) << "also those of its bases";
  EXPECT_THAT(HeroesOf(card, true), testing::ElementsAre(2, 1, 3, 1, 1));
  strike->Next = nullptr;
}

TEST(Attributes, RecordsOfATypeAreFoundAsDeepAsAsked) {
  platform::RegisterTypes<Action, Strike, Card>();
  auto inner = Make<Strike>(), outer = Make<Strike>();
  outer->Next = inner;
  auto card = Make<Card>();
  card->Actions = {outer};
  const auto count = [&](const Ref<platform::Object>& root, bool recursively, std::size_t depth = 20) {
    return GetAllPropertyValuesOfType<Strike>(root, recursively, depth).size();
  };
  EXPECT_EQ(count(outer, false), 1u) << "not itself";
  EXPECT_EQ(count(outer, true), 2u);
  EXPECT_EQ(count(card, true), 2u);
  EXPECT_EQ(count(card, true, 2), 1u);
}

}  // namespace

}  // namespace engine

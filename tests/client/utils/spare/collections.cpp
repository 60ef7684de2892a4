/*
 * Tests the list and map helpers, random enum values, lookup of types and fields through
 * descriptions, and a field of view on a grid. Most helpers get small literal input whose answer
 * can be worked out by hand. Bird and Heron form a short chain of described types for the
 * reflection tests. Where a draw is random, the input is chosen so that the outcome is still
 * certain.
 */
#include <set>

#include "client/utils/spare/collection_extensions.h"
#include "client/utils/spare/line_of_sight_util.h"
#include "client/utils/spare/reflection_utils.h"
#include "platform/async/application.h"
#include "platform/core/description.h"
#include "platform/core/log.h"

namespace client {
namespace {

using Numbers = std::vector<int>;

TEST(Lists, GiveTheDefaultWhereTheyHaveNothing) {
  platform::Application application;
  Numbers numbers{10, 20, 30};
  EXPECT_EQ(ElementAtOrLast(numbers, 7), 30);
  EXPECT_EQ(TakeLast(numbers, 2), (Numbers{20, 30}));
  // The shorter list is filled up with 0, giving 10+1, 20+0 and 30+0.
  EXPECT_EQ(ZipLongest(numbers, Numbers{1}, std::plus()), (Numbers{11, 20, 30}));
  // Index 3 is one past the end: the answer is 0 and the list keeps its three numbers.
  EXPECT_EQ(PopAt(numbers, 3), 0);
  EXPECT_EQ(PopLast(numbers), 30);
  // The list is 10, 20 by now. The numbers end up reversed, as if each were put at index 1 in turn
  // and pushed the earlier ones back.
  InsertRangeAtIndex(numbers, 1, {1, 2, 3});
  EXPECT_EQ(numbers, (Numbers{10, 3, 2, 1, 20}));
  EXPECT_THAT(RandomShuffle(numbers), testing::UnorderedElementsAreArray(numbers));
  EXPECT_EQ(GetOrderIndependentHashCode(numbers), GetOrderIndependentHashCode(Numbers{20, 1, 3, 2, 10}));
  numbers.clear();
  // On an empty list each of the four gives 0 instead of failing.
  EXPECT_EQ(GetRandom(numbers) + PopRandom(numbers) + PopLast(numbers) + GetFirst(numbers), 0);
}

TEST(Maps, InvertIntoListsOfKeys) {
  // The repeated a under key 1 is kept, so that key appears twice in its list.
  const platform::OrderedMap<int, std::vector<char>> lists{{1, {'a', 'b', 'a'}}, {2, {'b'}}};
  EXPECT_EQ(InvertKeyValueList(lists), (platform::OrderedMap<char, Numbers>{{'a', {1, 1}}, {'b', {1, 2}}}));
}

TEST(EnumUtils, DrawsOnlyWhatIsNotExcluded) {
  using enum platform::LogType;
  platform::Application application;
  // Four of the five values are excluded, which leaves a single possible draw; with none left it
  // throws.
  EXPECT_EQ(EnumUtils::GetRandomEnumValue({Error, Assert, Log, Exception}), Warning);
  EXPECT_THROW(EnumUtils::GetRandomEnumValue({Error, Assert, Warning, Log, Exception}), platform::ArgumentException);
}

struct ISwims {};
// Its one field is private, but its description is a member and can therefore expose it by name.
struct Bird : ISwims {
  static void Describe(platform::Description<Bird>& type) {
    type.Named("Bird", "Tests").Base<ISwims>().Member<&Bird::_eggs>("_eggs");
  }

 private:
  int _eggs = 0;
};
struct Heron : Bird {
  static void Describe(platform::Description<Heron>& type) { type.Named("Heron", "Tests").Base<Bird>(); }
};

TEST(ReflectionUtils, FollowsBasesAndInterfacesAtAnyDepth) {
  platform::RegisterTypes<Bird, Heron>();
  // Heron reaches the interface only through Bird, yet counts as well.
  EXPECT_EQ(ReflectionUtils::FindDerivedTypes(typeid(ISwims)).size(), 2);
  EXPECT_THAT(ReflectionUtils::GetDerivedTypes(typeid(Bird)), testing::ElementsAre(platform::FindType(typeid(Heron))));
}

TEST(ReflectionUtils, ListsFieldsUpToABase) {
  const auto& heron = *platform::FindType(typeid(Heron));
  const auto& bird = *platform::FindType(typeid(Bird));
  // Heron describes no field of its own, so the fields found are Bird's; stopping at Bird then
  // leaves none, since the stopping type's fields are left out too.
  EXPECT_EQ(ReflectionUtils::GetAllFields(heron, {}).size(), bird.Members().size());
  EXPECT_TRUE(ReflectionUtils::GetAllFields(heron, {.TypeToStop = &bird}).empty());
}

TEST(PrivateFieldUtils, ReachABasesFieldUnlessItIsOfAnotherType) {
  Heron heron;
  PrivateFieldUtils::SetPrivateFieldValue(heron, "_eggs", 4);
  EXPECT_EQ(PrivateFieldUtils::GetPrivateFieldValue<int>(heron, "_eggs"), 4);
  // The field holds an int, so a string is refused instead of being converted.
  EXPECT_THROW(PrivateFieldUtils::SetPrivateFieldValue(heron, "_eggs", std::string("four")),
               platform::ArgumentException);
  EXPECT_THROW(PrivateFieldUtils::GetPrivateFieldValue<int>(heron, "_wings"), platform::ArgumentException);
}

TEST(LineOfSight, SeesACircleButForShadows) {
  using Cells = std::set<std::pair<int, int>>;
  // Looks out from the cell 10, 0 and gathers what is seen in a set, so a cell reported twice
  // counts once.
  const auto seenWithin = [](int radius, Cells opaque = {}) {
    Cells seen;
    LineOfSightUtil::ComputeFieldOfViewWithShadowCasting(
        10, 0, radius, [&](int x, int y) { return opaque.contains({x, y}); },
        [&](int x, int y) { seen.emplace(x, y); });
    return seen;
  };
  // Radius 1 gives the full 3 by 3 square. Radius 2 and 3 lose their four corners: 25-4 and 49-4.
  for (const auto& [radius, count] : {std::pair(0, 0), {1, 9}, {2, 21}, {3, 45}})
    EXPECT_EQ(seenWithin(radius).size(), count);
  // The opaque cell is itself seen, but hides the two straight behind it and the one diagonally
  // behind.
  const Cells shaded = seenWithin(3, {{11, 0}});
  EXPECT_TRUE(shaded.contains({11, 0}));
  for (const auto& hidden : Cells{{12, 0}, {13, 0}, {12, 1}}) EXPECT_FALSE(shaded.contains(hidden));
}

}  // namespace
}  // namespace client

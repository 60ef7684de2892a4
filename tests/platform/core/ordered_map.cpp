/*
 * Checks OrderedMap and OrderedSet, above all the order in which entries are walked. A removed
 * entry leaves a hole, and the next new key goes into the newest one, so the order isn't simply
 * that of insertion. The main test makes the same random changes to the map and to PlainMap, a
 * slow but obvious model, and compares them after each step. Others cover changes during a walk,
 * arguments that refer into the map itself, and move-only values.
 */
#include "platform/core/ordered_map.h"

#include <random>

#include "platform/core/exception.h"

namespace platform {

using testing::ElementsAre;

// The simplest map with the same order: a list with holes. A new key goes into the newest hole.
struct PlainMap {
  std::vector<std::optional<std::pair<std::string, std::string>>> Places;
  std::vector<std::size_t> Holes;

  auto Find(const std::string& key) {
    // Holes are skipped by testing the place before looking at its key.
    return std::ranges::find_if(Places, [&](const auto& place) { return place && place->first == key; });
  }
  void Set(const std::string& key, const std::string& value) {
    if (const auto place = Find(key); place != Places.end()) {
      (*place)->second = value;
    } else if (Holes.empty()) {
      Places.emplace_back(std::pair(key, value));
    } else {
      // Holes are used from the back, so the place emptied last is filled first.
      Places[Holes.back()].emplace(key, value);
      Holes.pop_back();
    }
  }
  bool Remove(const std::string& key) {
    const auto place = Find(key);
    if (place == Places.end()) return false;
    place->reset();
    Holes.push_back(place - Places.begin());
    return true;
  }
  std::vector<std::pair<std::string, std::string>> Entries() const {
    std::vector<std::pair<std::string, std::string>> entries;
    for (const auto& place : Places) {
      if (place) entries.push_back(*place);
    }
    return entries;
  }
};

TEST(OrderedMap, KeepsTheOrderThroughAnyChanges) {
  std::mt19937 random(7);
  for (const int keys : {4, 9, 60}) {
    OrderedMap<std::string, std::string> map;
    PlainMap plain;
    for (int step = 0; step < 3000; ++step) {
      // Long keys keep their text on the heap, so a wrongly moved or released key is more likely
      // to show.
      const std::string key = "a key too long to be stored in place " + std::to_string(random() % keys);
      const std::string value = std::to_string(step);
      // Growing and shrinking take turns, so that both the full and the empty map are met.
      if (random() % 4 < (step / 200 % 2 ? 1u : 3u)) {
        // In steps 0 to 199 three draws of four set a key, in steps 200 to 399 only one of four,
        // and so on in turn.
        map.Set(key, value);
        plain.Set(key, value);
      } else {
        ASSERT_EQ(map.Remove(key), plain.Remove(key));
      }
      if (random() % 500 == 0) {
        map.Clear();
        // Holes are dropped as well, so after Clear the map must fill up from the start again.
        plain = {};
      }
      // The copy must take over the holes too. Otherwise later keys would land in other places
      // than in the model.
      if (random() % 50 == 0) map = OrderedMap(map);

      const auto entries = plain.Entries();
      ASSERT_EQ(map.Count(), entries.size());
      ASSERT_TRUE(std::ranges::equal(map, entries, [](const auto& left, const auto& right) {
        return left.first == right.first && left.second == right.second;
      }));
      for (const auto& [present, itsValue] : entries) ASSERT_EQ(map.At(present), itsValue);
      ASSERT_EQ(map.Contains(key), plain.Find(key) != plain.Places.end());
    }
  }
}

TEST(OrderedMap, MayChangeWhileItIsWalked) {
  OrderedMap<int, std::string> map = {{0, ""}, {1, ""}, {2, ""}, {3, ""}};
  std::vector<int> seen;
  for (const auto& [key, value] : map) {
    seen.push_back(key);
    // Looks at the copy in seen, because key refers into the map and the changes below may move or
    // end its entry.
    if (seen.back() == 1) {
      map.Remove(key);
    } else if (seen.back() < 10) {
      for (const int more : {10, 20}) map.Set(seen.back() + more, "");
    }
  }
  // Removing 1 leaves a hole behind the walk. At 2 the new 12 goes into it and isn't met, while 22
  // goes to the end and is. The entries added at 0 and 3 are also met at the end.
  EXPECT_THAT(seen, ElementsAre(0, 1, 2, 3, 10, 20, 22, 13, 23));
  EXPECT_TRUE(map.Contains(12));

  OrderedSet<int> set = {1, 2, 3};
  // The argument refers to the very element being removed, so Remove can't rely on it once the
  // element is gone.
  for (const int element : set) set.Remove(element);
  EXPECT_TRUE(set.IsEmpty());
}

TEST(OrderedMap, AddsWhatItHoldsItself) {
  OrderedMap<std::string, std::string> map;
  map.Set("0", "a text too long to be stored in place 0");
  for (int i = 0; i < 20; ++i) {
    const std::string& last = map.At(std::to_string(i));
    // last refers into the map, which may have to grow for the new key. The value must be taken
    // over before the old storage goes.
    map.Set(std::to_string(i + 1), last);
    // Uses a stored value as a key. It is the same text each time, so this adds one entry in all:
    // keys 0 to 20 and the text make 22.
    map[map.At(std::to_string(i))] = "seen";
  }
  EXPECT_EQ(map.Count(), 22);
}

TEST(OrderedMap, NamesTheMissingKey) {
  // It has no ValuesOf, so the message falls back to its number.
  enum class Colour { Red = 3 };
  const auto message = [](const auto& map, const auto& key) {
    try {
      map.At(key);
    } catch (const Exception& exception) {
      return exception.Message();
    }
    return std::string("none");
  };
  EXPECT_EQ(message(OrderedMap<std::string, int>(), "door"), "missing key door");
  EXPECT_EQ(message(OrderedMap<Colour, int>(), Colour::Red), "missing key 3");
}

TEST(OrderedMap, EqualsInContentsAndOrder) {
  using Map = OrderedMap<int, int>;
  EXPECT_EQ((Map{{1, 10}, {2, 20}}), (Map{{1, 10}, {2, 20}}));
  EXPECT_NE((Map{{1, 10}, {2, 20}}), (Map{{2, 20}, {1, 10}}));
  EXPECT_NE((Map{{1, 10}}), (Map{{1, 11}}));
}

TEST(OrderedMap, HoldsValuesThatOnlyMoveAndItself) {
  // The map is a member of the type it holds, so it has to accept a value type that is still
  // incomplete.
  struct Folder {
    OrderedMap<std::string, Folder> Folders;
  };
  Folder root;
  root.Folders["a"].Folders["b"];
  // The copy reaches down through all levels, so clearing in it leaves root alone.
  Folder copy = root;
  copy.Folders["a"].Folders.Clear();
  EXPECT_TRUE(root.Folders.At("a").Folders.Contains("b"));

  OrderedMap<int, std::unique_ptr<int>> map;
  for (int i = 0; i < 20; ++i) EXPECT_TRUE(map.TryAdd(i, std::make_unique<int>(i)));
  // A key that is present keeps its value, as the check for 3 below confirms.
  EXPECT_FALSE(map.TryAdd(3, nullptr));
  const auto moved = std::move(map);
  EXPECT_EQ(*moved.At(3), 3);
  EXPECT_TRUE(map.IsEmpty());
}

TEST(OrderedSet, StartsAfreshOnceItIsEmpty) {
  // Removing 1 and then 2 leaves two holes. 4 takes the newer one in the middle and 5 the first,
  // hence 5, 4, 3.
  OrderedSet<int> set = {1, 2, 3};
  set.Remove(1);
  set.Remove(2);
  set.Add(4);
  set.Add(5);
  EXPECT_FALSE(set.Add(5));
  EXPECT_THAT(set, ElementsAre(5, 4, 3));
  // Taking out the last element makes the set forget its holes. If it kept them, 6 would go into
  // the newest, at the end, and 7 before it. PlainMap's Remove does keep them.
  for (const int element : {5, 4, 3}) set.Remove(element);
  set.Add(6);
  set.Add(7);
  EXPECT_THAT(set, ElementsAre(6, 7));
}

}  // namespace platform

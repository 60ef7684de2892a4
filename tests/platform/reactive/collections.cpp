/*
 * Checks which notifications reactive lists and dictionaries send, and in what order. Observers
 * append short marks to one string, so a single comparison shows missing, surplus and misplaced
 * notifications alike. Most subscriptions are detached and so stay in force without a variable to
 * hold them.
 */
#include <fmt/core.h>

#include "platform/reactive/collection.h"
#include "platform/reactive/dictionary.h"

namespace platform {
namespace {

TEST(ReactiveCollection, BecomesAnotherListWithFewNotifications) {
  ReactiveCollection<char> letters;
  letters.Add('a');
  std::string heard;
  letters.ObserveAddIncludeCurrent([&](const auto& added) { heard += fmt::format("+{}", added.Value); }).Detach();
  letters.ObserveRemove().Subscribe([&](const auto& gone) { heard += fmt::format("-{}", gone.Value); }).Detach();
  letters.ObserveReplace().Subscribe([&](const auto& set) { heard += {set.OldValue, '>', set.NewValue}; }).Detach();
  letters.ObserveReset().Subscribe([&] { heard += "reset"; }).Detach();
  letters.ObserveAnyChange().Subscribe([&] { heard += " "; }).Detach();
  // Positions are compared one by one. From "a" to "abc" only b and c are added. From "abc" to
  // "ax", a stays, b is replaced by x and the surplus c is removed.
  for (const std::string next : {"abc", "ax"}) letters.CollectionAddChangeRemove(next, std::not_equal_to());
  letters.Clear();
  // Clearing an empty list still announces a reset but no change, so no space follows the second
  // "reset".
  letters.Clear();
  EXPECT_EQ(heard, "+a+b +c b>x -c reset reset");
  EXPECT_THROW(letters.RemoveAt(0), ArgumentException);
}

TEST(ReactiveDictionary, HoldsBackOnlyReplacements) {
  ReactiveDictionary<char, int> levels;
  levels.Set('a', 1);
  std::string heard;
  levels.ObserveAdd().Subscribe([&](const auto& added) { heard += {'+', added.Key}; }).Detach();
  levels.ObserveRemove().Subscribe([&](const auto& gone) { heard += {'-', gone.Key}; }).Detach();
  levels.ObserveReplace()
      .Subscribe([&](const auto& set) { heard += fmt::format(" {}>{}", set.OldValue, set.NewValue); })
      .Detach();
  {
    // Until the block ends, the replacement of 1 by 2 waits, while adding and removing b is
    // announced at once.
    const Hold hold = levels.HoldNotifications();
    levels.Set('a', 2);
    levels.Set('b', 1);
    levels.Remove('b');
  }
  // Setting an equal value counts as a replacement too, hence "2>2".
  levels.Set('a', 2);
  EXPECT_EQ(heard, "+b-b 1>2 2>2");
}

TEST(ReactiveDictionary, FollowsOneKeyButNotAClear) {
  ReactiveDictionary<char, int> levels;
  const Observable<char> changes = levels.ObserveAnyChangeToKey('k');
  int count = 0;
  const Subscription following = changes.Subscribe([&] { ++count; });
  // The stream emits on subscribing, even though the key is absent. Two sets and the removal then
  // make 4, and neither x nor the clear counts.
  EXPECT_EQ(count, 1);
  levels.Set('x', 1);
  levels.Set('k', 1);
  levels.Set('k', 2);
  levels.Remove('k');
  levels.Clear();
  EXPECT_EQ(count, 4);
}

TEST(ReactiveDictionary, AnEntryMayBeRemovedAsItIsAnnounced) {
  ReactiveDictionary<std::string, int> inbox;
  inbox.Add("early", 1);
  std::string taken;
  const Subscription taking = inbox.ObserveAddIncludeCurrent([&](const auto& added) {
    inbox.Remove(added.Key);
    // The key is read after the removal, so the announcement must not refer to memory that went
    // with the entry.
    taken += added.Key;
  });
  inbox.Add("late", 2);
  EXPECT_EQ(taken, "earlylate");
  EXPECT_TRUE(inbox.IsEmpty());
}

}  // namespace
}  // namespace platform

/*
 * Checks each tenth frame for covered things and illegible texts, and reports those that last.
 * Look puts the finds of the previous check aside, and HasComeToRest compares the new ones with
 * them to count the checks in a row. A fault that is missing once, or has moved, starts again at
 * 1.
 */
#include "robot/screen_watch.h"

#include <algorithm>
#include <utility>

#include "robot/legibility.h"
#include "robot/overlaps.h"

namespace robot {

using platform::Rect;

namespace {

bool AreSamePlace(const Rect& before, const Rect& now) {
  constexpr float Trembling = 8;
  // Adds up how far two opposite corners have moved, so growing counts as well as moving.
  return (before.Min() - now.Min()).Length() + (before.Max() - now.Max()).Length() < Trembling;
}

}  // namespace

bool ScreenWatch::HasComeToRest(const std::string& fault, std::vector<Rect> places) {
  constexpr int LooksAtRest = 4;
  const auto last = _before.find(fault);
  const bool rests = last != _before.end() && std::ranges::equal(last->second.Places, places, AreSamePlace);
  const int looks = rests ? last->second.Looks + 1 : 1;
  _sightings.insert_or_assign(fault, Sighting{std::move(places), looks});
  // The fourth look comes 30 frames after the first. A fault that was told is never told again,
  // even if it goes away and returns.
  return looks == LooksAtRest && _told.insert(fault).second;
}

void ScreenWatch::Look() {
  constexpr int FramesToTheNext = 10;
  if (++_frames % FramesToTheNext != 0) return;
  _before = std::exchange(_sightings, {});
  std::vector<std::string> faults;
  for (const Overlap& overlap : FindOverlaps()) {
    const auto& [below, above, hidden] = overlap;
    if (HasComeToRest(below.Path + " under " + above.Path, {below.Place, above.Place}))
      faults.push_back(overlap.ToString());
  }
  for (const std::string& fault : IllegibleTexts()) {
    if (HasComeToRest(fault, {})) faults.push_back(fault);
  }
  if (!faults.empty()) _report(faults);
}

}  // namespace robot

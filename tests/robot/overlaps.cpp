/*
 * Places images over a label and checks which pairs are reported when the text is hidden in part,
 * hidden completely, or pushed across the edge of the screen.
 */
#include "robot/overlaps.h"

#include "platform/ui/module.h"
#include "tests/support/small_scene.h"

namespace robot {
namespace {

using platform::RunFrames;
using testing::AllOf;
using testing::ElementsAre;
using testing::IsEmpty;

// A path without a slash is kept whole, because npos + 1 wraps around to 0.
std::string NameOf(const Overlap::Party& party) { return party.Path.substr(party.Path.rfind('/') + 1); }

auto Lies(std::string_view below, std::string_view above) {
  return AllOf(testing::ResultOf([](const Overlap& overlap) { return NameOf(overlap.Below); }, below),
               testing::ResultOf([](const Overlap& overlap) { return NameOf(overlap.Above); }, above));
}

using Overlaps = platform::SmallScene;

TEST_F(Overlaps, AreFoundWhereTheyHidePartOfAText) {
  Load(R"(  Canvas:
  children:
    - {name: words, size: [400, 60], at: [0, 300], Label: {text: Half of it, size: 60}}
    - {name: light, size: [300, 100], at: [100, 300], Image: {color: white 30%}}
    - {name: plate, size: [300, 100], at: [0, 300], Image: {color: white}}
    - {name: afar, size: [300, 100], at: [0, -300], Image: {color: white}})");
  At("plate").SetLocalPosition({150, 300});
  // The plate now spans 0 to 300 and so hides the right half of the label's box, which spans -200
  // to 200. The light image covers words too, but at 30% it isn't reported.
  EXPECT_THAT(FindOverlaps(), ElementsAre(Lies("words", "plate")));
  // Words that are covered completely aren't reported, because they may just wait for their turn.
  At("plate").SetSize({900, 100});
  EXPECT_THAT(FindOverlaps(), IsEmpty());
  At("words").SetLocalPosition({-540, 0});
  EXPECT_THAT(FindOverlaps(), ElementsAre(Lies("words", "the edge")));
}

}  // namespace
}  // namespace robot

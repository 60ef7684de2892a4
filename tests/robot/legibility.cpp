#include "robot/legibility.h"

#include "platform/ui/module.h"
#include "tests/support/small_scene.h"

namespace robot {
namespace {

using platform::RunFrames;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using Legibility = platform::SmallScene;

TEST_F(Legibility, MissesNoWordThatSpillsLiesOverAnotherOrIsPushedOut) {
  Load(R"(  Canvas:
  children:
    - {name: cramped, size: [90, 40], at: [0, 300], Label: {text: Extraordinarily, size: 40}}
    - {size: [300, 60], at: [0, 100], Label: {text: Below, size: 40}}
    - {name: above, size: [300, 60], at: [30, 110], Label: {text: Above, size: 40}}
    - name: line
      size: [200, 50]
      at: [0, -200]
      Row: {gap: 10}
      children: [{name: wide, size: [150, 50]}, {name: other, size: [90, 50]}])");
  RunFrames();
  EXPECT_THAT(IllegibleTexts(), ElementsAre(HasSubstr("\"Extraordinarily\" is too long"),
                                            HasSubstr("\"Above\" lies over \"Below\""), HasSubstr("line")));
  At("cramped").SetSize({600, 60});
  At("above").SetLocalPosition({0, 0});
  At("line/other").SetActive(false);
  RunFrames();
  EXPECT_THAT(IllegibleTexts(), IsEmpty());
}

}  // namespace
}  // namespace robot

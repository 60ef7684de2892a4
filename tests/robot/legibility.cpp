/*
 * Lays out texts that are too small, too long or overlapping and a row that is too full, and
 * checks the reports and their order. Then it mends each of them and expects no report.
 */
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

TEST_F(Legibility, MissesNoWordThatIsTinySpillsLiesOverAnotherOrIsPushedOut) {
  Load(R"(  Canvas:
  children:
    - {name: small, size: [900, 140], at: [0, 400], scale: 0.5, Label: {text: "Whisper <size=48>softly", size: 80}}
    - {name: cramped, size: [110, 50], at: [0, 300], Label: {text: Extraordinarily, size: 50}}
    - {size: [300, 60], at: [0, 100], Label: {text: Below, size: 40}}
    - {name: above, size: [300, 60], at: [30, 110], Label: {text: Above, size: 40}}
    - name: line
      size: [200, 50]
      at: [0, -200]
      Row: {gap: 10}
      children: [{name: wide, size: [150, 50]}, {name: other, size: [90, 50]}])");
  RunFrames();
  // The smallest size within the text counts, times the node's scale: 48 * 0.5 = 24.0. The row is
  // reported because it needs 150 + 10 + 90 = 250 but has 200.
  EXPECT_THAT(IllegibleTexts(), ElementsAre(HasSubstr("\"Extraordinarily\" is too long"),
                                            HasSubstr("\"Whisper softly\" is too small: 24.0"),
                                            HasSubstr("\"Above\" lies over \"Below\""), HasSubstr("line")));
  At("small").SetLocalScale({1, 1, 1});
  At("cramped").SetSize({600, 60});
  // At the origin this label spans -30 to 30, clear of the other one, which begins at 70.
  At("above").SetLocalPosition({0, 0});
  At("line/other").SetActive(false);
  RunFrames();
  EXPECT_THAT(IllegibleTexts(), IsEmpty());
}

}  // namespace
}  // namespace robot

#include "client/showcase/showcase.h"

#include <sstream>

#include "platform/scene/assets.h"
#include "platform/scene/scenes.h"
#include "platform/scene/validation.h"
#include "platform/sound/audio_clip.h"
#include "platform/sound/audio_source.h"
#include "platform/text/localization.h"
#include "robot/script.h"
#include "tests/support/player.h"

namespace robot {

namespace {

using client::Showcase;
using platform::TheScenes;
using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(Assets, NoneHasAProblem) {
  const Player player(Showcase());
  EXPECT_THAT(platform::ValidateAssets().Lines(), testing::IsEmpty());
}

TEST(Showcase, APopupAnswersAndUnloadsItself) {
  Player player(Showcase());
  player.Tap("Popup");
  player.Tap("Stay ashore");
  const auto knock = platform::LoadAsset<platform::AudioClip>("ui/knock");
  EXPECT_THAT(platform::TheMixer().Playing(), testing::Contains(knock));
  player.Wait(1);
  EXPECT_EQ(TheScenes().Loaded().size(), 1u);

  platform::TheLocalization().SetLanguage("Spanish");
  player.Tap("Popup");
  player.Until("El barquero pide");
  EXPECT_FALSE(player.CanTap("Popup") || player.Sees("Palette"));
  player.Tap("Pagar el pasaje");
  player.Until("Stage cleared!");
  EXPECT_FALSE(TheScenes().IsLoaded("ShowcaseOffer"));
}

// The host logs a scope that outlives the game, and the sanitizer reports whatever else is left.
TEST(Showcase, StartsAndEndsAHundredTimesAtAnyMomentOfAPopup) {
  for (int start = 0; start < 100; ++start) {
    Player player(Showcase());
    player.Tap("Popup");
    if (start % 10 == 0) player.Tap("Pay the fare");
    player.Wait(0.02f * static_cast<float>(start / 10));
  }
}

TEST(Showcase, BearsRandomTaps) {
  Player player(Showcase());
  player.Monkey(150);
}

TEST(Robot, FailsOnALoggedErrorAndOnAScreenWithNothingToTap) {
  Player player(Showcase());
  platform::Log::Error("Something broke");
  EXPECT_THAT([&] { player.Wait(0.1f); }, ThrowsMessage<Failure>(HasSubstr("Something broke")));
  TheScenes().Unload("Showcase").Forget();
  EXPECT_THAT([&] { player.Wait(62); }, ThrowsMessage<Failure>(HasSubstr("nothing to tap")));
}

TEST(Robot, FollowsAScriptAndNamesTheLineThatFails) {
  Player player(Showcase());
  std::istringstream script("# a comment\ntap Popup\nuntil ferryman\npause\nskip 2\nresume\nsee\ndance\n");
  std::ostringstream seen;
  EXPECT_THAT([&] { RunScript(player, script, seen); }, ThrowsMessage<Failure>(HasSubstr("line 8")));
  EXPECT_THAT(seen.str(), HasSubstr("ShowcaseOffer"));
}

}  // namespace

}  // namespace robot

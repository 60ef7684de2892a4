/*
 * Starts the showcase in a Player, which taps by visible text, waits, and throws a Failure when
 * something is wrong. The first tests cover the popup, its unloading, many starts and ends, and
 * random taps. The others turn to the robot itself: when it fails, what its seed fixes, its
 * pictures and its scripts.
 */
#include "client/showcase/showcase.h"

#include <filesystem>
#include <sstream>

#include "platform/core/files.h"
#include "platform/core/guid.h"
#include "platform/core/random.h"
#include "platform/drawing/surface.h"
#include "platform/scene/assets.h"
#include "platform/scene/scenes.h"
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

TEST(Showcase, APopupAnswersAndUnloadsItself) {
  std::vector<std::string> warnings;
  // Created before the player, so that warnings from the start of the showcase are collected too.
  const platform::LogListener listener([&warnings](const platform::LogEntry& entry) {
    if (entry.Type == platform::LogType::Warning) warnings.push_back(entry.Text);
  });
  Player player(Showcase());
  player.Tap("Popup");
  player.Tap("Stay ashore");
  const auto secondKnock = platform::LoadAsset<platform::AudioClip>("ui/knock")->Variants().at(0);
  EXPECT_THAT(platform::TheMixer().Playing(), testing::Contains(secondKnock));
  player.Wait(1);
  EXPECT_EQ(TheScenes().Loaded().size(), 1u);

  platform::TheLocalization().SetLanguage("Spanish");
  player.Tap("Popup");
  player.Until("El barquero pide");
  // While the popup is open, what lies behind it can't be tapped and doesn't count as seen.
  EXPECT_FALSE(player.CanTap("Popup") || player.Sees("Palette"));
  player.Tap("Pagar el pasaje");
  player.Until("Stage cleared!");
  EXPECT_FALSE(player.IsOpen("ShowcaseOffer"));
  EXPECT_THAT(warnings, testing::IsEmpty());
}

// This test has few checks of its own: the host logs scopes that outlive the game, and the sanitizer reports other
// leaks.
TEST(Showcase, StartsAndEndsAHundredTimesAtAnyMomentOfAPopup) {
  // The quotient start / 10 gives ten waits from 0 to 0.18, and each wait is tried ten times. The
  // first of each ten also pays the fare, so the game ends while that answer is under way.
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
  // Logging the error doesn't throw by itself; the failure comes out of the next wait.
  EXPECT_THAT([&] { player.Wait(0.1f); }, ThrowsMessage<Failure>(HasSubstr("Something broke")));
  TheScenes().Unload("Showcase").Forget();
  EXPECT_THAT([&] { player.Wait(62); }, ThrowsMessage<Failure>(HasSubstr("nothing to tap")));
}

TEST(Robot, ItsSeedFixesChanceAndIdsButASecondStartInOneHomeRepeatsNeither) {
  const auto draw = [](Options options) {
    // Both values are drawn while the player is alive, because its options govern them.
    const Player player({"Nothing", [](const platform::Launch&) {}}, std::move(options));
    return std::pair(platform::Guid::New(), platform::Random::Value());
  };
  const std::string home = testing::TempDir() + "robot_home_" + std::to_string(getpid());
  // The first two starts share a home, so the second must differ in spite of the same seed. The
  // process id in the name keeps test processes that run side by side apart.
  const auto first = draw({.Launch = {home}, .Seed = 7});
  const auto second = draw({.Launch = {home}, .Seed = 7});
  std::filesystem::remove_all(home);

  // Without the shared home, the same seed gives the first pair again.
  EXPECT_EQ(draw({.Seed = 7}), first);
  for (const auto& other : {second, draw({.Seed = 8})}) {
    EXPECT_NE(other.first, first.first);
    EXPECT_NE(other.second, first.second);
  }
}

TEST(Robot, SavesAPictureOfWhatIsOnTheScreen) {
  Player player(Showcase());
  // Samples the picture at a sixth of its width and half its height. The file is removed before
  // the decoding is judged, so a failure leaves nothing behind.
  const auto middle = [&player] {
    const std::string file = testing::TempDir() + "robot_shot_" + std::to_string(getpid()) + ".png";
    player.Shot(file, 0.1f);
    const auto picture = platform::Surface::DecodePng(platform::ReadFile(file));
    std::filesystem::remove(file);
    return picture ? picture->Pixel(picture->Width() / 6, picture->Height() / 2) : throw Failure("It is no PNG");
  };
  player.Tap("Popup");
  player.Wait(1);
  EXPECT_GT(middle().R, 0.8f);  // the colour of the popup's scroll
  // The scene behind the popup is unloaded first, so once the popup is gone the sampled spot is
  // dark.
  TheScenes().Unload("Showcase").Forget();
  player.Tap("Stay ashore");
  player.Wait(1);
  EXPECT_LT(middle().R, 0.2f);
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

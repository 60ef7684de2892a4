/*
 * Checks when features open during a run and what they bring with them. The fixture puts rerolling
 * behind an open locker and removing behind a level locker. A test changes the run, the player or
 * the content first, then hands a signal to the controller and reads the run's feature states and
 * tokens.
 */
#include "engine/logic/run/feature_unlocks.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/disable_feature.h"
#include "tests/support/game_bench.h"

namespace engine {

namespace {

// Removing symbols is unlocked at the second level, which gives two tokens.
struct FeatureUnlocks : testing::Test, GameBench {
  FeatureUnlocks() {
    const auto locker = platform::Make<PlayerLevelContentLocker>();
    locker->Target = 2;
    auto& lockers = Configure(&GameConfigMetadata::InGameFeaturesContentLockers);
    lockers.RemoveEntityContentLocker = locker;
    lockers.RerollEntityContentLocker = UnlockedContentLocker::Instance();
    lockers.RemoveTokensGiftedOnFirstTimeUnlocked = 2;
    lockers.RerollTokensGiftedOnFirstTimeUnlocked = 3;
  }

  InGameFeaturesLockersController Controller{Get<GameMetadataController>(), Get<ContentLockerHandler>()};
};

TEST_F(FeatureUnlocks, AFeatureOpensDuringARunAndGivesItsGiftOnce) {
  Game->GameSessionData.Features.ToggleStates[FeatureType::Reroll] = false;
  Controller.OnSignalReceived(NewGameStartedSignal{Context()});
  EXPECT_TRUE(Game->IsFeatureActive(FeatureType::Reroll));

  Controller.OnSignalReceived(GameProgressUpdatedSignal{Context()});
  EXPECT_FALSE(Game->IsFeatureActive(FeatureType::Remove));

  // Level counts from zero, so 1 is the second level and meets the locker's Target of 2.
  Player.Progress.XpData.Level = 1;
  Controller.OnSignalReceived(GameProgressUpdatedSignal{Context()});
  // The feature is open by now, so the repeated signal must leave the tokens at 2 and not make
  // them 4.
  Controller.OnSignalReceived(GameProgressUpdatedSignal{Context()});
  EXPECT_TRUE(Game->IsFeatureActive(FeatureType::Remove));
  EXPECT_EQ(Game->Inventory.RemoveTokens, 2);
  // Rerolling opened with the start of the run, which doesn't pay its configured gift of 3.
  EXPECT_EQ(Game->Inventory.RerollTokens, 0);
}

TEST_F(FeatureUnlocks, AFeatureThatAModifierForbidsStaysShut) {
  const auto vow = platform::Make<DisableFeatureModifier>();
  vow->FeatureType = FeatureType::Reroll;
  Game->ActiveModifiers.RegisterModifier(Context(), vow);
  Controller.OnSignalReceived(GameProgressUpdatedSignal{Context()});
  EXPECT_FALSE(Game->IsFeatureActive(FeatureType::Reroll));

  // Taking the modifier away opens the feature by itself; no signal follows.
  Game->ActiveModifiers.UnRegisterModifier(Context(), *vow);
  EXPECT_TRUE(Game->IsFeatureActive(FeatureType::Reroll));
}

TEST_F(FeatureUnlocks, RunsOfEventsKnowNoLockers) {
  const auto world = platform::Make<TournamentWorldMetadata>();
  Game->WorldId = world->Id = platform::Guid::New();
  Content.Worlds.push_back(world);
  Load();
  Controller.OnSignalReceived(NewGameStartedSignal{Context()});
  EXPECT_TRUE(Game->IsFeatureActive(FeatureType::Remove));
}

}  // namespace

}  // namespace engine

// The steps of each lesson, and the conditions with which scenes refer to them:
//
//   {use: tutorial/step_anchor, step: {TutorialRVGiftStateTypeComparisonCondition: TutorialGoToShop}}
#pragma once

#include "client/state/tutorial/tutorial_conditions.h"

namespace client {

// SetStep casts these values to int, and the plain number is what TutorialGlobalData keeps.
// NotActive must be 0 in each of these enums, because that is the number a lesson leaves behind
// when it ends.
enum class TutorialChestFeatureStepType : std::int32_t {
  NotActive = 0,
  // No finger yet: the lesson holds this step until DelayChestFTUE is false.
  TutorialChestFeatureS1 = 5,
  TutorialChestFeatureShowFingerOnShop = 10,
  // Lasts while the shop opens and scrolls to its chests, with taps blocked.
  TutorialChestFeaturePostFingerOnShop = 20,
  TutorialChestFeatureShowFingerOnChest = 30,
};
// The parameter has no name, because its type alone selects the overload. C++ can't list
// enumerators by itself, so a new step must be added here too.
constexpr auto ValuesOf(TutorialChestFeatureStepType) {
  using enum TutorialChestFeatureStepType;
  return platform::Enumeration<NotActive, TutorialChestFeatureS1, TutorialChestFeatureShowFingerOnShop,
                               TutorialChestFeaturePostFingerOnShop, TutorialChestFeatureShowFingerOnChest>;
}

enum class TutorialBoosterPackFeatureStepType : std::int32_t {
  NotActive = 0,
  TutorialBoosterPackFeatureShowFirstExplain = 10,
  // The finger follows one second after this step is set. For the free button it comes without
  // that delay.
  TutorialBoosterPackFeaturePostFingerOnBoosterPack = 20,
  TutorialBoosterPackFeaturePostFingerOnFreeButton = 30,
};
constexpr auto ValuesOf(TutorialBoosterPackFeatureStepType) {
  using enum TutorialBoosterPackFeatureStepType;
  return platform::Enumeration<NotActive, TutorialBoosterPackFeatureShowFirstExplain,
                               TutorialBoosterPackFeaturePostFingerOnBoosterPack,
                               TutorialBoosterPackFeaturePostFingerOnFreeButton>;
}

enum class TutorialPermaItemsFeatureStepType : std::int32_t {
  NotActive = 0,
  // Skipped if the chest's event has named the relic before the lesson starts.
  ShowSpecialSummary = 10,
  // Set if a scene of the navigation bar is open. Otherwise 20 follows directly.
  ShowFingerOnCloseShop = 15,
  ShowFingerGoToPermaItems = 20,
  ShowFingerOnPermaItem = 30,
  // Shown without a finger, which comes with step 50. An upgrade ends either step, just as a tap
  // does.
  ShowPermaItemUpgrade = 40,
  ShowFingerOnPermaItemUpgrade = 50,
  // Ends after _particlesTime seconds and needs no tap.
  PermaItemHighlightParticles = 60,
  ShowFingerClosePermaItems = 70,  // no code sets this step
};
constexpr auto ValuesOf(TutorialPermaItemsFeatureStepType) {
  using enum TutorialPermaItemsFeatureStepType;
  return platform::Enumeration<NotActive, ShowSpecialSummary, ShowFingerOnCloseShop, ShowFingerGoToPermaItems,
                               ShowFingerOnPermaItem, ShowPermaItemUpgrade, ShowFingerOnPermaItemUpgrade,
                               PermaItemHighlightParticles, ShowFingerClosePermaItems>;
}

enum class TutorialRvGiftFeatureStepType : std::int32_t {
  NotActive = 0,
  TutorialGoToShop = 10,
  // Taps are blocked during this step. It begins once the shop is active, and lasts until the
  // scrolling is over.
  TutorialScrollingToChestSection = 15,
  TutorialClickOnRvGift = 20,
  TutorialClickOnRvGiftConfirm = 30,
};
constexpr auto ValuesOf(TutorialRvGiftFeatureStepType) {
  using enum TutorialRvGiftFeatureStepType;
  return platform::Enumeration<NotActive, TutorialGoToShop, TutorialScrollingToChestSection, TutorialClickOnRvGift,
                               TutorialClickOnRvGiftConfirm>;
}

enum class TutorialSpinMultiplierFeatureStateStepType : std::int32_t {
  NotActive = 0,
  // Covers both texts of the explanation, so the step stays at 10 when the second replaces the
  // first.
  ShowSpinMultiplierExplain = 10,
  // Ends when the stake changes, not with a tap on a hook.
  ShowSpinMultiplierFingerOnSpinMultiplier = 20,
};
constexpr auto ValuesOf(TutorialSpinMultiplierFeatureStateStepType) {
  using enum TutorialSpinMultiplierFeatureStateStepType;
  return platform::Enumeration<NotActive, ShowSpinMultiplierExplain, ShowSpinMultiplierFingerOnSpinMultiplier>;
}

// For the lesson about chests.
struct TutorialEvolveStateTypeComparisonCondition final
    : NamedCondition<TutorialEvolveStateTypeComparisonCondition,
                     TutorialFeatureStepCondition<TutorialFeatureType::ShowChest, TutorialChestFeatureStepType>> {};

// The feature and the enum must belong to the same lesson, because the stored step is a bare
// number. A 20 means the finger on the booster pack here, but the scrolling shop in the chest's
// lesson.
struct TutorialBoosterPackStateTypeComparisonCondition final
    : NamedCondition<
          TutorialBoosterPackStateTypeComparisonCondition,
          TutorialFeatureStepCondition<TutorialFeatureType::ShowBoosterPack, TutorialBoosterPackFeatureStepType>> {};

struct TutorialPermaItemStateTypeComparisonCondition final
    : NamedCondition<
          TutorialPermaItemStateTypeComparisonCondition,
          TutorialFeatureStepCondition<TutorialFeatureType::ShowPermaItems, TutorialPermaItemsFeatureStepType>> {};

// Scenes refer to this struct by its name, as in the example at the top, so renaming it means
// changing them too.
struct TutorialRVGiftStateTypeComparisonCondition final
    : NamedCondition<TutorialRVGiftStateTypeComparisonCondition,
                     TutorialFeatureStepCondition<TutorialFeatureType::ShowRvGift, TutorialRvGiftFeatureStepType>> {};

struct TutorialSpinMultiplierFeatureStateTypeComparisonCondition final
    : NamedCondition<TutorialSpinMultiplierFeatureStateTypeComparisonCondition,
                     TutorialFeatureStepCondition<TutorialFeatureType::ShowSpinMultiplier,
                                                  TutorialSpinMultiplierFeatureStateStepType>> {};

}  // namespace client

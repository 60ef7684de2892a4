/*
 * Holds the live steps of the tutorial and its lessons, and derives one in-tutorial flag from
 * both. A change of either kind runs SyncIsInTutorial through the constructor's subscription, so
 * setters never touch the flag themselves. SetState also hands the step to a funnel, which
 * compares it with the last one stored on the device and fills gaps before it sends. The live
 * steps and the stored one are separate: resetting the former doesn't make analytics start over.
 */
#include "client/state/tutorial/tutorial_global_data.h"

#include <fmt/core.h>

#include "client/analytics/events/player.h"
#include "client/analytics/events/sessions.h"
#include "client/integration/mirrors/game_data.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/data/json_pref_fields.h"
#include "engine/dto/player_dto.h"
#include "platform/container/scope.h"
#include "platform/core/description.h"
#include "platform/core/log.h"

namespace client {
namespace {

using platform::Log;
using platform::ToString;

// Reports each step to analytics once per installation, in their order and without gaps.
class TutorialFunnel {
 public:
  explicit TutorialFunnel(engine::IAnalyticsEventProvider& analytics) : _analytics(analytics) {}

  void Reach(TutorialStateType state) {
    const TutorialStateType last = _lastSentAnalyticTutorialState.Value();
    // Compares the numeric values of the steps, so a repeated or earlier step ends here. With 30
    // stored, both 20 and 30 only log a warning.
    if (state <= last) {
      return Log::Warning(fmt::format("Trying to send tutorial newstate that is already sent. lastSent: {0}, New: {1}",
                                      ToString(last), ToString(state)));
    }
    // Stored before anything is sent, so a failure in sending can't cause a second report later.
    // The gap check still works, because last is a copy of the old value.
    _lastSentAnalyticTutorialState.Set(state);
    // With index 2 stored and index 5 reached, FillGap sends 3 and 4, and the line below sends 5.
    if (IndexOf(state) != IndexOf(last) + 1) FillGap(last, state);
    Send(state);
  }

 private:
  static int IndexOf(TutorialStateType state) { return TutorialStateSetAnalyticsEvent{state}.StateTutorialIndex(); }

  void FillGap(TutorialStateType last, TutorialStateType state) {
    Log::Error(fmt::format("Trying to send tutorial newstate that is not the next one. lastSent: {0}, New: {1}",
                           ToString(last), ToString(state)));
    SafeSendAnalytics(
        [&] { SendAnalytics(_analytics, UserSkippedTutorialStateAnalyticsEvent{ToString(last), ToString(state)}); });
    // Must come before the loop, because Send reads this flag: the skipped steps and those after
    // them are then reported as out of order.
    _hasTutorialStateAlwaysBeenInCorrectOrder.Set(false);
    for (int index = IndexOf(last) + 1; index < IndexOf(state); ++index) {
      // Relies on the analytics index of a step being its position in the enumeration's list of
      // named values.
      const auto& skipped = platform::NamedValues<TutorialStateType>()[index];
      Log::Warning(fmt::format("Skipped tutorial state: {0}", skipped.Name));
      Send(skipped.Value);
    }
  }

  void Send(TutorialStateType state) {
    SafeSendAnalytics([&] {
      const bool isInOrder = _hasTutorialStateAlwaysBeenInCorrectOrder.Value();
      SendAnalytics(_analytics, TutorialStateSetAnalyticsEvent{state, isInOrder});
      Log::Info(fmt::format("<color={0}>TutorialStateSet : index:{1} name:{2}</color>", isInOrder ? "green" : "red",
                            IndexOf(state), ToString(state)));
    });
  }

  engine::IAnalyticsEventProvider& _analytics;
  StructPlayerPrefField<TutorialStateType> _lastSentAnalyticTutorialState{OfDevice("LastSentAnalyticTutorialState")};
  // Counts as true until the first gap. Nothing here sets it back to true, so one gap marks the
  // later reports on this device, too.
  BooleanPlayerPrefField _hasTutorialStateAlwaysBeenInCorrectOrder{OfDevice("HasAlwaysBeenInTutorialStateCorrectOrder"),
                                                                   [] { return true; }};
};

}  // namespace

TutorialGlobalData::TutorialGlobalData(const Needs& needs) : _needs(needs) {
  using enum TutorialFeatureType;
  // Gives these lessons an entry at step 0, which SyncIsInTutorial takes as not running.
  for (const auto feature : {ShowPermaItems, ShowSpinMultiplier, ShowChest, ShowBoosterPack, ShowRvGift}) {
    _tutorialFeatureState.Add(feature, 0);
  }
  // Subscribes first, so that the flag is up to date for all other subscribers.
  MergeWithoutReturnValue(_tutorialState, _tutorialFeatureState.ObserveAnyChange())
      .Subscribe([this] { SyncIsInTutorial(); })
      .AddTo(_disposables);
}

// Both fields must agree: a world index of 1 gives false even if no stage is set.
bool TutorialGlobalData::ShouldStartInTutorialWorld(const engine::PlayerDTO& loginResponsePlayer) {
  const engine::PlayerHeroDataDTO& hero = loginResponsePlayer.Progress.HeroesData.At(engine::HeroType::StartingHero);
  return !hero.LastUnlockedStage && hero.LastUnlockedWorldIndex == 0;
}

platform::Task<bool> TutorialGlobalData::IsFirstTimePlaying() {
  // Needed before the next line, which dereferences the controller of the current run.
  co_await WaitUntil(&GameDataController::IsInGame);
  co_return !GameDataController::Instance().Value()->BestStageIndex();
}

void TutorialGlobalData::SetState(TutorialStateType state, bool dontSend) {
  _tutorialState.Set(state);
  Log::Info(fmt::format("tutorial newstate = {0}", ToString(state)));
  // Only the report is skipped here. Subscribers and the in-tutorial flag have already changed,
  // and the stored step stays as it was.
  if (dontSend || state == TutorialStateType::NoTutorial) return;
  // A new funnel for each step loses nothing, because its memory is in the two preference fields.
  SafeSendAnalytics([&] { TutorialFunnel(_needs.Analytics).Reach(state); });
}

void TutorialGlobalData::SetFeatureState(TutorialFeatureType featureType, int tutorialFeatureStep) {
  _tutorialFeatureState.Set(featureType, tutorialFeatureStep);
}

void TutorialGlobalData::InitializeGameContainer(platform::Scope& gameContainer) { _gameContainer = gameContainer; }

platform::Hold TutorialGlobalData::Raise(platform::ReactiveProperty<bool>& flag) {
  flag.Set(true);
  // Refers to the flag weakly, so a hold may end after this object is gone.
  return platform::Hold([raised = platform::Weak<platform::ReactiveProperty<bool>>(flag)] {
    if (raised) raised->Set(false);
  });
}

// Either source is enough: NoTutorial with one lesson at step 2 still gives true. The flag clears
// only when the lessons' steps are all 0 as well.
void TutorialGlobalData::SyncIsInTutorial() {
  bool isInLesson = false;
  for (const auto& [feature, step] : _tutorialFeatureState) isInLesson = isInLesson || step != 0;
  _isInTutorial.Set(isInLesson || _tutorialState.Value() != TutorialStateType::NoTutorial);
}

}  // namespace client

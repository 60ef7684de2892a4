/*
 * Leads the player from a chest to a relic whose next upgrade costs nothing, and then through that
 * upgrade. The events subscribed to in Init can start PlayPermaItemsTutorial, but not while the
 * lesson is running. That coroutine awaits its stages in turn: the summary, the way to the relics,
 * the tap on the tile, the upgrade. The relic's id joins them. It comes from the chest's event or
 * from a search of the owned equipment, and stays in TutorialFreePermaItem until the coroutine
 * ends.
 */
#include "client/tutorial/lessons/perma_items.h"

#include "client/integration/mirrors/owned_equipment.h"
#include "client/screens/equipment/items_window.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/hooks/tutorial_helper.h"
#include "client/tutorial/hooks/tutorial_item.h"
#include "client/tutorial/lessons/steps.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/equipment_dto.h"
#include "platform/async/task_extensions.h"
#include "platform/container/scope.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;
using RelicLesson = TutorialPermaItemsFeatureStateController;
using RelicStep = TutorialPermaItemsFeatureStepType;

namespace {

constexpr int MostRelicsOfANewcomer = 12;
constexpr float SecondsToWaitForTheTile = 3;
constexpr int FramesToSettle = 5;

// A relic without a level-up cost doesn't count as free, and the cost must be present before it is
// read. A cost of 0 gives true, one of 50 gives false.
bool HasAFreeUpgrade(const EquipmentInstance& relic) {
  return relic.LevelUpCost() && relic.LevelUpCost()->SoftCurrencyCost == 0;
}

}  // namespace

void RelicLesson::Describe(Description<RelicLesson>& type) {
  type.Base<TutorialFeatureStateController>().Members<&RelicLesson::_particlesTime>();
}

void RelicLesson::Init() {
  _needs->TutorialEvents.FirstTimeChestOpened().Subscribe([this] { OnFirstChestOpened(); }).AddTo(_disposables);
  _needs->TutorialEvents.PermaItemFeatureInGatchFinished()
      .Subscribe([this](Guid relic) {
        // While the lesson runs, ShowSpecialSummary listens to this same event and takes the id,
        // so a second lesson must not start here.
        if (!IsRunning() && _needs->Equipment.Owned().Find(relic)) PlayPermaItemsTutorial(relic).Forget();
      })
      .AddTo(_disposables);
  const auto isChestInTheShop = [this](const auto& opened) {
    return opened.Value == SceneConsts::GatchaScreen && _needs->Scenes.OpenedScenesIndex().Contains(SceneConsts::Shop);
  };
  _needs->Scenes.OpenedScenesIndex()
      .ObserveAdd()
      .Where(isChestInTheShop)
      .Subscribe([this] {
        const auto waits = [](const auto& owned) { return HasAFreeUpgrade(*owned.second); };
        if (std::ranges::any_of(_needs->Equipment.Owned(), waits)) OnFirstChestOpened();
      })
      .AddTo(_disposables);
}

void RelicLesson::OnFirstChestOpened() {
  const bool isNewcomer = _needs->Heroes.GetHighestUnlockedHero() == engine::HeroType::StartingHero &&
                          _needs->Equipment.Owned().Count() <= MostRelicsOfANewcomer;
  if (isNewcomer && !IsRunning()) PlayPermaItemsTutorial(std::nullopt).Forget();
}

std::optional<Guid> RelicLesson::RelicWithAFreeUpgrade() const {
  for (const auto& [id, relic] : _needs->Equipment.Owned()) {
    if (IsUpgradable(*relic) && HasAFreeUpgrade(*relic)) return id;
  }
  return std::nullopt;
}

// The search can yield this relic while its upgrade is free. Once its cost rises from 0 to, say,
// 100, the search yields another id or nothing, and the wait ends.
Task<> RelicLesson::AwaitClickOrUpgrade(Guid relic) const {
  const Task<> upgraded = WaitUntil([this, relic] { return RelicWithAFreeUpgrade() != relic; }, Token());
  co_await WhenAny({AwaitTutorialButtonClick(), upgraded});
  // Stops a cancelled lesson here, before the caller sets another step.
  Token().ThrowIfCancelled();
}

Task<> RelicLesson::PlayPermaItemsTutorial(std::optional<Guid> relic) {
  const Hold lesson = BeginLesson();
  if (!relic) relic = co_await ShowSpecialSummary();
  if (!relic || !_needs->Equipment.Owned().Find(*relic)) co_return;

  _needs->Tutorial.TutorialFreePermaItem = relic;
  // Clears the id on each way out, early returns and cancellation included. It is declared after
  // the lesson's hold, so it is released first.
  const Hold singledOut([this] { _needs->Tutorial.TutorialFreePermaItem.reset(); });
  co_await LeadToTheRelics();
  const Hold amongTheRelics = AbandonWhenClosed(SceneConsts::Equipment);
  if (!co_await ShowPermaItemAndWaitForClick(*relic)) co_return;
  co_await ShowTheUpgrade(*relic);
  // Reached after the last stage. The early returns above skip it and so keep the subscriptions,
  // and a later chest can start the lesson again.
  Dispose();
}

Task<std::optional<Guid>> RelicLesson::ShowSpecialSummary() {
  SetStep(RelicStep::ShowSpecialSummary);
  const Task<Guid> named = AwaitFirstValue(_needs->TutorialEvents.PermaItemFeatureInGatchFinished(), Token());
  co_await WhenAny({named, UntilClosed(SceneConsts::GatchaScreen)});
  Token().ThrowIfCancelled();
  // If the screen closes before the event has named a relic, the search decides, and it may find
  // nothing.
  co_return named.IsCompleted() ? named.Result() : RelicWithAFreeUpgrade();
}

Task<> RelicLesson::LeadToTheRelics() {
  // With no such scene open, the lesson skips step 15 and goes straight to step 20.
  if (_needs->Scenes.IsAnyNavBarSceneOpened().Value()) {
    SetStep(RelicStep::ShowFingerOnCloseShop);
    ShowFingerAtLink();
    co_await AwaitFirstValue(_needs->TutorialEvents.NavBarBackButtonClicked(), Token());
  }
  SetStep(RelicStep::ShowFingerGoToPermaItems);
  ShowFingerAtLink();
  co_await AwaitTutorialButtonClick();
}

Task<bool> RelicLesson::ShowPermaItemAndWaitForClick(Guid ftueItemId) {
  // Taps are blocked until the finger is on the tile. An early return releases the hold too.
  Hold input = TutorialHelper::BlockInputForAWhile();
  const Task<> listed = WaitUntil([this, ftueItemId] { return static_cast<bool>(TileOf(ftueItemId)); }, Token());
  if (co_await AwaitWithTimeLimit(listed, SecondsToWaitForTheTile, /*logIfTimeout=*/false)) co_return false;
  Token().ThrowIfCancelled();
  const Hold still = _needs->Tutorial.EquipmentItemsWindow()->DisableScrollRect();

  // Searches for the tile each time, because the window may have created new ones.
  for (bool isClicked = false; !isClicked;) {
    co_await Application::Loop().DelayFrames(FramesToSettle, FramePhase::Update, Token());
    const Weak<EquipmentItemController> tile = TileOf(ftueItemId);
    if (!tile) co_return false;
    // Lives for one pass, so the highlight and the link of an old tile are released before the
    // next tile gets its own.
    const Hold shown = ShowPermaItem(*tile);
    const Subscription clicks = tile->OnClicked.Add([&isClicked](const auto&) { isClicked = true; });
    input.Dispose();
    // Ends on the tap or when the tile is gone. In the second case isClicked is still false, and
    // the loop looks for a new tile.
    co_await WaitUntil([&] { return isClicked || !tile; }, Token());
  }
  co_return true;
}

Weak<EquipmentItemController> RelicLesson::TileOf(const Guid& relic) const {
  const Ptr<EquipmentItemsWindow> window = _needs->Tutorial.EquipmentItemsWindow();
  return window && window->OwnedEquipments().contains(relic) ? window->OwnedEquipments().at(relic) : nullptr;
}

Hold RelicLesson::ShowPermaItem(EquipmentItemController& tile) {
  if (!IsUpgradable(*RelicOf(tile.GetData()))) {
    CrashlyticsBridge::LogException("Unexpected configuration: Perma item received from FTUE is not upgradable");
  }
  DisposalList shown;
  shown.Add(tile.GetNode().GetOrAdd<TutorialItemHighlight>().Highlight(CanvasSortingOrderType::Tutorial2, 0));
  // Attached before the finger is asked for, because the finger goes where the link is.
  shown.Add(TutorialItemLink::Attach(tile.GetNode(), _needs->Tutorial));
  SetStep(RelicStep::ShowFingerOnPermaItem);
  ShowFingerAtLink();
  return std::move(shown).AsSubscription();
}

Task<> RelicLesson::ShowTheUpgrade(Guid relic) {
  SetStep(RelicStep::ShowPermaItemUpgrade);
  co_await AwaitClickOrUpgrade(relic);
  co_await Application::Loop().DelayFrames(FramesToSettle, FramePhase::Update, Token());

  SetStep(RelicStep::ShowFingerOnPermaItemUpgrade);
  ShowFingerAtLink();
  co_await AwaitClickOrUpgrade(relic);

  SetStep(RelicStep::PermaItemHighlightParticles);
  co_await DelaySeconds(_particlesTime, Token());
}

}  // namespace client

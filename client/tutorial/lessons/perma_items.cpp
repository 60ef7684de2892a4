#include "client/tutorial/lessons/perma_items.h"

#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/screens/chests/gatcha_scene.h"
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

}  // namespace

void RelicLesson::Describe(Description<RelicLesson>& type) {
  type.Base<TutorialFeatureStateController>().Members<&RelicLesson::_particlesTime>();
}

void RelicLesson::Inject(const IEquipmentContext& equipmentContext, const HeroesData& heroData) {
  _equipmentContext = equipmentContext;
  _heroData = heroData;
}

void RelicLesson::Init() {
  _tutorialGlobalEvents->FirstTimeChestOpened()
      .Subscribe([this] {
        if (IsNewcomer() && !IsRunning()) ShowSpecialSummary().Forget();
      })
      .AddTo(_disposables);
  // The tab lists that relic first.
  const auto singleOut = [this] { _tutorialGlobalData->TutorialFreePermaItem = RelicWithAFreeUpgrade(); };
  singleOut();
  _equipmentContext->Owned().ObserveAnyChange().Subscribe(singleOut).AddTo(_disposables);
  WhenOpened(SceneConsts::Equipment, [this] {
    if (const auto relic = _tutorialGlobalData->TutorialFreePermaItem) PlayPermaItemsTutorial(*relic).Forget();
  });
}

bool RelicLesson::IsNewcomer() const {
  return _heroData->GetHighestUnlockedHero() == engine::HeroType::StartingHero &&
         _equipmentContext->Owned().Count() <= MostRelicsOfANewcomer;
}

bool RelicLesson::HasUpgradedAny() const {
  return std::ranges::any_of(_equipmentContext->Owned(),
                             [](const auto& owned) { return owned.second->EquipmentLevelIndex() > 0; });
}

std::optional<Guid> RelicLesson::RelicWithAFreeUpgrade() const {
  if (HasUpgradedAny()) return std::nullopt;
  for (const auto& [id, relic] : _equipmentContext->Owned()) {
    if (IsUpgradable(*relic) && relic->LevelUpCost()->SoftCurrencyCost == 0) return id;
  }
  return std::nullopt;
}

Task<> RelicLesson::ShowSpecialSummary() {
  const Hold lesson = BeginLesson();
  SetStep(RelicStep::ShowSpecialSummary);
  co_await UntilClosed(SceneConsts::GatchaScreen);
}

Task<> RelicLesson::PlayPermaItemsTutorial(Guid relic) {
  const Hold lesson = BeginLesson();
  const Hold amongTheRelics = AbandonWhenClosed(SceneConsts::Equipment);
  if (!co_await ShowPermaItemAndWaitForClick(relic)) co_return;
  co_await Application::Loop().DelayFrames(FramesToSettle, FramePhase::Update, Token());

  SetStep(RelicStep::ShowFingerOnPermaItemUpgrade);
  ShowFingerAtLink();
  co_await AwaitTutorialButtonClick();
  SetStep(RelicStep::PermaItemHighlightParticles);
  co_await DelaySeconds(_particlesTime, Token());
  Dispose();
}

Task<bool> RelicLesson::ShowPermaItemAndWaitForClick(Guid ftueItemId) {
  const Task<> listed = WaitUntil([this, ftueItemId] { return static_cast<bool>(TileOf(ftueItemId)); }, Token());
  if (co_await AwaitWithTimeLimit(listed, SecondsToWaitForTheTile, /*logIfTimeout=*/false)) co_return false;
  Token().ThrowIfCancelled();

  // The button for all relics takes that level, too.
  const auto isStillFree = [&] { return _tutorialGlobalData->TutorialFreePermaItem == ftueItemId; };
  // The window may make its tiles anew meanwhile.
  for (bool isClicked = false; !isClicked;) {
    co_await Application::Loop().DelayFrames(FramesToSettle, FramePhase::Update, Token());
    const Weak<EquipmentItemController> tile = TileOf(ftueItemId);
    if (!tile || !isStillFree()) co_return false;
    const Hold shown = PointAt(*tile);
    const Subscription clicks = tile->OnClicked.Add([&isClicked](const auto&) { isClicked = true; });
    co_await WaitUntil([&] { return isClicked || !tile || !isStillFree(); }, Token());
  }
  co_return true;
}

Weak<EquipmentItemController> RelicLesson::TileOf(const Guid& relic) const {
  const Ptr<EquipmentItemsWindow> window = _tutorialGlobalData->EquipmentItemsWindow();
  return window && window->OwnedEquipments().contains(relic) ? window->OwnedEquipments().at(relic) : nullptr;
}

Hold RelicLesson::PointAt(EquipmentItemController& tile) {
  if (!IsUpgradable(*RelicOf(tile.GetData()))) {
    CrashlyticsBridge::LogException("Unexpected configuration: Perma item received from FTUE is not upgradable");
  }
  Hold link = TutorialItemLink::Attach(tile.GetNode(), *_tutorialGlobalData);
  SetStep(RelicStep::ShowFingerOnPermaItem);
  ShowFingerAtLink();
  return link;
}

}  // namespace client

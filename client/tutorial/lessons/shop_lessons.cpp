/*
 * Guides the player into the shop, once for a chest and once for a free gift. The chest's lesson
 * starts directly when a level-up is claimed. The gift's lesson takes a longer way: the claim
 * queues a notification, its Handle raises StartGiftRvFTUE, and that event starts
 * FreeGiftFTUESequence. Handle then watches the lesson's step in TutorialGlobalData, and finishes
 * when it is back at 0. So the step is also the signal by which the lesson tells the notification
 * that it is over.
 */
#include "client/tutorial/lessons/shop_lessons.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/screens/shop.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/shop/chest_offers.h"
#include "client/screens/shop/shop_screen.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/hooks/tutorial_helper.h"
#include "client/tutorial/hooks/tutorial_item.h"
#include "client/tutorial/lessons/steps.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/async/async_task_utils.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/model/run/input_states.h"
#include "platform/container/scope.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;
using ChestLesson = TutorialChestFeatureStateController;
using GiftLesson = TutorialRVGiftFeatureStateController;

namespace {

// Ties the gift's lesson to the run's notifications. Handle answers true if the gift has been
// opened before or the lesson has ended, and false if this isn't the moment for it.
class StartGiftFTUENotification final : public IImmediateNotification {
 public:
  StartGiftFTUENotification(TutorialGlobalEvents& events, const TutorialGlobalData& tutorial, const ShopContext& shop)
      : _tutorialGlobalEvents(events), _tutorialGlobalData(tutorial), _shopContext(shop) {}

  Task<bool> Handle(ScenesController&, InputState nextInputState) override {
    // Asked here as well as in StartRVGiftFTUE, because the player may open the gift while the
    // notification is queued.
    if (!_shopContext.IsFirstTimeOpeningRvGift().Value()) co_return true;
    // In all other states a screen covers the way to the shop.
    if (!nextInputState.Value().As<engine::PreSpinInputState>()) co_return false;
    // If the player can spin already, the lesson waits for the next spin, because a run whose player spins during the
    // lesson would wait for ever.
    if (_tutorialGlobalEvents.PreSpinInputState().Value()) co_return false;

    // FreeGiftFTUESequence sets its first step, 10, ahead of its first delay. The wait below
    // depends on that order, because it takes a step of 0 for the end of the lesson.
    _tutorialGlobalEvents.OnStartGiftRvFTUE();
    // Waits until the free gift has been claimed. The player may also decline it.
    co_await WaitUntil(
        [this] { return _tutorialGlobalData.TutorialFeatureState().At(TutorialFeatureType::ShowRvGift) == 0; });
    co_return true;
  }

 private:
  // These are references, so the three objects must outlive the notification.
  TutorialGlobalEvents& _tutorialGlobalEvents;
  const TutorialGlobalData& _tutorialGlobalData;
  const ShopContext& _shopContext;
};

}  // namespace

void ChestLesson::Describe(Description<ChestLesson>& type) { type.Base<TutorialFeatureStateController>(); }

void ChestLesson::Init() {
  if (_needs->Shop.IsFeatureUnlocked().Value()) return;
  _needs->TutorialEvents.LevelUpClaimed()
      .Subscribe([this] {
        // Makes the trigger work once. Later level-ups don't start the lesson again, even if it
        // was abandoned.
        _disposables.Dispose();
        PlayChestTutorial().Forget();
      })
      .AddTo(_disposables);
}

Task<> ChestLesson::PlayChestTutorial() {
  using enum TutorialChestFeatureStepType;
  constexpr float ScrollSeconds = 1.5f;
  const Hold lesson = BeginLesson();
  // The player may find the way there alone.
  const Subscription untilOpened = _needs->PlayerData.PremiumShopDto().Skip(1).Subscribe([this](const auto& shop) {
    // Skip(1) leaves out the value that is present on subscribing, so the stock is judged from the
    // next change of the shop's data. At 0 there is no such chest left to point at.
    if (ChestsInStock(_needs->PlayerData, shop->Metadata->RelicChestFtueConfig.FtueChestId) == 0) EndLesson();
  });
  SetStep(TutorialChestFeatureS1);
  co_await WhenFalse(_needs->TutorialEvents.DelayChestFTUE(), Token());

  SetStep(TutorialChestFeatureShowFingerOnShop);
  ShowFingerAtLink();
  co_await AwaitTutorialButtonClick();

  SetStep(TutorialChestFeaturePostFingerOnShop);
  // Taps stay blocked while the shop opens and scrolls, until the finger is on the chest.
  Hold input = TutorialHelper::BlockInputForAWhile();
  const Hold inTheShop = AbandonWhenClosed(SceneConsts::Shop);
  co_await ShowShopAndCloseNavBarScenes(_needs->Scenes, AnalyticsOffersExposureSourceType::Tutorial,
                                        ShopSectionType::Chests, ScrollSeconds);
  // As long as the scrolling that was just requested, so that the finger isn't placed while the
  // chest still moves.
  co_await DelaySeconds(ScrollSeconds, Token());

  const Hold link = PointAtTheChest();
  SetStep(TutorialChestFeatureShowFingerOnChest);
  ShowFingerAtLink();
  input.Dispose();
  co_await AwaitTutorialButtonClickOrPurchase();
  Dispose();
}

// Finds the chest, because its position depends on the shop's other offers.
Hold ChestLesson::PointAtTheChest() const {
  // The shop must be loaded by now, because the result is used without a check. PlayChestTutorial
  // calls this after it has shown the shop.
  const Ptr<SceneController> shop = _needs->Scenes.GetLoadedSceneController(SceneConsts::Shop);
  return TutorialItemLink::Attach(shop->GetNode().GetInChildren<ChestsSection>()->TileOfTheLesson(), _needs->Tutorial);
}

void GiftLesson::Describe(Description<GiftLesson>& type) {
  type.Base<TutorialFeatureStateController>().Member<&GiftLesson::_tutorialReachPlayerLevelNumberToStart>(
      "_tutorialReachPlayerLevelNumberToStart");
}

void GiftLesson::Init() {
  _needs->TutorialEvents.LevelUpClaimed().Subscribe([this] { StartRVGiftFTUE(); }).AddTo(_disposables);
  _needs->TutorialEvents.StartGiftRvFTUE().Subscribe([this] { FreeGiftFTUESequence().Forget(); }).AddTo(_disposables);
}

void GiftLesson::StartRVGiftFTUE() {
  if (!_needs->Shop.IsFirstTimeOpeningRvGift().Value()) return;
  // The index counts from 0. With the default of 3, an index of 2 starts the lesson, while 1 and 3
  // don't.
  if (_needs->PlayerData.PlayerLevelIndex().Data().Value() + 1 != _tutorialReachPlayerLevelNumberToStart) return;
  _needs->Notifications.AddImmediateNotification(
      Make<StartGiftFTUENotification>(_needs->TutorialEvents, _needs->Tutorial, _needs->Shop));
}

Task<> GiftLesson::FreeGiftFTUESequence() {
  using enum TutorialRvGiftFeatureStepType;
  const Hold lesson = BeginLesson();
  const Hold inTheShop = AbandonWhenClosed(SceneConsts::Shop);
  co_await WaitForPlayerToOpenShopAndScrollToChestSection();
  // After the second tap the lesson's hold goes out of scope. That resets the step to 0 and lets
  // Handle return.
  for (const auto step : {TutorialClickOnRvGift, TutorialClickOnRvGiftConfirm}) {
    SetStep(step);
    ShowFingerAtLink();
    co_await AwaitTutorialButtonClickOrPurchase();
  }
}

Task<> GiftLesson::WaitForPlayerToOpenShopAndScrollToChestSection() {
  using enum TutorialRvGiftFeatureStepType;
  const auto shop = [this] { return _needs->Scenes.GetLoadedSceneController(SceneConsts::Shop); };
  SetStep(TutorialGoToShop);
  co_await DelaySeconds(0.5f, Token());
  ShowFingerAtLink();
  // Waits until the tab is active, because then its own scrolling has been requested, and this request replaces it.
  co_await WaitUntil([shop] { return shop() && shop()->IsActive(); }, Token());

  // Released when this method returns, so the player can tap again when the step for the gift
  // begins.
  const Hold input = TutorialHelper::BlockInputForAWhile();
  SetStep(TutorialScrollingToChestSection);
  // A cast to a reference throws std::bad_cast if the shop's controller is of another type.
  PurchasesUI& purchases = dynamic_cast<PurchasesUI&>(*shop());
  co_await purchases.MoveToShopSection(ShopSectionType::Chests);
  co_await DelaySeconds(purchases.ScrollSeconds(), Token());
}

}  // namespace client

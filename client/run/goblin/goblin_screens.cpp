/*
 * Runs the goblin's dialogs: its appearance, explanation, capture and the offer to chase it.
 * ShowGoblinScreen loads their scene, lets an errand open one or more of them and unloads the
 * scene again, even if the errand failed. Each dialog is a GoblinScreen that is used in the same
 * order: fill it, Ask for the answer, then Close. What a purchase has brought isn't returned; the
 * handler of the escaping state looks for a voucher afterwards.
 */
#include "client/run/goblin/goblin_screens.h"

#include "client/analytics/events/analytics_event.h"
#include "client/analytics/events/offers.h"
#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/screens/goblin.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/run/animation/animation_asset.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/order_book.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/worth.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/shop/bundles.h"
#include "engine/dto/game_dto.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/input_states.h"
#include "platform/async/answer.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

namespace SceneConsts {
constexpr SceneName GoblinScreens = "GoblinScreens";
}

using namespace platform;

std::vector<Weak<RewardItemDisplay>> GoblinScreen::ShowRewards(const engine::ConcreteRewards& rewards) const {
  // Needs the rewards container, which is optional, so this is only for screens that have one. The
  // tiles are returned for callers that want them to fly to their targets.
  return _needs->RewardTiles.CreateRewardItems(ToClientRewards(rewards, _needs->Resources), *_rewardsContainer);
}

Task<bool> GoblinScreen::Ask() {
  Answer<bool> answer;
  // Declared after the answer and so destroyed before it: the handlers refer to the answer and
  // must be gone first.
  DisposalList listening;
  if (_yesButton) _yesButton->Clicked.Add([&answer] { answer.Give(true); }).AddTo(listening);
  for (const Weak<Button>& button : _closeButtons)
    button->Clicked.Add([&answer] { answer.Give(false); }).AddTo(listening);
  // Not awaited, so a tap counts even while the screen is still fading in.
  _fader->Display().Forget();
  co_return co_await answer.Wait();
}

Task<> GoblinScreen::Close() {
  Animator& animator = *GetNode().Get<Animator>();
  // A screen with no waiting time skips the tap animation and goes straight on to closing.
  if (_waitTimeBeforeClose > 0) animator.SetTrigger("Tap");
  co_await DelaySeconds(_waitTimeBeforeClose, /*ignoreTimeScale=*/true);
  // The animator belongs to this node and mustn't be used once the screen is destroyed during the
  // delay.
  if (IsDestroyed()) throw ScopeClosed();
  animator.SetTrigger("Close");
  co_await _fader->HideAsync();
  if (IsDestroyed()) throw ScopeClosed();
}

void GoblinScreen::Describe(Description<GoblinScreen>& type) {
  // A screen without a yes button can only be closed, and then Ask always gives false.
  type.Members<&GoblinScreen::_fader, &GoblinScreen::_yesButton, &GoblinScreen::_closeButtons,
               &GoblinScreen::_rewardsContainer, &GoblinScreen::_waitTimeBeforeClose>()
      .Tagged(Optional{"_yesButton"})
      .Tagged(Optional{"_rewardsContainer"});
}

Task<> LootGoblinScreensController::ShowGoblinScreen(ScenesController& scenes,
                                                     std::function<Task<>(LootGoblinScreensController&)> errand) {
  const auto screens = co_await ShowSceneAs<LootGoblinScreensController>(scenes, SceneConsts::GoblinScreens);
  const Task<> done = errand(*screens);
  // Waits for the end without passing on a failure, so that the scene is unloaded first. The
  // second await below then throws what the errand threw. The errand is a parameter by value and
  // therefore outlives its own coroutine.
  co_await done.End();
  if (!screens->IsDestroyed()) co_await scenes.UnloadScene(SceneConsts::GoblinScreens);
  co_await done;
}

Task<> ShowGoblinExplanation(ScenesController& scenes) {
  return LootGoblinScreensController::ShowGoblinScreen(
      scenes, [](LootGoblinScreensController& screens) { return screens.OpenExplain(/*isFromFirstAppear=*/false); });
}

Task<> LootGoblinScreensController::OpenAppear() {
  co_await _appearScreen->Ask();
  co_await _appearScreen->Close();
}

Task<> LootGoblinScreensController::OpenExplain(bool isFromFirstAppear) {
  const Ref<const engine::InGameLootGoblinDTO> goblin = _needs->GameData.OptionalLootGoblinData().Value();
  const Ref<const SymbolInstance> symbol =
      goblin ? _needs->Stage.SpinContext.GetSymbol(goblin->LootGoblinInstanceId) : nullptr;
  // Checked before anything is shown: without the goblin or its symbol this is only logged, and
  // the caller goes on as if the screen had been closed.
  if (!symbol) co_return CrashlyticsBridge::LogException("Unable to explain the goblin, there is none in the run");
  // An unknown worth becomes 0, and for 0 the text is hidden, rather than promising nothing.
  const std::int32_t worth = WorthBeforeSpin(_needs->Contexts, symbol->Asset, /*isUpgraded=*/false).value_or(0);
  _givesText->SetParams(worth);
  _givesText->GetNode().SetActive(worth != 0);
  // Just one of the two close buttons is shown, depending on whether this follows the entrance or
  // was opened for information.
  _firstAppearCloseButton->SetActive(isFromFirstAppear);
  _infoPopupCloseButton->SetActive(!isFromFirstAppear);
  _explainScreen->ShowRewards(goblin->Rewards);
  co_await _explainScreen->Ask();
  co_await _explainScreen->Close();
}

Task<> LootGoblinScreensController::OpenCaptured(engine::ConcreteRewards rewards) {
  // Read before the first wait, so the number is that of the moment the screen opens.
  const auto spinsLeft = static_cast<std::int32_t>(_needs->GameData.RemainingSpins().Value());
  SafeSendAnalytics([&] { SendAnalytics(_needs->Analytics, GoblinCaughtEvent{spinsLeft}); });
  const std::vector<Weak<RewardItemDisplay>> tiles = _goblinCaughtScreen->ShowRewards(rewards);
  co_await _goblinCaughtScreen->Ask();
  // The flights all start together, and the wait lasts until the last one has ended.
  std::vector<Task<>> flights;
  for (const Weak<RewardItemDisplay>& tile : tiles)
    flights.push_back(tile->FlyToTarget({.HolderDuringFlight = GetNode()}));
  co_await WhenAll(std::move(flights));
  // Only now do the displayed currencies catch up with the data, so that they don't rise before
  // the tiles have arrived.
  _needs->PlayerData.HardCurrency().SyncVisualToData();
  _needs->PlayerData.SoftCurrency().SyncVisualToData();
  // A destroyed screen is no failure here: the rewards have been shown, and there is nothing left
  // to close.
  if (!IsDestroyed()) co_await _goblinCaughtScreen->Close();
}

Task<> LootGoblinScreensController::OpenPurchase(Ref<const engine::LootGoblinEscapingInputState> state) {
  StoreProduct product;
  try {
    // Fetched before anything is shown, since there is no offer without a price. On failure the
    // coroutine just ends, no voucher is added, and the escaping state's handler lets the goblin
    // go.
    product = co_await FetchProduct(state->ExtendStageBundleId);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
    co_return;
  }
  // The goblin may not be on the board; the offer is then made without the escape animation.
  if (const std::optional<AnimatedEntity> goblin = _needs->Stage.Find(state->LootGoblinInstanceId)) {
    co_await _goblinEscapingAnimation->Play({*goblin, {}, Make<AnimationContext>(_needs->Stage)});
  }
  if (IsDestroyed()) throw ScopeClosed();

  const auto exposure = Make<AnalyticsOffersExposurePrepare>(
      _needs->Analytics,
      AnalyticsOffersExposureEvent(AnalyticsOffersExposureSourceType::GoblinPurchaseSpinsScreen, product.Id));
  ShowOffer(*state, product);
  // The fields are filled in order, so the stage is judged after the answer but before the
  // purchase.
  GoblinPurchaseEvent outcome{.PurchaseRequested = co_await _purchaseSpinsScreen->Ask(),
                              .SpinPurchased = state->AmountOfSpinsToAdd,
                              .DidLoseGame = DidLoseGame()};
  if (outcome.PurchaseRequested) {
    // An empty result counts as a failed purchase. The exposure goes along with the order and is
    // disposed only after the outcome has been sent.
    outcome.PurchaseSuccess = (co_await _needs->Store.Purchase(MakeChaseOrder(product.Id), exposure)).has_value();
  }
  SafeSendAnalytics([&] { SendAnalytics(_needs->Analytics, outcome); });
  exposure->Dispose();
  co_await _purchaseSpinsScreen->Close();
  // After a purchase the goblin hasn't escaped yet. A refusal and a failed purchase both lead to
  // the screen that says it has.
  if (outcome.PurchaseSuccess) co_return;
  co_await _goblinEscapedScreen->Ask();
  co_await _goblinEscapedScreen->Close();
}

Task<StoreProduct> LootGoblinScreensController::FetchProduct(Guid bundleId) {
  const Ptr<const PremiumBundleAsset> asset = _needs->Resources.GetPremiumBundle(bundleId);
  const auto bundle = asset ? As<const engine::PremiumShopIAPBundleMetadata>(asset->Data()) : nullptr;
  // An unknown bundle and one that isn't of the in-app purchase kind end up here alike;
  // OpenPurchase catches it.
  if (!bundle) throw Exception("Unable to show goblin escape with bundle id: " + bundleId.ToString());
  const IAPManager::Product product = co_await _needs->Store.TryFetchProduct(bundle->StoreId);
  // A product without metadata is refused as well, because ShowOffer takes the price text from
  // there.
  if (!product || !product->Metadata) throw Exception("The store doesn't sell " + bundle->StoreId.Id);
  co_return *product;
}

void LootGoblinScreensController::ShowOffer(const engine::LootGoblinEscapingInputState& state,
                                            const StoreProduct& product) const {
  _spinsGainAmount->SetParams(state.AmountOfSpinsToAdd);
  _price->SetText(product.Metadata->PriceText);
  // The two are opposites, so the offer shows either the won or the lost variant.
  _enableWhenPlayerWonTheStage->SetActive(!DidLoseGame());
  _enableWhenPlayerLostTheStage->SetActive(DidLoseGame());
  _purchaseSpinsScreen->ShowRewards(state.Rewards);
}

bool LootGoblinScreensController::DidLoseGame() const {
  // Reaching the cost exactly is enough: 100 of 100 is won, 99 is lost. It compares the data
  // rather than the displayed values, so a balance that is still counting up makes no difference.
  return _needs->GameData.StageCurrency().Data().Value() < _needs->GameData.StageCost().Data().Value();
}

void LootGoblinScreensController::Describe(Description<LootGoblinScreensController>& type) {
  using Self = LootGoblinScreensController;
  type.Base<SceneController>()
      .Members<&Self::_appearScreen, &Self::_explainScreen, &Self::_purchaseSpinsScreen, &Self::_goblinEscapedScreen,
               &Self::_goblinCaughtScreen, &Self::_givesText, &Self::_firstAppearCloseButton,
               &Self::_infoPopupCloseButton, &Self::_spinsGainAmount, &Self::_price,
               &Self::_enableWhenPlayerWonTheStage, &Self::_enableWhenPlayerLostTheStage,
               &Self::_goblinEscapingAnimation>();
}

}  // namespace client

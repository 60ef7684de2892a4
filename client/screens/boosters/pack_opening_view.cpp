#include "client/screens/boosters/pack_opening_view.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/information/booster_tile.h"
#include "client/ui/motion/awaitable_animation.h"
#include "client/ui/tiles/entity_tile.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/device/input.h"
#include "platform/reactive/timing.h"
#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

// Without what it pays by itself: the choice was made by what the charm would add to all.
EntityUIOptionModel TileOf(const SymbolInstance& symbol, std::optional<Guid> booster) {
  const auto such = Make<SymbolInstance>(symbol.InstanceId, symbol.Counter, symbol.Asset, booster, symbol.IsUpgraded);
  return {.Entity = OptionalEntityInstance(such),
          .AdditionalParams = {.HideBaseValueText = true},
          .ShowInformationWhenClicked = false};
}

}  // namespace

void BoosterPackOpeningView::Describe(Description<BoosterPackOpeningView>& type) {
  using Self = BoosterPackOpeningView;
  type.Members<&Self::_boosterPackStateAnimator, &Self::_skipButton, &Self::_source, &Self::_title, &Self::_boosterIcon,
               &Self::_boosterText, &Self::_beforeBoosterSymbol, &Self::_postBoosterSymbol, &Self::_list,
               &Self::_boostedSymbol, &Self::_ceremony>();
}

void BoosterPackOpeningView::Inject(const SpinContext& spinContext, const VarnholdResourceProvider& resourceProvider) {
  _spinContext = spinContext;
  _resourceProvider = resourceProvider;
}

void BoosterPackOpeningView::HandleDataInternal() {
  _source->SetPicture(GetModel().Picture);
  _title->SetText(GetModel().Title);
}

void BoosterPackOpeningView::LetTapsThrough() {
  _letsTapsThrough = true;
  GetNode().Get<CanvasGroup>()->SetTakesTaps(false);
  for (const Weak<Node>& part : _ceremony) part->SetActive(false);
}

Task<> BoosterPackOpeningView::PlayEnterAnimation() {
  co_await SetStateAndWait(BoosterPackAnimationStateType::Entrance, /*canBeSkipped=*/true);
}

Task<> BoosterPackOpeningView::PlaySymbolSpinAnimation(engine::BoostedSymbol boosted, float pace) {
  using enum BoosterPackAnimationStateType;
  const Ref<const SymbolInstance> symbol = _spinContext->GetSymbol(boosted.InstanceId);
  if (!symbol) co_return CrashlyticsBridge::LogException("Symbol not found in spin context");

  co_await _beforeBoosterSymbol->SetData(TileOf(*symbol, {}), /*andActivate=*/!_beforeBoosterSymbol->IsActive());
  co_await _postBoosterSymbol->SetData(TileOf(*symbol, boosted.BoosterId),
                                       /*andActivate=*/!_postBoosterSymbol->IsActive());
  const EntityBoosterAsset& booster = *_resourceProvider->GetBooster(boosted.BoosterId);
  _boosterIcon->SetPicture(booster.Icon());
  _boosterText->Show(booster);

  _boosterPackStateAnimator->Animator().SetSpeed(pace);
  for (const auto phase : {SymbolsSpin, PostSpinSymbolPreview, BoostSymbol, PostBoost}) {
    if (!_isCutShort) co_await SetStateAndWait(phase, /*canBeSkipped=*/true);
  }
}

Task<> BoosterPackOpeningView::Conclude(const engine::BoostedSymbolList& boostedSymbols) {
  using enum BoosterPackAnimationStateType;
  _boosterPackStateAnimator->Animator().SetSpeed(1);
  if (_letsTapsThrough && _isCutShort) co_return;
  if (_letsTapsThrough || boostedSymbols.size() == 1) {
    co_return co_await SetStateAndWait(ShowSummary, /*canBeSkipped=*/true);
  }

  for (const engine::BoostedSymbol& boosted : boostedSymbols) {
    const Ref<const SymbolInstance> symbol = _spinContext->GetSymbol(boosted.InstanceId);
    if (!symbol) continue;
    const Node& row = _boostedSymbol.Instantiate(*_list);
    row.GetInChildren<EntityUIOptionController>(Inactive::Include)
        ->SetData(TileOf(*symbol, boosted.BoosterId), true)
        .Forget();
    row.GetInChildren<BoosterUiController>()->Show(_resourceProvider->GetBooster(boosted.BoosterId));
  }
  co_await SetStateAndWait(ListAll, /*canBeSkipped=*/false);
  const Subscription taps = _skipButton->Clicked.Add([this] { _hasSeenAll.Give(); });
  _skipButton->SetInteractable(true);
  co_await _hasSeenAll.Wait();
}

Task<> BoosterPackOpeningView::SetStateAndWait(BoosterPackAnimationStateType state, bool canBeSkipped) {
  CancellationSource skip;
  const auto cutShort = [&] {
    _isCutShort = true;
    skip.Cancel();
  };
  const Subscription taps = _skipButton->Clicked.Add(cutShort);
  const Subscription passing = EveryUpdate().Subscribe([&] {
    if (_letsTapsThrough && TheInput().PointerWentDown()) cutShort();
  });
  _skipButton->SetInteractable(canBeSkipped);
  _boosterPackStateAnimator->SetState(state);
  co_await GetAwaitableSkippableState(_boosterPackStateAnimator->Animator(), state, skip.Token());
}

}  // namespace client

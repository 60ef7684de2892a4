/*
 * Shows where the boosters come from and then plays the boost of each symbol through a fixed row
 * of animation states. Each waited state goes through `SetStateAndWait`, which sets the animator
 * and decides whether a tap may cut the state short. For each symbol the two tiles, the icon and
 * the text are filled before the first state starts, and an information popup closes the row.
 */
#include "client/screens/boosters/pack_opening_view.h"

#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/information/booster_tile.h"
#include "client/ui/motion/awaitable_animation.h"
#include "client/ui/tiles/entity_tile.h"
#include "client/ui/tiles/information_model.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

// Keeps the symbol's counter.
EntityUIOptionModel TileOf(const SymbolInstance& symbol, std::optional<Guid> booster) {
  // Builds a new instance rather than changing the shared one. With no booster it gives the tile
  // from before the boost, with one the tile from after it.
  const auto such = Make<SymbolInstance>(symbol.InstanceId, symbol.Counter, symbol.Asset, booster, symbol.IsUpgraded);
  return {.Entity = OptionalEntityInstance(such), .ShowInformationWhenClicked = false};
}

}  // namespace

void BoosterPackOpeningView::Describe(Description<BoosterPackOpeningView>& type) {
  using Self = BoosterPackOpeningView;
  type.Members<&Self::_boosterPackStateAnimator, &Self::_skipButton, &Self::_source, &Self::_title, &Self::_boosterIcon,
               &Self::_boosterText, &Self::_beforeBoosterSymbol, &Self::_postBoosterSymbol>();
}

void BoosterPackOpeningView::HandleDataInternal() {
  _source->SetPicture(GetModel().Picture);
  _title->SetText(GetModel().Title);
}

Task<> BoosterPackOpeningView::PlayEnterAnimation() {
  return SetStateAndWait(BoosterPackAnimationStateType::Entrance, /*canBeSkipped=*/true);
}

Task<> BoosterPackOpeningView::PlaySymbolSpinAnimation(engine::BoostedSymbol boosted) {
  using enum BoosterPackAnimationStateType;
  const Ref<const SymbolInstance> symbol = _needs->Spin.GetSymbol(boosted.InstanceId);
  // Ends just this symbol's animation, so the caller's loop goes on with the next one.
  if (!symbol) co_return CrashlyticsBridge::LogException("Symbol not found in spin context");

  // Activates a tile only if it is still inactive. From the second symbol on, the tiles are
  // normally active already and just get new data.
  co_await _beforeBoosterSymbol->SetData(TileOf(*symbol, {}), /*andActivate=*/!_beforeBoosterSymbol->IsActive());
  co_await _postBoosterSymbol->SetData(TileOf(*symbol, boosted.BoosterId),
                                       /*andActivate=*/!_postBoosterSymbol->IsActive());
  const EntityBoosterAsset& booster = *_needs->Resources.GetBooster(boosted.BoosterId);
  _boosterIcon->SetPicture(booster.Icon());
  _boosterText->Show(booster);

  co_await SetStateAndWait(SymbolsSpin, /*canBeSkipped=*/true);
  for (const auto phase : {PostSpinSymbolPreview, BoostSymbol, PostBoost}) co_await SetStateAndWait(phase, false);
  // Isn't waited for, so the popup opens right after the state is set.
  _boosterPackStateAnimator->SetState(ShowSummary);
  co_await ShowEntityInfoPopup(_needs->Scenes, _needs->Information.Create(TileOf(*symbol, boosted.BoosterId)));
}

Task<> BoosterPackOpeningView::SetStateAndWait(BoosterPackAnimationStateType state, bool canBeSkipped) {
  // Each call has its own source and subscription, so a tap during one state can't skip a later
  // one. Without permission to skip, the button is disabled and the state runs to its end.
  CancellationSource skip;
  const Subscription taps = _skipButton->Clicked.Add([&] { skip.Cancel(); });
  _skipButton->SetInteractable(canBeSkipped);
  _boosterPackStateAnimator->SetState(state);
  co_await GetAwaitableSkippableState(_boosterPackStateAnimator->Animator(), state, skip.Token());
}

}  // namespace client

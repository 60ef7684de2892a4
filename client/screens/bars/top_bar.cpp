#include "client/screens/bars/top_bar.h"

#include "client/integration/mirrors/player_data.h"
#include "client/ui/flights/targetable.h"
#include "client/ui/heroes/hero_xp_bar.h"
#include "client/ui/ordering/canvas_order.h"
#include "platform/scene/component_type.h"

namespace client {

namespace {
platform::ReadOnlyReactiveProperty<std::optional<engine::HeroType>> NoHero() {
  return platform::ReactiveProperty<std::optional<engine::HeroType>>();
}
}  // namespace

void TopBar::Describe(platform::Description<TopBar>& type) {
  type.Members<&TopBar::_gemDisplay, &TopBar::_coinsDisplay, &TopBar::_playerLevel, &TopBar::_heroXPBar,
               &TopBar::_heroBestStage, &TopBar::_tournament, &TopBar::_topBarSettingButton>();
}

void TopBar::Awake() {
  MergeWithoutReturnValue(_needs->TopBar.LastRequest(), _needs->PlayerData.PlayerLevelIndex().Visual(),
                          _gemDisplay->HasShowRequests(), _coinsDisplay->HasShowRequests())
      .Subscribe([this] { SyncTopBarItems(); })
      .AddTo(UntilDestroyed());
}

// Hides the pluses while a popup covers the tabs, because the shop would open behind it. Checks this only now and then,
// because it visits all graphics.
void TopBar::Update() {
  constexpr int FramesBetweenChecks = 10;
  if (++_frames % FramesBetweenChecks != 0) return;
  const bool leadsToShop = !AreTabsCovered();
  for (const auto& counter : {_gemDisplay, _coinsDisplay}) counter->GetNode().Get<TopBarItem>()->ShowPlus(leadsToShop);
}

void TopBar::SyncTopBarItems() {
  const auto request = _needs->TopBar.LastRequest().Value();
  // May be called while the scene is being destroyed, when a reward that flies to the bar releases its hold.
  if (!request || !_gemDisplay || !_coinsDisplay) return;
  if (request->TopBarHeroBestStageModel) _heroBestStage->SetData(*request->TopBarHeroBestStageModel);
  if (request->TopBarTournamentModel) _tournament->SetData(*request->TopBarTournamentModel);

  using enum TopBarItemType;
  const TopBarItems& items = request->TopBarItemTypes;
  const bool knowsCurrencies = _needs->PlayerData.PlayerLevelIndex().Data().Value() > 0;
  const auto showCurrency = [&](Targetable& counter, TopBarItemType item) {
    counter.GetNode().SetActive((knowsCurrencies && items.contains(item)) || counter.HasShowRequests().Value());
  };
  showCurrency(*_gemDisplay, Gem);
  showCurrency(*_coinsDisplay, Coins);
  _playerLevel->SetActive(items.contains(PlayerLevel));
  // The bar for a hero's experience hides itself if there is no hero.
  _heroXPBar->Follow(
      items.contains(HeroLevel) && request->TopBarHeroExpModel ? request->TopBarHeroExpModel->SelectedHero : NoHero());
  _heroBestStage->GetNode().SetActive(items.contains(HeroBestStage));
  _tournament->GetNode().SetActive(items.contains(Tournament));
  _topBarSettingButton->SetActive(request->ShowSettings);
}

}  // namespace client

#include "client/screens/bars/top_bar_widgets.h"

#include <algorithm>

#include "client/analytics/events/offers_exposure.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/ordering/canvas_order.h"
#include "client/ui/text/text.h"
#include "client/utils/time/time_texts.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/label.h"

namespace client {

using platform::Description;

// ---- A currency

void TopBarItem::Describe(Description<TopBarItem>& type) {
  type.Members<&TopBarItem::_shopSectionType, &TopBarItem::_amount, &TopBarItem::_plusButton>();
}

void TopBarItem::OnEnable() {
  auto& currency =
      _shopSectionType == ShopSectionType::Gems ? _needs->PlayerData.HardCurrency() : _needs->PlayerData.SoftCurrency();
  Show(currency.Visual().Value());
  currency.Visual().Skip(1).Subscribe([this](std::int64_t amount) { CountTo(amount); }).AddTo(UntilDisabled());

  _plusButton->Clicked
      .Add([this] {
        if (AreTabsCovered()) return;
        ShowShopAndCloseNavBarScenes(_needs->Scenes, AnalyticsOffersExposureSourceType::TopBar, _shopSectionType)
            .Forget();
      })
      .AddTo(UntilDisabled());
}

void TopBarItem::ShowPlus(bool isShown) const { _plusButton->GetNode().SetActive(isShown); }

void TopBarItem::CountTo(std::int64_t amount) {
  constexpr float seconds = 0.4f;
  _counting.Kill();
  _counting = platform::TweenValue(_shown, amount, seconds, [this](std::int64_t counted) { Show(counted); })
                  .SetClock(platform::Clock::Real)
                  .SetTarget(*this);
}

void TopBarItem::Show(std::int64_t amount) {
  _shown = amount;
  _amount->SetParams(amount);
}

// ---- The player's level

void TopBarPlayerLevelView::Describe(Description<TopBarPlayerLevelView>& type) {
  type.Members<&TopBarPlayerLevelView::_level, &TopBarPlayerLevelView::_fillArea,
               &TopBarPlayerLevelView::_heroExperience, &TopBarPlayerLevelView::_infoButton>();
}

void TopBarPlayerLevelView::Inject(const Needs& needs) {
  _needs = needs;
  _map = FindTab(_needs->Tabs, NavigationButtonType::PlayerProgressionMap);
}

void TopBarPlayerLevelView::OnEnable() {
  MergeWithoutReturnValue(_needs->PlayerData.PlayerExperience().Visual(),
                          _needs->PlayerData.PlayerLevelIndex().Visual(),
                          _needs->PlayerData.PlayerExperienceToLevelUp().Visual())
      .Subscribe([this] { Show(); })
      .AddTo(UntilDisabled());
  _infoButton->SetInteractable(static_cast<bool>(_map));
  _infoButton->Clicked.Add([this] { OpenMap(); }).AddTo(UntilDisabled());
}

void TopBarPlayerLevelView::Show() {
  const std::int64_t experience = _needs->PlayerData.PlayerExperience().Visual().Value();
  const std::int64_t target = _needs->PlayerData.PlayerExperienceToLevelUp().Visual().Value();
  _fillArea->SetValue(static_cast<float>(experience) / static_cast<float>(target == 0 ? 1 : target));
  _heroExperience->SetParams(experience, target);
  _level->SetText(std::to_string(_needs->PlayerData.PlayerLevelIndex().Visual().Value() + 1));
}

void TopBarPlayerLevelView::OpenMap() {
  if (!AreTabsCovered() && !_needs->Scenes.OpenedScenesIndex().Contains(_map->Scene())) _map->Show().Forget();
}

// ---- A hero's best stage

void TopBarHeroBestStageView::Describe(Description<TopBarHeroBestStageView>& type) {
  type.Members<&TopBarHeroBestStageView::_heroIcon, &TopBarHeroBestStageView::_bestStageText>();
}

void TopBarHeroBestStageView::SetData(const TopBarHeroBestStageModel& model) {
  _selection =
      model.SelectedHero.Subscribe([self = platform::Weak<TopBarHeroBestStageView>(this)](engine::HeroType hero) {
        if (self) self->ShowHero(hero);
      });
}

void TopBarHeroBestStageView::ShowHero(engine::HeroType hero) {
  HeroVisualModel& model = *_needs->Heroes.HeroVisualModels().At(hero);
  _heroIcon->SetPicture(model.HeroAsset.Sprite());
  _stage = model.LastUnlockedStage().Visual().Subscribe([text = _bestStageText](std::optional<std::int32_t> stage) {
    if (text) text->SetParams(stage.value_or(0));
  });
}

// ---- The tournament

void TopBarTournamentView::Describe(Description<TopBarTournamentView>& type) {
  type.Members<&TopBarTournamentView::_highestScoreText, &TopBarTournamentView::_tournamentRemainingTimeText>();
}

void TopBarTournamentView::SetData(const TopBarTournamentModel& model) {
  _countdowns =
      _needs->Tournament.TournamentOfflineData().Subscribe([this](const TournamentContext::Countdown& countdown) {
        _score = countdown->Score().Subscribe([text = _highestScoreText](std::int64_t score) {
          if (text) text->SetParams(score);
        });
      });
  _time = model.RemainingTime.Subscribe([text = _tournamentRemainingTimeText](std::int32_t seconds) {
    if (text) text->SetText(GetTimeSpanString(platform::TimeSpan::FromSeconds(std::max(seconds, 0))));
  });
}

}  // namespace client

#include "client/screens/bars/navigation_button.h"

#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/screens/bars/tab_statuses.h"
#include "client/state/bars/nav_bar_context.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

void NavigationButton::Describe(platform::Description<NavigationButton>& type) {
  type.Member<&NavigationButton::_type>("_type")
      .Member<&NavigationButton::_button>("_button")
      .Member<&NavigationButton::_stateAnimator>("_stateAnimator")
      .Member<&NavigationButton::_notificationContainer>("_notificationContainer")
      .Member<&NavigationButton::_notificationCounterText>("_notificationCounterText")
      .Member<&NavigationButton::_heroPimple>("_heroPimple")
      .Member<&NavigationButton::_heroPimpleImage>("_heroPimpleImage");
}

void NavigationButton::Inject(TabStatuses& statuses, NavigationTabs tabs, GameDataController& gameData,
                              NavBarContext& navBar, VarnholdResourceProvider& resourceProvider) {
  _statuses = statuses;
  _hasScreen = static_cast<bool>(FindTab(tabs, _type));
  _gameData = gameData;
  _navBar = navBar;
  _resourceProvider = resourceProvider;
}

const platform::Event<>& NavigationButton::Clicked() const { return _button->Clicked; }

void NavigationButton::Awake() {
  using platform::CombineLatest;
  const TabStatus status = _statuses->Of(_type);
  const auto isUnlocked = status.IsUnlocked.Select([this](bool isReached) { return isReached && _hasScreen; });

  CombineLatest([](bool unlocked, bool inTutorial, bool blocked,
                   bool selected) { return std::pair(unlocked && !inTutorial && !blocked, selected); },
                isUnlocked, _gameData->IsInTutorial(), _navBar->BlockNavBarState(), _isSelected)
      .Subscribe([this](const std::pair<bool, bool>& state) { OnProgressChange(state.first, state.second); })
      .AddTo(UntilDestroyed());

  const auto showsBadge =
      CombineLatest([](bool unlocked, bool selected) { return unlocked && !selected; }, isUnlocked, _isSelected);
  const auto orNone = []<class T>(bool shows, const T& badge) { return shows ? badge : T(); };
  CombineLatest(orNone, showsBadge, status.Count)
      .Subscribe([this](auto count) { ShowCount(count); })
      .AddTo(UntilDestroyed());
  CombineLatest(orNone, showsBadge, status.Hero)
      .Subscribe([this](auto hero) { ShowHero(hero); })
      .AddTo(UntilDestroyed());
}

void NavigationButton::OnProgressChange(bool isOpen, bool isSelected) {
  using enum LockedFeature;
  _stateAnimator->SetState(!isOpen ? Locked : isSelected ? Selected : Unlocked);
}

void NavigationButton::ShowCount(std::int32_t count) {
  _notificationContainer->SetActive(count > 0);
  _notificationCounterText->SetText(std::to_string(count));
}

void NavigationButton::ShowHero(std::optional<engine::HeroType> hero) {
  _heroPimple->SetActive(hero.has_value());
  if (hero) _heroPimpleImage->SetPicture(_resourceProvider->GetHero(*hero).Sprite());
}

}  // namespace client

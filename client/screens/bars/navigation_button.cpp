/*
 * Decides whether a tab is visible, locked or badged. Awake joins the tab's status with the
 * tutorial, the blocking of the bar, the selection and the delay of level-ups, and sends the
 * results to OnProgressChange, ShowCount and ShowHero. The bar sets the selection from outside,
 * and it affects both the animator and the badges. Inject has to run before Awake, which reads the
 * needs and _hasScreen.
 */
#include "client/screens/bars/navigation_button.h"

#include "client/contracts/run/run_notifications.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/screens/bars/tab_statuses.h"
#include "client/state/bars/nav_bar_context.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

void NavigationButton::Describe(platform::Description<NavigationButton>& type) {
  type.Members<&NavigationButton::_type, &NavigationButton::_button, &NavigationButton::_stateAnimator,
               &NavigationButton::_notificationContainer, &NavigationButton::_notificationCounterText,
               &NavigationButton::_heroPimple, &NavigationButton::_heroPimpleImage>();
}

void NavigationButton::Inject(const Needs& needs) {
  _needs = needs;
  // _type must already be filled in here. A tab without a screen counts as locked whatever the
  // player's progress.
  _hasScreen = static_cast<bool>(FindTab(_needs->Tabs, _type));
}

const platform::Event<>& NavigationButton::Clicked() const { return _button->Clicked; }

void NavigationButton::Awake() {
  using platform::CombineLatest;
  const TabStatus status = _needs->Statuses.Of(_type);
  status.IsUnlocked.Subscribe([this](bool isReached) { _isUnlocked.Set(isReached && _hasScreen); })
      .AddTo(UntilDestroyed());

  // Passes false so that a tab which is already unlocked appears at once, even during a delay.
  // This also moves the remembered state away from Locked, so the delay can't hide the tab
  // afterwards.
  OnProgressChange(/*isLevelUpDelayed=*/false);
  MergeWithoutReturnValue(_isUnlocked, _needs->GameData.IsInTutorial(), _needs->NavBar.BlockNavBarState(), _isSelected,
                          _needs->LevelUps.IsDelayingDisplay())
      .Subscribe([this] { OnProgressChange(_needs->LevelUps.IsDelayingDisplay().Value()); })
      .AddTo(UntilDestroyed());

  const auto showsBadge =
      CombineLatest([](bool unlocked, bool selected) { return unlocked && !selected; }, _isUnlocked, _isSelected);
  // A hidden badge gets the default value, which is 0 for the count and no hero for the picture. A
  // count of 3 on a selected tab thus arrives as 0 and switches the container off.
  const auto orNone = []<class T>(bool shows, const T& badge) { return shows ? badge : T(); };
  CombineLatest(orNone, showsBadge, status.Count)
      .Subscribe([this](auto count) { ShowCount(count); })
      .AddTo(UntilDestroyed());
  CombineLatest(orNone, showsBadge, status.Hero)
      .Subscribe([this](auto hero) { ShowHero(hero); })
      .AddTo(UntilDestroyed());
}

void NavigationButton::OnProgressChange(bool isLevelUpDelayed) {
  using enum LockedFeature;
  // If a new level has unlocked the tab, it appears only when that level is celebrated.
  const bool isThere = _isUnlocked.Value() && (!isLevelUpDelayed || _lastLockedFeatureState != Locked);
  GetNode().SetActive(isThere);
  // Returns before the remembered state changes. A tab unlocked during a delay therefore stays
  // Locked and hidden, appears when the delay ends, and remains visible in the next delay because
  // it is remembered as Unlocked.
  if (!isThere) return _stateAnimator->SetState(Locked);
  // Remembers the state without regard to blocking, so a tab first shown during the tutorial still
  // counts as shown.
  _lastLockedFeatureState = _isSelected.Value() ? Selected : Unlocked;
  // Skips the animation of the padlock if the player has opened the tab already.
  if (_isSelected.Value()) _stateAnimator->Animator().SetBool("IsFirstTimeUnlocked", false);
  const bool isBlocked = _needs->GameData.IsInTutorial().Value() || _needs->NavBar.BlockNavBarState().Value();
  // A blocked tab looks locked but its node stays active, unlike a tab that isn't unlocked yet.
  _stateAnimator->SetState(isBlocked ? Locked : _lastLockedFeatureState);
}

void NavigationButton::ShowCount(std::int32_t count) {
  _notificationContainer->SetActive(count > 0);
  _notificationCounterText->SetText(std::to_string(count));
}

void NavigationButton::ShowHero(std::optional<engine::HeroType> hero) {
  _heroPimple->SetActive(hero.has_value());
  // Without a hero the old picture stays in place, hidden along with its node.
  if (hero) _heroPimpleImage->SetPicture(_needs->Resources.GetHero(*hero).Sprite());
}

}  // namespace client

/*
 * Provides the buttons that open the piggy bank's popup, and the step that opens it unasked.
 * PiggyBankButton::Awake links the click, the remaining time and the collected amount to the view,
 * and both subclasses call it before adding their own subscriptions. They differ in visibility:
 * the shop tile decides once, while the lobby item follows the remaining time. The popup step goes
 * through a waiting notification, which it removes before it shows the popup.
 */
#include "client/screens/piggy_bank/entrances.h"

#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/notifications.h"
#include "client/ui/text/text.h"
#include "client/utils/time/time_texts.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

void PiggyBankButton::Describe(platform::Description<PiggyBankButton>& type) {
  using Self = PiggyBankButton;
  type.Members<&Self::_button, &Self::_animatorState, &Self::_timeLeftText, &Self::_lastChangeArea>();
}

void PiggyBankButton::Inject(const Needs& needs) {
  _needs = needs;
  _configuration = PiggyBankClientConfiguration::Load();
}

// The subscriptions last until the component is destroyed. The click handler doesn't wait for the
// popup to close.
void PiggyBankButton::Awake() {
  _button->Clicked.Add([this] { ShowPiggyBankPopup(_needs->Scenes).Forget(); }).AddTo(UntilDestroyed());
  _needs->PiggyBank.PiggyBankTimeLeft()
      .Subscribe([this](std::optional<platform::TimeSpan> left) { ShowTimeLeft(left); })
      .AddTo(UntilDestroyed());
  _needs->PiggyBank.PiggyBankCollectedCurrency()
      .Subscribe([this](std::int32_t collected) { ShowCollected(collected); })
      .AddTo(UntilDestroyed());
}

void PiggyBankButton::ShowTimeLeft(std::optional<platform::TimeSpan> left) const {
  // Without a remaining time the area is hidden and the text is empty. The comparison is strict:
  // if LastChangeTime were one hour, exactly one hour left would not yet show the area.
  _lastChangeArea->SetActive(left && *left < _configuration->LastChangeTime);
  _timeLeftText->SetText(left ? GetTimeSpanString(*left) : "");
}

void PiggyBankButton::ShowCollected(std::int32_t collected) const {
  // The limit is read anew for each change, so the state fits the limit that is valid at that
  // moment.
  const std::int32_t limit = _needs->PiggyBank.PiggyBankMaxCollectableCurrency();
  _animatorState->SetState(_configuration->GetStateAccordingToCollectedCurrency(collected, limit));
}

void PiggyBankShopItem::Describe(platform::Description<PiggyBankShopItem>& type) {
  type.Base<PiggyBankButton>().Members<&PiggyBankShopItem::_collectedText>();
}

void PiggyBankShopItem::Awake() {
  PiggyBankButton::Awake();
  PiggyBank()
      .PiggyBankCollectedCurrency()
      .Subscribe(
          [this](std::int32_t gems) { _collectedText->SetParams(gems, PiggyBank().PiggyBankMaxCollectableCurrency()); })
      .AddTo(UntilDestroyed());
  // Reads the value once instead of subscribing, so an expiry while the shop is open doesn't
  // remove the tile.
  GetNode().SetActive(PiggyBank().PiggyBankTimeLeft().Value().has_value());
}

// The subscription is tied to the component's destruction and not to its visibility, so a hidden
// item can appear again when a new time arrives.
void PiggyBankLobbyFloatingItem::Awake() {
  PiggyBankButton::Awake();
  PiggyBank()
      .PiggyBankTimeLeft()
      .Subscribe([this](std::optional<platform::TimeSpan> left) { GetNode().SetActive(left.has_value()); })
      .AddTo(UntilDestroyed());
}

platform::Task<> PiggyBankAutoPopupCoordinatorHandler::TryShow(PopupMoment) {
  // Adds the notification if it isn't there yet. The lobby may have added it before.
  PiggyBankLoginAutoShowNotification::AddIfNeeded(_needs.Notifications, _needs.PiggyBank);
  const auto& waiting = _needs.Notifications.Notifications();
  const auto due = std::ranges::find_if(waiting, [](const auto& notification) {
    return platform::Is<PiggyBankLoginAutoShowNotification>(*notification);
  });
  if (due == waiting.end()) co_return;
  // Removed before the popup opens, so that a later call doesn't find the same notification and
  // show the popup again. The iterator isn't used after this.
  _needs.Notifications.RemoveNotification(*due);
  co_await ShowPiggyBankPopup(_needs.Scenes);
}

}  // namespace client

#include "client/state/quests/consecutive_login_context.h"

#include <fmt/core.h>

#include "client/contracts/screens/consecutive_login.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/utils/data/json_pref_fields.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/dto/player_dto.h"
#include "engine/logic/modifiers/bonuses.h"
#include "engine/logic/modifiers/rules/run_rules.h"
#include "platform/core/description.h"
#include "platform/core/log.h"

namespace client {
namespace {

constexpr std::int32_t HighestLoginIndexToShow = 4;

}  // namespace

platform::Task<bool> ConsecutiveLoginPopupImmediateNotification::Handle(ScenesController& scenesController,
                                                                        InputState) {
  co_await ShowConsecutiveLoginPopUp(scenesController);
  co_return true;
}

void ConsecutiveLoginContext::OnNewPlayer(const engine::PlayerDTO& player) {
  const bool wasUnlocked = _isFeatureUnlocked.Value();
  const auto& logins = player.ConsecutiveLogins;
  _isFeatureUnlocked.Set(logins.has_value());
  if (!logins) return;

  const std::int32_t streak = logins->ConsecutiveLogins;
  _loginIndex.Set(streak);
  // Counts to the end of today, and not from the last login, because that may be older until the next spin.
  const platform::DateTime today = _needs.Clock.GetCurrentUtcDateTime().Date();
  _timer.Dispose();
  _timer = Timer::StartNewTimer(_needs.Clock.GetRemainingSeconds(today.AddDays(1)),
                                [this](std::int32_t seconds) { _nextLoginRewardInSeconds.Set(seconds); });

  StructPlayerPrefField<std::int32_t> lastLoginIndex(OfPlayer("LastLoginIndexKey"), [] { return -1; });
  if (lastLoginIndex.Value() == streak) return;
  if (!wasUnlocked && streak <= HighestLoginIndexToShow) QueuePopup();
  lastLoginIndex.Set(streak);
}

void ConsecutiveLoginContext::QueuePopup() {
  for (const auto& waiting : _needs.Notifications.ImmediateNotifications()) {
    if (platform::Is<ConsecutiveLoginPopupImmediateNotification>(*waiting)) return;
  }
  _needs.Notifications.AddImmediateNotification(platform::Make<ConsecutiveLoginPopupImmediateNotification>());
}

template <class TModifier>
platform::Ref<const TModifier> ConsecutiveLoginContext::FindActiveModifier() const {
  const auto& config = *_needs.Resources.GetGameConfig().Data().ConsecutiveLogInModifiersConfig;
  for (const auto& [id, modifier] : config.GetActiveModifiers(_loginIndex.Value())) {
    if (const auto found = modifier.template As<const TModifier>()) return found;
  }
  return nullptr;
}

bool ConsecutiveLoginContext::IsEffectActive(ConsecutiveLoginEffectType type) const {
  using enum ConsecutiveLoginEffectType;
  switch (type) {
    case MidRunShopDiscount:
      return static_cast<bool>(FindActiveModifier<engine::DiscountInGameShopGameModifer>());
    case ExpBonusInStageComplete:
    case ExpBonusInPermaItem:
      return static_cast<bool>(FindActiveModifier<engine::IncreaseXpGameModifier>());
    case SpecialPick:
      return static_cast<bool>(FindActiveModifier<engine::OnStageStartedModifier>());
    case SeasonPassMultiplier:
      return static_cast<bool>(FindActiveModifier<engine::SeasonPassCurrencyModifier>());
  }
  throw platform::ArgumentException("There is no such effect", "type");
}

std::optional<float> ConsecutiveLoginContext::GetActiveEffect(ClientRewardType clientRewardType) const {
  if (clientRewardType != ClientRewardType::SeasonPassCurrency) {
    platform::Log::Warning(fmt::format("Not implemented check for {0} for GetActiveEffect from consecutive modifiers",
                                       platform::ToString(clientRewardType)));
    return std::nullopt;
  }
  const auto modifier = FindActiveModifier<engine::SeasonPassCurrencyModifier>();
  return modifier ? std::optional(modifier->CurrencyMultiplier) : std::nullopt;
}

}  // namespace client

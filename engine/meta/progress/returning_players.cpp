/*
 * Keeps two records on the player in step with the signals that arrive: the streak of login days
 * and the start day of the retention milestones. Each is created only once its feature is open,
 * and later calls adjust what exists. The streak is updated first, because its count decides which
 * modifiers the current run should have.
 */
#include "engine/meta/progress/returning_players.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

namespace {

// If the clock was turned back, only the date changes.
void UpdateConsecutiveLogins(PlayerConsecutiveLogins& streak, platform::DateTime today) {
  // With a last login on 10 May, 11 May adds one, 12 May resets the count to 0, and a second call
  // on 10 May changes nothing.
  const platform::DateTime nextDay = streak.LastLoginUtcDate.Date().AddDays(1);
  if (nextDay == today) ++streak.ConsecutiveLogins;
  if (nextDay < today) streak.ConsecutiveLogins = 0;
  streak.LastLoginUtcDate = today;
}

// Compares by id, so modifiers that stay earned are not registered twice when this runs again at
// the next spin.
void TrySyncModifiers(const IGameContext& context,
                      const platform::OrderedMap<platform::Guid, platform::Ref<const IGameModifier>>& earned) {
  Game& game = *context.Game();
  auto& applied = game.InGameConsecutiveLoginData.ActiveConsecutiveLoginModifiers;
  for (const platform::Guid id : applied) {
    if (earned.Contains(id)) continue;
    game.ActiveModifiers.UnRegisterModifier(context, id);
    applied.Remove(id);
  }
  for (const auto& [id, modifier] : earned) {
    if (applied.Add(id)) game.ActiveModifiers.RegisterModifier(context, modifier);
  }
}

}  // namespace

void ConsecutiveLoginsService::TrySyncInGameModifiers(const IGameContext& context) {
  const ConsecutiveLogInModifiersConfig& config = *_content.GameConfig().ConsecutiveLogInModifiersConfig;
  auto& streak = context.Player()->ConsecutiveLogins;
  if (!streak) {
    if (!config.IsFeatureEnabled(_lockers, *context.Player())) return;
    streak = PlayerConsecutiveLogins::Create(_time);
  }
  UpdateConsecutiveLogins(*streak, _time.GetCurrentUtcDateTime().Date());
  // The count also advances between runs; only the modifiers need a game.
  if (context.Game()) TrySyncModifiers(context, config.GetActiveModifiers(streak->ConsecutiveLogins));
}

void RetentionMilestonesService::UnlockRetentionMilestones(const IContext& context) {
  Player& player = *context.Player();
  if (auto& milestones = player.RetentionMilestonesData) {
    // The device's clock may have been wrong and ahead on that day.
    if (const auto startOfFuture = _time.StartOfFuture())
      milestones->ActivatedAtUtc = std::min(milestones->ActivatedAtUtc, startOfFuture->Date());
    // The locker is not asked again, so a start day once stored stays even if the locker closes.
    return;
  }
  if (_lockers.IsUnlocked(_content.GameConfig().RetentionMilestonesConfig->ContentLocker, player)) {
    player.RetentionMilestonesData = PlayerRetentionMilestonesData::Create(_time);
  }
}

}  // namespace engine

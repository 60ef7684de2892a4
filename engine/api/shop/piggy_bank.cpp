/*
 * Opens, fills, sells and closes the player's piggy bank. Each handled command closes a bank whose
 * time is over and opens a new one when the pause has passed. Completed stages only add to a sum
 * in the run. One date, ExpirationTimeUtc, serves both as the end of the open bank and as the
 * start of the pause.
 */
#include "engine/api/shop/piggy_bank.h"

#include "engine/api/command_utils.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/foundations/math_utils.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

platform::Ref<BuyPiggyBankResponse> PiggyBankController::BuyPiggyBank(Player& player, const BaseRequest&) {
  PlayerPiggyBankData& bank = player.PremiumShopData.PiggyBank;
  if (!bank.PiggyBankInstance) {
    return Refusal<BuyPiggyBankResponse>(_debug, "tried to buy piggy bank while piggy bank is null");
  }
  const auto response = platform::Make<BuyPiggyBankResponse>();
  response->HardCurrencyGiven = bank.PiggyBankInstance->CurrentAmount;
  player.Resources.TryToAdd(MetaGameResourceType::HardCurrency, response->HardCurrencyGiven);
  bank.PiggyBankInstance.reset();
  // The pause counts from this date, so after a purchase it starts now and not at the planned end.
  bank.ExpirationTimeUtc = _time.GetCurrentUtcDateTime();
  return response;
}

void PiggyBankController::OnSignalReceived(const CommandHandledSignal& signal) {
  Player& player = *signal.Context.Player();
  PlayerPiggyBankData& bank = player.PremiumShopData.PiggyBank;
  const PiggyBankConfig& config = *_content.GameConfig().PiggyBankConfig;
  const platform::DateTime now = _time.GetCurrentUtcDateTime();
  if (bank.ExpirationTimeUtc <= now) bank.PiggyBankInstance.reset();

  // While a bank is open its end lies ahead, so this also keeps it from being replaced. With an
  // end at 12:00 and a pause of 2 hours, nothing opens at 13:00, but a command at 14:00 opens the
  // next one.
  if (bank.ExpirationTimeUtc + config.CoolDown > now || !_lockers.IsUnlocked(config.ContentLocker, player)) return;
  bank.PiggyBankInstance = {config.StartingValue};
  bank.ExpirationTimeUtc = now + config.ExpirationTime;
}

void PiggyBankController::OnSignalReceived(const StageCompletedSignal& signal) {
  Game& game = *signal.Context.Game();
  if (!signal.Context.Player()->PremiumShopData.PiggyBank.PiggyBankInstance) return;
  if (!game.IsStandardGame(_content) || game.WorldData.IsEndlessMode) return;

  const PiggyBankConfig& config = *_content.GameConfig().PiggyBankConfig;
  const auto amount = static_cast<float>(config.EndOfStageRewardAmount->Get(signal.Context));
  // The fraction is cut off at each stage, not once per run: 5 gems times 1.5 is 7.5 and adds 7,
  // so two such stages add 14, not 15.
  game.GameSessionData.PiggyBankCurrencyAwarded +=
      CutToWhole<std::int32_t>(amount * config.RewardMultiplierForCompletedWorlds);
}

Reply<BuyPiggyBankResponse> GameApi::BuyPiggyBankRequest(BreakPiggyBankRequest request) {
  return NonGameCommandWrapper(_gameContainer, std::move(request), &PiggyBankController::BuyPiggyBank,
                               SyncRemotely::Yes);
}

}  // namespace engine

/*
 * Turns the differences between two answers of the engine into analytics events. A scope handler
 * remembers the last player and run when it is created. Both of its public methods lead to Check,
 * which builds a Comparison and runs it inside SafeSendAnalytics. The Comparison fills the common
 * values once, and Send copies them for each event and adds the product, the direction and the
 * amounts. The handler has to be created before LastPlayerDto is replaced by the new answer, or
 * there is no difference left to find.
 */
#include "client/integration/mirrors/data_movement.h"

#include <cstdlib>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/season_medals.h"
#include "client/utils/extensions/value_extensions.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/game_config.h"
#include "engine/config/rewards/reward_booster.h"
#include "engine/dto/player_dto.h"

namespace client {
namespace {

using MovedProduct = AnalyticPlayerDataMovementProductType;
using MovementSource = AnalyticPlayerDataMovementSourceType;
using AmountsById = platform::OrderedMap<platform::Guid, std::int64_t>;

std::int64_t GemsOf(const engine::PlayerDTO& player) {
  return player.Resources.Resources.At(engine::MetaGameResourceType::HardCurrency);
}

std::int64_t CoinsOf(const engine::PlayerDTO& player) {
  return player.Resources.Resources.At(engine::MetaGameResourceType::SoftCurrency);
}

std::int64_t MedalsOf(const engine::PlayerDTO& player) {
  return player.SeasonPass ? GetFullMedalsCount(*player.SeasonPass) : 0;
}

// Keyed by type, so that the relics of two answers can be matched whatever their order.
AmountsById ReplicasOf(const engine::PlayerDTO& player) {
  AmountsById replicas;
  for (const auto& relic : player.MetaEquipmentDto.EquipmentInstances) replicas.Set(relic.TypeId, relic.ReplicasAmount);
  return replicas;
}

// A missing id counts as 0. Something seen for the first time is thus a gain of its full amount,
// and a chest type that has vanished is a loss.
std::int64_t AmountOrZero(const AmountsById& amounts, const platform::Guid& id) {
  const std::int64_t* const amount = amounts.Find(id);
  return amount ? *amount : 0;
}

}  // namespace

// Compares an answer with the one before it. The events of one comparison have most values in common.
class AnalyticDataMovementScopeHandler::Comparison {
 public:
  // The movement's id is made once here, so all events of one comparison share it. The balances
  // are those after the request, also in events about other products. The level is the index plus
  // one: index 0 is sent as level 1.
  Comparison(const AnalyticDataMovementScopeHandler& scope, const engine::PlayerDTO& after, Game game,
             const Tag& additionalInfo, const Tag& additionalInfoGuid)
      : _movements(scope._movements),
        _before(scope._oldPlayerDto),
        _after(after),
        _common{.MovementId = GetLongHashCode(platform::Guid::New()),
                .SourceTypeName = scope._sourceType,
                .AdditionalInfo = additionalInfo.value_or(""),
                .AdditionalInfoGuid = additionalInfoGuid.value_or(""),
                .HardCurrencyBalance = GemsOf(after),
                .SoftCurrencyBalance = CoinsOf(after),
                .PlayerLevel = after.Progress.PlayerXpData.LevelIndex + 1,
                .Hero = static_cast<std::int64_t>(after.SelectedHero)} {
    // Without a run, the world and the stage keep the event's defaults and no stage counts as
    // completed.
    if (!game) return;
    // -1 stands for a world that has no index for this hero.
    _common.WorldIndex = GetHeroWorldIndex(Content(), game->WorldId, after.SelectedHero).value_or(-1);
    _common.Stage = game->GameSessionData.StagesCompleted;
    // Going from 3 completed stages to 4 sets this. It stays false if there was no run before.
    _completesStage = scope._oldGameDto && scope._oldGameDto->GameSessionData.StagesCompleted < _common.Stage;
  }

  void CheckPlayer() {
    CheckAndSendMovement(MovedProduct::HardCurrency, GemsOf(*_before), GemsOf(_after));
    CheckAndSendMovement(MovedProduct::SoftCurrency, CoinsOf(*_before), CoinsOf(_after));
    CheckAndSendMovement(MovedProduct::SeasonPassCurrency, MedalsOf(*_before), MedalsOf(_after));
    // Both answers are judged at the same moment. A boost that has merely run out since the last
    // answer is 0 on both sides and sends nothing, and neither does extending one that is still
    // running.
    const platform::DateTime now = _movements._needs->Clock.GetCurrentUtcDateTime();
    CheckAndSendMovement(MovedProduct::Booster, BoosterOf(*_before, now), BoosterOf(_after, now));
    // A sync ends here, so it sends no relics, no chests and no experience event.
    if (IsSync()) return;
    CheckRelics();
    CheckChests();
    // Always sent, because reports count requests by this event. Its amounts mean nothing.
    Send(MovedProduct::Experience, 0, 0, {}, {});
  }

  void CheckAndSendMovement(MovedProduct product, std::int64_t before, std::int64_t after) {
    if (before == after) return;
    // A sync should only fetch what is already known, so a changed amount is suspicious there
    // unless a completed stage or, for medals, the end of a season explains it.
    const bool isExpected = _completesStage || (product == MovedProduct::SeasonPassCurrency && EndsSeason());
    // The exchange comes last in the condition, so the flag is set only when a report is really
    // due. A comparison reports this once at most, however many products have changed. The event
    // is sent in either case.
    if (IsSync() && !isExpected && !std::exchange(_alreadySentCrashlytics, true)) {
      CrashlyticsBridge::LogException("not expected to send movement from sync");
    }
    Send(product, before, after, _common.AdditionalInfo, _common.AdditionalInfoGuid);
  }

 private:
  const VarnholdResourceProvider& Content() const { return _movements._needs->Resources; }
  bool IsSync() const { return _common.SourceTypeName == MovementSource::Sync; }
  // Any request may end the season, which removes its medals.
  bool EndsSeason() const {
    // The end date tells one season from the next. Both answers need a pass, as there is nothing
    // to compare otherwise.
    return _before->SeasonPass && _after.SeasonPass &&
           _before->SeasonPass->EndDateInUtc != _after.SeasonPass->EndDateInUtc;
  }

  // The balance of a booster is its multiplier while it runs and 0 otherwise. If the configured
  // multiplier is 2, starting a boost is sent as 2 received with a balance of 2.
  std::int64_t BoosterOf(const engine::PlayerDTO& player, platform::DateTime now) const {
    return player.HasInGameRewardBoostUntil > now ? Content().GetGameConfig().Data().InGameBoosterConfig->Multiplier
                                                  : 0;
  }

  void CheckRelics() {
    const AmountsById had = ReplicasOf(*_before);
    for (const auto& [id, after] : ReplicasOf(_after)) {
      const std::int64_t before = AmountOrZero(had, id);
      if (before == after) continue;
      // The relic's own name and id take the place of the caller's additional info.
      Send(MovedProduct::PermaItem, before, after, Content().GetEquipment(id)->NonLocalizedName(), id.ToString());
    }
  }

  // Two passes cover the types of both answers without sending one twice. With A:2 before and A:1,
  // B:3 after, the first pass sends one A as spent and the second sends three B as received.
  void CheckChests() {
    const AmountsById& had = _before->PremiumShopDTO.ChestAmountByType;
    const AmountsById& has = _after.PremiumShopDTO.ChestAmountByType;
    for (const auto& [id, before] : had) CheckChest(id, before, AmountOrZero(has, id));
    for (const auto& [id, after] : has) {
      if (!had.Contains(id)) CheckChest(id, 0, after);
    }
  }

  void CheckChest(const platform::Guid& id, std::int64_t before, std::int64_t after) {
    if (before == after) return;
    Send(MovedProduct::RelicChest, before, after, Content().GetRelicChestAsset(id)->NonLocalizedName(), id.ToString());
  }

  // The amount has no sign, the direction is in the movement type: 500 before and 380 after give
  // Spent, 120 and a balance of 380. Equal values count as Received, which is how the experience
  // event goes out with an amount of 0.
  void Send(MovedProduct product, std::int64_t before, std::int64_t after, std::string info, std::string infoGuid) {
    using enum AnalyticPlayerDataMovementMovementType;
    AnalyticDataMovementEvent event = _common;
    event.ProductTypeName = product;
    event.MovementTypeName = before > after ? Spent : Received;
    event.Amount = std::abs(after - before);
    event.ProductBalance = after;
    event.AdditionalInfo = std::move(info);
    event.AdditionalInfoGuid = std::move(infoGuid);
    SendAnalytics(_movements._needs->Analytics, std::move(event));
  }

  // A Comparison exists only during Check, so it can refer to the movements and to the new answer
  // without owning them.
  const AnalyticDataMovements& _movements;
  const Player _before;
  const engine::PlayerDTO& _after;
  AnalyticDataMovementEvent _common;
  bool _completesStage = false;  // any move may complete a stage, which changes the balance
  bool _alreadySentCrashlytics = false;
};

// Copies both references, so that a later change of LastPlayerDto or LastGameDto doesn't alter
// what this request is compared with.
AnalyticDataMovementScopeHandler::AnalyticDataMovementScopeHandler(const AnalyticDataMovements& movements,
                                                                   MovementSource sourceType)
    : _movements(movements),
      _sourceType(sourceType),
      _oldPlayerDto(movements.LastPlayerDto),
      _oldGameDto(movements.LastGameDto) {}

// A run given here supplies the world and the stage, but its shop currency is not compared.
void AnalyticDataMovementScopeHandler::CheckAndSendPlayerDataMovement(Player newPlayerDto, Game newGameDto,
                                                                      const Tag& additionalInfo,
                                                                      const Tag& additionalInfoGuid) {
  Check(newPlayerDto, newGameDto, additionalInfo, additionalInfoGuid, /*comparesRuns=*/false);
}

void AnalyticDataMovementScopeHandler::CheckAndSendGameAndPlayerDataMovement(Player newPlayerDto, Game newGameDto,
                                                                             const Tag& additionalInfo,
                                                                             const Tag& additionalInfoGuid) {
  Check(newPlayerDto, newGameDto, additionalInfo, additionalInfoGuid, /*comparesRuns=*/true);
}

void AnalyticDataMovementScopeHandler::Check(Player newPlayerDto, Game newGameDto, const Tag& additionalInfo,
                                             const Tag& additionalInfoGuid, bool comparesRuns) {
  // With DontSend the handler does nothing, so callers can use the same steps for requests that
  // aren't tracked.
  if (_sourceType == MovementSource::DontSend || !newPlayerDto) return;
  SafeSendAnalytics([&] {
    // If the last run stands in for a missing one, it is compared with itself, so no stage counts
    // as completed.
    Comparison comparison(*this, *newPlayerDto, newGameDto ? newGameDto : Game(_oldGameDto), additionalInfo,
                          additionalInfoGuid);
    comparison.CheckPlayer();
    // Needs a run on both sides. The first answer of a run has no earlier amount to be compared
    // with.
    if (!comparesRuns || !newGameDto || !_oldGameDto) return;
    comparison.CheckAndSendMovement(MovedProduct::MidRunShopCurrency, _oldGameDto->Inventory.InGameCurrency,
                                    newGameDto->Inventory.InGameCurrency);
  });
}

}  // namespace client

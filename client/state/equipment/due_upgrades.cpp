#include "client/state/equipment/due_upgrades.h"

#include <algorithm>

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/progression.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/extensions/entity_extensions.h"
#include "engine/dto/equipment_dto.h"
#include "engine/dto/responses/shop_responses.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/game.h"

namespace client {

namespace {

std::int64_t PriceOf(const DueUpgrades::Relic& relic) { return relic->LevelUpCost()->SoftCurrencyCost; }

}  // namespace

void DueUpgrades::Initialize() {
  _changes = platform::MergeWithoutReturnValue(Changed(), _playerData.SelectedHero()).Subscribe([this] {
    const Counts counts = CountNow();
    const auto on = [&counts](Page page) { return counts.contains(page) ? counts.at(page) : 0; };
    _count.Set(on({}) + on(_playerData.SelectedHero().Value()));
    _byPage.Set(counts);
  });
}

platform::Observable<platform::Unit> DueUpgrades::Changed() const {
  return platform::MergeWithoutReturnValue(_relics.Owned().ObserveAnyChange(), _playerData.SoftCurrency().Data());
}

std::vector<DueUpgrades::Relic> DueUpgrades::WithTheCopies(Page inView, const Wishes& wishes) const {
  std::vector<Relic> due;
  for (const auto& [id, relic] : _relics.Owned()) {
    const bool isAnothers = inView && relic->BelongToHero().value_or(*inView) != *inView;
    if (!isAnothers && relic->GetUpgradeAbleAmount(INT64_MAX) > 0) due.push_back(relic);
  }
  if (due.empty()) return due;
  const platform::Ptr<const engine::Game> run = _contexts.GetGameContext(nullptr, nullptr).Game();
  const auto isLeftOut = [&run](const Relic& relic) {
    const auto isIt = [&relic](const auto& aboard) { return aboard->TypeId() == relic->Asset.Id(); };
    return !run || std::ranges::none_of(run->Inventory.Relics(), isIt);
  };
  const auto staysAshore = [hero = _playerData.SelectedHero().Value()](const Relic& relic) {
    return relic->BelongToHero().value_or(hero) != hero;
  };
  const auto timesTaken = [this](const Relic& relic) {
    const auto& records = _playerData.Progress().Value()->StatisticsTracker.EntitiesStatistics;
    const auto* const record = records.Find(relic->Asset.Id());
    return record ? record->SelectedInPickerAmount : 0;
  };
  std::ranges::sort(due, {}, [&](const Relic& relic) {
    const auto wish = std::ranges::find(wishes.First, relic->Asset.Id()) - wishes.First.begin();
    const bool isOutOfView = inView && relic->BelongToHero() != inView;
    return std::tuple(wish, isOutOfView, isLeftOut(relic), staysAshore(relic), -timesTaken(relic),
                      -static_cast<std::int32_t>(relic->RarityType()), PriceOf(relic), relic->Asset.Id());
  });
  return due;
}

DueUpgrades::Plan DueUpgrades::PlanAll(Page inView, const Wishes& wishes) const {
  const std::int64_t florins = _playerData.SoftCurrency().Data().Value();
  std::int64_t left = florins;
  Plan plan;
  for (const Relic& relic : WithTheCopies(inView, wishes)) {
    const bool isIn = PriceOf(relic) <= left && std::ranges::count(wishes.Without, relic->Asset.Id()) == 0;
    if (isIn) {
      left -= PriceOf(relic);
      plan.Levels.emplace_back(relic, 1);
    } else if (PriceOf(relic) <= florins) {
      plan.LeftOut.push_back(relic);
    }
  }
  for (auto& [relic, levels] : plan.Levels) {
    left += PriceOf(relic);
    levels = relic->GetUpgradeAbleAmount(left);
    left -= relic->MaxLevelUpSoftCurrencyCost(left);
  }
  plan.Florins = florins - left;
  return plan;
}

platform::Task<bool> DueUpgrades::LevelUp(Relic relic) const {
  relic = _relics.Owned().At(relic->Asset.Id());  // as its last level has left it
  UpgradeEquipmentAnalyticsEvent report{
      .Id = relic->Asset.Id(),
      .Level = relic->EquipmentLevelIndex() + 1,
      .RarityName = relic->RarityType(),
      .HardCurrencyBefore = static_cast<std::int32_t>(_playerData.HardCurrency().Data().Value()),
      .SoftCurrencyBefore = static_cast<std::int32_t>(_playerData.SoftCurrency().Data().Value())};
  const auto response = co_await _engine.LevelUpEquipment(report.Id);
  if (!response || !IsValidResponse(response->Result)) co_return false;
  _playerData.SetNewPlayerData(response->Player);
  report.HasEnoughReplicasForNextLevel = _relics.Owned().At(report.Id)->GetUpgradeAbleAmount(INT64_MAX) > 0;
  _analytics.Send(report);
  co_return true;
}

DueUpgrades::Counts DueUpgrades::CountNow() const {
  Counts counts;
  for (const auto& [relic, levels] : PlanAll().Levels) ++counts[relic->BelongToHero()];
  return counts;
}

DueUpgrades::Page DueUpgrades::PageToOpen(Page usual) const {
  const Counts& counts = _byPage.Value();
  return counts.contains(usual) || !counts.contains({}) ? usual : Page();
}

}  // namespace client

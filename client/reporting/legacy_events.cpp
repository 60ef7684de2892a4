/*
 * Translates game happenings into events of the game-analytics service. They arrive in three ways:
 * from the event bus through ListenToEventBus, as engine notifications through Handle, and by
 * direct calls to the On methods. Most end in CustomEvent, while payments and the spin counter
 * call the service themselves. Entities are sent by the name that NameOfEntity finds, so that
 * reports don't depend on the player's language.
 */
#include "client/reporting/legacy_events.h"

#include <fmt/format.h>

#include "client/analytics/events/run.h"
#include "client/events/game_events.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "engine/model/notifications/account.h"
#include "engine/model/notifications/equipment.h"
#include "engine/model/notifications/progress.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/services/game_analytics.h"
#include "platform/services/store.h"

namespace client {

namespace {

// Joins the type checks with ||, so it stops at the first match. With an empty list of kinds the
// result is false.
template <class... Kinds>
bool IsAnyOf(const engine::INotification& notification) {
  return (platform::Is<Kinds>(notification) || ...);
}

}  // namespace

// The callbacks capture this, so the returned subscription must be disposed before this object is
// destroyed.
platform::Subscription LegacyAnalytics::ListenToEventBus() {
  platform::DisposalList hooks;
  hooks.Add(EventBus::Subscribe<StarterPackBoughtEvent>([this](const auto& pack) {
    // Packs count as one item paid in virtual currency, with the contents as extra parameters.
    // Purchases with real money go through OnPurchaseSuccess instead.
    GameAnalytics.VirtualCurrencyPayment(pack.ProductId, "StarterPack", 1,
                                         {{"GemReward", pack.GemReward}, {"ChestReward", pack.ChestReward}});
  }));
  hooks.Add(EventBus::Subscribe<GemPackBoughtEvent>([this](const auto& pack) {
    GameAnalytics.VirtualCurrencyPayment(pack.ProductId, "GemPack", 1, {{"GemReward", pack.GemReward}});
  }));
  hooks.Add(EventBus::Subscribe<QuestClaimedEvent>([this](const auto& quest) {
    CustomEvent("QuestClaimed", {{"QuestID", quest.QuestId.ToString()}, {"GemReward", quest.Reward}});
  }));
  hooks.Add(EventBus::Subscribe<GiveGemActionResolvedEvent>([this](const auto& gift) {
    CustomEvent("GiveGemActionResolved", {{"Root", gift.RootItem.ToString()},
                                          {"CurrentExecuted", gift.CurrentExecutedItem.ToString()},
                                          {"GemReward", gift.Gems}});
  }));
  hooks.Add(EventBus::Subscribe<SkippedAdWithGemsEvent>(
      [this](const auto& skip) { CustomEvent("SkippedAdWithGems", {{"GemCost", skip.GemCost}}); }));
  // Moves the collected hooks into one subscription, so that the caller ends all of them together.
  return std::move(hooks).AsSubscription();
}

void LegacyAnalytics::Handle(const platform::Ref<engine::INotification>& notification) {
  if (const auto unlocked = platform::As<const engine::EntityUnlockedNotification>(notification))
    return CustomEvent("Unlocked", {{"Id", NameOfEntity(unlocked->EntityId)}});
  using namespace engine;
  // An unlocked entity has already returned above. The kinds listed here are expected and need no
  // event; a new kind without an event belongs in this list, or it is logged as a warning.
  if (!IsAnyOf<QuestProgressNotification, QuestCompletedNotification, QuestsRefreshedNotification,
               FirstPermaItemChestOpened, HeroLevelUpNotification, SeasonPassEndedNotification,
               FacebookLoginRewardsNotification>(*notification))
    platform::Log::Warning("Unhandled notification: " + notification->ToString());
}

void LegacyAnalytics::OnSpinOccured() {
  SafeSendAnalytics([this] { GameAnalytics.IncrementUserProperty("Spin_Count", 1); });
}

void LegacyAnalytics::OnItemPicked(const GameDataController& gameData, const ItemPickEventArgs& pick) {
  // Picks made during a challenge are not reported.
  if (gameData.IsInChallenge()) return;
  platform::TypedParameters parameters = {{"Type", PickerKind(pick.Type).ToString()}, {"Result", pick.Result}};
  // Adds two parameters for an item, its name and its booster. The booster is sent even if there
  // is none, so the set of keys depends only on the number of options.
  const auto add = [&](const std::string& key, const engine::EntityMetadataReferencesDTO& item) {
    parameters.emplace_back(key, NameOfEntity(item.EntityId));
    parameters.emplace_back(key + "_booster", TextOrEmpty(item.EntityBoosterId));
  };
  // Keys count from 1: two options give Option_1, Option_1_booster, Option_2 and Option_2_booster.
  for (std::size_t i = 0; i < pick.Options.size(); ++i) add(fmt::format("Option_{}", i + 1), pick.Options[i]);
  // Without a picked item, the Picked_Item keys are left out and Result alone tells how the choice
  // ended.
  if (pick.PickedItem) add("Picked_Item", *pick.PickedItem);
  CustomEvent("Item_Pick", parameters);
}

// Adds 1, because the reports expect a balance that is one too high.
void LegacyAnalytics::OnLastSpinShownAd(GameDataController& gameData) {
  // The level is raised as well: after 4 completed stages with 30 coins, the event has Level 5 and
  // Coins 31.
  CustomEvent("LastSpinShownAd",
              {{"Level", gameData.StagesCompleted() + 1}, {"Coins", gameData.StageCurrency().Data().Value() + 1}});
}

void LegacyAnalytics::OnPurchaseSuccess(const platform::StoreProduct& product) {
  // A product without metadata is still reported, with the default price and currency of an empty
  // ProductMetadata.
  const platform::ProductMetadata price = product.Metadata.value_or(platform::ProductMetadata());
  SafeSendAnalytics([&] {
    GameAnalytics.RealCurrencyPayment(product.TransactionId, static_cast<float>(price.Price), product.Id,
                                      price.IsoCurrencyCode);
  });
}

void LegacyAnalytics::OnDailyChallengeStarted() {
  const platform::DateTime now = platform::Application::Loop().UtcNow();
  // Counts whole days since 1 January and adds 1, so that 1 January is day 1. On 1 February 31
  // days have passed, which gives day 32 and, in 2023, the id "202332".
  const auto dayOfYear = static_cast<int>((now - platform::DateTime::Utc(now.Year(), 1, 1)).TotalDays()) + 1;
  CustomEvent("DailyChallenge_Started", {{"Challenge_Id", fmt::format("{0}{1}", now.Year(), dayOfYear)}});
}

void LegacyAnalytics::OnDailyChallengeEnded(const GameDataController& gameData) {
  CustomEvent("DailyChallenge_Ended", {{"Total_Spins", gameData.TotalSpinAmountInGame().Value()}});
}

void LegacyAnalytics::CustomEvent(std::string_view name, const platform::TypedParameters& parameters) {
  // The lambda refers to the name and parameters of the caller, so it has to run before this
  // method returns.
  SafeSendAnalytics([&] { GameAnalytics.CustomEvent(name, parameters); });
}

std::string LegacyAnalytics::NameOfEntity(const platform::Guid& id) const {
  const auto entity = _resourceProvider.GetEntity(id);
  // Falls back to the id if the content has no such entity, so the event is still sent.
  return entity ? entity->NonLocalizedName() : id.ToString();
}

}  // namespace client

/*
 * Adds up what the old item records of a save are worth and returns one amount, without changing
 * the records. Each record's id is looked up in a fixed table to get a rarity, and the rarity and
 * the level then select a price from the upgrade config. An id outside the table adds nothing, but
 * an exception from the price lookup ends the whole sum, so a caller gets either the full total or
 * none.
 */
#include "engine/meta/save/perma_item_compensation.h"

#include <fmt/format.h>

#include "engine/config/entities/relic_upgrades.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/math_utils.h"

namespace engine {

using namespace platform::literals;

namespace {

// The rarity has to be kept beside the id, as content can no longer be asked for it and prices are
// grouped by rarity.
struct PermaItem {
  platform::Guid Id;
  RarityType Rarity;
};

// These items are missing in today's content.
constexpr PermaItem PermaItems[] = {
    {"9dcaf7a2-cec2-459f-97b7-57f600f36dc7"_guid, RarityType::Common},
    {"fb415b67-2ddd-4f62-87e3-f1575dd3c26f"_guid, RarityType::Common},
    {"6923b052-55d6-4594-8ff3-d7029fa51886"_guid, RarityType::Common},
    {"34d7f900-6e8d-4a60-8810-fb8175961b4d"_guid, RarityType::Common},
    {"ca9171b1-6a6c-4541-ba73-3a26c4d42a81"_guid, RarityType::Common},
    {"93ab1bab-63ec-4f88-87fd-45b0db055529"_guid, RarityType::Common},
    {"591ae960-1357-4ffc-a7d9-12006953ac2d"_guid, RarityType::Common},
    {"020044b8-9df3-48c1-b8ea-eb680ee68633"_guid, RarityType::Common},
    {"92edc06e-1914-4c72-a205-99c8f66fd0dc"_guid, RarityType::Common},
    {"53e48bda-2e35-47e5-9f77-abc8cc155d63"_guid, RarityType::Common},
    {"bf2fb415-86be-49ad-b1ff-3f60b27ed451"_guid, RarityType::Common},
    {"8a72d6ac-1bf2-4e67-bff9-e83d839a973a"_guid, RarityType::Common},
    {"d4809dd6-02ca-4f44-94f7-5aea7723822f"_guid, RarityType::Common},
    {"15f926c9-01a4-4953-aa92-ad89450f5073"_guid, RarityType::Rare},
    {"90ed6735-23ce-4879-a56b-06ee345f5a5c"_guid, RarityType::Rare},
    {"3d3a393d-17f3-4a1b-8c68-4721143a6f5a"_guid, RarityType::Rare},
    {"ab8355fa-7b81-4982-be9d-b1661601ba27"_guid, RarityType::Rare},
    {"5d31e343-7efc-44e1-8dc1-1a6e645e842d"_guid, RarityType::Rare},
    {"a71e7f3c-1738-47d2-b0fa-7fcc90b2fb5d"_guid, RarityType::Rare},
    {"8822363a-483f-43cb-b0f5-0423ca8e720c"_guid, RarityType::Rare},
    {"017eb569-ab8c-4c42-ba81-098bf2daed6a"_guid, RarityType::Rare},
    {"20179055-9f95-41f6-90e5-ad812abe63e9"_guid, RarityType::Rare},
    {"31cd7dcd-8458-4726-93f6-5150ce0d1fa8"_guid, RarityType::Rare},
    {"1c98548c-6a35-4e68-b16a-2df3f7880a30"_guid, RarityType::Epic},
    {"586643d2-ad9f-4552-8ae3-58350356f745"_guid, RarityType::Epic},
    {"93935be4-eaa1-4259-bf68-330bac0d58c1"_guid, RarityType::Epic},
    {"86c683d6-e3f9-40ad-a7da-9df31d57d5eb"_guid, RarityType::Epic},
    {"9727757f-1cde-4006-8e52-693d209d94f6"_guid, RarityType::Epic},
    {"7612c86e-5081-4aed-b44f-c6aa5f659451"_guid, RarityType::Epic},
    {"a899fc80-4614-4710-bc3a-5981d0c17b96"_guid, RarityType::Epic},
    {"b4adf547-c8f1-4713-b3f4-2313572261f8"_guid, RarityType::Epic},
    {"4bf4220e-c8db-4e05-a411-65f8267d2102"_guid, RarityType::Legendary},
    {"e473a860-f192-4d97-aa94-a2afe2c5de70"_guid, RarityType::Legendary},
    {"0003041f-0920-41f6-bb84-9c8de512a997"_guid, RarityType::Legendary},
    {"f1743e18-39e2-4ec3-ae68-087880767948"_guid, RarityType::Legendary},
    {"dae481c0-7405-4dcb-ab7c-ac3dd7b55e1d"_guid, RarityType::Legendary},
    {"fe7d2425-a57e-41d4-87d5-2ec19a0ce410"_guid, RarityType::Legendary},
    {"3b3d6cf5-687c-44ea-95af-b63ded963e32"_guid, RarityType::Legendary},
};

// Prices an item by the one upgrade step at its level, not by the sum of the steps already paid.
// With 4 replicas owned, a step of 10 replicas and 200 soft currency, and a multiplier of 0.5, the
// base is 4 + 10 + 200 = 214 and the result is 107.
std::int64_t GetCompensationForPermaItem(const PlayerRelicData& data, RarityType rarity,
                                         const RelicsUpgradeConfig& upgrades) {
  const std::vector<RelicUpgradeData>& costs = upgrades.UpgradeCosts.At(rarity);
  // A level past the end of the list uses the last step: with 5 steps, level 7 reads index 4. An
  // empty list or a negative level gives a negative index, which the cast turns into a huge one,
  // so at() throws.
  const RelicUpgradeData& step =
      costs.at(static_cast<std::size_t>(std::min<std::int64_t>(std::ssize(costs) - 1, data.Level)));
  // A replica and a unit of soft currency count the same here.
  const std::int64_t base = data.ReplicasAmount + step.ReplicaAmount + step.SoftCurrencyCost;
  return CutToWhole<std::int64_t>(static_cast<float>(base) * upgrades.CompensationMultiplierByRarity.At(rarity));
}

}  // namespace

std::int64_t GetGemCompensation(const platform::OrderedMap<platform::Guid, PlayerRelicData>& permaItemsData,
                                const RelicsUpgradeConfig& upgrades, IDebug& debug) {
  std::int64_t total = 0;
  for (const auto& [id, data] : permaItemsData) {
    // The search compares ids only, and its result may be dereferenced only after the test against
    // the end.
    if (const auto item = std::ranges::find(PermaItems, id, &PermaItem::Id); item != std::end(PermaItems)) {
      total += GetCompensationForPermaItem(data, item->Rarity, upgrades);
    } else {
      // An unknown id is no reason to throw, as the player would then lose the value of the other
      // items too.
      debug.Log(fmt::format("[PermaItemCompensationController] can't find perma item with Id {0}", id.ToString()),
                DebugMessageType::Error);
    }
  }
  return total;
}

}  // namespace engine

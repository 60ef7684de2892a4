/*
 * Checks which analytics events come out when a new answer is compared with the last known player
 * and game, and how a shown offer is reported. The fixture gives the movements their content,
 * clock and recorder and sets a player with 100 coins as the baseline. A test may replace that
 * baseline, then names a source with Create and passes the new state to a check. What was recorded
 * is read back as one line of text per event.
 */
#include "client/integration/mirrors/data_movement.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/time/client_time_provider.h"
#include "tests/client/integration/mirrors/mirrors_bench.h"
#include "tests/support/recorded_analytics.h"
#include "tests/support/recorded_debug.h"

namespace client {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct MovedGoods : MirrorsBench {
  using enum AnalyticPlayerDataMovementSourceType;

  MovedGoods() {
    Movements.Inject({Content, Clock, Analytics});
    Movements.LastPlayerDto = PlayerWith(100);
  }

  // Events stay in the recorder, so calling this again with other keys describes the same events
  // in the same order. The separator depends on the line so far, which means an empty first value
  // leaves no leading space.
  std::vector<std::string> Sent(std::vector<std::string> keys = {"ProductTypeName", "MovementTypeName", "Amount"}) {
    std::vector<std::string> lines;
    for (const auto& event : Analytics.Events) {
      std::string& line = lines.emplace_back();
      for (const std::string& key : keys) line += (line.empty() ? "" : " ") + event->ToDictionary().At(key).ToString();
    }
    return lines;
  }

  engine::RecordedDebug Debug;
  // Declared after Debug, which it takes at construction.
  ClientTimeProvider Clock{Debug};
  RecordedAnalytics Analytics;
  AnalyticDataMovements Movements;
};

TEST_F(MovedGoods, OfOneRequestShareAnId) {
  const auto before = RunIn("the_mere");
  before->Inventory.InGameCurrency = 3;
  Movements.LastGameDto = before;
  // The answer has 50 more coins and no shop currency, yet this source records nothing. The
  // baseline has to survive the call, since the next one still expects 150 - 100 = 50.
  Movements.Create(DontSend).CheckAndSendGameAndPlayerDataMovement(PlayerWith(150), RunIn("the_mere"));
  EXPECT_THAT(Sent(), IsEmpty());

  Movements.Create(Spin).CheckAndSendGameAndPlayerDataMovement(PlayerWith(150), RunIn("the_mere"));
  EXPECT_THAT(Sent(), ElementsAre("SoftCurrency Received 50", "Experience Received 0", "MidRunShopCurrency Spent 3"));
  EXPECT_THAT(Sent({"MovementId"}), testing::Each(Sent({"MovementId"})[0]));
  EXPECT_THAT(Sent({"NickName", "ProductId", "PlayerLevel", "WorldIndex"}), testing::Each("spin 23 1 0"));
}

TEST_F(MovedGoods, IncludeANewRelicAndTheChestThatHeldIt) {
  const auto before = PlayerWith(100);
  before->PremiumShopDTO.ChestAmountByType[AssetOfFile(Content.GetAllRelicChests(), "reed_basket").Id()] = 1;
  Movements.LastPlayerDto = before;
  const auto after = PlayerWith(100);
  auto& relic = after->MetaEquipmentDto.EquipmentInstances.emplace_back();
  relic.TypeId = IdOf("creel");
  // The baseline has no such relic, so its full 4 replicas count as received. The chest goes from
  // 1 to none and counts as spent.
  relic.ReplicasAmount = 4;

  Movements.Create(OpenEquipmentChest).CheckAndSendPlayerDataMovement(after, nullptr);
  EXPECT_THAT(Sent(), ElementsAre("PermaItem Received 4", "RelicChest Spent 1", "Experience Received 0"));
  EXPECT_THAT(Sent({"AdditionalInfo"}), ElementsAre("Creel", "Reed Basket", ""));
}

TEST_F(MovedGoods, AreNotExpectedOfARefresh) {
  // The differences, 0 to 5 gems and 100 to 90 coins, are still sent; the error comes on top of
  // them.
  Movements.Create(Sync).CheckAndSendPlayerDataMovement(PlayerWith(90, 5), nullptr);
  EXPECT_THAT(Sent(), ElementsAre("HardCurrency Received 5", "SoftCurrency Spent 10"));
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("not expected to send movement from sync")));
}

using ShownOffers = MovedGoods;

TEST_F(ShownOffers, AreReportedOnceWhetherBoughtOrNot) {
  const AnalyticsOffersExposureEvent offer(AnalyticsOffersExposureSourceType::ReviveWithGems, "revive");
  AnalyticsOffersExposurePrepare bought(Analytics, offer), declined(Analytics, offer);
  bought.Bought(/*usingIAP=*/false);
  bought.Dispose();
  declined.Dispose();
  // A second Dispose adds no event, so the two offers leave two lines.
  declined.Dispose();
  EXPECT_THAT(Sent({"OfferName", "BoughtUsingHardCurrency"}),
              ElementsAre("ReviveWithGems True", "ReviveWithGems False"));
}

}  // namespace client

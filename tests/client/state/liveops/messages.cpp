#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/time/client_time_provider.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/liveops/rewards_model.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/iap_manager.h"
#include "client/utils/time/time_texts.h"
#include "platform/drawing/picture.h"
#include "platform/text/localization.h"
#include "tests/client/support/journal.h"
#include "tests/support/scripted_web.h"

namespace client {
namespace {

using namespace platform;
using Resources = std::vector<MessageResource>;

TEST(LiveOpsMessage, FallsBackOnUntranslatedPicturesAndTakesOnlyBitmaps) {
  GamePlayer player;
  player.ExpectError("GenericCrashlyticsException: Unable to download");
  TheLocalization().SetLanguage("Spanish");
  const auto image = [](std::string url) { return MessageImage{MessageImage::Kind::WebUrl, std::move(url)}; };
  const MessageTemplateData data{
      .TemplateKey = KinoaExternalConst::KinoaSpecialOfferKey,
      .Images = {{"button", image("http://a.b/btn_green_watch_ad.png")}, {"banner", image("http://a.b/banner")}},
      .Texts = {{"title", {"Sale", {{"color", "red"}}}}, {"title_color", {"blue"}}}};
  const auto message =
      Make<KinoaMessageWrapper>(LiveOpsMessage{.Uuid = "1", .Data = data}, /*removeAdsWasPurchased=*/true);
  EXPECT_EQ(message->Texts().At("title_color"), "red");

  engine::ScriptedWeb web;
  const Task<> loading = message->Load(web, player.Get<IAPManager>());
  const std::string svg = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 4 4'/>";
  const std::tuple<std::string, int, std::string> exchanges[] = {
      {"http://a.b/btn_green_watch_ad_free_es.png", 404, ""},
      {"http://a.b/banner_es", 403, ""},
      {"http://a.b/btn_green_watch_ad_free.png", 200, Make<Surface>(4, 4)->EncodePng()},
      {"http://a.b/banner", 200, svg}};
  for (std::size_t i = 0; const auto& [url, status, body] : exchanges) {
    EXPECT_EQ(web.Calls.at(i).Request.Url, url);
    web.Calls.at(i++).Answer(status, body);
  }
  Finish(player, loading);
  EXPECT_TRUE(message->Images().At("button"));
  EXPECT_FALSE(message->Images().At("banner"));
}

TEST(LiveOpsMessage, ExpiresOnceUnlessItIsDisposed) {
  GamePlayer player;
  const ClientTimeProvider& time = player.Get<ClientTimeProvider>();
  std::vector<std::string> expired;
  const auto endingIn = [&](int seconds, std::string uuid) {
    const std::int64_t end = ToUnixEpoch(time.GetCurrentDateTimeForKinoa(), /*isUtc=*/true) + seconds;
    const auto message = Make<KinoaMessageWrapper>(LiveOpsMessage{.Uuid = uuid, .Countdown = {{end}}}, false);
    message->StartCountdown(time, [&](Ref<KinoaMessageWrapper> ended) { expired.push_back(ended->Uuid()); });
    return message;
  };
  const auto soon = endingIn(3, "soon"), past = endingIn(-5, "past"), disposed = endingIn(3, "disposed");
  disposed->Dispose();
  EXPECT_THAT(expired, testing::ElementsAre("past"));
  player.Wait(5);
  EXPECT_THAT(expired, testing::ElementsAre("past", "soon"));
}

TEST(LiveOpsRewards, OfAWrongAmountTakeNothingFromThePlayer) {
  GamePlayer player;
  const std::vector chests = player.Get<ShopContext>().ShopOrderedPurchasableChestModels();
  for (const std::int64_t wrong : {std::int64_t{0}, std::int64_t{-5}, std::int64_t{1} << 31}) {
    const Resources resources{
        {"CommonFreeChest", wrong}, {"x2BoosterKey", wrong}, {"HardCurrency", std::min(wrong, std::int64_t{0})}};
    const Goods goods = KinoaRewardsModel::Create(chests, {{}, {}}, resources, std::nullopt)->ToGoods();
    EXPECT_TRUE(goods.Chests.IsEmpty());
    EXPECT_TRUE(goods.Resources.IsEmpty());
    EXPECT_FALSE(goods.BoosterMinutes);
  }
}

TEST(LiveOpsRewards, AreListedInTheirOwnOrderAndRefusedWhereTheyMakeNoSense) {
  GamePlayer player;
  const ShopContext& shop = player.Get<ShopContext>();
  const std::vector chests = shop.ShopOrderedPurchasableChestModels();
  const auto rewardsOf = [&](const Resources& resources) {
    return KinoaRewardsModel::Create(chests, {{}, {}}, resources, /*midRunShopCurrency=*/7)->GetRewards();
  };
  std::vector<std::string> listed;
  for (const ClientRewardData& reward : rewardsOf({{"x2BoosterKey", 30},
                                                   {"CommonFreeChest", 2},
                                                   {"SoftCurrency", 0},
                                                   {"HardCurrency", 50},
                                                   {"GuaranteedRarityPicker", 1, R"({"rarity": "[1,3]"})"},
                                                   {"Spins", 3}})) {
    listed.push_back(std::to_string(reward.Amount) + " " + ToString(reward.ClientRewardType) +
                     (reward.Rarity ? " " + ToString(*reward.Rarity) : ""));
  }
  EXPECT_THAT(listed,
              testing::ElementsAre("3 SpinToken", "1 GuaranteedPicker Rare", "7 MidRunShopCurrency", "50 HardCurrency",
                                   "2 EquipmentChest Common", "1 InGameResourceGainBooster"));

  std::set<Guid> named;
  for (const char* key : {"CommonFreeChest", "RareFreeChest", "EpicFreeChest", "LegendaryFreeChest", "OmniFreeChest2"})
    named.insert(rewardsOf({{key, 1}}).back().ChestId.value());
  EXPECT_EQ(named.size(), 5u);

  for (const Resources& senseless : {Resources{{"HardCurrency", 1}, {"HardCurrency", 2}},
                                     Resources{{"GuaranteedRarityPicker", 1, R"({"rarity": "[]"})"}},
                                     Resources{{"GuaranteedRarityPicker", 1, R"({"rarity": "9"})"}}})
    EXPECT_THROW(rewardsOf(senseless), Exception);
}

}  // namespace
}  // namespace client

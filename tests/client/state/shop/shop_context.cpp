#include "client/state/shop/shop_context.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "tests/client/support/changed_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

// Returns a shop context of the test's own, which nothing else in the game uses.
ShopContext& OwnShop() {
  const auto bind = [](platform::Scope& scope) { scope.Register<ShopContext>(); };
  return platform::TheScenes().Global().AddChild(bind).Get<ShopContext>();
}

TEST(ShopState, CountsNothingWhileLocked) {
  GamePlayer player;
  const ShopContext& shop = OwnShop();
  EXPECT_FALSE(shop.IsFeatureUnlocked().Value());
  EXPECT_EQ(shop.HourlyGiftsAmount().Value(), std::nullopt);
  EXPECT_EQ(shop.ChestIdToPurchasableChestModels().Count(), shop.ShopOrderedPurchasableChestModels().size() + 1);
}

TEST(ShopState, GiftsAreNewAgainWhenTheirNumberChanges) {
  GamePlayer player(Save().AtLevel(3));
  ShopContext& shop = OwnShop();
  shop.SetHourlyGiftsSeen();
  AnswerWith(player, [&](engine::PlayerDTO& dto) {
    dto.PremiumShopDTO.ChestAmountByType = {{shop.FreeChestGuid(), 2}, {platform::Guid::New(), 5}};
  });
  EXPECT_EQ(shop.TotalClaimableChestsAmount().Value(), 2);
  EXPECT_TRUE(shop.HasOpenedRvGift().Value());
  AnswerWith(player, [](engine::PlayerDTO& dto) { ++dto.PremiumShopDTO.FreeChestsAmount; });
  EXPECT_FALSE(shop.HasOpenedRvGift().Value());

  EXPECT_TRUE(shop.IsFirstTimeOpeningRvGift().Value());
  player.Get<TutorialGlobalEvents>().OnClaimRvGift();
  EXPECT_FALSE(OwnShop().IsFirstTimeOpeningRvGift().Value());
}

}  // namespace
}  // namespace client

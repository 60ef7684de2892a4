#include "client/state/spare/engine_time_countable.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/dto/premium_shop_dto.h"
#include "tests/client/support/journal.h"

namespace client {
namespace {

class FreeChestStock final : public EngineTimeCountable {
 public:
  using EngineTimeCountable::EngineTimeCountable;

  std::int32_t MaxAmount() const override { return Shop().Metadata->FreeRelicChestConfig.MaxStockAmount; }
  platform::TimeSpan CoolDown() const override { return Shop().Metadata->FreeRelicChestConfig.CoolDown; }

 private:
  const engine::PremiumShopDTO& Shop() const { return *_playerData.PremiumShopDto().Value(); }
  platform::DateTime GetLastEngineUsedUtc() const override { return Shop().LastFreeChestRefresh; }
  void SetInternalAmountFromPlayerData() override { _amount.Set(static_cast<std::int32_t>(Shop().FreeChestsAmount)); }
};

TEST(EngineTimeCountable, FetchesWhatIsDueBeforeItTellsTheTimeToTheNext) {
  GamePlayer player;
  FreeChestStock stock(player.Get<PlayerDataController>(), player.Get<IMetaEngineBridge>(),
                       player.Get<ClientTimeProvider>());
  stock.Initialize();
  const std::int32_t before = stock.Amount().Value();
  EXPECT_NEAR(Finish(player, stock.GetRemainingTimeToNext()).value().TotalSeconds(), stock.CoolDown().TotalSeconds(),
              60);
  EXPECT_EQ(stock.Amount().Value(), before);

  player.Skip(stock.CoolDown().TotalHours() * stock.MaxAmount());
  EXPECT_EQ(Finish(player, stock.GetRemainingTimeToNext()), std::nullopt);
  EXPECT_EQ(stock.Amount().Value(), stock.MaxAmount());
}

}  // namespace
}  // namespace client

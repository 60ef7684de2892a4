#include "engine/foundations/mediator.h"

#include "platform/core/exception.h"

namespace engine {

namespace {

using platform::CancellationToken;
using platform::Make;
using platform::Ref;
using platform::Task;

struct CountCoins final : MediatorRequest<CountCoins, int> {
  explicit CountCoins(int coins) : Coins(coins) {}
  int Coins;
};
struct CountGems final : MediatorRequest<CountGems, int> {};
struct CountStars final : MediatorRequest<CountStars, int> {};

struct CoinCounter final : Handles<CountCoins> {
  Task<int> Handle(Ref<const CountCoins> request, CancellationToken) override { co_return request->Coins; }
};
struct GemCounter final : Handles<CountGems> {
  Task<int> Handle(Ref<const CountGems>, CancellationToken cancellationToken) override {
    cancellationToken.ThrowIfCancelled();
    co_return 7;
  }
};

TEST(MediatorService, FindsTheHandlerOfEachRequest) {
  DefaultGameContainer services;
  RegisterMediator<CoinCounter>(services.Container());
  RegisterMediator<GemCounter>(services.Container());
  auto& mediator = services.GetInstance<MediatorService>();

  const std::vector<Ref<IMediatorRequest<int>>> waiting{Make<CountCoins>(5), Make<CountGems>()};
  EXPECT_EQ(mediator.Send(waiting[0]).Result(), 5);
  EXPECT_EQ(mediator.Send(waiting[1]).Result(), 7);

  const platform::CancellationSource source;
  source.Cancel();
  EXPECT_TRUE(mediator.Send(waiting[1], source.Token()).IsCancelled());

  const Task<int> unanswered = mediator.Send(Make<CountStars>());
  EXPECT_THROW(unanswered.Result(), platform::Exception);
}

}  // namespace

}  // namespace engine

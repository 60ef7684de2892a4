#include "engine/foundations/signals.h"

#include "engine/foundations/module.h"
#include "tests/support/recorded_debug.h"

namespace engine {

namespace {

using platform::Make;
using platform::Ref;
using platform::Task;
using testing::ElementsAre;
using testing::StartsWith;

struct Services final : IGameContainer {
  Services() {
    RegisterSignalDispatcher(*this);
    Container().RegisterInstance<IDebug>(Debug);
    Container().RegisterInstance(Heard);
  }
  GameSignalController& Signals() { return GetInstance<GameSignalController>(); }

  RecordedDebug Debug;
  std::vector<std::string> Heard;
};

struct StageCleared {};
struct CoinsPaid {
  int Amount;
};
struct NobodyCares {};

struct Listener {
  explicit Listener(std::vector<std::string>& heard) : Heard(heard) {}
  std::vector<std::string>& Heard;
};

struct Bank final : Listener, Receives<StageCleared> {
  Bank(std::vector<std::string>& heard, GameSignalController& signals) : Listener(heard), Signals(signals) {}
  void OnSignalReceived(const StageCleared&) override {
    Heard.push_back("Bank: stage");
    Signals.SendSignal(CoinsPaid{5});
  }
  GameSignalController& Signals;
};
struct Broken final : Receives<StageCleared, CoinsPaid> {
  void OnSignalReceived(const StageCleared&) override { throw platform::Exception("out of order"); }
  void OnSignalReceived(const CoinsPaid&) override { throw 5; }
};
struct Quests final : Listener, Receives<CoinsPaid, StageCleared> {
  using Listener::Listener;
  void OnSignalReceived(const CoinsPaid& signal) override {
    Heard.push_back("Quests: " + std::to_string(Sum += signal.Amount));
  }
  void OnSignalReceived(const StageCleared&) override { Heard.push_back("Quests: stage after " + std::to_string(Sum)); }
  int Sum = 0;
};

TEST(GameSignalController, ReachesEveryReceiverInOrderAndDepthFirst) {
  Services services;
  AppendReceivers<Bank, Broken, Quests>(services.Container());
  services.Signals().SendSignal(StageCleared());
  services.Signals().SendSignal(NobodyCares());
  EXPECT_THAT(services.Heard, ElementsAre("Bank: stage", "Quests: 5", "Quests: stage after 5"));
  EXPECT_THAT(services.Debug.Messages,
              ElementsAre(StartsWith("Exception: Signal handle Error: handler Broken failed for CoinsPaid, error:\n "),
                          StartsWith("Exception: Signal handle Error: handler Broken failed for StageCleared, error:\n "
                                     "Exception: out of order")));
}

TEST(GameSignalController, SparesTheSenderReceiversThatCannotBeMade) {
  struct NeedsMore final : Receives<StageCleared> {
    explicit NeedsMore(const CoinsPaid&) {}
    void OnSignalReceived(const StageCleared&) override {}
  };
  Services services;
  AppendReceivers<NeedsMore>(services.Container());
  services.Signals().SendSignal(StageCleared());
  EXPECT_THAT(services.Debug.Messages,
              ElementsAre(StartsWith("Exception: Failed to initialize signal receivers cache for registration ")));
}

struct Multiplier final : platform::Object {
  explicit Multiplier(int value) : Value(value) {}
  int Value;
};
struct CollectMultipliers : ICollectRequest<Multiplier> {
  int Level = 0;
};

struct Booster final : ICollectHandler<CollectMultipliers> {
  Ref<Multiplier> Handle(const CollectMultipliers& request) override { return Make<Multiplier>(request.Level); }
};
struct NoBooster final : ICollectHandler<CollectMultipliers> {
  Ref<Multiplier> Handle(const CollectMultipliers&) override { return nullptr; }
};
struct Inventory final : ICollectEnumerableHandler<CollectMultipliers> {
  std::vector<Ref<Multiplier>> Handle(const CollectMultipliers&) override {
    return {Make<Multiplier>(20), Make<Multiplier>(21)};
  }
};
struct BrokenInventory final : ICollectEnumerableHandler<CollectMultipliers> {
  std::vector<Ref<Multiplier>> Handle(const CollectMultipliers&) override { throw platform::Exception("empty"); }
};
struct FailedTournament final : IAsyncCollectHandler<CollectMultipliers> {
  Task<Ref<Multiplier>> HandleAsync(CollectMultipliers) override {
    return Task<Ref<Multiplier>>::FromException(std::make_exception_ptr(platform::Exception("offline")));
  }
};
struct Tournament final : IAsyncCollectHandler<CollectMultipliers> {
  Task<Ref<Multiplier>> HandleAsync(CollectMultipliers) override { return Answer.Task(); }
  platform::TaskSource<Ref<Multiplier>> Answer;
};

TEST(GameSignalController, CollectsAnswersKindByKind) {
  Services services;
  platform::Container& container = services.Container();
  container.Append<IAsyncCollectHandler<CollectMultipliers>, FailedTournament>();
  container.Append<IAsyncCollectHandler<CollectMultipliers>, Tournament>();
  container.Append<ICollectEnumerableHandler<CollectMultipliers>, BrokenInventory>();
  container.Append<ICollectEnumerableHandler<CollectMultipliers>, Inventory>();
  container.Append<ICollectHandler<CollectMultipliers>, NoBooster>();
  container.Append<ICollectHandler<CollectMultipliers>, Booster>();
  container.Register<Tournament>();

  const auto collected = services.Signals().Collect(CollectMultipliers{.Level = 3});
  EXPECT_FALSE(collected.IsCompleted());
  services.GetInstance<Tournament>().Answer.Complete(Make<Multiplier>(30));
  std::vector<int> values;
  for (const Ref<Multiplier>& multiplier : collected.Result()) values.push_back(multiplier->Value);
  EXPECT_THAT(values, ElementsAre(3, 20, 21, 30));
  EXPECT_THAT(services.Debug.Messages,
              ElementsAre(StartsWith("Exception: Collect Enumerable handle Error: handler BrokenInventory failed for "
                                     "CollectMultipliers, error:\n "),
                          StartsWith("Exception: async Collect handle Error: handler FailedTournament failed for ")));
}

}  // namespace

}  // namespace engine
